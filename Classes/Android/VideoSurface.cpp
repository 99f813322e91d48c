#include "Android/VideoSurface.h"

#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

#include "Android/JavaCall.h"
#include "core/Base.h"
#include "java/JavaMachine.h"

namespace {

std::atomic<jobject> g_surface{nullptr};
// A decoder may end on another thread while the next one takes the surface.
std::mutex usersMutex;
int users = 0;

/// The main thread waits here: the system ends an app that doesn't answer for five seconds.
bool waitFor(std::chrono::milliseconds step, const std::function<bool()>& condition) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(2);
  while (!condition()) {
    if (std::chrono::steady_clock::now() >= end) return false;
    std::this_thread::sleep_for(step);
  }
  return true;
}

void replaceSurface(JNIEnv* env, jobject surface) {
  if (const jobject old = g_surface.exchange(surface)) env->DeleteGlobalRef(old);
}

void hideSurface() {
  SetSurfaceVisiable(false);
  if (JNIEnv* env = javaEnv()) replaceSurface(env, nullptr);
}

}  // namespace

bool SetSurfaceVisiable(bool visible) {
  static constexpr java::Method<void(int)> setVisible(java::util, "SetSurfaceVisiable");
  static constexpr java::Method<bool()> isReady(java::util, "GetSurfaceStatus");
  LOG(INFO) << "SetSurfaceVisiable:" << visible;
  setVisible(visible ? 1 : 0);
  if (!visible) return true;
  return isReady.exists() && waitFor(std::chrono::milliseconds(50), [] {
           LOG(INFO) << "SetSurfaceVisiable Check surface status";
           return isReady();
         });
}

std::shared_ptr<_jobject> CreateSurfaceAndroid() {
  LOG(INFO) << "CreateSurfaceAndroid";
  std::lock_guard lock(usersMutex);
  if (!SetSurfaceVisiable(true) || !waitFor(std::chrono::milliseconds(1), [] { return g_surface != nullptr; })) {
    LOG(WARNING) << "The Java side delivers no surface";
    if (users == 0) hideSurface();
    return nullptr;
  }
  ++users;
  const jobject surface = g_surface;
  LOG(INFO) << "CreateSurfaceAndroid:" << surface;
  return {surface, [](jobject) {
            LOG(INFO) << "CreateSurfaceAndroid Over";
            std::lock_guard lock(usersMutex);
            if (--users == 0) hideSurface();
          }};
}

void setJavaSurface(JNIEnv* env, jobject surface) {
  LOG(INFO) << "SetJavaSurface OK[" << surface << "]";
  const jobject reference = env->NewGlobalRef(surface);
  replaceSurface(env, reference);
  LOG(INFO) << "SetJavaSurface g_surface[" << reference << "]";
}
