#include <benchmark/benchmark.h>

#include <optional>

#include "support/Services.h"
#include "testing/Driver.h"

// From nothing to all services, on a first run and on later ones.
static void startServices(benchmark::State& state) {
  Driver driver;
  files::addSearchPath(files::writablePath());
  std::string texts = "<resources>";
  for (int i = 0; i < 3000; ++i) texts += sf("<string name=\"text_%d\">诺瓦 %d</string>\n", i, i);
  files::createFolder(files::writablePath() + "strings/zh-CN");
  files::createFolder(files::writablePath() + "version");
  files::write(files::writablePath() + "strings/zh-CN/strings.xml", texts + "</resources>");
  files::write(files::writablePath() + "version/version.xml", "<resources></resources>");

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
