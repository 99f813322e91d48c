/*
 * Puts a question before VR mode is switched on or off, and carries on with the caller's function
 * once the answer allows it.
 */
#include "ui/dialog/LeaveVR.h"

#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"

void CheckVRQuitMessageDialog(std::function<void()> cancel, std::function<void()> leave) {
  // Outside VR mode there is nothing to ask: leave runs before this returns, and cancel is not
  // called.
  if (UserProfile::getVRMode() != UserProfile::VR_ON) return leave();
  const auto endVR = [leave = std::move(leave)] {
    // Switched off first, so that whatever leave opens already finds VR mode ended.
    UserProfile::setVRMode(UserProfile::VR_OFF);
    leave();
  };
  // Closing the box by the back key or a touch outside would call neither function, so both ways
  // are switched off.
  askUser(aboveAll(), tr("advset_vrmodetips_quit_msg"),
          {{tr("common_cancel"), std::move(cancel)}, {tr("advset_vrmodetips_quit_vr"), endVR, true}})
      ->setDismissOnBackKey(false)
      ->setDismissOnTouchOutside(false);
}

void askWhetherToEnterVR(DialogPlace place) {
  askUser(place, tr("homepage_whether_enter_vr"),
          {{tr("common_cancel")}, {tr("homepage_enter_vr"), [] { UserProfile::setVRMode(UserProfile::VR_ON); }, true}});
}
