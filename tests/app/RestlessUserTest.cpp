// Uses the whole client at random while its services misbehave. Longer runs:
//   NORVA_SEED=1 NORVA_SEEDS=200 NORVA_STEPS=5000 ./app_tests --gtest_filter='*Restless*'

#include <boost/core/demangle.hpp>
#include <random>
#include <thread>

#include "app/ClientApplication.h"
#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "streaming/demo/DemoService.h"
#include "support/WholeClientTest.h"
#include "ui/dialog/Dialog.h"

namespace {

// Only an unset variable gives the usual value. One that is set to something other than a number
// counts as 0, by atoi.
int setting(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : usual;
}

class RestlessUser : public WholeClientTest, public testing::WithParamInterface<int> {
 protected:
  // Gives 0 to limit - 1, so the limit must be at least 1; an empty list has to be ruled out by
  // the caller, as tapSomething() does.
  int below(size_t limit) { return std::uniform_int_distribution<int>(0, limit - 1)(random_); }
  template <class T>
  T oneOf(std::initializer_list<T> choices) {
    return choices.begin()[below(choices.size())];
  }
  Point anywhere() { return {float(below(1920)), float(below(1080))}; }

  /// What lies below a dialog is left alone.
  void tapSomething() {
    std::vector<RefPtr<Widget>> widgets;
    // The search ends at the first dialog it meets, and only widgets found up to then can be
    // tapped.
    client.findIf([&](Node* node) {
      if (auto* widget = dynamic_cast<Widget*>(node); widget && widget->isTouchEnabled()) widgets.emplace_back(widget);
      return dynamic_cast<Dialog*>(node) != nullptr;
    });
    widgets.empty() ? client.tap(anywhere()) : client.tap(widgets[below(widgets.size())].get());
  }

  void runAction() {
    constexpr int actions = 65, hiddenMenu = 59;  // which would lead to another service
    const int action = below(actions);
    if (action == hiddenMenu) return;
    // Game 1 stands in the list twice and so comes up in 2 of 8 draws. The last two are there as
    // ids that no ordinary page would send.
    const int game = oneOf({1, 1, 3, 7, 10, 19, 99999, -5});
    const std::string good =
        sf(R"({"game_id":%d,"pack_id":1,"category":1,"chargepoint_id":11,"region_id":1,"vip_sub":%d})", game, game);
    // Three in seven are well formed and complete. The others are empty, cut off in the middle or
    // have an object where a number belongs.
    const std::string parameters =
        oneOf<std::string>({good, good, good, "", "{}", "[1", R"({"game_id":{"a":[]},"url":7})"});
    LOG(INFO) << "Restless: action " << action << " " << parameters;
    screens::GoAnyWhere(action, parameters);
  }

  /// One that was asked for lately is likely to be asked for again.
  void spoilARequest() {
    const std::vector<demo::Query> asked = client.web.queries();
    const std::string action = asked.rbegin()[below(std::min<size_t>(asked.size(), 60))].action;
    // Of 20 equally likely values, 0 to 9 give an answer with nothing but ret, 10 to 13 a refusal,
    // 14 to 16 nonsense, 17 and 18 a broken connection, and 19 an expired login.
    const int fault = below(20);
    LOG(INFO) << "Restless: fault " << fault << " for " << action;
    if (fault < 10) return client.web.answerNext(action, R"({"ret":0})");
    if (fault < 14) return client.web.refuseNext(action, 1, "refused");
    if (fault < 19) return client.web.spoilNext(action, fault < 17 ? demo::Fault::Nonsense : demo::Fault::HangUp);
    constexpr int loginExpired = -1024;
    client.web.refuseNext(action, loginExpired, "");
  }

  void leaveForAWhile() {
    client.application->applicationDidEnterBackground();
    client.run(below(20));
    client.application->applicationWillEnterForeground();
  }

