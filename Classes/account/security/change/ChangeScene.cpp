/*
 * Builds the frame shared by the screens that change proofs, swaps the form inside it, and closes
 * the screen when the bound phone, address or question turns out to have changed elsewhere.
 */
#include "account/security/change/ChangeScene.h"

#include "Android/Toast.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "ui/Build.h"
#include "ui/Spending.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusSearch.h"
#include "ui/hints/JoystickTipsWidget.h"

/// What the forms speak of.
static auto proofs() {
  return std::tuple(MyUser::getBindPhone(), MyUser::getBindEmail(), MyUser::getSafetyQuestion());
}

bool ChangeScene::init() {
  if (!NorvaScene::init()) return false;
  setBackGroudPic(false);
  setBackEnable(true);
  addPicture(this, "image/aboutus_bg.webp", {0, 0, anchor::bottomLeft, Director::designSize});
  title_ = addScreenTitle(this, "");
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  // `before` is read once, as the screen opens, so later events are compared with that moment.
  on(this, events::MyUser_EventCuscomName, [this, before = proofs()] {
    // What is changed here closes the screen with its answer, which the lobby's news may overtake.
    if (proofs() == before || loginRequests().isTaken(spending::slot)) return;
    // The delay of 0 leaves the removal to the scheduler, so the screen doesn't go while it is
    // still handling the event.
    scheduleOnce("changed elsewhere", 0, [this](float) {
      PopToast(tr("safety_changed_elsewhere"));
      Director::getInstance().removeScene(this);
    });
  });
  return true;
}

void ChangeScene::showLayout(Node* layout) {
  if (layout_) {
    // The form may be running the handler that called this. The extra reference keeps it alive
    // past its removal, until the autorelease pool is drained.
    layout_->retain();
    layout_->autorelease();
    layout_->removeFromParent();
  }
  addChild(layout_ = layout);
}

std::function<void()> screenCloser(Node* form) {
  // The screen is looked up now, while the form is still attached to it. The shared flag later
  // tells whether the screen still exists, without touching it.
  auto* screen = GetParentWithType<ChangeScene>(form);
  return [screen, alive = screen->aliveFlag()] {
    if (*alive) Director::getInstance().removeScene(screen);
  };
}
