#pragma once

#include <memory>

#include "account/register/PhoneAreaPicker.h"
#include "account/welcome/WelcomLayer.h"

/// The login page.
class LoginLayer : public WelcomLayer {
 public:
  static LoginLayer* create(LayerSwitcher* pages, bool bindMode = false) { return make<LoginLayer>(pages, bindMode); }
  explicit LoginLayer(LayerSwitcher* pages, bool bindMode = false) : WelcomLayer(pages), bindMode_(bindMode) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// What the next login page has in its account field: an account that turned out to be registered already.
  inline static std::string _account;

 protected:
  std::string phoneArea() const override { return areas_ ? areas_->area().get_country_code() : ""; }

 private:
  void addInputs(bool withAreas);
  void addButtons(float y);
  void addWeChat();
  void listenToWeChat();
  void visitorClicked();
  void registerClicked();
  void weChatClicked();
  void WeChatAppBtnEnable();
  void fillIn(const std::string& account);

  const bool bindMode_;
  TextInput* account_ = nullptr;
  TextInput* password_ = nullptr;
  Button* weChat_ = nullptr;
  std::string weChatCode_;  // each is good for one login
  std::unique_ptr<PhoneAreaPicker> areas_;
};
