/*
 * Disturbs what the client gets from its web service, lobby and game servers. Lines wraps the
 * Service that is in place and is set in its stead; it passes calls on, remembers the latest links
 * so that it can cut them, and has switches that spoil the next start or request. Faults of the
 * web service are set on client_.web for one action or for any. strike() draws one choice by
 * weight, and end() clears what is still waiting.
 */
#include "restless/Mischief.h"

#include <json/json.h>

#include <climits>

#include "core/user/MyUser.h"
#include "streaming/demo/DemoService.h"

using namespace DiriziDara;

namespace {

// The ret on which the client asks for a new login.
constexpr int loginExpired = -1024;

/// Some values of a true reply go or become absurd; its outcome stays.
void garble(Json::Value& value, Dice& dice, int rarity) {
  // Arrays are only passed through: their plain elements stay as they are, since changes are made
  // to members of objects alone.
  if (value.isArray())
    for (Json::Value& element : value) garble(element, dice, rarity);
  // What is for sale is told truly: nobody else could say whether the right price was charged.
  if (!value.isObject() || (value.isMember("gold") && value.isMember("rmb"))) return;
  // The names are a copy, so members can be removed during the loop.
  for (const std::string& name : value.getMemberNames()) {
    Json::Value& member = value[name];
    if (name == "ret") continue;
    // About one member in rarity is changed, and a third of those are removed. The others are
    // searched further down.
    if (!dice.onceIn(rarity))
      garble(member, dice, rarity);
    else if (dice.onceIn(3))
      value.removeMember(name);
    else if (member.isNumeric())
      member = dice.oneOf<int>({0, 0, -1, 1, 2, 7, 1000, INT_MAX, INT_MIN});
    else if (member.isString())
      member = dice.oneOf<std::string>({"", "0", "-1", "%s%n%d", "99999999999999999999", "{", std::string(3000, 'x')});
    else
      member = Json::Value(member.type());
  }
}

// Takes the dice by value, so the same dice and reply give the same damage each time.
std::string garbled(const std::string& reply, Dice dice) {
  Json::Value value;
  // What isn't JSON, such as a picture, goes through unchanged.
  if (!Json::Reader().parse(reply, value)) return reply;
  garble(value, dice, dice.oneOf<int>({3, 10, 40}));
  return Json::FastWriter().write(value);
}

}  // namespace

/// Lies between the client and the demo's lobby and game servers.
class Mischief::Lines : public Service {
 public:
  enum class Trouble { none, refusal, silence };

  explicit Lines(std::shared_ptr<Service> service) : service_(std::move(service)) {}

  void start(std::shared_ptr<LobbyLink> link, const NlsConnect::Description& description) override {
    // exchange() takes the switch back as it reads it, so just one start fails. The service never
    // hears of this link, and it isn't remembered.
    if (nextLobbyStartFails.exchange(false)) return link->answer(kUnreachable);
    remember(lobby_, link);
    service_->start(link, description);
  }
  int request(LobbyLink& link, const LobbyRequest& request) override {
    const Trouble trouble = nextLobbyRequest.exchange(Trouble::none);
    // A refusal returns -1 to the caller at once. Silence returns 0 but passes nothing on, so no
    // answer follows.
    return trouble == Trouble::refusal ? -1 : trouble == Trouble::silence ? 0 : service_->request(link, request);
  }
  void start(std::shared_ptr<GameLink> link, const GsConnect::Description& description) override {
    if (nextGameStartFails.exchange(false)) return link->answer(kUnreachable);
    remember(game_, link);
    GsConnect::Description cheap = description;  // nobody looks, and large pictures were a third of a run's cost
    cheap.width = 256, cheap.height = 144, cheap.fps = 5;
    service_->start(link, cheap);
  }
  void request(GameLink& link, const GameRequest& request) override { service_->request(link, request); }

  void loseLobby() {
    // The link may have ended by itself; then there is nothing to lose.
    if (const auto link = recall(lobby_)) link->lose("gone");
  }
  void kickFromQueue() {
    if (const auto link = recall(lobby_)) link->send<I_NlsNotify::kQueueKicked>({});
  }
  void kickFromGame(int reason) {
    if (const auto link = recall(game_)) link->lose({static_cast<KickedReason::Code>(reason), 0, ""});
  }

  // Each of these is used up by the next call that it concerns.
  std::atomic<Trouble> nextLobbyRequest = Trouble::none;
  std::atomic<bool> nextLobbyStartFails = false, nextGameStartFails = false;

 private:
  template <class T>
  void remember(std::weak_ptr<T>& place, const std::shared_ptr<T>& link) {
    const std::lock_guard lock(mutex_);
    place = link;
  }
  template <class T>
  std::shared_ptr<T> recall(const std::weak_ptr<T>& place) {
    // The lock covers only the taking of the pointer. The caller uses the link afterwards, so a
    // new start that this sets off can call remember() without a deadlock.
    const std::lock_guard lock(mutex_);
    return place.lock();
  }

