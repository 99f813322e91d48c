/*
 * Plays the welcome animation while the updater checks, and lets the start go on as each ends. The
 * check leads to GetDeviceInfo, the animation's end to the step kept in `pending_`.
 */
#include "account/InitialLayer.h"

#include "core/Updater.h"
#include "ui/Listen.h"

bool InitialLayer::init() {
  if (!WelcomLayer::init()) return false;
  on(this, Updater::checkFinished, [this] { updateChecked(); });

  animationFinished = false;
  const SceneFile animation = SceneFile::load("NorvaWelcomeLayer.csb");
  if (!animation.node) {
    // Without the file no last frame would ever come, and the pending step would never run.
    animationEnded();
    return true;
  }
  addChild(animation.node);
  animation.timeline->setLastFrameCallback([this] { animationEnded(); });
  animation.timeline->play(0, 60, false);
  return true;
}

void InitialLayer::onEnter() {
  WelcomLayer::onEnter();
  // The process may outlive the application, and then nobody checks again.
  if (Updater::getInstance()->isChecked()) updateChecked();
}

void InitialLayer::updateChecked() {
  const Updater* updater = Updater::getInstance();
  // Only a forced update holds the start back; an optional one doesn't.
  if (!updater->needUpdate() || !updater->isForceUpdate()) GetDeviceInfo();
}

void InitialLayer::animationEnded() {
  animationFinished = true;
  // The step is taken out before it runs, so it can't run twice, and one that is set meanwhile
  // isn't wiped.
  scheduleOnce("pending", 1, [this](float) { runStep(std::exchange(pending_, STEP_NONE)); });
}

void InitialLayer::onExit() {
  animationFinished = true;
  WelcomLayer::onExit();
}
