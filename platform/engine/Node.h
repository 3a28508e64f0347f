#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Ref.h"

namespace engine {

class Action;
class Renderer;
class Scene;

// One thing on stage: a place, a size, a look and children that move with it. Everything visible derives from
// it.
//
// Children draw by z, ties by order of adding; those with a negative z lie under the parent's own drawing.
// Children, actions and timers may be added and removed while they are being walked. Actions and timers run
// only while the node is on stage; those started before wait for it.
class Node : public Ref {
  public:
    Node();
    static Node* create() { return make<Node>(); }
    // Second step of construction, run by make<T>(); a node whose init fails is never handed out.
    virtual bool init() { return true; }

    // --- tree
    void addChild(Node* child);  // at the child's own z
    void addChild(Node* child, int z);
    void addChild(Node* child, int z, std::string_view name);
    // Removal stops the child's actions and timers, and its children's, at once, unless cleanUp is false.
    void removeFromParent(bool cleanUp = true);
    void removeChild(Node* child, bool cleanUp = true);
    void removeChildByName(std::string_view name, bool cleanUp = true);
    void removeAllChildren(bool cleanUp = true);

    Node* parent() const { return parent_; }
    Scene* scene() const;                            // the scene this node stands in, or null
    const std::vector<Ptr<Node>>& children() const;  // in drawing order; copy it before changing the tree
    Node* childByName(std::string_view name) const;  // the first match; siblings may share a name
    Node* findByName(std::string_view name) const;   // this node or the first descendant
    template <class T>
    T* childByName(std::string_view name) const {
        return dynamic_cast<T*>(childByName(name));
    }
    template <class T>
    T* findByName(std::string_view name) const {
        return dynamic_cast<T*>(findByName(name));
    }

    const std::string& name() const { return name_; }
    void setName(std::string_view name) { name_ = name; }
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    int zOrder() const { return z_; }
    void setZOrder(int z);

    // --- place and size, in the parent's coordinates
    Vec2 position() const { return position_; }
    void setPosition(Vec2 position) {
        position_ = position;
        transformDirty_ = true;
    }
    void setPosition(float x, float y) { setPosition(Vec2{x, y}); }
    // A fraction of the parent's size, applied now, when a parent is given and whenever its size changes.
    void setNormalizedPosition(Vec2 fraction);
    Vec2 anchor() const { return anchor_; }
    void setAnchor(Vec2 anchor);  // a fraction of the own size, may leave 0…1
    float scaleX() const { return scaleX_; }
    float scaleY() const { return scaleY_; }
    float scale() const { return scaleX_; }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float x, float y);
    void setScaleX(float x) { setScale(x, scaleY_); }
    float rotation() const { return rotation_; }  // degrees, clockwise
    void setRotation(float degrees);
    Size size() const { return size_; }
    virtual void setSize(Size size);

    const Transform& toParent() const;
    Transform toWorld() const;
    Vec2 worldPosition() const;  // of the node's position
    Vec2 worldToNode(Vec2 world) const;
    Vec2 nodeToWorld(Vec2 local) const;
    bool containsWorld(Vec2 world) const;  // whether the point lies in the node's rectangle

    // --- look
    bool visible() const { return visible_; }
    void setVisible(bool visible) { visible_ = visible; }
    bool visibleOnStage() const;              // neither it nor a parent is hidden
    int opacity() const { return opacity_; }  // the node's own, 0 to 255, never its parents'
    virtual void setOpacity(int opacity);
    Color3 color() const { return color_; }
    virtual void setColor(Color3 color);
    // Whether children are drawn with this node's opacity and colour too. Off by default, on for widgets and
    // loaded layouts.
    void setCascade(bool cascade) { cascade_ = cascade; }
    bool cascade() const { return cascade_; }

    // --- actions
    Action* runAction(Action* action, int tag = -1);
    void stopActionsByTag(int tag);
    void stopAllActions();  // this node's only: not its children's, timers or update
    size_t runningActions() const { return actions_; }

    // --- timers and the per-frame update
    using Timer = std::function<void(float elapsed)>;
    // First fires after one full interval. A key that is already scheduled is replaced.
    void schedule(std::string_view key, float interval, Timer timer);
    void scheduleOnce(std::string_view key, float delay, Timer timer);
    void unschedule(std::string_view key);
    void scheduleUpdate();
    void unscheduleUpdate();
    void unscheduleAll();
    virtual void update(float /*frameTime*/) {}

    // --- life on stage
    bool onStage() const { return onStage_; }
    virtual void onEnter();
    virtual void onExit();

    // Draws the node itself; the renderer has its transform and colour. Children are drawn by visit().
    virtual void draw(Renderer&) {}
    // Draws the node with its children; clipping nodes and the like wrap it.
    virtual void visit(Renderer& renderer);
    // What the node is, for logs and the driver: kind, name, place.
    virtual std::string description() const;

  protected:
    ~Node() override;
    // Layers stay at their position whatever their anchor, which then only pivots scale and rotation.
    void setAnchorShifts(bool shifts);
    virtual void parentResized();

  private:
    friend class Director;
    friend class EventDispatcher;
    friend class Scheduler;
    void sortChildren() const;
    void drawAmongChildren(Renderer& renderer);  // in order
    void detach(Node& child, bool cleanUp);
    void cleanUp();
    void applyNormalizedPosition();

    // What drawing reads stands together: thousands are drawn in a frame.
    Vec2 position_;
    Vec2 anchor_;
    Size size_;
    float scaleX_ = 1;
    float scaleY_ = 1;
    float rotation_ = 0;
    mutable bool transformDirty_ = true;
    bool anchorShifts_ = true;
    bool visible_ = true;
    bool cascade_ = false;
    mutable Transform toParent_;
    mutable std::vector<Ptr<Node>> children_;
    Color3 color_;
    uint8_t opacity_ = 255;
    mutable bool childrenSorted_ = true;
    bool onStage_ = false;
    bool listens_ = false;
    bool hasTimers_ = false;  // it has, or had, something at the scheduler
    int z_ = 0;
    uint32_t arrival_ = 0;
    uint32_t actions_ = 0;  // running ones
    int tag_ = -1;
    Node* parent_ = nullptr;
    std::unique_ptr<Vec2> fraction_;
    std::string name_;
};

}  // namespace engine
