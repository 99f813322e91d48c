// Starts the whole client several times, each in a process of its own, and holds what a user waits for against its
// limit. With SDL_VIDEODRIVER=offscreen it needs no display.

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <iostream>
#include <thread>

#include "account/welcome/WelcomLayer.h"
#include "app/ClientApplication.h"
#include "catalog/home/HomepageTabItem.h"
#include "client/Resident.h"
#include "core/NodeTools.h"
#include "core/user/UserProfile.h"
#include "desktop/StandIns.h"
#include "host/DesktopJava.h"
#include "testing/NoDevice.h"

namespace {

struct Limit {
  const char* what;
  double most;
  const char* unit;
};
constexpr Limit limits[] = {
    {"first frame", 300, "ms"},
    {"home page after the animation and its wait", 500, "ms"},
    {"memory above an empty window", 80, "MB"},
    {"still home page, of one core", 10, "%"},
    {"frame of the home page, without the driver", 3, "ms"},
};
constexpr size_t memory = 2;

/// The same in all processes.
double milliseconds() {
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

double median(std::vector<double> values) {
  std::ranges::sort(values);
  return values[values.size() / 2];
}

// --- One start

struct StartAnimation : WelcomLayer {
  static bool isOver() { return _actionisFinish; }
};

bool showsTiles() {
  bool found = false;
  FindAllNodeWithNode(
      Director::getInstance().getRunningScene(), [&](Node* node) { found |= !!dynamic_cast<HomepageTabItem*>(node); },
      true);
  return found;
}

/// Frames at the client's pace. Gives the time at the end of the one that fulfils the condition.
double runUntil(const std::function<bool()>& condition) {
  Director& director = Director::getInstance();
  static double last = milliseconds();
  for (const double giveUp = milliseconds() + 30'000; !condition();) {
    CHECK_LT(last, giveUp);
    const std::chrono::duration<double, std::milli> pause(last + director.getFrameInterval() * 1000 - milliseconds());
    std::this_thread::sleep_for(pause);
    const double before = std::exchange(last, milliseconds());
    director.step((last - before) / 1000);
  }
  return milliseconds();
}

/// Prints the figures in the order of `limits`.
void measureStart(double started) {
  const StandIns standIns;
  ClientApplication application;
  Director& director = Director::getInstance();
  installDesktopJava();
  files::addSearchPath(RESOURCES);
  CHECK(application.applicationDidFinishLaunching());
  UserProfile::setPreVersionName(Global::getVersionName());  // no guide
  director.step(0);
  std::cout << milliseconds() - started << "\n";

  const double waitOver = runUntil(StartAnimation::isOver) + 1000;
  const double home = runUntil(showsTiles);
  std::cout << home - waitOver << "\n";
  runUntil([=] { return milliseconds() > home + 1500; });  // for the pictures
  std::cout << residentMegabytes() << "\n";

  const std::clock_t used = std::clock();
  const double stillSince = milliseconds();
  const double stillFor = runUntil([=] { return milliseconds() > stillSince + 3000; }) - stillSince;
  std::cout << 100 * (1000.0 * (std::clock() - used) / CLOCKS_PER_SEC) / stillFor << "\n";

  engine::NoDevice device;
  director.setGraphicsDevice(&device);
  std::vector<double> frames;
  while (frames.size() < 300) {
    const double before = milliseconds();
    director.step(director.getFrameInterval());
    frames.push_back(milliseconds() - before);
  }
  std::cout << median(frames) << "\n";
  director.shutDown();
  director.setGraphicsDevice(nullptr);
}

// --- Several

/// The numbers that a program prints.
std::vector<double> numbersOf(const std::string& program, const std::string& argument = "") {
  std::vector<double> numbers;
  FILE* output = popen(("exec '" + program + "' " + argument).c_str(), "r");
  for (double number = 0; output && std::fscanf(output, "%lf", &number) == 1;) numbers.push_back(number);
  CHECK(output && pclose(output) == 0) << program << " failed";
  return numbers;
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 1) return measureStart(std::stod(arguments[1])), 0;

  std::string home = std::filesystem::temp_directory_path() / "client_bench.XXXXXX";
  CHECK(mkdtemp(home.data()));
  setenv("XDG_DATA_HOME", home.c_str(), 1);
  const auto start = [] {
    return numbersOf(std::filesystem::canonical("/proc/self/exe"), std::to_string(milliseconds()));
  };
  start();  // fills the caches
  std::vector<double> figures[std::size(limits)];
  for (int round = 0; round < 5; ++round) {
    std::vector<double> numbers = start();
    numbers.at(memory) -= numbersOf(EMPTY_WINDOW).at(0);
    for (size_t i = 0; i < std::size(limits); ++i) figures[i].push_back(numbers.at(i));
  }
  std::filesystem::remove_all(home);

  bool allKept = true;
  for (size_t i = 0; i < std::size(limits); ++i) {
    const auto [what, most, unit] = limits[i];
    const double figure = median(figures[i]);
    std::printf("%-45s %7.2f %s  (limit %g)%s\n", what, figure, unit, most, figure > most ? "  TOO MUCH" : "");
    allKept &= figure <= most;
  }
  return allKept ? 0 : 1;
}
