/*
 * Runs particle effects described by a property list. load() parses each list once, and create()
 * copies the result into the new system, so that the setters change only that one. On each frame
 * update() shifts the flying particles against the emitter's movement, adds new ones, moves them
 * all and drops the expired; draw() then turns the rest into one batch of textured squares. A
 * particle gets its random values and its changes per second at birth, and move() only applies
 * them.
 */
#include "engine/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <unordered_map>
#include <vector>

#include "engine/Files.h"
#include "engine/PropertyList.h"
#include "engine/Renderer.h"
#include "engine/SpriteFrame.h"
#include "engine/Texture2D.h"

namespace engine {

namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;

// A value and how far it may be off.
struct Spread {
    float value = 0;
    float variance = 0;
};

struct ColorSpread {
    Spread channel[4];  // 0…1
};

// radial chooses between two kinds of motion: with it startRadius, endRadius and turn count,
// without it speed, gravity and the two pulls. The remaining values serve both.
struct Settings {
    int most = 0;
    // In seconds. A negative one never ends; 0 ends after the first update.
    float duration = -1;
    bool radial = false;
    Spread angle, speed, life, startSize, endSize, startSpin, endSpin;
    Vec2 placeVariance, gravity;
    Spread radialPull, tangentialPull;
    Spread startRadius, endRadius, turn;
    ColorSpread startColor, endColor;
    BlendMode blend;
    Ptr<Texture2D> texture;
};

// Holds the values of both kinds of motion. Each change is per second, and left runs down from
// life to 0.
struct Particle {
    Vec2 source;              // where the emitter was, seen from where it is now
    Vec2 position, velocity;  // from the source
    float left = 0, life = 1;
    float size = 0, sizeChange = 0;
    float spin = 0, spinChange = 0;
    float color[4] = {}, colorChange[4] = {};
    float radialPull = 0, tangentialPull = 0;
    float angle = 0, turn = 0, radius = 0, radiusChange = 0;
};

// Evenly spread around the value: 90 with a variance of 10 gives 80 to 100. All systems draw from
// one generator with a fixed seed, so the same order of calls gives the same effects in each run.
float drawn(const Spread& spread) {
    static std::minstd_rand random(20);
    return spread.value + spread.variance * std::uniform_real_distribution<float>(-1, 1)(random);
}

Settings parse(const PropertyValue& list, const std::string& folder) {
    const auto number = [&](std::string_view key) { return list[key].number(); };
    const auto spread = [&](const std::string& key, const std::string& variance) {
        return Spread{number(key), number(variance)};
    };
    const auto color = [&](const std::string& prefix) {
        ColorSpread result;
        int i = 0;
        for (const char* channel : {"Red", "Green", "Blue", "Alpha"}) {
            result.channel[i++] = spread(prefix + channel, prefix + "Variance" + channel);
        }
        return result;
    };
    Settings s;
    constexpr float kMost = 16384;  // of four corners each, which 16 bits number
    // 16384 * 4 = 65536 corners, numbered 0 to 65535, just what an index can hold.
    s.most = static_cast<int>(std::clamp(number("maxParticles"), 0.0f, kMost));
    s.duration = number("duration");
    s.radial = number("emitterType") == 1;
    s.angle = spread("angle", "angleVariance");
    s.speed = spread("speed", "speedVariance");
    s.life = spread("particleLifespan", "particleLifespanVariance");
    s.startSize = spread("startParticleSize", "startParticleSizeVariance");
    s.endSize = spread("finishParticleSize", "finishParticleSizeVariance");
    s.startSpin = spread("rotationStart", "rotationStartVariance");
    s.endSpin = spread("rotationEnd", "rotationEndVariance");
    s.placeVariance = {number("sourcePositionVariancex"), number("sourcePositionVariancey")};
    s.gravity = {number("gravityx"), number("gravityy")};
    s.radialPull = spread("radialAcceleration", "radialAccelVariance");
    s.tangentialPull = spread("tangentialAcceleration", "tangentialAccelVariance");
    // Radial particles start at the "max" radius and end at the "min" one.
    s.startRadius = spread("maxRadius", "maxRadiusVariance");
    s.endRadius = spread("minRadius", "minRadiusVariance");
    s.turn = spread("rotatePerSecond", "rotatePerSecondVariance");
    s.startColor = color("startColor");
    s.endColor = color("finishColor");
    // Without this key the blend mode keeps its default.
    if (list.has("blendFuncSource")) {
        s.blend = {static_cast<uint32_t>(number("blendFuncSource")),
                   static_cast<uint32_t>(number("blendFuncDestination"))};
    }
    s.texture = TextureCache::instance().load(folder + list["textureFileName"].text);
    return s;
}

// Null when a file can't be read; it is tried again, since it may come later with a pack.
const Settings* load(const std::string& plist) {
    // A map of this kind never moves its elements, and this one is never destroyed, so the
    // pointers handed out stay valid.
    static auto& files = *new std::unordered_map<std::string, Settings>;
    const auto known = files.find(plist);
    if (known != files.end()) return &known->second;
    const auto text = FileUtils::instance().read(plist);
    if (!text) {
        TextureCache::reportMissing(plist);
        return nullptr;
    }
    // Keeps the slash: "fx/fire.plist" gives "fx/", where the texture is then looked for. Without
    // a slash npos + 1 wraps to 0 and the folder is empty.
    Settings settings = parse(parsePropertyList(*text), plist.substr(0, plist.rfind('/') + 1));
    return settings.texture ? &(files[plist] = std::move(settings)) : nullptr;
}

}  // namespace

