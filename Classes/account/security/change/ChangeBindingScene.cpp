/*
 * Leads through a change of binding in two pages within one scene. setCheckSetInfo() has to follow
 * init(): it shows the first page, chosen by proof and change, and hands it a callback. When the
 * service has accepted the new account, that callback calls bind(), which shows the page for the
 * code. From then on codeSent_ makes going back ask first.
 */
#include "account/security/change/ChangeBindingScene.h"

#include "account/security/change/ChangeBindingBindLayouts.h"
#include "account/security/change/ChangeBindingCheckLayouts.h"
#include "account/security/change/ChangeBindingInputLayouts.h"
#include "core/text/NorvaLanguage.h"
#include "ui/dialog/DialogMessage.h"

namespace {

// With a proof, the proof picks the class and the change is passed on to it. Without one, the
// change picks the class: phone and email have theirs, and for another change the result is null.
Node* firstLayout(Proof proof, Change change, const NewAccountField::OnAccepted& next) {
  switch (proof) {
    case Proof::none:
      if (change == Change::phone) return make<ChangeBindingInputPhoneLayout>(next);
      return change == Change::email ? make<ChangeBindingInputEmailLayout>(next) : nullptr;
    case Proof::phone:
      return make<ChangeBindingCheckPhoneLayout>(change, next);
    case Proof::email:
      return make<ChangeBindingCheckEmailLayout>(change, next);
    case Proof::question:
      return make<ChangeBindingCheckQuestionLayout>(change, next);
  }
  return nullptr;
}

}  // namespace

bool ChangeBindingScene::init() {
  if (!ChangeScene::init()) return false;
  setTitle(tr("changebinding_title"));
  setOnBackFunc([this] { goBack(); });
  return true;
}

void ChangeBindingScene::setCheckSetInfo(Proof checkType, Change setType) {
  if (setType == Change::question) setTitle(tr("changebinding_title_qustion"));
  showLayout(firstLayout(checkType, setType, [this, setType](const std::string& account) { bind(setType, account); }));
}

void ChangeBindingScene::bind(Change setType, const std::string& account) {
  // Set before the page changes, as the service has accepted the request for a code by now. It is
  // not reset, so the question on leaving stays for the rest of the scene.
  codeSent_ = true;
  if (setType == Change::phone) showLayout(make<ChangeBindingBindPhoneLayout>(account));
  if (setType == Change::email) showLayout(make<ChangeBindingBindEmailLayout>(account));
}

void ChangeBindingScene::goBack() {
  const auto leave = [] { Director::getInstance().popScene(); };
  // On the first page nothing is lost by leaving, so the scene goes at once.
  if (!codeSent_) return leave();
  askUser(this, tr("changebinding_checkcodecommontip"),
          {{tr("common_cancel"), nullptr, true}, {tr("common_sure"), leave}});
}