  void step() {
    // The weights are shares of their sum, 185, so a tap on a widget comes up about every second
    // time and leaving the client once in 185 steps. A new habit needs no other change, as the sum
    // is taken below.
    const struct {
      int weight;
      std::function<void()> act;
    } habits[] = {{90, [&] { tapSomething(); }},
                  {4, [&] { client.tap(anywhere()); }},
                  {6, [&] { client.drag(anywhere(), anywhere()); }},
                  {40,
                   [&] {
                     by = oneOf({By::keys, By::gamepad}), press(static_cast<Press>(below(5)));
                   }},
                  {12, [&] { press(Press::back); }},
                  {6,
                   [&] {
                     client.pad(oneOf<int>({BUTTON_X, BUTTON_Y, BUTTON_START, BUTTON_SELECT, BUTTON_LEFT_SHOULDER,
                                            BUTTON_RIGHT_SHOULDER}));
                   }},
                  {4,
                   [&] {
                     if (TextField::getAttached()) client.type(oneOf({"a", "13800000000", "云 %s&", "1234"}));
                   }},
                  {10, [&] { runAction(); }},
                  {6, [&] { spoilARequest(); }},
                  {6, [&] { client.run(below(6)); }},
                  {1, [&] { leaveForAWhile(); }}};
    int total = 0;
    for (const auto& habit : habits) total += habit.weight;
    int lot = below(total);
    // Takes each weight off the lot until it falls below 0: 95 becomes 5, then 1, then -5, which
    // picks the drag. As the lot starts below the total, some habit is always found.
    std::ranges::find_if(habits, [&](const auto& habit) { return (lot -= habit.weight) < 0; })->act();
    letRepliesCome();
  }

  void letRepliesCome() {
    // The sleep gives real time to the threads that answer, while run() moves the client's own
    // time; neither replaces the other.
    for (int i = below(4); i > 0; --i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      client.run(0.1);
    }
    if (const auto* screen = Director::getInstance().getRunningVirtualScene())
      reached.insert(boost::core::demangle(typeid(*screen).name()));
    // Steps may well make the client quit, for instance by the back key. It is launched anew, so
    // that the remaining steps still have something to act on.
    if (!Director::getInstance().isEnding()) return;
    client.end();
    client.launch();
  }

  /// By the back key, and by answering what that doesn't close. Without a login the first screen is as far as it goes.
  bool goHome() {
    return waitFor([&] {
      if (runningScreenKind() == ScreenKind::home || runningScreenKind() == ScreenKind::welcome) return true;
      // With a dialog open, half of the tries tap something in it, for dialogs that the back key
      // doesn't close.
      client.find<Dialog>() && below(2) ? tapSomething() : press(Press::back);
      letRepliesCome();
      return false;
    });
  }

  std::set<std::string> reached;

 private:
  // Seeded by the test's parameter, so the choices drawn differ from one instance to the next.
  std::mt19937 random_ = std::mt19937(GetParam());
};

// Run by hand with --gtest_also_run_disabled_tests: replies race the steps, so a seed does not repeat exactly.
TEST_P(RestlessUser, DISABLED_BreaksNothingAndFindsTheWayHome) {
  ASSERT_TRUE(loggedIn());
  client.lobby->setPace(DiriziDara::DemoService::Pace::kHurried);
  for (int steps = setting("NORVA_STEPS", 200); steps > 0; --steps) step();
  // What is streamed is evaluated only if the check fails, so the picture is taken just then. The
  // comma drops the result of lookAt() and leaves an empty text to print.
  EXPECT_TRUE(goHome()) << (lookAt(sf("stuck-%d", GetParam())), "");
  std::cout << "Reached: " << testing::PrintToString(reached) << std::endl;
}

// The usual seeds are 1 to 4, as the end of the range, 5, is left out.
const int firstSeed = setting("NORVA_SEED", 1);
INSTANTIATE_TEST_SUITE_P(Seed, RestlessUser, testing::Range(firstSeed, firstSeed + setting("NORVA_SEEDS", 4)),
                         testing::PrintToStringParamName());

}  // namespace
