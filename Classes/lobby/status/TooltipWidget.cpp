/*
 * Builds a tooltip from its TooltipKind and turns a click, the S key or START into the kind's
 * action. Each of these only emits GAMETOOLTIP_CLICKED; the subscription made in init() then runs
 * the action. init() places what is fixed, while the width and everything placed by it come from
 * Reset(), which has to follow before the tooltip is fit to be seen. The key and controller
 * listeners last from onEnter() to onExit().
 */
#include "lobby/status/TooltipWidget.h"

#include "core/Global.h"
#include "core/entries/Launch.h"
#include "core/events/Lobby.h"
#include "core/events/Ui.h"
#include "core/user/UserProfile.h"
#include "ui/Build.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/HeldDevice.h"

namespace {

constexpr float height = 90, middle = 45;
constexpr char game[] = "image/tooltip_game.png", watching[] = "image/tooltip_game_obverse.png",
               queue[] = "image/tooltip_game_queue.png", matching[] = "image/tooltip_battle_matching.png";

void toGame() {
  emit(events::ACCOUNTSTATUSLAYER_MOVEGAME_DIALOG);
}
void toMatching() {
  emit(events::ACCOUNTSTATUSLAYER_BATTLEMATCH_DIALOG);
}
void toQueue() {
  // While the account is connecting to or playing an observed game, the click leads nowhere.
  const int state = Global::getObserveState();
  if (state != Global::GAME_CONNECTING && state != Global::GAME_PLAYING) screens::openQueue();
}

}  // namespace

const TooltipKind GameTooltip{"GAME_TOOLTIP_GAME", game, nullptr, false, toGame};
const TooltipKind GameObverseTooltip{"GAME_TOOLTIP_OBVERSE", watching, nullptr, false, toGame};
const TooltipKind BattleMatchTooltip{"GAME_TOOLTIP_BATTLE_MATCHING", matching, nullptr, false, toMatching};
const TooltipKind GameQueueTooltip{"GAME_TOOLTIP_GAME_QUEUE", queue, nullptr, true, toQueue};
// Shows a place in the queue, yet leads to the game: of two statuses the first icon's decides.
const TooltipKind ObverseGameAndQueueTooltip{"GAME_TOOLTIP_OBVERSE_AND_QUEUE", watching, queue, true, toGame};
const TooltipKind ObverseGameAndMatchTooltip{"GAME_TOOLTIP_OBVERSE_AND_MATCHING", watching, matching, false, toGame};

bool TooltipWidget::init() {
  if (!Layout::init()) return false;
  setName(kind_.NAME);
  const bool isDouble = kind_.secondIcon != nullptr;
  background_ =
      addNineSlice(this, isDouble ? "image/tooltip_double_status_bk.png" : "image/tooltip_single_status_bk.png",
                   {0, 0, anchor::bottomLeft, {200, height}});
  addPicture(this, kind_.icon, isDouble ? Place{45, 46} : Place{51, middle});
  if (isDouble) addPicture(this, kind_.secondIcon, {110, 46});
  text_ = addText(this, "", 28, {isDouble ? 145.f : 90.f, middle, anchor::left})->setOneLine(600);
  // For the other kinds both pointers stay null, and Reset() takes position_ as the sign that
  // there is a number to place.
  if (kind_.showsPosition) {
    positionIcon_ = addPicture(this, "image/tooltip_position.png", {0, middle});
    position_ = addText(this, "", 28, {0, middle, anchor::left});
  }
  addHint();

  setTouchEnabled(true);
  addTouchEventListener([this](Widget*, TouchPhase phase) { follow(phase); });
  addClickEventListener([](Widget*) {
    UserProfile::setAccountStatusTouchLook(true);
    emit(events::GAMETOOLTIP_CLICKED);
  });
  on(this, events::GAMETOOLTIP_CLICKED, kind_.action);
  return true;
}

/// Until the user has once done what it says.
void TooltipWidget::addHint() {
  hint_ = addPicture(this, "", {0, height + 10, anchor::bottom});
  showForHeldDevice(hint_, {"tooltip_touch_look.png", "tooltip_keyboard_look.png", "tooltip_start_look.png"});
  // The two flags are separate: a click settles the hint for the finger, S or START the one for
  // all other devices. So the choice is made again whenever the held device changes.
  const auto showIfNew = [this] {
    hint_->setVisible(heldDevice() == HeldDevice::finger ? !UserProfile::getAccountStatusTouchLook()
                                                         : !UserProfile::getAccountStatusStartLook());
  };
  showIfNew();
  on(this, events::HELD_DEVICE_CHANGED, showIfNew);
}

void TooltipWidget::Reset(const std::string& text, int position) {
  const bool isDouble = kind_.secondIcon != nullptr;
  text_->setString(text);
  float width = text_->getContentSize().width;
  if (position_) {
    position_->setString(std::to_string(position));
    positionIcon_->setPositionX(width + (isDouble ? 170 : 120));
    position_->setPositionX(width + (isDouble ? 195 : 150));
    width += position_->getContentSize().width;
  }
  // What is added covers the icons, gaps and right margin. A single status with a text 200 wide
  // and a number 30 wide has the number from 350 to 380 and is 200 + 30 + 200 = 430 wide. Without
  // a number it is 200 + 135 = 335.
  width += isDouble ? 250 : position_ ? 200 : 135;
  setContentSize(width, height);
  background_->setContentSize(width, height);
  hint_->setPositionX(width / 2);
}

void TooltipWidget::follow(TouchPhase phase) {
  if (phase == TouchPhase::began) draggedFrom_ = getPosition();
  // Counted from where the drag began, not from the last move, so that the steps can't add up to a
  // drift.
  if (phase == TouchPhase::moved) setPosition(draggedFrom_ + (getTouchMovePosition() - getTouchBeganPosition()));
}

void TooltipWidget::onEnter() {
  Layout::onEnter();
  constexpr int beforeAllScreens = -100;
  keys_ = KeyListener::create();
  keys_->onKeyReleased = [this](int key, Event& event) {
    if (key == KEY_S) start(event);
  };
  pads_ = ControllerListener::create();
  pads_->onKeyUp = [this](Controller*, int key, Event& event) {
    if (key == BUTTON_START) start(event);
  };
  EventDispatcher::getInstance().addListener(keys_.get(), beforeAllScreens);
  EventDispatcher::getInstance().addListener(pads_.get(), beforeAllScreens);
}

void TooltipWidget::onExit() {
  // The listeners hold a bare pointer to this widget, so they must not outlast its time on the
  // stage; onEnter() makes new ones.
  EventDispatcher::getInstance().removeListener(keys_.get());
  EventDispatcher::getInstance().removeListener(pads_.get());
  Layout::onExit();
}

void TooltipWidget::start(Event& event) {
  // In these cases the event isn't stopped, so that the queue screen or the dialog can still use
  // the key. Otherwise stopping it keeps one press from also acting on the listeners that come
  // later.
  if (runningScreenKind() == ScreenKind::queue || findTopDialog()) return;
  event.stop();
  UserProfile::setAccountStatusStartLook(true);
  emit(events::GAMETOOLTIP_CLICKED);
}
