/*
 * Runs the steps of registration, binding and password recovery as layers of one scene, one at a
 * time. The mode picks the first step; after that the layers call goTo() themselves and pass on
 * the checked account. goBack() decides by step and mode whether leaving needs a question and
 * where it leads.
 */
#include "account/register/RegisterScene.h"

#include "account/register/FindPwdLayer.h"
#include "account/register/RegisterBindLayer.h"
#include "account/register/RegisterBindOtherLayer.h"
#include "account/register/RegisterSetPwdLayer.h"
#include "account/register/RegisterSetQuestionLayer.h"
#include "account/welcome/WeChatIdentity.h"
#include "core/Analytics.h"
#include "core/entries/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/hints/JoystickTipsWidget.h"

RegisterScene::~RegisterScene() {
  // The WeChat identity is shared by all screens; left set, it would be sent along with a later
  // registration.
  weChatToBind = {};
}

bool RegisterScene::init() {
  constexpr int recoveryOpened = 16, registrationOpened = 17;
  if (!NorvaScene::init()) return false;
  setBackGroudPic(false);
  setBackEnable(true);
  setOnBackFunc([this] { goBack(); });
  addPicture(this, "image/aboutus_bg.webp", {0, 0, anchor::bottomLeft, Director::designSize});
  addHintBar(this, {BUTTON_A, BUTTON_B});
  if (mode_ == Mode::forgottenPassword) NorvaAnalytics(recoveryOpened);
  if (mode_ == insistentNewAccount) NorvaAnalytics(registrationOpened);
  // Last, so that the layer is added after the background picture.
  goTo(mode_ == Mode::forgottenPassword ? Step::recoveryAccount : Step::account);
  return true;
}

RegisterBaseLayer* RegisterScene::createLayer(Step step, const std::string& account) {
  switch (step) {
    case Step::account:
      return make<RegisterBindLayer>(this);
    case Step::password:
    case Step::recoveryPassword:
      // One layer serves both password steps; the flag tells it that this is a recovery.
      return make<RegisterSetPwdLayer>(this, account, step == Step::recoveryPassword);
    case Step::question:
      return make<RegisterSetQuestionLayer>(this);
    case Step::bindOther:
      return make<RegisterBindOtherLayer>(this);
    case Step::recoveryAccount:
      return make<FindPwdLayer>(this);
  }
  return nullptr;
}

void RegisterScene::goTo(Step step, const std::string& account) {
  if (layer_) {
    // The extra reference is given up by the autorelease pool later, so a layer whose callback led
    // here lives until that callback has returned.
    layer_->retain();
    layer_->autorelease();  // it may be the caller
    layer_->removeFromParent();
  }
  step_ = step;
  // The first recovery page is made once and kept, so coming back from the password step finds the
  // typed account and the chosen area again.
  if (step == Step::recoveryAccount && !recoveryEntry_) recoveryEntry_ = createLayer(step, account);
  layer_ = step == Step::recoveryAccount ? recoveryEntry_.get() : createLayer(step, account);
  addChild(layer_.get());
}

void RegisterScene::goBack() {
  const auto leave = [] { Director::getInstance().popScene(); };
  const auto goHome = [this] { enterMain(); };
  // Confirming leaves for the screen below up to the password, but leads home from the later
  // steps. A visitor's binding goes home from its first step, too. Only a recovery's password step
  // returns to an earlier step of this scene.
  switch (step_) {
    case Step::account:
      if (mode_ == insistentNewAccount) return askBeforeGoing(tr("register_exit_tips1"), leave);
      if (mode_ == Mode::bindVisitor) return askBeforeGoing(tr("register_exit_tips2"), goHome);
      return leave();
    case Step::password:
      return askBeforeGoing(tr("register_exit_tips1"), leave);
    case Step::question:
    case Step::bindOther:
      return askBeforeGoing(tr("register_exit_tips2"), goHome);
    case Step::recoveryAccount:
      return leave();
    case Step::recoveryPassword:
      return askBeforeGoing(tr("find_pwd_back_tips"), [this] { goTo(Step::recoveryAccount); });
  }
}

void RegisterScene::askBeforeGoing(const std::string& question, std::function<void()> go) {
  // Cancel has no action, so the step stays as it is.
  askUser(this, question, {{tr("common_cancel")}, {tr("common_sure"), std::move(go)}});
}

void RegisterScene::enterMain() {
  whenShown(this, "home", [] { screens::openHome(); });  // the answer may come when a game runs above
}
