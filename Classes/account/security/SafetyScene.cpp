/*
 * Builds the safety page in one of two forms, chosen by isVisitor() when the scene is set up. A
 * visitor gets a background and a page with two buttons, to log in or to register; another user
 * gets the list of bindings. Title, hint bar and statistics are common to both.
 */
#include "account/security/SafetyScene.h"

#include "account/security/SafetyInfoLayout.h"
#include "core/Analytics.h"
#include "core/entries/Account.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Visitor.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

bool SafetyScene::init() {
  constexpr int safetyShown = 36;
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  // Added before the title and the layout, so that they are drawn over it.
  if (isVisitor()) addPicture(this, "image/aboutus_bg.webp", {0, 0, anchor::bottomLeft, Director::designSize});
  addScreenTitle(this, tr("safety_title"));
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  if (isVisitor())
    addChild(make<SafetyTmpUserLayout>());
  else
    addChild(make<SafetyInfoLayout>());
  NorvaAnalytics(safetyShown);
  return true;
}

bool SafetyTmpUserLayout::init() {
  if (!Layout::init()) return false;
  constexpr Size buttonSize{403, 128};
  // Logging in from here takes a second step: the login screen opens only from the confirming
  // button of this dialog, while cancelling has no action of its own.
  const auto askToLogIn = [this] {
    askUser(this, tr("safety_visitor_login_tips"),
            {{tr("common_cancel")},
             {tr("safety_visitor_login_dialog_sure_btn_title"), [] { screens::openLogin(true); }, true}});
  };
  addPicture(this, "image/safetytmpuser_content.png", {960, 540});
  addButton(this, plainButton, tr("safety_safetytmpuserlayout_login"), {650, 190, anchor::center, buttonSize},
            askToLogIn);
  // The focus starts on registration, which opens at once, without the question that login asks
  // first.
  FocusManager::ChangeFocus(addButton<NorvaButton>(
      this, plainButton, tr("safety_safetytmpuserlayout_register"), {1270, 190, anchor::center, buttonSize},
      [] { screens::openRegistration(screens::Registration::bindVisitorAtLogin); }));
  return true;
}
