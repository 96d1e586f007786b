#pragma once

#include "engine/core/Random.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"

#include <vector>

struct FloatRange {
    float min = 0;
    float max = 0;
};

enum class ParticleSpace { World, Local }; // World: they stay behind when the object moves

// Many small pictures that fly off and fade: confetti, sparks, rays. Without a picture they are discs.
// In perspective they face the viewer (billboards); with additive `blending` and GlowPicture() they glow.
class ParticleSystem : public Renderer {
public:
    // How they leave
    float rate = 0;     // a second, while it plays
    int burst = 0;      // at once, whenever Play is called
    float duration = 0; // seconds until it stops by itself; 0 never does
    int maximumCount = 1000;
    glm::vec2 area {0};            // they start anywhere within
    float areaDepth = 0;           // and along z
    FloatRange direction {0, 360}; // degrees, counter-clockwise from the right
    FloatRange speed {1, 1};
    FloatRange forwardSpeed {0, 0}; // along z
    FloatRange lifetime {1, 1};
    FloatRange size {0.05f, 0.05f};
    FloatRange rotation {0, 0};        // degrees
    FloatRange spin {0, 0};            // degrees a second
    std::vector<Color> colors {white}; // each takes one
    bool pointsForward = false;        // they turn to where they fly

    // How they go on
    glm::vec2 gravity {0};
    float drag = 0;    // how fast speed is lost; at 1, two thirds in a second
    float endSize = 1; // at the end of its life, as a share of the size
    float endOpacity = 0;
    std::vector<Color> colorOverLife; // a gradient in even steps, multiplied with their own colour
    float streakSeconds = 0;          // above 0 each is a line, as long as its way in that time
    float simulationSpeed = 1;

    PictureRef picture;
    ParticleSpace space = ParticleSpace::World;
    bool playsAtStart = true;

    ParticleSystem();

    void Play();
    void Stop();  // those that fly go on to their end
    void Clear(); // all are gone
    void Emit(int count);
    bool IsPlaying() const { return isPlaying_; }
    int count() const { return int(particles_.size()); }

    void Draw(Drawing& drawing) override;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    struct Particle {
        glm::vec3 position;
        glm::vec3 velocity;
        float age;
        float lifetime;
        float size;
        float rotation; // degrees
        float spin;
        Color color;
    };

    void EmitDue(float seconds);
    Particle NewParticle();
    void Move(Particle& particle, float seconds) const;
    Color ColorOf(const Particle& particle) const;
    void DrawParticle(Drawing& drawing, const glm::mat4& toWorld, const Particle& particle) const;
    float Choose(const FloatRange& range) { return chance_.Between(range.min, range.max); }

    std::vector<Particle> particles_;
    bool isPlaying_ = false;
    float playedSeconds_ = 0;
    float owed_ = 0; // particles that are due, with fractions
    Random chance_;  // its own, so that sparks don't change a game
};
