#include "host/Application.h"

#include <glog/logging.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <thread>

#include "host/DesktopJava.h"
#include "host/View.h"
#include "scene/Director.h"

namespace engine {

namespace {

using Steady = std::chrono::steady_clock;

Application* instance = nullptr;
volatile std::sig_atomic_t suspendWanted = 0;

void onSignal(int signal) {
  suspendWanted = signal == SIGUSR1;
}

}  // namespace

Application::Application() {
  LOG_IF(ERROR, instance) << "There is an application object already";
  instance = this;
#ifdef __GLIBC__
  // Left to itself the allocator raises this with each picture that is freed, and keeps the memory of the next ones.
  mallopt(M_MMAP_THRESHOLD, 512 << 10);
  // What one frame frees the next one needs. Each arena keeps this much, so there are few.
  mallopt(M_TRIM_THRESHOLD, 3 << 20);
  mallopt(M_ARENA_MAX, 2);
#endif
}

Application::~Application() {
  View::setInstance(nullptr);
  instance = nullptr;
}

Application* Application::getInstance() {
  return instance;
}

int Application::run() {
  installDesktopJava();
  suspendWanted = 0;
  std::signal(SIGUSR1, onSignal);
  std::signal(SIGUSR2, onSignal);

  Director& director = Director::getInstance();
  const bool launched = applicationDidFinishLaunching();
  bool suspended = false;
  Steady::time_point last = Steady::now(), next = last;
  while (launched && !director.isEnding()) {
    if (const bool wanted = suspendWanted; wanted != suspended) {
      suspended = wanted;
      suspended ? applicationDidEnterBackground() : applicationWillEnterForeground();
    }
    const Steady::time_point now = Steady::now();
    if (director.isLoopStopped()) {
      if (View* view = View::getInstance()) view->pollInput();
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
    } else {
      director.step(std::chrono::duration<double>(now - last).count());
      const std::chrono::duration<double> interval(director.getFrameInterval());
      next = std::max(next + std::chrono::duration_cast<Steady::duration>(interval), now);
      std::this_thread::sleep_until(next);
    }
    last = now;
  }
  director.shutDown();
  return launched ? 0 : 1;
}

}  // namespace engine
