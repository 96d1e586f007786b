#include "engine/render/components/ParticleSystem.h"

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"

#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>

static std::uint64_t NextSeed() {
    static std::uint64_t seed = 0;
    return ++seed;
}

ParticleSystem::ParticleSystem() : chance_(NextSeed()) {}

void ParticleSystem::OnStart() {
    if (playsAtStart)
        Play();
}

void ParticleSystem::Play() {
    isPlaying_ = true;
    playedSeconds_ = 0;
    owed_ = 0;
    Emit(burst);
}

void ParticleSystem::Stop() { isPlaying_ = false; }
void ParticleSystem::Clear() { particles_.clear(); }

void ParticleSystem::Emit(int count) {
    for (int i = 0; i < count && int(particles_.size()) < maximumCount; ++i)
        particles_.push_back(NewParticle());
}

void ParticleSystem::OnFrame() {
    const float seconds = Now().frameSeconds() * simulationSpeed;
    for (Particle& particle : particles_)
        Move(particle, seconds);
    std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    if (isPlaying_)
        EmitDue(seconds);
}

void ParticleSystem::EmitDue(float seconds) {
    playedSeconds_ += seconds;
    owed_ += rate * seconds;
    Emit(int(owed_));
    owed_ -= std::floor(owed_);
    isPlaying_ = duration == 0 || playedSeconds_ < duration;
}

ParticleSystem::Particle ParticleSystem::NewParticle() {
    const float angle = glm::radians(Choose(direction));
    const glm::vec3 flight(glm::vec2(std::cos(angle), std::sin(angle)) * Choose(speed), Choose(forwardSpeed));
    const FloatRange within {-0.5f, 0.5f};
    const glm::vec3 position =
        glm::vec3(area, areaDepth) * glm::vec3 {Choose(within), Choose(within), Choose(within)};
    Particle particle {.position = position,
        .velocity = flight,
        .age = 0,
        .lifetime = Choose(lifetime),
        .size = Choose(size),
        .rotation = Choose(rotation),
        .spin = Choose(spin),
        .color = colors.empty() ? white : colors[chance_.Below(colors.size())]};
    if (space == ParticleSpace::World) {
        particle.position = transform().ToWorld(particle.position);
        particle.velocity = transform().worldMatrix() * glm::vec4(flight, 0);
        particle.size *= std::abs(transform().scale().y);
    }
    return particle;
}

void ParticleSystem::Move(Particle& particle, float seconds) const {
    particle.age += seconds;
    particle.velocity = particle.velocity * std::exp(-drag * seconds) + glm::vec3(gravity, 0) * seconds;
    particle.position += particle.velocity * seconds;
    particle.rotation += particle.spin * seconds;
}

static const PictureRef& Disc() {
    static const PictureRef& disc = *new PictureRef([] {
        constexpr int size = 64;
        Image image(glm::ivec2 {size});
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) {
                const float fromEdge =
                    size / 2 - 1 - glm::distance(glm::vec2(x, y) + 0.5f, glm::vec2(size / 2));
                image.SetPixel(
                    x, y, glm::u8vec4(255, 255, 255, std::clamp(fromEdge + 0.5f, 0.0f, 1.0f) * 255));
            }
        return std::make_shared<Texture>(image, Mipmaps::Made);
    }());
    return disc;
}

Color ParticleSystem::ColorOf(const Particle& particle) const {
    const float way = particle.age / particle.lifetime;
    Color color = particle.color.WithAlpha(particle.color.alpha * glm::mix(1.0f, endOpacity, way));
    if (colorOverLife.empty())
        return color;
    const std::size_t last = colorOverLife.size() - 1;
    const float step = way * float(last);
    const std::size_t before = std::min(std::size_t(step), last);
    return color
        * Mix(colorOverLife[before], colorOverLife[std::min(before + 1, last)], step - float(before));
}

void ParticleSystem::DrawParticle(
    Drawing& drawing, const glm::mat4& toWorld, const Particle& particle) const {
    const float height = particle.size * glm::mix(1.0f, endSize, particle.age / particle.lifetime);
    const float scale = glm::length(toWorld[1]);
    const glm::vec3 position = toWorld * glm::vec4(particle.position, 1);
    const Color color = ColorOf(particle);
    if (streakSeconds > 0) {
        const glm::vec3 way = toWorld * glm::vec4(particle.velocity * streakSeconds * simulationSpeed, 0);
        drawing.DrawLine({position - way, position, 0, height * scale, color.WithAlpha(0), color}, {});
        return;
    }
    const Viewer& viewer = drawing.viewer();
    const glm::mat4 plane = viewer.hasPerspective ? glm::scale(viewer.Facing(position), glm::vec3(scale))
                                                  : glm::translate(toWorld, particle.position);
    const float flight = pointsForward ? std::atan2(particle.velocity.y, particle.velocity.x) : 0;
    const PictureRef& shown = picture ? picture : Disc();
    const glm::vec2 pixels = shown.size();
    drawing.DrawPicture(glm::rotate(plane, flight + glm::radians(particle.rotation), glm::vec3(0, 0, 1)),
        Rect::FromCenter(glm::vec2(0), glm::vec2(pixels.x / pixels.y, 1) * height), shown, color);
}

void ParticleSystem::Draw(Drawing& drawing) {
    const glm::mat4 toWorld = space == ParticleSpace::Local ? transform().worldMatrix() : glm::mat4(1);
    const Viewer& viewer = drawing.viewer();
    if (viewer.hasPerspective && blending == Blending::Normal) { // added light needs no order
        const auto depthOf = [&](const Particle& particle) {
            return glm::dot(glm::vec3(toWorld * glm::vec4(particle.position, 1)), viewer.forward);
        };
        std::ranges::stable_sort(particles_, std::greater(), depthOf);
    }
    for (const Particle& particle : particles_)
        DrawParticle(drawing, toWorld, particle);
}
