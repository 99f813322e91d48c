/*
 * Shows the form for a new question, either at once or from the callback of a code form. After
 * init the screen has no form yet, so setCheckInfo has to follow.
 */
#include "account/security/change/ChangeQuestionScene.h"

#include "account/security/change/ChangeQuestionChangeQuestionLayout.h"
#include "account/security/change/ChangeQuestionCheckLayouts.h"
#include "core/text/NorvaLanguage.h"

bool ChangeQuestionScene::init() {
  if (!ChangeScene::init()) return false;
  setTitle(tr("changequestion_title"));
  return true;
}

void ChangeQuestionScene::setCheckInfo(Proof proof) {
  const auto change = [this] { showLayout(make<ChangeQuestionChangeQuestionLayout>()); };
  // Whatever is neither none nor phone gets the email form.
  if (proof == Proof::none)
    change();
  else if (proof == Proof::phone)
    showLayout(make<ChangeQuestionCheckPhoneLayout>(change));
  else
    showLayout(make<ChangeQuestionCheckEmailLayout>(change));
}
