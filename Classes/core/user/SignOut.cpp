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
  node->lifetime().atEnd([id] { loginRequests().forget(id); });
  Director::getInstance().getRunningScene()->addChild(node);
}

void endLogin() {
  loginRequests().end();
  if (Node* root = Director::getInstance().getRunningScene()) root->lifetime().end();
  gameServerOffered = false;
  homeTabsOutdated = true;
  emit(events::LOGIN_ENDED);
}

void signOut() {
  endLogin();
  UserProfile::setLoginToken("");
  MyUser::Reset();
  UserContacts::clear();
}
