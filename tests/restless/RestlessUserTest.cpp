// Uses the whole client at random while its services misbehave. A seed decides what user and services do; the client's
// threads are still free, so a fault that depends on them may need a few tries. tools/restless makes long runs.

#include <boost/core/demangle.hpp>
#include <thread>

#include "app/ClientApplication.h"
#include "core/Screens.h"
#include "core/entries/Arena.h"
#include "core/entries/Launch.h"
#include "core/screen/NorvaScene.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "demo/world/Sessions.h"
#include "launch/start/DialogConnectGS.h"
#include "lobby/NLS.h"
#include "net/http/HttpGet.h"
#include "restless/Mischief.h"
#include "streaming/demo/DemoService.h"
#include "support/ActionRows.h"
#include "support/WholeClientTest.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

namespace {

int setting(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : usual;
}

template <class T>
std::string classOf(const T& object) {
  return boost::core::demangle(typeid(object).name());
}

bool hasHomePage() {
  const auto& screens = Director::getInstance().getSceneStack();
  return !screens.empty() && kindOf(screens.front().get()) == ScreenKind::home;
}

/// Its title, or the first text in it.
std::string textIn(Node* node) {
  if (const auto* button = dynamic_cast<Button*>(node); button && !button->getTitleText().empty())
    return button->getTitleText();
  if (const auto* text = dynamic_cast<Text*>(node)) return text->getString();
  for (Node* child : node->childrenInDrawingOrder())
    if (std::string text = child->isVisible() ? textIn(child) : ""; !text.empty()) return text;
  return "";
}

/// The prices in a text: a number with its currency, or one that stands alone and isn't grey, as former prices are.
void readPrices(const Text& text, std::set<int>& prices) {
  const std::string& words = text.getString();
  constexpr char digits[] = "0123456789";
  for (size_t from = 0, to = 0; (from = words.find_first_of(digits, to)) != std::string::npos;) {
    to = std::min(words.find_first_not_of(digits, from), words.size());
    const std::string_view rest =
        std::string_view(words).substr(std::min(words.find_first_not_of(' ', to), words.size()));
    const bool alone = from == 0 && rest.empty() && text.getTextColor() != colors::grey;
    if (alone || rest.starts_with("金币") || rest.starts_with("云币")) prices.insert(std::atoi(&words[from]));
  }
}

struct PricesSeen {
  int requestsBefore;
  std::set<int> prices;
};
void PrintTo(const PricesSeen& seen, std::ostream* out) {
  *out << "before " << seen.requestsBefore << ": " << testing::PrintToString(seen.prices);
}

class RestlessUser : public WholeClientTest, public testing::WithParamInterface<int> {
 protected:
  RestlessUser() { client.lobby->setPace(DiriziDara::DemoService::Pace::kStill); }
  ~RestlessUser() override {
    for (const std::string& name : reached_) std::cout << "Reached: " << name << "\n";
  }

  /// What only an account has: a password, proofs, devices.
  void bindPhone() {
    client.web.withState([](demo::State& state) { state.phone = "13800000001"; });
    MyUser::setBindPhone("13800000001");
  }

  /// Every charge was asked for: he has pressed something while its price showed, just before, and once for each.
  void checkLedger() {
    const auto charges = client.web.withState([](demo::State& state) { return std::exchange(state.charges, {}); });
    for (const auto& [action, gold, coin, request] : charges) {
      reached_.insert("a charge by " + action);
      if (action == "PayPal/sdk_verify_payment") continue;  // paid with money, of which the balance was a part
      const int price = gold > 0 ? gold : coin;
      const auto after = std::ranges::upper_bound(presses_, request, {}, &PricesSeen::requestsBefore);
      const int moment = action == demo::inGameItem ? 100 : 2;  // presses, until the request is there
      const auto first = after - std::min<ptrdiff_t>(after - presses_.begin(), moment);
      const auto press =
          std::find_if(first, after, [&](const PricesSeen& seen) { return seen.prices.contains(price); });
      if (press == after)
        ADD_FAILURE() << action << " took " << price << ", for which nobody was asked; what he has read before request "
                      << request << ": " << testing::PrintToString(std::vector(first, presses_.end()));
      else
        press->prices.clear();
    }
  }

