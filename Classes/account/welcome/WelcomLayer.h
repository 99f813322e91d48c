#pragma once

#include "core/Base.h"

class AnyImageView;
class TextInput;
namespace ptc {
class userinfo;
}

/// A page of the welcome screen, with the ways into the service that all of them share.
///
/// A start is a chain of replies beside an animation: what they lead to waits for its end.
class WelcomLayer : public Layer {
 public:
  explicit WelcomLayer(LayerSwitcher* pages) : pages_(pages) {}
  bool init() override;
  void onEnter() override;

  // --- Logins

  void UserLoginForLoginToken();
  /// Without waiting, a failure leads to the login page.
  void UserLoginForVisitor(bool waiting = false);
  void UserLoginForPasswd(TextInput* account, TextInput* password);
  void WxQrCodeLogin(const std::string& unionId, const std::string& type, const std::string& state);
  void WeChatAppLogin(const std::string& code);

 protected:
  /// What comes after the start animation.
  enum Step { STEP_NONE, STEP_LOGO, STEP_GUIDE, STEP_LOGIN, STEP_HOME };
  /// At once, or in place of what waited for the animation's end.
  void proceed(Step step);
  void ActionEndFunc(Step step);

  void GetDeviceInfo();
  /// Asks whether to try again or to end the client.
  void PopupDialogMessage(const std::string& message, void (WelcomLayer::*retry)());

  /// At WeChat the user is somebody whom no account knows.
  void askToBind(const std::string& unionId, const std::string& type);
  /// The next login or registration binds the identity that askToBind() was about, if there is one.
  void bindNext() const;

  virtual std::string phoneArea() const { return ""; }

  LayerSwitcher* const pages_;
  Step pending_ = STEP_NONE;
  inline static bool _actionisFinish = false;

 private:
  void GetChannelPic();
  void showLogo(float seconds);
  void ChannelPicGone();

  /// Whether the user is in. Tells them when the account is banned.
  template <class Reply>
  bool takeReply(const Reply& reply, const std::string& kind);
  void openGameOrHome();

  AnyImageView* logo_ = nullptr;
  std::string logoUrl_;
  bool deviceKnown_ = false;
  std::string weChatUnionId_, weChatType_;
};