struct ParticleSystem::Impl {
    Particle born() const {
        const Settings& s = settings;
        Particle p;
        // Drawn first and kept above zero, because the changes below are divided by it: a size
        // going from 10 to 30 in 2 seconds changes by 10 per second.
        p.life = p.left = std::max(drawn(s.life), 0.01f);
        p.position = {drawn({0, s.placeVariance.x}), drawn({0, s.placeVariance.y})};
        const float angle = drawn(s.angle) * kRadians;
        const float speed = drawn(s.speed);
        p.velocity = {std::cos(angle) * speed, std::sin(angle) * speed};
        p.radialPull = drawn(s.radialPull);
        p.tangentialPull = drawn(s.tangentialPull);
        p.angle = angle;
        p.turn = drawn(s.turn) * kRadians;
        p.radius = drawn(s.startRadius);
        p.radiusChange = (drawn(s.endRadius) - p.radius) / p.life;
        p.size = std::max(drawn(s.startSize), 0.0f);
        // A negative end size means that the size stays as it was at birth.
        p.sizeChange = s.endSize.value < 0 ? 0 : (std::max(drawn(s.endSize), 0.0f) - p.size) / p.life;
        p.spin = drawn(s.startSpin);
        p.spinChange = (drawn(s.endSpin) - p.spin) / p.life;
        for (int i = 0; i < 4; ++i) {
            p.color[i] = std::clamp(drawn(s.startColor.channel[i]), 0.0f, 1.0f);
            p.colorChange[i] = (std::clamp(drawn(s.endColor.channel[i]), 0.0f, 1.0f) - p.color[i]) / p.life;
        }
        return p;
    }

    void move(Particle& p, float dt) const {
        if (settings.radial) {
            p.angle += p.turn * dt;
            p.radius += p.radiusChange * dt;
            // The minus signs put the particle opposite its angle: angle 0 and radius 50 give
            // (-50, 0).
            p.position = {-std::cos(p.angle) * p.radius, -std::sin(p.angle) * p.radius};
        } else {
            const float distance = p.position.length();
            // At the source itself there is no direction outwards, so both pulls vanish and
            // gravity alone acts. At (3, 4) it is (0.6, 0.8), and the tangential pull acts along
            // (-0.8, 0.6).
            const Vec2 out = distance > 0 ? p.position * (1 / distance) : Vec2{};
            const Vec2 pull = out * p.radialPull + Vec2{-out.y, out.x} * p.tangentialPull + settings.gravity;
            p.velocity += pull * dt;
            p.position += p.velocity * dt;
        }
        // Stops at nothing, as a negative size would turn the square around.
        p.size = std::max(p.size + p.sizeChange * dt, 0.0f);
        p.spin += p.spinChange * dt;
        for (int i = 0; i < 4; ++i)
            p.color[i] += p.colorChange[i] * dt;
    }

    // What flies stays where it is when the emitter moves in its parent, and so leaves a trail.
    void leaveBehind(const Node& emitter) {
        // place takes the new position and from the old one. The first update finds place still at
        // its default, but no particle has been born yet that could be shifted.
        const Vec2 from = std::exchange(place, emitter.position());
        // A scale of 0 has no inverse to convert the way with.
        if (from == place || emitter.scaleX() == 0 || emitter.scaleY() == 0) return;
        const Transform toEmitter = emitter.toParent().inverted();
        // Taking the difference of two converted points cancels the emitter's own shift and leaves
        // only rotation and scale: 10 to the right at scale 2 is 5 in the emitter's coordinates,
        // so each source moves back by 5.
        const Vec2 way = toEmitter.apply(place) - toEmitter.apply(from);
        for (Particle& particle : particles)
            particle.source = particle.source - way;
    }

    // Births per second that keep the system just full: 100 particles of 2 seconds each need 50.
    float rate() const { return static_cast<float>(settings.most) / settings.life.value; }

    Settings settings;
    Vec2 place;  // of the emitter in the frame before
    std::vector<Particle> particles;
    // Refilled for each drawing; kept here so that their memory is reused.
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    float waiting = 0;  // a part of the next particle
    // Seconds spent emitting; it stands still once the system is inactive.
    float age = 0;
    bool active = true;
    bool removeWhenFinished = false;
};

