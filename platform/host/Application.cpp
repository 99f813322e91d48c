#include "host/Application.h"

#include <glog/logging.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <thread>

#include "host/View.h"
#include "scene/Director.h"
#include "storage/KeyValueStore.h"

namespace engine {

namespace {

using Steady = std::chrono::steady_clock;

Application* instance = nullptr;
volatile std::sig_atomic_t suspendWanted = 0, endWanted = 0;

void onSignal(int signal) {
  if (signal == SIGHUP)
    endWanted = 1;
  else if (signal != SIGPIPE)
    suspendWanted = signal == SIGUSR1;
}

void listenToSignals() {
  suspendWanted = 0;
  endWanted = 0;
  std::signal(SIGUSR1, onSignal);
  std::signal(SIGUSR2, onSignal);
  // Whoever reads the log may go. Not ignored, since a browser that the client starts would inherit that.
  std::signal(SIGPIPE, onSignal);
  // The terminal was closed, which whoever uses nohup doesn't care about.
  if (std::signal(SIGHUP, onSignal) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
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
  // What a worker frees would else be left to the main thread to join, all at once.
  mallopt(M_MXFAST, 0);
#endif
}

Application::~Application() {
  View::setInstance(nullptr);
  KeyValueStore::getInstance().flush();
  instance = nullptr;
}

Application* Application::getInstance() {
  return instance;
}

int Application::run() {
  listenToSignals();

  Director& director = Director::getInstance();
  const bool launched = applicationDidFinishLaunching();
  bool suspended = false;
  Steady::time_point last = Steady::now(), next = last;
  while (launched && !endWanted && !director.isEnding()) {
    if (const bool wanted = suspendWanted; wanted != suspended) {
      suspended = wanted;
      suspended ? applicationDidEnterBackground() : applicationWillEnterForeground();
      if (suspended) KeyValueStore::getInstance().flush();  // a device may end a suspended process without a word
    }
    const Steady::time_point now = Steady::now();
    if (director.isLoopStopped()) {
      if (View* view = View::getInstance()) view->pollInput();
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
    } else {
      // After a standby of hours no timer makes up for what it has missed.
      director.step(std::min(1.0, std::chrono::duration<double>(now - last).count()));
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