  void step() {
    // Some users hardly ever meet a fault, and get further.
    const int badLuck = std::array{1, 6, 6, 20}[GetParam() % 4];
    const int impatience = runningScreenKind() == ScreenKind::game ? 1 : 5;
    dice_.doOneOf({
        {100, [&] { tapSomething(); }},
        {4, [&] { seePrices(), client.click(anywhere(), dice_.onceIn(4)); }},
        {6, [&] { seePrices(), client.drag(anywhere(), anywhere(), 0.1); }},
        {2, [&] { client.wheel(anywhere(), dice_.below(21) - 10); }},
        {30, [&] { pressSomething(); }},
        {15, [&] { chooseFromAfar(); }},
        {8, [&] { pressOnce(Press::back); }},
        {6, [&] { usePad(); }},
        {8, [&] { held_.size() < 3 ? takeHold() : letGo(); }},
        {held_.empty() ? 0 : 8, [&] { letGo(); }},
        {TextField::getAttached() ? 100 : 0, [&] { typeSomething(); }},
        {impatience, [&] { runAction(); }},
        {impatience > 1, [&] { headForAGame(); }},
        {badLuck, [&] { mischief_.strike(); }},
        {4, [&] { pass(dice_.onceIn(10) ? 30 : 1 + dice_.below(3)); }},
        {1, [&] { leaveForAWhile(); }},
    });
    if (dice_.onceIn(25)) beInterrupted();
    if (!dice_.onceIn(5)) awaitReplies();  // or the next step is quicker than they are
    checkLedger();
    if (!Director::getInstance().isEnding()) return;
    LOG(WARNING) << "Restless: the next start";
    held_.clear();
    UserProfile::setWebURL(client.web.url());
    client.end();
    mischief_.connect();
    client.launch();
  }

  /// By the back key and by the buttons that lead out, once nothing goes wrong any more.
  bool findsTheWayHome() {
    LOG(WARNING) << "Restless: going home";
    while (!held_.empty()) letGo();
    mischief_.end();
    UserProfile::setWebURL(client.web.url());  // whatever he has typed into the hidden menu
    const auto atHome = [&] { return runningScreenKind() == ScreenKind::home && !client.find<Dialog>(); };
    for (int tries = 0; tries < 600 && !Director::getInstance().isEnding(); ++tries) {
      awaitReplies();
      if (atHome()) return true;
      stepTowardsHome();
      // Some of the client's limits are in real time.
      tries < 100 ? pass(0.3) : void(client.runUntil(atHome, 0.1));
    }
    return false;
  }

 private:
  struct View {
    std::shared_ptr<const bool> top;  ///< is true while the top-most dialog, or else the screen, lives
    std::string name;                 ///< its class
    std::vector<RefPtr<Widget>> widgets;
  };

  Point anywhere() { return {float(dice_.below(1920)), float(dice_.below(1080))}; }

  /// What lies below a dialog is out of reach.
  View look() {
    View view;
    Node* top = client.findIf([&](Node* node) {
      auto* widget = dynamic_cast<Widget*>(node);
      if (widget && (widget->isTouchEnabled() || widget->isFocusEnabled()) &&
          Rect({}, Director::designSize).contains(widget->getWorldBoundingBox().center()))
        view.widgets.emplace_back(widget);
      return dynamic_cast<Dialog*>(node) != nullptr;
    });
    if (!top) top = Director::getInstance().getRunningVirtualScene();
    view.name = top ? classOf(*top) : "nothing";
    if (top) view.top = top->aliveFlag();
    reached_.insert(view.name);
    return view;
  }

  /// Before each press that may confirm something. Like look(), down to the top-most dialog.
  void seePrices() {
    PricesSeen seen{client.web.count(), {}};
    const Node* top = client.findIf([&](Node* node) {
      if (const auto* text = dynamic_cast<Text*>(node)) readPrices(*text, seen.prices);
      return dynamic_cast<Dialog*>(node) != nullptr;
    });
    if (!dynamic_cast<const LoadingDialog*>(top))
      presses_.push_back(std::move(seen));  // behind that nothing is pressed
  }

  void tap(const View& view, Widget* widget) {
    seePrices();
    LOG(WARNING) << "Restless: in " << view.name << " tap " << classOf(*widget) << " " << textIn(widget).substr(0, 60);
    client.tap(widget);
  }

