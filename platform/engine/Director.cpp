/*
 * Holds the running scene and the one that waits, and swaps them at a fixed point of the frame. A
 * frame runs the scheduler, then swaps if a scene waits, then frees autoreleased objects; draw()
 * visits the running scene between the renderer's begin and end. replaceScene() just stores the
 * scene, so code called by the scheduler can go on using the old one. describeStage() walks the
 * same tree as text.
 */
#include "engine/Director.h"

#include <cmath>
#include <sstream>

#include "engine/Layer.h"
#include "engine/Renderer.h"
#include "engine/Scheduler.h"

namespace engine {

struct Director::Impl {
    Size design{1920, 1080};
    float aspect = 1920.0f / 1080;
    float contentScale = 0.5f;
    float frameInterval = 1.0f / 60;
    Ptr<Scene> running;
    Ptr<Scene> next;
    bool paused = false;
};

Director& Director::instance() {
    static auto* director = new Director;
    return *director;
}

Director::Director() : impl_(new Impl) {}
Director::~Director() { delete impl_; }

void Director::setDesignSize(Size size) { impl_->design = size; }

void Director::setWindowAspect(float aspect) { impl_->aspect = aspect; }

// The design width isn't used: at a height of 1080 a 4:3 window shows 1440 by 1080 points.
Size Director::windowSize() const { return {impl_->design.height * impl_->aspect, impl_->design.height}; }

void Director::setContentScale(float scale) { impl_->contentScale = scale; }

float Director::contentScale() const { return impl_->contentScale; }

void Director::setFrameInterval(float seconds) { impl_->frameInterval = seconds; }

float Director::frameInterval() const { return impl_->frameInterval; }

void Director::replaceScene(Scene* scene) { impl_->next = scene; }

Scene* Director::runningScene() const { return impl_->running; }

bool Director::isReplacing() const { return impl_->next.get() != nullptr; }

void Director::pauseLoop() { impl_->paused = true; }

void Director::resumeLoop() { impl_->paused = false; }

bool Director::isPaused() const { return impl_->paused; }

void Director::frame(float frameTime) {
    if (impl_->paused) return;
    Scheduler::instance().run(frameTime);
    if (impl_->next) {
        // Holds the old scene until the new one has entered.
        const Ptr<Scene> old = impl_->running;
        if (old) {
            old->onExit();
            old->cleanUp();
        }
        impl_->running = impl_->next;
        // Cleared before onEnter(), so that a scene which asks for another one there gets it in
        // the next frame.
        impl_->next = nullptr;
        impl_->running->onEnter();
    }
    drainAutoreleasePool();
}

void Director::draw() {
    Renderer& renderer = Renderer::instance();
    renderer.begin(windowSize());
    if (impl_->running) impl_->running->visit(renderer);
    renderer.end();
}

namespace {
void describe(const Node& node, int depth, std::ostream& out) {
    // A hidden node ends the walk here, so its children are left out with it.
    if (!node.visible()) return;
    const Vec2 place = node.nodeToWorld({node.size().width / 2, node.size().height / 2});
    out << std::string(depth * 2, ' ') << node.description();
    if (!node.name().empty()) out << " \"" << node.name() << '"';
    out << " at " << std::lround(place.x) << ' ' << std::lround(place.y) << '\n';
    for (const auto& child : node.children())
        describe(*child, depth + 1, out);
}
}  // namespace

std::string Director::describeStage() const {
    std::ostringstream out;
    if (impl_->running) describe(*impl_->running, 0, out);
    return out.str();
}

void Director::reset() {
    if (impl_->running) {
        // The scene leaves the stage as in frame() before it is let go.
        impl_->running->onExit();
        impl_->running->cleanUp();
    }
    impl_->running = nullptr;
    impl_->next = nullptr;
    impl_->paused = false;
    // Freed objects hand out others to free.
    for (int i = 0; i < 4; ++i)
        drainAutoreleasePool();
}

}  // namespace engine
