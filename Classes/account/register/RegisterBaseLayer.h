#pragma once

#include "account/register/RegisterScene.h"
#include "core/user/MyUser.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"

class ResendButton;
class TextInput;

/// What the steps of a registration have in common: their look, and the two requests around a verification code.
class RegisterBaseLayer : public Layer {
 public:
  bool init() override;
  void onEnter() override;

 protected:
  using Step = RegisterScene::Step;
  /// What a code is for, by the service's numbers.
  enum class CodeFor { registration = 1, recovery = 3, binding = 4 };

  static constexpr float middle = 960;
  static inline const ButtonLook stepButton{"button_normal.png", "button_select.png", "button_normal.png", 32};

  explicit RegisterBaseLayer(RegisterScene* scene) : scene_(scene) {}

  void setTitle(const std::string& title) { title_->setString(title); }
  /// The row of the first two steps, or from the third on of all four.
  void addStepRow(size_t current);
  /// A grey line above this height.
  Text* addTip(const std::string& text, float y);
  ResendButton* addResend(const Place& place, OnClick onClick);
  /// Asks whether the user wants to go home without this step.
  void addSkipButton(const std::string& goHome);

  struct Refusal {
    int ret;
    std::string message, accountId;
  };
  /// A refusal that `onRefused` doesn't take is a toast.
  void getVerifyCode(CodeFor purpose, const std::string& account, std::function<void()> onSent,
                     std::function<bool(const Refusal&)> onRefused = nullptr);

  struct Submission {
    CodeFor purpose;
    std::string account, code, password = {}, inviteCode = {};
  };
  /// When `onDone` runs the user is logged in to the account.
  void setVerifyCode(const Submission& submission, std::function<void()> onDone);

  RegisterScene* const scene_;
  Widget* firstFocus_ = nullptr;  ///< each time the step is entered

 private:
  static std::pair<std::string, std::string> boundContacts() {
    return {MyUser::getBindPhone(), MyUser::getBindEmail()};
  }
  /// A binding is also refused where another device has bound the account: that ends it here.
  void tellUnlessBound(CodeFor purpose, const ServerFailure& failure, std::function<void()> tell);
  /// After a lost answer: the service refuses to do again what it has done.
  void goOnIfDone(const Submission& submission, std::function<void()> onDone);

  Text* title_ = nullptr;
  const std::pair<std::string, std::string> before_ = boundContacts();
};