  /// Of a few widgets the one whose like he has tapped least.
  void tapSomething() {
    const View view = look();
    if (view.widgets.empty()) return client.tap(anywhere());
    const auto taps = [&](const RefPtr<Widget>& widget) -> int& {
      return taps_[view.name + classOf(*widget) + textIn(widget.get())];
    };
    const std::array few{dice_.oneOf(view.widgets), dice_.oneOf(view.widgets), dice_.oneOf(view.widgets)};
    const RefPtr<Widget>& widget = *std::ranges::min_element(few, {}, taps);
    ++taps(widget);
    tap(view, widget.get());
    if (!dice_.onceIn(20)) return;
    seePrices();
    client.tap(widget.get());
  }

  void pressOnce(Press key) {
    by = dice_.oneOf<By>({By::keys, By::gamepad});
    LOG(WARNING) << "Restless: in " << look().name << " press " << static_cast<int>(key) << " by "
                 << testing::PrintToString(by);
    if (key == Press::enter) seePrices();
    hit(key);
    pass(0.2);
  }

  void pressSomething() {
    for (int moves = dice_.below(3); moves > 0; --moves) pressOnce(static_cast<Press>(dice_.below(4)));
    if (dice_.onceIn(2)) pressOnce(Press::enter);
  }

  /// What many presses would reach, as the last rows of a list.
  void chooseFromAfar() {
    const std::vector<Widget*> reachable = FindAllWidgets(Director::getInstance().getRunningScene(), false);
    if (reachable.empty()) return;
    FocusManager::ChangeFocus(dice_.oneOf(reachable));
    pressOnce(Press::enter);
  }

  void usePad() {
    const auto button = [&] {
      return dice_.oneOf<int>(
          {BUTTON_A, BUTTON_X, BUTTON_Y, BUTTON_START, BUTTON_SELECT, BUTTON_LEFT_SHOULDER, BUTTON_RIGHT_SHOULDER});
    };
    const int first = button(), second = button();
    const int axis = dice_.oneOf<int>({JOYSTICK_LEFT_X, JOYSTICK_LEFT_Y, AXIS_LEFT_TRIGGER, AXIS_RIGHT_TRIGGER});
    LOG(WARNING) << "Restless: in " << look().name << " pad " << first << " " << second << " " << axis;
    seePrices();
    dice_.doOneOf({
        {6, [&] { client.pad(first); }},
        {3, [&] { client.padDown(first), client.pad(second), client.padUp(first); }},
        {3, [&] { client.padAxis(axis, 32767), pass(0.5), client.padAxis(axis, 0); }},
        {1, [&] { unplugPads(); }},
    });
  }

  /// Of a key, a button or a second finger, which lets go some steps later.
  void takeHold() {
    const int key = dice_.oneOf<int>({KEY_ENTER, KEY_BACK, KEY_LEFT_ARROW, KEY_RIGHT_ARROW, KEY_DOWN_ARROW, KEY_S});
    const int button = dice_.oneOf<int>({BUTTON_A, BUTTON_B, BUTTON_START, BUTTON_X, BUTTON_DPAD_RIGHT});
    const View view = look();
    const Point place = view.widgets.empty() ? anywhere() : dice_.oneOf(view.widgets)->getWorldBoundingBox().center();
    seePrices();
    const auto hold = [&](int what, std::function<void()> release) {
      LOG(WARNING) << "Restless: in " << view.name << " holds " << what;
      forget(what);  // pressed anew
      held_.push_back({what, {view.top, view.name, {}}, std::move(release)});
    };
    dice_.doOneOf({
        {3, [&] { client.keyDown(key), hold(key, [=, this] { client.keyUp(key); }); }},
        {3, [&] { client.padDown(button), hold(button, [=, this] { client.padUp(button); }); }},
        {2, [&] { client.touchDown(place, 1), hold(finger, [this] { client.touchUp(1); }); }},
    });
  }

  void forget(int what) {
    std::erase_if(held_, [what](const Held& held) { return held.what == what; });
  }

