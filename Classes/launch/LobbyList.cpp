#include "launch/LobbyList.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Keys.h"
#include "ui/Listen.h"
#include "ui/dialog/LoadingDialog.h"

bool LobbyRefresh::init() {
  onKey(this, BUTTON_Y, [this] {
    if (!Global::getQueueTipsVisible()) force();
  });
  on<I_NlsNotify::kLinkLost>(this, [this] { rest(); });
  rest();
  return Node::init();
}

void LobbyRefresh::onExit() {
  // A covered screen hears no answers.
  if (awaitsAnswers()) scheduleOnce("limit", 0, [this](float) { rest(); });
  Node::onExit();
}

void LobbyRefresh::force() {
  if (!awaitsAnswers()) refresh();
  if (!awaitsAnswers() || waiting_) return;
  waiting_ = LoadingDialog::create(getParent())->setBackgroundType(Dialog::BACKGROUND_SHADE);
  waiting_->show();
}

void LobbyRefresh::refresh() {
  unschedule("refresh");
  pending_ = ask_();
  if (!awaitsAnswers()) return rest();
  scheduleOnce("limit", Global::HTTP_REQUEST_TIMEOUT / 1000.f, [this](float) {
    if (waiting_) PopToast(tr("nls_request_server_timeout"));
    rest();
  });
}

bool LobbyRefresh::countAnswer() {
  if (--pending_ > 0) return false;
  rest();
  return true;
}

void LobbyRefresh::rest() {
  pending_ = 0;
  unschedule("limit");
  if (waiting_) std::exchange(waiting_, nullptr)->dismiss();
  scheduleOnce("refresh", restSeconds_, [this](float) { refresh(); });
}

Node* addNothingListed(Node* parent, const std::string& text, float x) {
  Layout* hint = addLayout(parent, {x, 0});
  addPicture(hint, "image/list_empty_img.png", {0, 650});
  addText(hint, text, 36, {0, 350});
  hint->setVisible(false);
  return hint;
}
