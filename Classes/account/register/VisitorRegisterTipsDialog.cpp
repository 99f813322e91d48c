#include "account/register/VisitorRegisterTipsDialog.h"

#include "core/entries/Account.h"
#include "core/entries/Stream.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Visitor.h"
#include "ui/dialog/DialogMessage.h"

VisitorRegisterTipsDialog::VisitorRegisterTipsDialog(Node* parent)
    : PanelDialog(parent, {.size = {1149, 786}, .titleY = 683, .buttonsY = 84}) {}

bool VisitorRegisterTipsDialog::init() {
  if (!PanelDialog::init()) return false;
  setTitle(tr("register_btn_title"));
  addPicture(getContainer(), "image/visitor_register_tips_img.png", {574.5, 272, anchor::bottom});
  return true;
}

bool inviteVisitor() {
  constexpr char name[] = "invitation";  // one is enough when two changes succeed at once
  // Both ways lead out of a game.
  if (!isVisitor() || screens::runningSession()) return false;
  if (Director::getInstance().getRunningScene()->getChildByName(name)) return true;
  auto* dialog = make<VisitorRegisterTipsDialog>();
  dialog->setName(name);
  dialog->setButton(tr("common_cancel"));
  dialog->setButton(tr("welcom_login"), [dialog] {
    dialog->dismiss();
    askUser(aboveAll(), tr("visitor_to_login_tips"),
            {{tr("common_cancel")}, {tr("common_sure"), [] { screens::openLogin(true); }}});
  });
  const auto bind = [dialog] {
    dialog->dismiss();
    screens::openRegistration(screens::Registration::bindVisitor);
  };
  dialog->setButton(tr("common_register"), bind, true);
  // A start that was loading when it came may bring a game.
  on(dialog, events::GLOBAL_SCENE_ONENTER, [dialog] {
    if (screens::runningSession()) dialog->dismiss();
  });
  dialog->show();
  return true;
}
