#pragma once

#include "core/entries/Account.h"
#include "core/screen/NorvaScene.h"

class RegisterBaseLayer;

/// Where an account is registered, a visitor's is bound, and a forgotten password is set anew: step by step.
class RegisterScene : public NorvaScene {
 public:
  using Mode = screens::Registration;
  /// A registration that asks before it is left.
  static constexpr Mode insistentNewAccount{1};

  enum class Step { account, password, question, bindOther, recoveryAccount, recoveryPassword };

  explicit RegisterScene(Mode mode = Mode::newAccount) : mode_(mode) {}
  ~RegisterScene() override;
  bool init() override;

  Mode mode() const { return mode_; }
  bool isBind() const { return mode_ == Mode::bindVisitor || mode_ == Mode::bindVisitorAtLogin; }

  /// The password steps are for the account that a code was sent to.
  void goTo(Step step, const std::string& account = "");
  /// The account is there: from now on the way back leads home.
  void accountMade() { step_ = Step::question; }
  /// To the home page.
  void enterMain();

 private:
  RegisterBaseLayer* createLayer(Step step, const std::string& account);
  void goBack();
  void askBeforeGoing(const std::string& question, std::function<void()> go);

  const Mode mode_;
  Step step_ = Step::account;
  RefPtr<Node> layer_;
  RefPtr<Node> recoveryEntry_;  // the user comes back to what they typed there
};