ParticleSystem::ParticleSystem() : impl_(std::make_unique<Impl>()) {}
// Defined here because the unique_ptr can only delete Impl where its definition is known.
ParticleSystem::~ParticleSystem() = default;

ParticleSystem* ParticleSystem::create(const std::string& plist) {
    const Settings* settings = load(plist);
    if (!settings) return nullptr;
    auto* system = make<ParticleSystem>();
    system->impl_->settings = *settings;
    system->scheduleUpdate();
    return system;
}

void ParticleSystem::setDuration(float seconds) { impl_->settings.duration = seconds; }
// Changes the rate as well as the limit. With a lower count, births pause until enough particles
// have expired; none is cut short.
void ParticleSystem::setTotalParticles(int count) { impl_->settings.most = count; }
int ParticleSystem::totalParticles() const { return impl_->settings.most; }
// Counts for particles born from now on; those in flight keep their course.
void ParticleSystem::setAngle(float degrees) { impl_->settings.angle.value = degrees; }
float ParticleSystem::angle() const { return impl_->settings.angle.value; }
void ParticleSystem::setSpeedVariance(float speed) { impl_->settings.speed.variance = speed; }
float ParticleSystem::speedVariance() const { return impl_->settings.speed.variance; }
void ParticleSystem::setRemoveWhenFinished(bool remove) { impl_->removeWhenFinished = remove; }

// Ends the births only: what already flies lives out its time, and a system set to remove itself
// goes after the last one.
void ParticleSystem::stop() {
    impl_->active = false;
    impl_->age = impl_->settings.duration;
}

void ParticleSystem::update(float frameTime) {
    Impl& impl = *impl_;
    impl.leaveBehind(*this);
    if (impl.active) {
        // At 50 a second and 60 frames a second each frame adds 0.83: none is born in the first
        // frame, one in the second, and 0.67 is carried over.
        impl.waiting += impl.rate() * frameTime;
        while (impl.waiting >= 1 &&
               impl.particles.size() < static_cast<size_t>(std::max(impl.settings.most, 0))) {
            impl.particles.push_back(impl.born());
            impl.waiting -= 1;
        }
        // While the system is full no backlog may pile up, or it would burst out as soon as places
        // become free.
        impl.waiting = std::min(impl.waiting, 1.0f);
        impl.age += frameTime;
        if (impl.settings.duration >= 0 && impl.age >= impl.settings.duration) impl.active = false;
    }
    // Newborn particles take part too and have moved for one frame before they are first drawn.
    for (Particle& particle : impl.particles) {
        particle.left -= frameTime;
        impl.move(particle, frameTime);
    }
    std::erase_if(impl.particles, [](const Particle& particle) { return particle.left <= 0; });
    // Comes last, as it takes the node out of the tree; detach() keeps it alive until the end of
    // the frame.
    if (!impl.active && impl.particles.empty() && impl.removeWhenFinished) removeFromParent();
}

void ParticleSystem::draw(Renderer& renderer) {
    Impl& impl = *impl_;
    impl.vertices.clear();
    impl.indices.clear();
    for (const Particle& p : impl.particles) {
        // Spin is in degrees clockwise, hence the minus.
        const float angle = -p.spin * kRadians;
        // x and y are half the sides of the turned square: with size 10 and no spin they are (5,
        // 0) and (0, 5), and the corners lie 5 from the middle each way.
        const Vec2 x = Vec2{std::cos(angle), std::sin(angle)} * (p.size / 2);
        const Vec2 y{-x.y, x.x};
        const Vec2 middle = p.source + p.position;
        const auto channel = [&](int i) {
            // Clamped again, as the last step of a life may carry a channel slightly past its end
            // value.
            return static_cast<uint8_t>(std::clamp(p.color[i], 0.0f, 1.0f) * 255);
        };
        const Color4 color{channel(0), channel(1), channel(2), channel(3)};
        const auto first = static_cast<uint16_t>(impl.vertices.size());
        // Anticlockwise from the lower left. The texture's rows count from the top, so the lower
        // corners get 1.
        impl.vertices.insert(impl.vertices.end(), {{middle - x - y, {0, 1}, color},
                                                   {middle + x - y, {1, 1}, color},
                                                   {middle + x + y, {1, 0}, color},
                                                   {middle - x + y, {0, 0}, color}});
        // Two triangles that share a diagonal; for the second particle, whose corners start at 4,
        // they are 4, 5, 6 and 4, 6, 7.
        for (const int i : {0, 1, 2, 0, 2, 3})
            impl.indices.push_back(static_cast<uint16_t>(first + i));
    }
    if (!impl.vertices.empty()) {
        renderer.drawTriangles(impl.settings.texture, impl.settings.blend, impl.vertices, impl.indices);
    }
}

}  // namespace engine
