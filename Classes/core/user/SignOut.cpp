#include "core/user/SignOut.h"

#include "core/Screens.h"
#include "core/user/MyUser.h"
#include "core/user/UserContacts.h"
#include "core/user/UserProfile.h"

Lifetime& loginRequests() {
  static auto& requests = *new Lifetime;
  return requests;
}

void signOut() {
  loginRequests().end();
  UserProfile::setLoginToken("");
  MyUser::Reset();
  UserContacts::clear();
  homeTabsOutdated = true;
  gameServerOffered = false;
}
