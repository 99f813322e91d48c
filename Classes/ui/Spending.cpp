#include "ui/Spending.h"

#include "Android/Toast.h"
#include "core/NodeTools.h"
#include "core/Sale.h"
#include "core/Screens.h"
#include "core/entries/Input.h"
#include "core/events/Ninja.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "ui/SilentReading.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/PressRules.h"

namespace {

/// Ends, and tells how, when each of its parts is known or has been dropped.
struct Reading {
  std::function<void(bool known)> done;
  bool isWhole = true;

  ~Reading() {
    // Posted: parts are dropped while screens end, or the client.
    postToMainThread([done = std::move(done), known = isWhole] { done(known); });
  }
};

struct Part {
  std::shared_ptr<Reading> reading;

  ~Part() {
    if (reading) reading->isWhole = false;
  }
};

std::function<void()> partOf(const std::shared_ptr<Reading>& reading) {
  const auto part = std::make_shared<Part>();
  part->reading = reading;
  return [part] { part->reading.reset(); };
}

constexpr EventOf<std::shared_ptr<Reading>> inDoubt{"spending in doubt"};

// The slot of the login that is taken while nobody knows what the last request did.
constexpr char doubt[] = "spending in doubt";
Lifetime::Id lastDoubt = 0;
spending::Sent lost;

// By then the service has done what it ever will. A reading from before shows it only if it has done it already.
constexpr double longestWork = 30;  // seconds

bool isLess(const std::pair<int, int>& balance, const std::pair<int, int>& before) {
  return balance.first < before.first || balance.second < before.second;
}

void readAnew(std::function<void(bool known)> done) {
  const auto reading = std::make_shared<Reading>();
  const bool isLate = Clock::seconds() >= lost.time + longestWork;
  // A slow reading says nothing of what has been lost since it began.
  reading->done = [=, done = std::move(done), about = lastDoubt](bool known) {
    if (known && (isLate || isLess(knownBalance(), lost.balance))) loginRequests().forget(about);
    done(known && !loginRequests().isTaken(doubt));
  };
  emit(inDoubt, reading);
  readBalance([known = partOf(reading)](bool isKnown) {
    if (isKnown) known();
  });
}

void beginDoubt() {
  lastDoubt = loginRequests().take(doubt);
  readAnew([](bool) {});
  const double left = lost.time + longestWork - Clock::seconds();
  if (left <= 0) return;
  Node* root = Director::getInstance().getRunningScene();
  root->unschedule(doubt);
  root->scheduleOnce(doubt, static_cast<float>(left) + 0.1f, [](float) {  // a timer may be early by a hair
    if (spending::isInDoubt()) readAnew([](bool) {});
  });
}

}  // namespace

void whenInDoubt(Node* node, std::function<void(std::function<void()>)> read) {
  on(node->lifetime(), inDoubt, [node, read = std::move(read)](const std::shared_ptr<Reading>& reading) {
    if (node->isRunning()) return read(partOf(reading));
    whenShown(node, "in doubt", beginDoubt);  // until then it shows what was before
  });
}

/// Discounts, coupons and memberships end by themselves, and nobody tells.
static void readWhenOld(Node* node, const std::function<void(std::function<void()>)>& read) {
  constexpr double goodFor = 1800;  // seconds
  const auto check = [=, next = Clock::seconds() + goodFor](float) mutable {
    if (Clock::seconds() < next) return;
    next = Clock::seconds() + 1;
    // An answer that the login has expired would end the game.
    if (runningScreenKind() == ScreenKind::game) return;
    const Dialog* top = findTopDialog();
    const bool isReading = dynamic_cast<const LoadingDialog*>(top);  // as many do when the user returns to them
    if (top && top != node && !isReading && !ContainChild(top, node)) return;  // the user types or pays there
    next = Clock::seconds() + goodFor;
    if (!isReading) read([silence = readSilently(node)] {});
  };
  node->schedule("old belongings", check);
}

void whenOutdated(Node* node, std::function<void(std::function<void()>)> read) {
  const auto readSoon = [node, read] {
    node->scheduleOnce("belongings", 0, [read](float) { read([] {}); });  // off stage it waits
  };
  for (const auto& news : {events::UPDATE_BUYGAMESCENE_INFO, events::exchange_success_action,
                           events::USER_POINT_CARD_SUCCESS_ACTION, events::ninjaStoreOutdated})
    on(node->lifetime(), news, readSoon);
  on(node->lifetime(), events::buy_chargepoint_success_action, readSoon);
  readWhenOld(node, read);
  whenInDoubt(node, std::move(read));
}

static auto closing(Dialog* question) {
  noteQuestion();
  return [question](std::function<void()> known) {
    known();
    noteUnaskedDialog();  // what it covered may sell something, too
    question->dismiss();
  };
}

void closeInDoubt(Dialog* question) {
  whenInDoubt(question, closing(question));
}

void closeIfOutdated(Dialog* question) {
  whenOutdated(question, closing(question));
}

namespace spending {

bool isInDoubt() {
  return loginRequests().isTaken(doubt);
}

bool mayStart() {
  if (loginRequests().isTaken(slot) || screens::refusesPress()) return false;
  if (!isInDoubt()) return true;
  PopToast(tr("spending_still_unknown"));  // at once: a page that can't be read waits for its own button
  readAnew([](bool known) {
    if (known) PopToast(tr("spending_read_anew"));
  });
  return false;
}

bool hasPaused() {
  if (!goesOnPressing()) return true;
  PopToast(tr("spending_pause"));
  return false;
}

std::function<void()> wait() {
  Node* root = Director::getInstance().getRunningScene();
  const auto finish = serverRequest::wait(root, root);
  const Lifetime::Id id = loginRequests().atEnd(finish);
  return [=] {
    loginRequests().forget(id);
    finish();
  };
}

void answerLost(const Sent& request) {
  tellUser(aboveAll(), tr("spending_answer_lost"));
  noteUnaskedWarning();  // whoever closes it unread pays again
  noteDeed();
  lost = request;
  beginDoubt();
}

std::string successText(const std::string& words) {
  return words.empty() ? tr("spending_done") : words;
}

static constexpr char ownChange[] = "own change";  // taken while the lobby's news may be of what was bought here

void readOwnChange() {
  constexpr float longestWay = 2;  // seconds
  loginRequests().take(ownChange);
  Director::getInstance().getRunningScene()->scheduleOnce(ownChange, longestWay,
                                                          [](float) { loginRequests().stop(ownChange); });
  readBalance([](bool) {});
}

void noticeOthers(const std::pair<int, int>& balanceBefore) {
  if (!isLess(knownBalance(), balanceBefore) || loginRequests().isTaken(slot) || loginRequests().isTaken(ownChange))
    return;
  emit(events::UPDATE_BUYGAMESCENE_INFO);
}

void tellElsewhere(const ServerFailure& end) {
  const bool succeeded = end.code == 0 && end.ret == 0;
  succeeded ? PopToast(tr("spending_done")) : toastFailure(end, Wording::numbered);
}

}  // namespace spending
