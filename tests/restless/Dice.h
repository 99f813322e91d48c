/*
 * Draws numbers, elements and weighted actions from one engine, so the order of calls counts as
 * much as the seed. Limits and total weights must be above 0.
 */
#pragma once

#include <algorithm>
#include <functional>
#include <random>
#include <vector>

/// The same seed gives the same throws.
class Dice {
 public:
  struct Choice {
    int weight;
    std::function<void()> act;
  };

  explicit Dice(unsigned seed) : engine_(seed) {}

  int below(size_t limit) { return static_cast<int>(engine_() % limit); }
  bool onceIn(size_t times) { return below(times) == 0; }
  template <class T>
  T oneOf(const std::vector<T>& things) {
    return things[below(things.size())];
  }
  void doOneOf(const std::vector<Choice>& choices) {
    int total = 0;
    for (const Choice& choice : choices) total += choice.weight;
    int lot = below(total);
    // With weights 60, 12 and 4 a lot of 65 falls to 5, then to -7: the second acts. Weight 0 is
    // never chosen.
    std::ranges::find_if(choices, [&](const Choice& choice) { return (lot -= choice.weight) < 0; })->act();
  }
  /// Others, for another thread.
  Dice spare() { return Dice(engine_()); }

 private:
  std::mt19937 engine_;
};
