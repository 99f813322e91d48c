/*
 * Plays the opening animation while the update check runs, and runs the pending action one second
 * after the animation has ended. The check and the animation may finish in either order; each sets
 * its flag, and the spinner shows only when both are set.
 */
#include "account/welcome/InitialLayer.h"

#include "core/events/Core.h"
#include "core/update/Updater.h"
#include "ui/Build.h"
#include "ui/hints/Spinner.h"

bool InitialLayer::init() {
  if (!WelcomLayer::init()) return false;
  on(this, events::updater_event_checkfinish, [this] { updateChecked(); });

  _actionisFinish = false;
  spinner_ = add(this, makeSpinner("").widget, {960, 280, anchor::center, {}, 1});
  spinner_->setVisible(false);
  const SceneFile animation = SceneFile::load("NorvaWelcomeLayer.csb");
  if (!animation.node) {
    // Without an animation its end is reported at once, or the pending action would wait for a
    // callback that can't come.
    animationEnded();
    return true;
  }
  addChild(animation.node);
  animation.timeline->setLastFrameCallback([this] { animationEnded(); });
  animation.timeline->play(0, 60, false);
  return true;
}

void InitialLayer::updateChecked() {
  const Updater* updater = Updater::getInstance();
  // A forced update halts the start here: the device's information isn't requested and the spinner
  // stays hidden.
  if (updater->needUpdate() && updater->isForceUpdate()) return;
  GetDeviceInfo();
  isChecked_ = true;
  showThatItWaits();
}

/// For a slow service. The check itself has a waiting dialog.
void InitialLayer::showThatItWaits() {
  spinner_->setVisible(isChecked_ && _actionisFinish);
}

void InitialLayer::animationEnded() {
  _actionisFinish = true;
  showThatItWaits();
  scheduleOnce("pending", 1, [this](float) { ActionEndUpdateFuncion(); });
}

void InitialLayer::ActionEndUpdateFuncion() {
  // The action is cleared before it runs, so it can't run twice, and one that it sets itself isn't
  // lost.
  if (const auto action = std::exchange(pendingAction_, nullptr)) action();
}

void InitialLayer::onExit() {
  _actionisFinish = true;
  WelcomLayer::onExit();
}
