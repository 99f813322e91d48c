#pragma once

#include <set>

#include "core/Base.h"
#include "core/ControllerKeyButtons.h"

class AnyImageView;

/// The base of every screen: the user's background, the way back by key and gamepad, the shortcuts to queue and chat,
/// and what other parts of the client leave for the next screen to show.
///
/// Screens call the base's init, onEnter and onExit first in their own.
class NorvaScene : public NorvaVirtualScene {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// Off from the start.
  void setBackEnable(bool enable) { backEnable_ = enable; }
  bool isBackEnabled() const { return backEnable_; }
  /// In place of closing the screen.
  void setOnBackFunc(std::function<void()> back) { back_ = std::move(back); }
  /// Exactly these gamepad keys together, when the first of them is released; B unless set. A list ends at the first
  /// value that is no key.
  void setJoystickBackKey(std::set<int> keys) { joystickBackKeys_ = std::move(keys); }
  template <class... Keys>
  void setJoystickBackKey(int first, Keys... others) {
    setJoystickBackKey(controllerKeys({first, others...}));
  }
  /// Screens with a background of their own switch this one off.
  void setBackGroudPic(bool show);
  /// Before init(), for a screen that shows the client's logo itself: none lies over the user's own background.
  void setBackgroundLogo(bool show) { backgroundLogo_ = show; }
  /// An answer has changed what one press here pays for, gives up or undoes.
  void noteOffer() {
    const auto wait = [this](float) { scheduleOnce("new offer", 1, [](float) {}); };
    scheduleOnce("new offer", 0, wait);  // from the next frame on: the one that builds what it brings may take long
  }
  /// For a second after that, in which such a press was meant for what showed before.
  bool hasNewOffer() const { return isScheduled("new offer"); }
  /// Whether the chat may open above this screen.
  virtual bool PopChatMessage() const { return true; }

  /// How the account waits for a battle, if it has chosen where to fight.
  static void showArenaWait();

 private:
  void rememberFocus();
  Widget* focusToShow() const;
  void goBack();
  void listenToKeys();
  void openQueue();
  void openChat();
  void showStandardBackground();
  void updateBackground();

  std::string backgroundUrl_;  // empty for the standard picture
  bool backEnable_ = false;
  bool backgroundLogo_ = true;
  std::set<int> joystickBackKeys_{BUTTON_B};
  std::function<void()> back_ = [] { Director::getInstance().popScene(); };
  AnyImageView* background_ = nullptr;
  Widget* lastFocus_ = nullptr;
  std::shared_ptr<const bool> lastFocusAlive_;
};
