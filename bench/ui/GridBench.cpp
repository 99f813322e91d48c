#include <benchmark/benchmark.h>

#include <ctime>
#include <thread>

#include "support/PictureGrid.h"
#include "testing/Driver.h"
#include "testing/NoDevice.h"

namespace {

double threadMicroseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e6 + static_cast<double>(time.tv_nsec) / 1e3;
}

/// A grid scrolls by eight rows a second, and each new cell downloads a picture of 640 x 360. The frames come at their
/// real pace, so that pictures arrive as they would: the CPU column is what a frame costs the main thread.
void scrollPictures(benchmark::State& state) {
  Driver driver;
  NoDevice device;
  Director& director = Director::getInstance();
  director.setGraphicsDevice(&device);
  const RefPtr<NorvaVirtualScene> screen = make<NorvaVirtualScene>();
  director.runWithScene(screen.get());
  PictureGrid covers(screen.get(), static_cast<int>(state.range(0)), 640);
  const int decodedBefore = Image::decodedByThisThread();
  driver.runUntil([&] { return covers.hasAllPictures(); });

  double slowest = 0;
  for (auto _ : state) {
    const double start = threadMicroseconds();
    covers.scrollBy(40);
    director.step(1.0 / 60);
    slowest = std::max(slowest, threadMicroseconds() - start);
    std::this_thread::sleep_for(std::chrono::milliseconds(16));
  }
  state.counters["slowest_us"] = slowest;
  state.counters["cells_made"] = covers.made;
  state.counters["cells_filled"] = covers.filled;
  state.counters["pictures_shown"] = covers.shown;
  state.counters["decoded_on_main"] = Image::decodedByThisThread() - decodedBefore;
  director.setGraphicsDevice(nullptr);
}
BENCHMARK(scrollPictures)
    ->ArgName("cells")
    ->Arg(400)
    ->Arg(10000)
    ->Arg(100000)
    ->Iterations(600)
    ->Unit(benchmark::kMicrosecond);

}  // namespace
