#pragma once

#include <iosfwd>
#include <map>

#include "common/MessageCenter.h"

namespace Common {

// A game object with a number.
class BaseGameEntity {
  public:
    explicit BaseGameEntity(int id) : id_(id) { nextValidId_ = id + 1; }
    virtual ~BaseGameEntity() = default;
    virtual void updateEntity(float) {}
    virtual void renderEntity() {}
    virtual bool handleMessage(const Telegram&) { return false; }
    virtual void write(std::ostream&) const {}
    virtual void read(std::ifstream&) {}

    int id() const { return id_; }
    static int nextValidId() { return nextValidId_; }  // one more than the last that was given

  private:
    int id_;
    inline static int nextValidId_ = 0;
};

// Finds game objects by their number. It doesn't own them: take an object out before it ends.
class EntityManager {
  public:
    static EntityManager& instance() {
        static EntityManager manager;
        return manager;
    }
    void registerEntity(BaseGameEntity* entity) {
        entities_.emplace(entity->id(), entity);
    }  // the first stays
    BaseGameEntity* getEntityFromID(int id) const {
        const auto found = entities_.find(id);
        return found == entities_.end() ? nullptr : found->second;
    }
    void removeEntity(BaseGameEntity* entity) { entities_.erase(entity->id()); }

  private:
    std::map<int, BaseGameEntity*> entities_;
};

}  // namespace Common
