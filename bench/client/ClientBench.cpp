// Starts the whole client several times, each in a process of its own, opens its numbered screens, and holds what a
// user waits for against its limit. With SDL_VIDEODRIVER=offscreen it needs no display.

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <iostream>
#include <thread>

#include "account/welcome/WelcomLayer.h"
#include "client/Frames.h"
#include "client/Resident.h"
#include "client/Screens.h"
#include "client/StartedClient.h"
#include "testing/NoDevice.h"

namespace {

constexpr Limit limits[] = {
    {"first frame", 300, "ms"},
    {"home page after the animation and its wait", 500, "ms"},
    {"memory above an empty window", 80, "MB"},
    {"still home page, of one core", 10, "%"},
    {"frame of the home page, without the driver", 3, "ms"},
};
constexpr size_t memory = 2;
constexpr Limit stallLimit{"longest frame of a numbered screen", 50, "ms"};
constexpr Limit growthLimit{"memory after a second round of them", 5, "MB more"};
const std::string screensArgument = "screens";

// --- One start

struct StartAnimation : WelcomLayer {
  static bool isOver() { return _actionisFinish; }
};

/// Prints the figures in the order of `limits`.
void measureStart(double started) {
  const StartedClient client;
  Director& director = Director::getInstance();
  std::cout << milliseconds() - started << "\n";

  const double waitOver = runUntil(StartAnimation::isOver) + 1000;
  const double home = runUntil(showsTiles);
  std::cout << home - waitOver << "\n";
  awaitPictures(home);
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

/// Prints for each of two rounds the longest frame of each screen, and the memory at its end.
void measureScreens() {
  const StartedClient client;
  awaitPictures(runUntil(showsTiles));
  for (int round = 0; round < 2; ++round) {
    for (const double longest : visitNumberedScreens(client.standIns.web.url())) std::cout << longest << "\n";
    std::cout << residentMegabytes() << "\n";
  }
  Director::getInstance().shutDown();
}

// --- Several

void holdStart(Verdict& verdict) {
  const ScratchHome home;
  const auto start = [] { return numbersOfSelf(std::to_string(milliseconds())); };
  start();  // fills the caches
  std::vector<double> figures[std::size(limits)];
  for (int round = 0; round < 5; ++round) {
    std::vector<double> numbers = start();
    numbers.at(memory) -= numbersOf(EMPTY_WINDOW).at(0);
    for (size_t i = 0; i < std::size(limits); ++i) figures[i].push_back(numbers.at(i));
  }
  for (size_t i = 0; i < std::size(limits); ++i) verdict.hold(limits[i], median(figures[i]));
}

/// A screen's own stall or leak comes in each run, the machine's doesn't: of each figure the better run counts.
void holdScreens(Verdict& verdict) {
  const std::vector<ActionRow> rows = numberedScreens();
  const size_t count = rows.size();
  useLargePages();
  std::vector<double> stalls(count, INFINITY);
  double growth = INFINITY;
  for (int run = 0; run < 2; ++run) {
    const ScratchHome home;  // with the guides that a screen shows once
    const std::vector<double> numbers = numbersOfSelf(screensArgument);
    growth = std::min(growth, numbers.at(2 * count + 1) - numbers[count]);
    for (size_t i = 0; i < count; ++i) stalls[i] = std::min(stalls[i], std::max(numbers[i], numbers[count + 1 + i]));
  }

  const double longest = std::ranges::max(stalls);
  verdict.hold(stallLimit, longest);
  for (size_t i = 0; i < count; ++i) {
    if (stalls[i] == longest || stalls[i] > stallLimit.most)
      std::printf("  %2d %-40s %7.2f ms\n", rows[i].number, rows[i].opens.c_str(), stalls[i]);
  }
  verdict.hold(growthLimit, growth);
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 1) return arguments[1] == screensArgument ? measureScreens() : measureStart(std::stod(arguments[1])), 0;

  Verdict verdict;
  holdStart(verdict);
  holdScreens(verdict);
  return verdict.allKept ? 0 : 1;
}