  /// Nobody means what has come, or come back, since he pressed the key.
  void letGo() {
    const Held held = held_[dice_.below(held_.size())];
    forget(held.what);
    const View before = look();
    LOG(WARNING) << "Restless: in " << before.name << " lets go of " << held.what;
    seePrices();
    held.release();
    if (held.what != finger && before.top != held.seen.top)
      EXPECT_EQ(look().top, before.top) << before.name << " heard " << held.what << " of " << held.seen.name;
    pass(0.1);
  }

  static void unplugPads() {
    for (const RefPtr<Controller>& pad : std::vector(Controller::getAll()))
      Controller::triggerDisconnectEvent(pad->getDeviceName(), pad->getDeviceId(), pad->getFingerprint());
  }

  void typeSomething() {
    seePrices();
    client.type(dice_.oneOf<std::string>({"13800000001", "123456", "1234", "a", "ABXY", "云 %s&😀", "2147483648",
                                          "guest@example.com", "NORVADEMO2020888", std::string(300, 'w')}));
    if (TextField::getAttached()) client.key(dice_.oneOf<int>({KEY_ENTER, KEY_ENTER, KEY_BACK, KEY_BACKSPACE}));
  }

  /// As from a message or a banner, which only one who is logged in gets.
  void runAction() {
    if (!hasHomePage()) return;
    const ActionRow row = dice_.oneOf(actionRows);
    const int action = row.number, game = dice_.oneOf<int>({1, 1, 2, 7, 10, 15, 19, 99999, -5});
    const std::string good = sf(R"({"game_id":%d,"fight_game_id":%d,"room_type":%d,"pack_id":1,"category":1,)"
                                R"("chargepoint_id":11,"region_id":1,"account_id":%d,"rmb":600,"keyword":"a"})",
                                game, game, dice_.below(3), 200001 + dice_.below(20));
    const std::string meant = row.parametersFor(client.web.url());
    const std::string parameters =
        dice_.oneOf<std::string>({meant, meant, meant, good, good, "", "{}", "[1", R"({"game_id":{"a":[]},"url":7})"});
    LOG(WARNING) << "Restless: action " << action << " " << parameters;
    screens::GoAnyWhere(action, parameters);
  }

  /// Another screen covers this one before the replies to the last step have come, and goes again.
  void beInterrupted() {
    if (!hasHomePage() || runningScreenKind() == ScreenKind::game) return;
    LOG(WARNING) << "Restless: interrupted";
    const RefPtr<NorvaScene> cover = make<NorvaScene>();
    Director::getInstance().pushScene(cover.get());
    awaitReplies();
    Director::getInstance().removeScene(cover.get());
    client.run();
  }

  /// Chance alone seldom has the patience for a queue.
  void headForAGame() {
    if (!hasHomePage()) return;
    const bool battle = dice_.onceIn(4);
    battle ? joinBattle() : joinQueue();
    for (int waits = 0; waits < 20 && runningScreenKind() != ScreenKind::game; ++waits) {
      awaitReplies();
      if (auto* offer = client.find<DialogConnectGS>())
        client.tap(offer->getButton(0)), awaitReplies();
      else
        client.lobby->advance(5);
    }
    if (!battle || runningScreenKind() != ScreenKind::game || dice_.onceIn(3)) return;
    LOG(WARNING) << "Restless: fights to the end";
    for (int seconds = 0; seconds < 3; ++seconds) pass(1), awaitReplies();
    client.lobby->advance(DiriziDara::demo::Referee::kResultAt);
    client.runUntil([] { return gGameBattleResultOpend; }, 1);  // the game's thread tells the score
    pass(2);
  }

  void joinQueue() {
    NLS::Join join;
    join.gameId = dice_.oneOf<int>({1, 3, 5, 7, 10});
    LOG(WARNING) << "Restless: queue for " << join.gameId;
    NLS::getInstance()->JoinQueue(1, join);
  }

