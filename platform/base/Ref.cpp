#include "base/Ref.h"

#include <vector>

namespace engine {

namespace {
std::vector<const Ref*>& pool() {
  static auto* objects = new std::vector<const Ref*>;
  return *objects;
}
}  // namespace

void Ref::retain() const {
  count_.fetch_add(1, std::memory_order_relaxed);
}

void Ref::release() const {
  if (count_.fetch_sub(1, std::memory_order_acq_rel) != 1) return;
  count_ = 1u << 31;  // whoever holds it for a moment while it is destroyed doesn't destroy it again
  delete this;
}

void Ref::autorelease() const {
  pool().push_back(this);
}

void emptyReleasePool() {
  // A destructor may create objects; those belong to this frame too.
  while (!pool().empty()) {
    std::vector<const Ref*> objects;
    objects.swap(pool());
    for (const Ref* object : objects) object->release();
  }
}

}  // namespace engine
