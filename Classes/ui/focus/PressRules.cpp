#include "ui/focus/PressRules.h"

#include <map>

#include "Android/Toast.h"
#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "scene/Frames.h"
#include "ui/Keys.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusSearch.h"

namespace {

constexpr float samePlace = 100;
constexpr int64_t firstMomentMs = 300, stoppingMs = 1000, pauseMs = 1300, longestMs = 4000;
int64_t lastUnaskedMs = 0, lastOfferMs = 0, lastWarningMs = 0, lastQuestionMs = 0, questionShownMs = 0, newViewMs = 0,
        lastComingMs = 0;
int64_t lastPricesMs = 0, lastDeedMs = -1;
int64_t firstPressMs = 0, lastPressMs = 0;  // the first and last of those without a pause
uint64_t framesBefore = 0;                  // what came last showed

/// Now, and when what has come shows, however long that takes.
void noteTwice(int64_t& time) {
  const auto note = [&time] { time = Clock::milliseconds(); };
  note();
  postToMainThread(note);
}

bool isRecent(int64_t time, int64_t lasting) {
  return Clock::milliseconds() - time < lasting;
}

/// Nobody reads it below a spinner, which the same answer may have brought.
void noteReading(int64_t& time) {
  noteTwice(time);
  RepeatCallInMainThread([&time] {
    if (dynamic_cast<LoadingDialog*>(findTopDialog())) noteTwice(time);
    return !isRecent(time, stoppingMs);
  });
}

bool isDialogOpen() {
  const Dialog* top = findTopDialog();
  return top && top->isVisible();  // a game's keyboard may lie hidden below the controller
}

/// By the keys that confirm, or in one place.
struct QuickPresses {
  int64_t lastMs = 0;
  bool isLate = false;    // the last was meant for what showed before
  bool isUnread = false;  // what came asks something, or came unasked, and there was no pause since

  /// `forLong`: late ones make those that follow late for a second, also where nothing is unread.
  void add(bool isSame, bool forLong, bool isElsewhere = false) {
    const int64_t before = std::exchange(lastMs, Clock::milliseconds());
    // On a slow device the press is heard late, and a question that the last one has brought shows late.
    const int64_t lateMs = inputDelayMs() + (before <= lastQuestionMs ? questionShownMs - lastQuestionMs : 0);
    const bool isQuick = isSame && lastMs - before - lateMs < firstMomentMs;
    lastPressMs = lastMs;
    if (!isSame || lastMs - before - lateMs >= pauseMs) firstPressMs = lastMs;
    if (isQuick && isElsewhere) noteNewView();
    if (isSame && isRecent(lastWarningMs, stoppingMs) && isDialogOpen()) {
      lastWarningMs = lastOfferMs = lastMs;
      PopToast(tr("spending_pause"));  // or the dialog looks dead
    }
    if (isSame && arePricesNew()) lastPricesMs = lastMs;  // nobody reads them while pressing on
    // Since then the user may have closed it and opened something else.
    const bool isOfferLatest = isOfferNew() && lastComingMs <= lastOfferMs;
    isUnread =
        isRecent(lastUnaskedMs, firstMomentMs) || isOfferLatest || (isQuick && (isUnread || before <= lastQuestionMs));
    const bool isInGame = runningScreenKind() == ScreenKind::game && !isDialogOpen();
    const bool isForLong = !isInGame && (isUnread || (forLong && isRecent(newViewMs, stoppingMs)));
    const bool goesOn = isLate && (isViewNew() || isForLong);
    isLate = comesTooSoon() || isOfferNew() || (isQuick && (before <= newViewMs || goesOn));
  }
};
QuickPresses taps;
Point lastPlace;

std::map<const Controller*, QuickPresses> keyPresses;  // who goes on pressing keeps no other player waiting

void addKeyPress(const Controller* pad, bool isElsewhere = false) {
  static int64_t lastMs = 0;  // on any pad
  QuickPresses& own = keyPresses[pad];
  if (isElsewhere || lastMs <= newViewMs) own.lastMs = lastMs;  // two players may mean the same
  own.add(true, true, isElsewhere);
  lastMs = own.lastMs;
}

struct Aim {
  std::shared_ptr<const bool> widget;
  std::string entry;
  bool operator==(const Aim&) const = default;
};
std::map<std::pair<const Controller*, int>, Aim> aims;  // of the keys that are down

Aim aimNow() {
  const Widget* widget = FindFocusWidget();
  if (!widget) return {};
  const auto* cell = GetParentWithType<TableViewCell>(widget);
  return {widget->aliveFlag(), cell ? cell->getName() : ""};
}

}  // namespace

void noteComing() {
  framesBefore = framesDrawn();
  lastComingMs = Clock::milliseconds();
  noteNewView();
}

void noteNewView() {
  newViewMs = Clock::milliseconds();
}

void noteUnaskedDialog() {
  noteTwice(lastUnaskedMs);
}

void noteUnaskedOffer() {
  noteUnaskedDialog();
  noteReading(lastOfferMs);
}

void noteUnaskedWarning() {
  noteUnaskedOffer();
  noteReading(lastWarningMs);
}

void noteDeed() {
  lastDeedMs = Clock::milliseconds();
}

void noteNewPrices() {
  noteReading(lastPricesMs);
}

bool goesOnPressing() {
  const bool goesOnSinceDeed = firstPressMs <= lastDeedMs && lastDeedMs <= lastPressMs;
  return goesOnSinceDeed || lastPressMs - firstPressMs >= longestMs || arePricesNew();
}

void noteQuestion() {
  lastQuestionMs = Clock::milliseconds();
  noteTwice(questionShownMs);
}

bool comesTooSoon() {
  const Director& director = Director::getInstance();
  const auto& screens = director.getSceneStack();
  return isRecent(lastUnaskedMs, firstMomentMs) || framesSeen() <= framesBefore ||
         (!screens.empty() && screens.back() != director.getRunningVirtualScene());  // another comes
}

bool endIfTooSoon(const Controller* pad, int key) {
  if (!comesTooSoon()) return false;
  if (keys::enter.contains(key)) addKeyPress(pad);  // who goes on pressing hasn't read it
  EventDispatcher::getInstance().endPresses(Director::getInstance().getRunningScene());
  return true;
}

bool isOfferNew() {
  return isRecent(lastOfferMs, stoppingMs) && isDialogOpen();
}

bool arePricesNew() {
  return isRecent(lastPricesMs, stoppingMs);
}

bool isViewNew() {
  return isRecent(newViewMs, firstMomentMs);
}

bool isTapForLastView(Point place) {
  const Point way = place - std::exchange(lastPlace, place);
  taps.add(way.length() < samePlace, isDialogOpen());
  return taps.isLate;
}

bool isKeyForLastView(const Controller* pad) {
  return keyPresses[pad].isLate;
}

void noteLift(const Touch& touch) {
  if ((touch.point - touch.start).length() >= samePlace) firstPressMs = Clock::milliseconds();
}

void notePress(const Controller* pad, int key) {
  static Aim last;
  static bool confirms = false;
  const Aim aim = aims[{pad, key}] = aimNow();
  const bool isElsewhere = std::exchange(last, aim) != aim;
  // Without another key in between the first press has moved the focus, or its answer.
  const bool isSecond = std::exchange(confirms, keys::enter.contains(key));
  if (confirms) addKeyPress(pad, isElsewhere && isSecond);
  if (!isSecond) firstPressMs = Clock::milliseconds();
}

bool isStillMeant(const Controller* pad, int key) {
  const auto press = aims.extract({pad, key});
  return press && press.mapped() == aimNow();
}
