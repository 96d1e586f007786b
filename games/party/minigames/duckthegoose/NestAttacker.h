#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseGameConfig.h"

namespace Bomblin::DedoVuva {

// A piece of junk. It floats on its arc, and drops once it has met something.
class NestAttacker : public Component {
public:
    static constexpr const char* tag = "NestAttacker";

    struct Config {
        glm::vec2 initialImpulseVelocity {0};
        float initialTorque = 0;
        int playerIndex = 0; // at whom it is thrown
    };

    static Template<NestAttacker> TemplateOf(const Junk& junk);

    void SetConfig(const Config& config) { config_ = config; } // before it starts
    const Config& config() const { return config_; }

protected:
    void OnStart() override;

private:
    Config config_;
};

} // namespace Bomblin::DedoVuva
