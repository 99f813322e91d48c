#include <benchmark/benchmark.h>

#include <optional>

#include "support/Services.h"
#include "testing/Driver.h"

// From nothing to all services, on a first run and on later ones.
static void startServices(benchmark::State& state) {
  Driver driver;
  const bool firstRun = state.range(0);
  std::optional<Services> services;
  for (auto _ : state) {
    services.emplace();
    state.PauseTiming();
    services.reset();
    if (firstRun) files::remove(files::writablePath() + "NorvaClientDb.db");
    state.ResumeTiming();
  }
}
BENCHMARK(startServices)->ArgName("firstRun")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond)->UseRealTime();