  const std::shared_ptr<Service> service_;
  std::mutex mutex_;
  // Weak, so that remembering a link doesn't keep it alive after the client has let go.
  std::weak_ptr<LobbyLink> lobby_;
  std::weak_ptr<GameLink> game_;
};

// GetService() is asked before connect() puts Lines in place, so Lines wraps the real service and
// not itself.
Mischief::Mischief(ClientRun& client, Dice& dice)
    : client_(client), dice_(dice), lines_(std::make_shared<Lines>(GetService())) {
  connect();
}

void Mischief::connect() {
  // Sets the same Lines again, so repeated calls don't stack one wrapper on another.
  SetService(lines_);
}

void Mischief::strike() {
  const auto fault = [](int weight, const char* name, std::function<void()> act) {
    // Captures by copy, because name and act are gone by the time the choice is made.
    return Dice::Choice{weight, [=] { LOG(WARNING) << "Mischief: " << name, act(); }};
  };
  using enum Lines::Trouble;
  // One time in three the local disconnection, otherwise a number from -3 to 14. It is drawn even
  // when another fault is chosen.
  const int reason = dice_.onceIn(3) ? KickedReason::kLocalDisconnected : dice_.below(18) - 3;
  dice_.doOneOf({
      {60, [&] { spoilRequest(); }},
      fault(12, "all is well again", [&] { end(); }),
      fault(4, "the lobby's link breaks", [&] { lines_->loseLobby(); }),
      fault(1, "the lobby is unreachable", [&] { lines_->nextLobbyStartFails = true, lines_->loseLobby(); }),
      fault(3, "the lobby refuses", [&] { lines_->nextLobbyRequest = refusal; }),
      fault(3, "the lobby keeps silent", [&] { lines_->nextLobbyRequest = silence; }),
      fault(2, "kicked from the queue", [&] { lines_->kickFromQueue(); }),
      fault(10, "kicked from the game", [&] { lines_->kickFromGame(reason); }),
      fault(1, "the game server is unreachable", [&] { lines_->nextGameStartFails = true; }),
      fault(1, "another device plays",
            [&] { client_.lobby->playElsewhere(MyUser::getAccountID(), 1, dice_.onceIn(2)); }),
  });
}

void Mischief::spoilRequest() {
  ::demo::WebService& web = client_.web;
  // One that was asked for lately, pictures too, is likely to be asked for again.
  const auto lately = [&] {
    const std::vector<::demo::Query> asked = web.queries();
    // Counts back from the newest query, 0 being the last one, over at most 40. At least one query
    // must have been made.
    return asked.rbegin()[dice_.below(std::min<size_t>(asked.size(), 40))].action;
  };
  const std::string action = dice_.onceIn(4) ? lately() : ::demo::WebService::anyAction;
  const auto fault = [&](int weight, const char* name, std::function<void()> act) {
    return Dice::Choice{weight, [=] { LOG(WARNING) << "Mischief: " << name << " for " << action, act(); }};
  };
  // Has dice of its own, since a reply may be garbled on another thread while dice_ is in use
  // here.
  const auto garbler = [dice = dice_.spare()](const std::string& reply) { return garbled(reply, dice); };
  // The weights add up to 110, so a garbled reply comes in 30 of 110 cases and an expired login in
  // 2.
  dice_.doOneOf({
      fault(30, "a garbled reply", [&] { web.tamperNext(action, garbler); }),
      fault(20, "a bare success", [&] { web.answerNext(action, R"({"ret":0})"); }),
      fault(12, "a refusal",
            [&] {
              web.refuseNext(action, dice_.oneOf<int>({1, -1, 2, -1001}), "no %s");
            }),
      fault(14, "a stall", [&] { web.spoilNext(action, ::demo::Fault::Stall); }),
      fault(14, "a late answer", [&] { web.spoilNext(action, ::demo::Fault::Late); }),
      fault(6, "nonsense", [&] { web.spoilNext(action, ::demo::Fault::Nonsense); }),
      fault(6, "a hang-up", [&] { web.spoilNext(action, ::demo::Fault::HangUp); }),
      fault(6, "a lost answer", [&] { web.spoilNext(action, ::demo::Fault::LoseAnswer); }),
      fault(2, "an expired login", [&] { web.refuseNext(action, loginExpired, ""); }),
  });
}

void Mischief::end() {
  client_.web.endFaults();
  // A switch that nothing has used yet would otherwise still spoil a later start or request.
  lines_->nextLobbyRequest = Lines::Trouble::none;
  lines_->nextLobbyStartFails = lines_->nextGameStartFails = false;
}
