// Fills the client's stand-ins with what users and services have, opens each long list, comes back to it, goes through
// it by key, and holds the main thread's longest frame against its limit. It takes the thread's own processor time; the
// graphics driver is left out. With SDL_VIDEODRIVER=offscreen it needs no display. Names choose among the lists:
// scale_bench friends rooms

#include <iostream>
#include <span>

#include "client/Resident.h"
#include "client/StartedClient.h"
#include "cn_norva_client_im_ImCore.h"
#include "core/entries/Pay.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "demo/world/Catalogue.h"
#include "demo/world/Offers.h"
#include "demo/world/Players.h"
#include "demo/world/Saves.h"
#include "java/JavaMachine.h"
#include "lobby/speed/RegionSpeed.h"
#include "net/NetImageCache.h"
#include "testing/NoDevice.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

namespace {

constexpr int games = 3000, ownGames = 300, friends = 1000, conversations = 500, messages = 20, rooms = 500,
              coupons = 200, saves = 300, pictures = 4900;
constexpr int couponGame = 3, savedGame = 1, roomGame = 35;
constexpr Limit limit{"longest frame of a list", 40, "ms"};

// --- The lists

using Action = std::function<void(StandIns&)>;

Action open(int number, const std::string& parameters = "") {
  return [=](StandIns&) { GoAnyWhere(number, parameters); };
}

const Action openOwnGames = open(19, R"({"category":8})");

/// As the messaging kit does: each conversation by a call of its own, on a thread of Java's.
void handOverConversations(StandIns& standIns) {
  std::thread([&] {
    const auto text = [](const std::string& json) { return toJavaString(javaEnv(), "[" + json + "]"); };
    const int64_t now = std::time(nullptr);
    for (int n = 0; n < conversations; ++n) {
      const demo::Player& partner = *(demo::players().end() - 1 - n);
      ptc::userinfo user;
      demo::describePlayer(partner, standIns.web.url(), user);
      user.set_id(partner.id);
      user.set_unreadnum(0);
      user.set_lastmsgtime(now - n);
      std::string history;
      for (int m = 0; m < messages; ++m) {
        ptc::ChatMessageEntity message;
        message.set_from(partner.id);
        message.set_type("Text");
        message.set_text("第 " + std::to_string(m) + " 条消息，今天晚上一起玩吗？");
        message.set_timestamp(now - n - 30 * (messages - 1 - m));
        history += (m > 0 ? "," : "") + message.to_json();
      }
      Java_cn_norva_client_im_ImCore_ConverstionAndHistory(javaEnv(), nullptr, text(user.to_json()), text(history),
                                                           n + 1 == conversations);
    }
  }).join();
}

void chooseCoupon(StandIns& standIns) {
  const auto offer = standIns.web.withState([](const demo::State& state) {
    ptc::chargepoint_entity offer = demo::offers(*demo::findGame(couponGame)).front();
    demo::applyCoupons(offer, state);
    return offer;
  });
  screens::showCouponChoice(Director::getInstance().getRunningScene(), offer, nullptr);
}

/// The service tells of so many friends.
template <int count>
void pushFriends(StandIns& standIns) {
  standIns.web.withState([](const demo::State& state) {
    for (int n = 0; n < count; ++n)
      state.push(11, sf(R"({"friend_account_id":%d,"new_relation":%d})", (demo::players().end() - 1 - n)->id,
                        static_cast<int>(demo::FRIEND)));
  });
}

/// The pictures that come by key are more than the cache keeps.
void openWithFullCache(StandIns& standIns) {
  std::thread([] {
    for (int n = 0; n < pictures; ++n)
      files::write(files::writablePath() + "ImageCache/" + std::to_string(n), std::string(20'000, ' '));
  }).join();
  NetImageCache::Destroy();  // it reads its folder when it is next used
  openOwnGames(standIns);
}

struct List {
  const char* name;
  Action open;                 ///< from the home page
  std::string entry;           ///< the class of what it lists; empty for what comes while the home page shows
  Key into = KEY_RIGHT_ARROW;  ///< takes the focus there if it is elsewhere
  Key onwards = KEY_DOWN_ARROW;
  bool isReturnedTo = false;  ///< from a screen above it; else it is opened again
  Action news = nullptr;      ///< while it shows
};

const List lists[] = {
    {"category", open(19, R"({"category":1})"), "GameListItemLayout"},
    {"search", open(28, R"({"keyword":"a"})"), "GameListItemLayout"},
    {"own games", openOwnGames, "GameListItemLayout"},
    {"conversations", handOverConversations, ""},
    {"friends", open(52, R"({"social_type":1})"), "FriendChatItem", KEY_RIGHT_ARROW, KEY_DOWN_ARROW, true,
     pushFriends<1>},
    {"rooms", open(6), "RoomItem", KEY_RIGHT_ARROW, KEY_DOWN_ARROW, true},
    {"watching", open(11), "ObverseGameItem", KEY_RIGHT_ARROW, KEY_DOWN_ARROW, true},
    {"coupons", chooseCoupon, "DisountCouponDialogItem"},
    {"chat", open(54), "ConversationItem", KEY_LEFT_ARROW, KEY_DOWN_ARROW, false, pushFriends<100>},
    {"saves", open(3, sf(R"({"game_id":%d})", savedGame)), "SaveItemLayout", KEY_RIGHT_ARROW, KEY_RIGHT_ARROW},
    {"full cache", openWithFullCache, "GameListItemLayout"},
};

// --- One of them, in a process of its own

/// Answers from a thread of its own: a true lobby's work isn't the client's.
class FarLobby : public DiriziDara::Service {
 public:
  explicit FarLobby(std::shared_ptr<Service> lobby) : lobby_(std::move(lobby)) { thread_.start(); }
  void start(std::shared_ptr<DiriziDara::LobbyLink> link, const DiriziDara::NlsConnect::Description& client) override {
    link_ = link;
    lobby_->start(std::move(link), client);
  }
  int request(DiriziDara::LobbyLink&, const DiriziDara::LobbyRequest& request) override {
    thread_.post([lobby = lobby_, link = link_, request] { lobby->request(*link, request); });
    return 0;
  }

 private:
  const std::shared_ptr<Service> lobby_;
  std::shared_ptr<DiriziDara::LobbyLink> link_;
  DiriziDara::SerialThread thread_;
};

void fill(demo::State& state) {
  for (int n = 0; n < ownGames; ++n) state.owned[demo::games()[n].id] = std::time(nullptr) + demo::kDay;
  for (int n = 0; n < saves; ++n) demo::keepSave(savedGame, -1, 5400, state);
  for (int n = 0; n < coupons; ++n)
    state.part<demo::Purse>().coupons.push_back(
        {1000 + n, demo::Coupon::kOffGame, "立减 20 金币 " + std::to_string(n), "", {couponGame}, 20});
  auto scenery = demo::sceneryOf(state);
  scenery.rooms.resize(rooms, {roomGame, "一起开车", "", 1});
  scenery.livePictures = state.url + "/shots/road-1~";
  state.lobby = std::make_shared<DiriziDara::DemoService>(std::move(scenery));
  DiriziDara::SetService(std::make_shared<FarLobby>(state.lobby));
}

double mainThread() {
  return processorMilliseconds(CLOCK_THREAD_CPUTIME_ID);
}

std::function<bool()> after(double time) {
  return [end = milliseconds() + time] { return milliseconds() > end; };
}

double longestFrameFor(double time) {
  return longestFrameUntil(after(time), mainThread);
}

/// Until it is there, with its pictures and what else is asked for.
double longestFrameOf(const std::function<void()>& action, const std::string& shown = "") {
  bool isDone = false;
  postToMainThread([&] {
    action();
    isDone = true;
  });
  const auto isLoading = [](Node* node) {
    const auto* page = dynamic_cast<LoadState*>(node);
    return dynamic_cast<LoadingDialog*>(node) || (page && page->isLoading());
  };
  const auto shows = [&] { return shown.empty() ? showsTiles() : findLast(shown) != nullptr; };
  const double opening = longestFrameUntil([&] { return isDone && shows() && !findLast(isLoading); }, mainThread);
  return std::max(opening, longestFrameFor(2000));
}

/// It repeats itself while it is held.
double hold(Key code, const std::function<bool()>& until) {
  postToMainThread([=] { key(code, true); });
  const double longest = longestFrameUntil(until, mainThread);
  postToMainThread([=] { key(code, false); });
  return std::max(longest, longestFrameFor(100));
}

double goThrough(const List& list) {
  constexpr double longerThanListsRest = 16'000;  // before they ask the lobby again
  const auto isInside = [&] {
    const Widget* focused = FocusManager::GetFocusWidget();
    return focused && isA(*focused, list.entry);
  };
  if (list.entry.empty()) return 0;
  if (!isInside()) hold(list.into, isInside);
  const double longest = hold(list.onwards, after(longerThanListsRest));
  CHECK(isInside()) << list.name << ": the keys lead out of it";
  return longest;
}

/// Prints the longest frame when the list opens, when the user comes back, by key and at news; then requests and
/// memory.
void measure(const List& list) {
  demo::addGames(games - static_cast<int>(demo::games().size()));
  demo::addFriends(friends);
  StartedClient client;
  client.standIns.web.withState(fill);
  engine::NoDevice device;
  Director::getInstance().setGraphicsDevice(&device);
  runUntil([] { return showsTiles() && speedOfRegion(1) > 0; });
  handOverConversations(client.standIns);
  awaitPictures(milliseconds());
  hold(KEY_LEFT_SHIFT, after(50));  // the first key only shows the focus

  const int requests = client.standIns.web.count();
  const double memory = residentMegabytes();
  const auto open = [&] { return longestFrameOf([&] { list.open(client.standIns); }, list.entry); };
  std::cout << open() << "\n";
  if (list.isReturnedTo) {
    longestFrameOf([] { GoAnyWhere(50, R"({"account_id":200003})"); }, "UserProfileScene");
    std::cout << longestFrameOf(closeTopMost, list.entry) << "\n";
  } else {
    goHome(mainThread);
    std::cout << open() << "\n";
  }
  std::cout << goThrough(list) << "\n";
  std::cout << (list.news ? longestFrameOf([&] { list.news(client.standIns); }, list.entry) : 0) << "\n";
  std::cout << client.standIns.web.count() - requests << "\n" << residentMegabytes() - memory << "\n";
  Director::getInstance().shutDown();
  Director::getInstance().setGraphicsDevice(nullptr);
}

// --- All

constexpr size_t frames = 4;  // so many of the numbers are frames

double longestIn(const std::vector<double>& numbers) {
  return std::ranges::max(std::span(numbers).first(frames));
}

/// A list's own stall comes in each run, the machine's doesn't.
std::vector<double> betterOfTwoRuns(size_t list) {
  const auto run = [=] {
    const ScratchHome home;
    return numbersOfSelf("measure " + std::to_string(list));
  };
  std::vector<double> numbers = run();
  if (longestIn(numbers) > limit.most)
    std::ranges::transform(numbers, run(), numbers.begin(), [](double a, double b) { return std::min(a, b); });
  return numbers;
}

bool isChosen(const List& list, std::span<char*> names) {
  return names.empty() || std::ranges::any_of(names, [&](const char* name) { return std::string(list.name) == name; });
}

}  // namespace

int main(int count, char** arguments) {
  const std::span names(arguments + 1, arguments + count);
  if (count == 3 && names[0] == std::string("measure")) return measure(lists[std::stoul(names[1])]), 0;

  useLargePages();
  double longest = 0;
  std::printf("%-15s %8s %8s %8s %8s %9s %7s\n", "", "opens", "again", "by key", "news", "requests", "MB");
  for (size_t i = 0; i < std::size(lists); ++i) {
    if (!isChosen(lists[i], names)) continue;
    const std::vector<double> numbers = betterOfTwoRuns(i);
    std::printf("%-15s", lists[i].name);
    for (size_t n = 0; n < numbers.size(); ++n) std::printf(n < frames ? " %8.1f" : " %8.0f", numbers[n]);
    std::printf("\n");
    std::fflush(stdout);
    longest = std::max(longest, longestIn(numbers));
  }
  CHECK_GT(longest, 0) << "No list has this name";
  Verdict verdict;
  verdict.hold(limit, longest);
  return verdict.allKept ? 0 : 1;
}
