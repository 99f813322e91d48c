#include "core/user/SignOut.h"

#include "core/Screens.h"
#include "core/user/MyUser.h"
#include "core/user/UserContacts.h"

void signOut() {
  MyUser::Reset();
  UserContacts::clear();
  homeTabsOutdated = true;
}
