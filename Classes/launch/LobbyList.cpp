/*
 * Runs the rounds of questions behind a lobby list. refresh() sends a round and starts a time
 * limit, countAnswer() counts the answers down, and rest(), reached directly or by way of
 * giveUp(), ends the round and sets the timer for the next. pending_ counts what the present round
 * still lacks, late_ what an interrupted one may still bring. isLate() has to be asked before
 * countAnswer(), or old answers would complete a new round.
 */
#include "launch/LobbyList.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Keys.h"
#include "ui/Listen.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/LoadingDialog.h"

static constexpr float patience = Global::HTTP_REQUEST_TIMEOUT / 1000.f;

bool LobbyRefresh::init() {
  onKey(this, BUTTON_Y, [this] {
    if (!Global::getQueueTipsVisible()) force();
  });
  on<I_NlsNotify::kLinkLost>(this, [this] { awaitsAnswers() ? giveUp(tr("nls_unconnect_tips")) : rest(); });
  on<I_NlsNotify::kLinkLost>(lifetime(), [this] { late_ = 0; });  // what is on its way goes with the link
  rest();
  return Node::init();
}

void LobbyRefresh::onEnter() {
  Node::onEnter();
  if (asked_.elapsed() > patience) late_ = 0;  // they won't come any more
  // A covered screen takes no answers, and its timers stand.
  if (!awaitsAnswers() && rested_.elapsed() < restSeconds_) return;
  rest();
  refresh();
}

void LobbyRefresh::onExit() {
  // pending_ is left standing, so that onEnter() sees the interrupted round and asks again at
  // once. Left with two of three answers missing, late_ becomes 2 and isLate() drops the next two.
  late_ += pending_;
  Node::onExit();
}

bool LobbyRefresh::isLate() {
  if (late_ == 0) return !isRunning();
  --late_;
  return true;
}

void LobbyRefresh::force() {
  userWaits_ = true;
  if (!awaitsAnswers()) refresh();
  if (!awaitsAnswers() || waiting_) return;
  waiting_ = LoadingDialog::create(getParent())->setBackgroundType(Dialog::BACKGROUND_SHADE);
  waiting_->show();
}

void LobbyRefresh::refresh() {
  unschedule("refresh");
  anyAccepted_ = false;
  const std::optional<int> sent = ask_();
  if (!sent) return rest();
  pending_ = *sent;
  if (!awaitsAnswers()) return giveUp(tr("nls_unconnect_tips"));
  asked_.restart();
  scheduleOnce("limit", patience, [this](float) { giveUp(tr("nls_request_server_timeout")); });
}

bool LobbyRefresh::countAnswer(int code, const std::string& message) {
  anyAccepted_ |= code == 0;
  if (--pending_ > 0) return false;
  if (!anyAccepted_) {
    giveUp(failureText({0, code, message}, Wording::numbered));
    return false;
  }
  rest();
  state_.arrived("lobby");
  return true;
}

void LobbyRefresh::giveUp(const std::string& why) {
  // Read before rest() clears it; it decides below whether a failure that state_ doesn't take is
  // worth a toast.
  const bool userWaits = userWaits_;
  late_ = 0;
  rest();
  if (onGivenUp_) onGivenUp_();
  if (!state_.failed("lobby", why, [this] { force(); }) && userWaits) PopToast(why);
}

void LobbyRefresh::rest() {
  pending_ = 0;
  userWaits_ = false;
  rested_.restart();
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
