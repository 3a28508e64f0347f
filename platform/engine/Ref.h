#pragma once

#include <utility>

namespace engine {

// Base of every shared object of the engine. Objects made by a `create` or by make<T>() are freed at the end
// of the frame unless somebody retains them: a parent node, a cache, or a Ptr.
class Ref {
  public:
    Ref() = default;
    Ref(const Ref&) = delete;
    Ref& operator=(const Ref&) = delete;

    void retain() { ++count_; }
    void release();
    // Releases once when the running frame ends.
    void autorelease();
    int referenceCount() const { return count_; }

  protected:
    virtual ~Ref();

  private:
    int count_ = 1;
};

// Frees what autorelease() has collected. The director calls it after every frame.
void drainAutoreleasePool();

// Holds a reference for as long as it lives.
template <class T>
class Ptr {
  public:
    Ptr() = default;
    Ptr(T* object) : object_(object) {  // NOLINT: a Ptr stands wherever a pointer does
        if (object_) object_->retain();
    }
    Ptr(const Ptr& other) : Ptr(other.object_) {}
    Ptr(Ptr&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
    Ptr(const Ptr<U>& other) : Ptr(other.get()) {}  // NOLINT
    ~Ptr() {
        if (object_) object_->release();
    }
    Ptr& operator=(Ptr other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }

    T* get() const { return object_; }
    operator T*() const { return object_; }  // NOLINT
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }

  private:
    T* object_ = nullptr;
};

// Makes an object, runs its init() and hands it out autoreleased; null when init() fails.
template <class T, class... Args>
T* make(Args&&... args) {
    T* object = new T(std::forward<Args>(args)...);
    object->autorelease();
    return object->init() ? object : nullptr;
}

}  // namespace engine
