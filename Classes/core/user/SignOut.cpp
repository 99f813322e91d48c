/*
 * Ties what a login has started to one shared Lifetime. Nodes and repeated attempts register
 * there, and endLogin ends them before it tells the listeners. signOut clears the user's data only
 * after that.
 */
#include "core/user/SignOut.h"

#include "core/Screens.h"
#include "core/events/Account.h"
#include "core/user/MyUser.h"
#include "core/user/UserContacts.h"
#include "core/user/UserProfile.h"

Lifetime& loginRequests() {
  static auto& requests = *new Lifetime;
  return requests;
}

void addUntilSignOut(Node* node) {
  const Lifetime::Id id = loginRequests().atEnd([node] { node->removeFromParent(); });
  // A node that goes earlier takes its entry along, or the login's end would call a deleted node.
  node->lifetime().atEnd([id] { loginRequests().forget(id); });
  Director::getInstance().getRunningScene()->addChild(node);
}

static void tryAgain(const std::string& name, const std::function<void(std::function<void(bool)>)>& attempt,
                     float pause) {
  constexpr float longestPause = 300;
  loginRequests().stop(name);
  attempt([=](bool succeeded) {
    if (succeeded) return;
    loginRequests().take(name);
    Director::getInstance().getRunningScene()->scheduleOnce(name, pause, [=](float) {
      // Pauses run 5, 10, 20, 40, 80, 160 and then 300 s, as 320 is capped; a name no longer taken
      // stops them.
      if (loginRequests().isTaken(name)) tryAgain(name, attempt, std::min(2 * pause, longestPause));
    });
  });
}

void tryUntilDone(const std::string& name, std::function<void(std::function<void(bool)>)> attempt) {
  if (Node* root = Director::getInstance().getRunningScene()) root->unschedule(name);  // the earlier one's next try
  tryAgain(name, attempt, 5);
}

void endLogin() {
  loginRequests().end();
  if (Node* root = Director::getInstance().getRunningScene()) root->lifetime().end();
  homeTabsOutdated = true;
  emit(events::LOGIN_ENDED);
}

void signOut() {
  endLogin();
  UserProfile::setLoginToken("");
  MyUser::Reset();
  UserContacts::clear();
}
