#include "engine/render/components/ParticleSystem.h"

#include "engine/core/Time.h"
#include "engine/render/Drawing.h"

#include <glm/gtc/matrix_transform.hpp>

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
    const glm::vec2 flight = glm::vec2(std::cos(angle), std::sin(angle)) * Choose(speed);
    const glm::vec2 place = area * glm::vec2(Choose({-0.5f, 0.5f}), Choose({-0.5f, 0.5f}));
    Particle particle {.position = glm::vec3(place, 0),
        .velocity = flight,
        .age = 0,
        .lifetime = Choose(lifetime),
        .size = Choose(size),
        .rotation = Choose(rotation),
        .spin = Choose(spin),
        .color = colors.empty() ? white : colors[chance_.Below(colors.size())]};
    if (space == ParticleSpace::World) {
        particle.position = transform().ToWorld(particle.position);
        particle.velocity = transform().worldMatrix() * glm::vec4(flight, 0, 0);
        particle.size *= std::abs(transform().scale().y);
    }
    return particle;
}

void ParticleSystem::Move(Particle& particle, float seconds) const {
    particle.age += seconds;
    particle.velocity = particle.velocity * std::exp(-drag * seconds) + gravity * seconds;
    particle.position += glm::vec3(particle.velocity * seconds, 0);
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

void ParticleSystem::Draw(Drawing& drawing) {
    const PictureRef& shown = picture ? picture : Disc();
    const glm::vec2 pixels = shown.size();
    const glm::mat4 toWorld = space == ParticleSpace::Local ? transform().worldMatrix() : glm::mat4(1);
    for (const Particle& particle : particles_) {
        const float way = particle.age / particle.lifetime;
        const float height = particle.size * glm::mix(1.0f, endSize, way);
        const float flight = pointsForward ? std::atan2(particle.velocity.y, particle.velocity.x) : 0;
        const glm::mat4 place = glm::rotate(glm::translate(toWorld, particle.position),
            flight + glm::radians(particle.rotation), glm::vec3(0, 0, 1));
        drawing.DrawPicture(place, Rect::FromCenter(glm::vec2(0), glm::vec2(pixels.x / pixels.y, 1) * height),
            shown, particle.color.WithAlpha(particle.color.alpha * glm::mix(1.0f, endOpacity, way)));
    }
}
