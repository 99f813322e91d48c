#pragma once

#include <atomic>
#include <cstddef>
#include <new>
#include <utility>

namespace engine {

/// Base of everything that is shared by counting.
///
/// Any thread may retain and release; the last release of what belongs to the scene happens on the main
/// thread (see MainThread.h). An object starts with a count of one, which belongs to whoever made it.
class Ref {
 public:
  Ref(const Ref&) = delete;
  Ref& operator=(const Ref&) = delete;

  void retain() const;
  void release() const;
  /// Gives the maker's count to the release pool, which drops it at the end of the frame. Main thread only.
  void autorelease() const;
  unsigned getReferenceCount() const { return count_.load(std::memory_order_relaxed); }

 protected:
  Ref() = default;
  virtual ~Ref() = default;

 private:
  mutable std::atomic<unsigned> count_{1};
};

/// Owning pointer to a counted object.
template <class T>
class RefPtr {
 public:
  RefPtr() = default;
  RefPtr(std::nullptr_t) {}
  RefPtr(T* object) : object_(object) {
    if (object_) object_->retain();
  }
  RefPtr(const RefPtr& other) : RefPtr(other.object_) {}
  RefPtr(RefPtr&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <class U>
  RefPtr(const RefPtr<U>& other) : RefPtr(other.get()) {}
  ~RefPtr() { reset(); }

  RefPtr& operator=(RefPtr other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }

  void reset() {
    if (T* old = std::exchange(object_, nullptr)) old->release();
  }

  T* get() const { return object_; }
  T* operator->() const { return object_; }
  T& operator*() const { return *object_; }
  explicit operator bool() const { return object_ != nullptr; }

  friend bool operator==(const RefPtr& a, const RefPtr& b) { return a.object_ == b.object_; }
  friend bool operator==(const RefPtr& a, const T* b) { return a.object_ == b; }
  friend bool operator<(const RefPtr& a, const RefPtr& b) { return a.object_ < b.object_; }

  /// Takes over the maker's count of a new object.
  static RefPtr adopt(T* object) {
    RefPtr pointer;
    pointer.object_ = object;
    return pointer;
  }

 private:
  T* object_ = nullptr;
};

/// Constructs a T, runs its init() and hands it to the release pool; null when init() fails.
/// Every class's create() is one call of this.
template <class T, class... Args>
T* make(Args&&... args) {
  auto object = RefPtr<T>::adopt(new T(std::forward<Args>(args)...));
  if (!object->init()) return nullptr;
  object->retain();
  object->autorelease();
  return object.get();
}

/// Drops what autorelease() collected. The main loop calls it at the end of each frame.
void emptyReleasePool();

}  // namespace engine
