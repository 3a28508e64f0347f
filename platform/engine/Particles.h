#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"

namespace engine {

// A spray of small pictures, described by a file of a particle editor.
class ParticleSystem : public Node {
  public:
    static ParticleSystem* create(const std::string& plist);  // null when the file can't be read

    void setDuration(float seconds);  // -1 is endless
    void setTotalParticles(int count);
    int totalParticles() const;
    void setAngle(float degrees);
    float angle() const;
    void setSpeedVariance(float speed);
    float speedVariance() const;
    void setRemoveWhenFinished(bool remove);
    void stop();  // emits no more; what flies still ends

    void update(float frameTime) override;
    void draw(Renderer& renderer) override;

  private:
    template <class T, class... Args>
    friend T* make(Args&&...);
    ParticleSystem();
    ~ParticleSystem() override;
    struct Impl;
    std::unique_ptr<Impl> impl_;
};

}  // namespace engine
