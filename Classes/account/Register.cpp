/*
 * Connects the account screens to the rest of the client. registerAccount() stores functions in
 * the hooks of the screens namespace and adds handlers to two tables of numbered actions, so that
 * other code can open these screens without including their headers. The helpers above it do more
 * than open a screen: one replaces the whole stack by a login, one asks for a new login, one words
 * a ban. A lost login runs from showRelogin() through the button of its dialog to openLogin().
 */
#include "account/Register.h"

#include "account/WebViewScene.h"
#include "account/ban/BanTipDialog.h"
#include "account/devices/MyDeviceScene.h"
#include "account/profile/UserInfoScene.h"
#include "account/register/RegisterScene.h"
#include "account/register/VisitorRegisterTipsDialog.h"
#include "account/security/SafetyScene.h"
#include "account/security/change/ChangePasswordScene.h"
#include "account/welcome/OwnRecord.h"
#include "account/welcome/WelcomScene.h"
#include "core/NumberedActions.h"
#include "core/entries/Account.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/SignOut.h"
#include "core/user/Visitor.h"
#include "ui/dialog/DialogMessage.h"

namespace {

/// The screens that waited below go too: they are full of the user who leaves.
void openLogin(bool bindMode) {
  Director& director = Director::getInstance();
  // A copy, because the loop below removes screens from the director's own stack while it runs.
  const auto before = director.getSceneStack();
  director.replaceScene(make<WelcomScene>(true, bindMode));
  for (const auto& screen : before) director.removeScene(screen.get());
}

/// Once, however many replies say so.
void showRelogin(const std::string& message) {
  // Not now: the reply that says so is still being read by what ends with the login.
  postToMainThread([message] {
    static const std::string name = "RELOGIN";
    const Director& director = Director::getInstance();
    const auto& screens = director.getSceneStack();
    // Of three replies that report the same loss, the first puts up the dialog and the other two
    // find it by its name and stop here. The check for an empty stack comes first, since back()
    // needs a screen.
    if (screens.empty() || kindOf(screens.back().get()) == ScreenKind::welcome ||
        director.getRunningScene()->getChildByName(name))
      return;
    endLogin();
    DialogMessage* dialog = askUser(urgently(), message, {{tr("common_sure"), [] { openLogin(false); }, true}});
    // The login has already ended, so neither the back key nor a touch beside the dialog may close
    // it: its button leads on to openLogin().
    dialog->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
    dialog->setName(name);
  });
}

/// The service doesn't always give a reason.
std::string reasonOr(const std::string& reason, const char* ownWords) {
  return reason.empty() ? tr(ownWords) : reason;
}

void showBan(screens::Ban ban, const std::string& reason) {
  const bool isChat = ban == screens::Ban::chat;
  // The cast passes the number on unchanged, so screens::Ban must agree with
  // BanAppealDialog::Type. A game ban without a reason shows the title's text as its reason too.
  showBanNotice(tr(isChat ? "welcome_chat_ban_title" : "welcome_game_ban_title"),
                reasonOr(reason, isChat ? "chat_send_msg_disenable_tips" : "welcome_game_ban_title"),
                std::to_string(MyUser::getAccountID()), static_cast<BanAppealDialog::Type>(ban));
}

}  // namespace

void registerAccount() {
  screens::createWelcomeScreen = [] { return make<WelcomScene>(); };
  screens::showRelogin = showRelogin;
  screens::openLogin = openLogin;
  screens::openRegistration = [](screens::Registration mode) { openScreen<RegisterScene>(mode); };
  screens::inviteVisitor = inviteVisitor;
  screens::showBan = showBan;
  // The account comes from the caller here, whereas showBan() reads it from MyUser.
  screens::showBanned = [](const std::string& reason, const std::string& account) {
    showBanNotice(tr("welcome_account_ban_title"), reasonOr(reason, "disenable_login_tips"), account,
                  BanAppealDialog::ENTRANCE);
  };
  screens::readOwnRecord = readOwnRecord;
  screens::openUserInfo = openScreen<UserInfoScene>;
  screens::openSafety = openScreen<SafetyScene>;
  screens::openChangePassword = openScreen<ChangePasswordScene>;
  screens::openWebPage = [](const std::string& url) { WebViewUtils::getInstance()->OpenWebView(url); };

  clientActions().addScreen<SafetyScene>({16, "account safety"});
  clientActions().add({17, "devices"}, [](const std::string&) {
    // A visitor gets the safety screen in place of the devices.
    isVisitor() ? openScreen<SafetyScene>() : openScreen<MyDeviceScene>();
  });
  pageActions().addScreen<MyDeviceScene>({17, "devices"});
  clientActions().addScreen<UserInfoScene>({21, "own page"});
}
