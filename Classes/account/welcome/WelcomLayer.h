#pragma once

#include "account/welcome/WeChatIdentity.h"
#include "core/Base.h"

class AnyImageView;
class TextInput;

/// A page of the welcome screen, with all that leads from there into the service.
class WelcomLayer : public Layer {
 public:
  explicit WelcomLayer(LayerSwitcher* pages) : pages_(pages) {}
  bool init() override;
  void onEnter() override;

  // --- Logins: WelcomLogins.cpp

  void UserLoginForLoginToken(bool waiting = false);
  /// Without waiting, a failure leads to the login page.
  void UserLoginForVisitor(bool waiting = false);
  void UserLoginForPasswd(TextInput* account, TextInput* password);
  void WxQrCodeLogin(const std::string& unionId, const std::string& type, const std::string& state);
  void WeChatAppLogin(const std::string& code);

 protected:
  /// The first step of a start; each leads to the next.
  void GetDeviceInfo();
  /// Does what changes the page or the screen: now, or once the start animation has ended. Then only the latest counts.
  void ActionEndFunc(std::function<void()> action);
  void openLoginPage();

  /// At WeChat the user is somebody whom no account knows. Only who says so here gets this identity bound.
  void askToBind(const WeChatIdentity& stranger);

  virtual std::string phoneArea() const { return ""; }

  LayerSwitcher* const pages_;
  std::function<void()> pendingAction_;
  inline static bool _actionisFinish = false;

 private:
  void GetChannelPic(std::function<void()> then);
  void showLogo(const std::string& url, float seconds, std::function<void()> then);
  void ChannelPicGone(bool deviceKnown);
  /// Asks whether to try again or to end the client. Where the service has answered, another login may lead on.
  void PopupDialogMessage(const std::string& message, std::function<void()> retry, bool isAnswered);

  /// Whether the user is in. Tells them when the account is banned.
  template <class Reply>
  bool takeReply(const Reply& reply, const std::string& kind, bool forOneGame = false);
  void openGameOrHome();

  AnyImageView* logo_ = nullptr;
};
