/*
 * Lends the Java view's surface to decoders and counts them, so that the view hides with the last
 * one. Java delivers into g_surface; CreateSurfaceAndroid shows the view, waits for a delivery and
 * returns a pointer whose deleter gives the use back. Creation holds usersMutex during its waits,
 * so setJavaSurface must never take that mutex: the delivery waited for could not arrive.
 */
#include "Android/VideoSurface.h"

#include <mutex>
#include <thread>

#include "Android/JavaCall.h"
#include "core/Base.h"
#include "java/JavaMachine.h"

namespace {

using Surface = std::shared_ptr<_jobject>;

/// The one that Java delivered last. Who draws on an older one keeps that.
class LatestSurface {
 public:
  Surface get() const {
    std::lock_guard lock(mutex_);
    return surface_;
  }
  void set(Surface next) {  // the old one may end with it, after the lock
    std::lock_guard lock(mutex_);
    surface_.swap(next);
  }

 private:
  mutable std::mutex mutex_;
  Surface surface_;
};
LatestSurface& g_surface = *new LatestSurface;  // decoders may outlive the process's statics

// A decoder may end on another thread while the next one takes the surface.
std::mutex usersMutex;
int users = 0;

// Tests the condition before the clock, so what is already true succeeds even after the end. The
// last sleep may overrun the end by one step.
bool waitFor(SurfaceWait end, std::chrono::milliseconds step, const std::function<bool()>& condition) {
  while (!condition()) {
    if (std::chrono::steady_clock::now() >= end) return false;
    std::this_thread::sleep_for(step);
  }
  return true;
}

// Callers hold usersMutex. Dropping the surface as well makes the next creation wait for a fresh
// delivery.
void hideSurface() {
  SetSurfaceVisiable(false);
  g_surface.set(nullptr);
}

}  // namespace

SurfaceWait surfaceWait() {
  return std::chrono::steady_clock::now() + std::chrono::seconds(2);
}

bool SetSurfaceVisiable(bool visible, SurfaceWait end) {
  static constexpr java::Method<void(int)> setVisible(java::util, "SetSurfaceVisiable");
  static constexpr java::Method<bool()> isReady(java::util, "GetSurfaceStatus");
  LOG(INFO) << "SetSurfaceVisiable:" << visible;
  setVisible(visible ? 1 : 0);
  if (!visible) return true;
  return isReady.exists() && waitFor(end, std::chrono::milliseconds(50), [] {
           LOG(INFO) << "SetSurfaceVisiable Check surface status";
           return isReady();
         });
}

std::shared_ptr<_jobject> CreateSurfaceAndroid(SurfaceWait end) {
  LOG(INFO) << "CreateSurfaceAndroid";
  std::lock_guard lock(usersMutex);
  if (!SetSurfaceVisiable(true, end) ||
      !waitFor(end, std::chrono::milliseconds(1), [] { return g_surface.get() != nullptr; })) {
    LOG(WARNING) << "The Java side delivers no surface";
    // Others may still be drawing, and then the view has to stay.
    if (users == 0) hideSurface();
    return nullptr;
  }
  ++users;
  Surface surface = g_surface.get();
  LOG(INFO) << "CreateSurfaceAndroid:" << surface.get();
  // The captured copy keeps this surface's reference alive for its decoder, even when Java
  // delivers a newer one. The deleter locks usersMutex, so whoever drops the pointer must not hold
  // it.
  return {surface.get(), [surface](jobject) {
            LOG(INFO) << "CreateSurfaceAndroid Over";
            std::lock_guard lock(usersMutex);
            if (--users == 0) hideSurface();
          }};
}

void setJavaSurface(JNIEnv* env, jobject surface) {
  LOG(INFO) << "SetJavaSurface OK[" << surface << "]";
  // Java's own reference ends with this call. The last user may let go on any thread, and a JNIEnv
  // belongs to one thread, so the deleter asks for its own.
  const jobject reference = env->NewGlobalRef(surface);
  g_surface.set({reference, [](jobject ended) {
                   if (JNIEnv* holders = ended ? javaEnv() : nullptr) holders->DeleteGlobalRef(ended);
                 }});
  LOG(INFO) << "SetJavaSurface g_surface[" << reference << "]";
}
