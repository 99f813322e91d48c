/*
 * Starts the password screen on the form that wants the old password, and swaps in the form for
 * another proof when the event that carries the user's choice arrives.
 */
#include "account/security/change/ChangePasswordScene.h"

#include "account/security/change/ChangePasswordLayouts.h"
#include "core/Analytics.h"
#include "core/events/Account.h"
#include "core/text/NorvaLanguage.h"

bool ChangePasswordScene::init() {
  constexpr int passwordScreenShown = 15;
  // The base creates the title node that setTitle writes to, so it has to run first.
  if (!ChangeScene::init()) return false;
  setTitle(tr("changepassword_title"));
  showLayout(make<ChangePasswordChangePasswordLayout>());
  on(this, events::safetychoosecheckinfo_event_chooseinfo, [this](Proof proof) { resetWith(proof); });
  NorvaAnalytics(passwordScreenShown);
  return true;
}

void ChangePasswordScene::resetWith(Proof proof) {
  switch (proof) {
    case Proof::phone:
      return showLayout(make<ChangePasswordForgetPasswordCheckPhoneLayout>());
    case Proof::email:
      return showLayout(make<ChangePasswordForgetPasswordCheckEmailLayout>());
    case Proof::question:
      return showLayout(make<ChangePasswordForgetPasswordCheckQuestionLayout>());
    case Proof::none:
      // Takes the present form away and puts none in its place.
      return showLayout(nullptr);
  }
}