  void joinBattle() {
    LOG(WARNING) << "Restless: queue for a battle";
    UserProfile::setSelectArenaServer("1");
    const bool withCards = dice_.onceIn(2);
    screens::GoAnyWhere(44, withCards ? R"({"room_type":1,"game_id":19,"fight_game_id":119})"
                                      : R"({"room_type":0,"game_id":10,"fight_game_id":110})");
    awaitReplies(), awaitReplies();
    if (withCards)
      NLS::getInstance()->JoinQueue({.regionIds = {1},
                                     .gameId = 19,
                                     .gameMode = DiriziDara::kModeBattle,
                                     .fightGameId = 119,
                                     .text3 = R"({"lead":{"RoleIndex":1},"teammate":[{"RoleIndex":2}]})",
                                     .roomType = 1});
    else if (Widget* start = client.findByText(tr("arena_start_btn_title")))
      client.tap(start);
  }

  void leaveForAWhile() {
    LOG(WARNING) << "Restless: to the background";
    client.application->applicationDidEnterBackground();
    awaitReplies();
    pass(dice_.below(10));
    client.application->applicationWillEnterForeground();
  }

  /// At the ten frames a second of a weak device: frames are most of a run's cost.
  void pass(double seconds) {
    constexpr double frame = 0.1;
    client.lobby->advance(seconds);
    for (; seconds > frame / 2 && !Director::getInstance().isEnding(); seconds -= frame) client.frame(frame);
  }

  /// The service answers in turn, so a request of our own comes back behind the client's. Twice: replies ask on.
  void awaitReplies() {
    for (int round = 0; round < 2; ++round) {
      const auto answered = std::make_shared<bool>(false);
      HttpGet::create(
          client.web.url() + "/news?", [answered](int, const std::string&) { *answered = true; }, 0)
          ->async();
      for (int waits = 0; waits < 10'000 && !*answered; ++waits) {
        std::this_thread::sleep_for(std::chrono::microseconds(300));
        runPosted();
      }
      pass(0.1);
    }
  }

  void stepTowardsHome() {
    const View view = look();
    const auto leadsOut = [](const RefPtr<Widget>& widget) {
      const std::string text = textIn(widget.get());
      return std::ranges::any_of(
          std::array{"visitor_login", "game_menu_exit", "game_menu_exit_observe", "game_battle_exit", "common_exit"},
          [&](const char* key) { return text == tr(key); });
    };
    const bool inDialog = client.find<Dialog>();
    const bool wouldQuit = runningScreenKind() == ScreenKind::home || runningScreenKind() == ScreenKind::welcome;
    std::vector<RefPtr<Widget>> waysOut;
    std::ranges::copy_if(view.widgets, std::back_inserter(waysOut), leadsOut);
    const Widget* exitQuestion = client.findByText(tr("homepage_sure_exit"));
    if (exitQuestion && GetParentWithType<Dialog>(exitQuestion) == client.find<Dialog>()) return pressOnce(Press::back);
    // Before the home page the other button ends the client.
    if (Widget* retry = client.findByText(tr("common_retry")); retry && !hasHomePage()) return tap(view, retry);
    if (!waysOut.empty() && !dice_.onceIn(4)) return tap(view, dice_.oneOf(waysOut).get());
    if (inDialog ? dice_.onceIn(2) : wouldQuit || dice_.onceIn(8)) return tapSomething();
    pressOnce(Press::back);
  }

  struct Held {
    int what;
    View seen;  // when he pressed it
    std::function<void()> release;
  };
  static constexpr int finger = 0;

  std::vector<Held> held_;
  std::vector<PricesSeen> presses_;
  Dice dice_{static_cast<unsigned>(GetParam())};
  Mischief mischief_{client, dice_};
  std::map<std::string, int> taps_;
  std::set<std::string> reached_;
};

TEST_P(RestlessUser, BreaksNothingAndFindsTheWayHome) {
  constexpr int stepsAway = 250;
  ASSERT_TRUE(loggedIn());
  if (GetParam() % 2) bindPhone();
  for (int steps = 1, last = setting("NORVA_STEPS", 2 * stepsAway); steps <= last; ++steps) {
    step();
    if (steps % stepsAway != 0 && steps != last) continue;
    ASSERT_TRUE(findsTheWayHome()) << "after step " << steps << (client.picture(sf("stuck-%d.png", GetParam())), "");
  }
}

const int firstSeed = setting("NORVA_SEED", 1);
INSTANTIATE_TEST_SUITE_P(Seed, RestlessUser, testing::Range(firstSeed, firstSeed + setting("NORVA_SEEDS", 4)),
                         testing::PrintToStringParamName());

}  // namespace
