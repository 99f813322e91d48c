/*
 * Keeps a queue of phones that want the login and puts the front one to the user in a dialog.
 * ask() fills the queue and showNext() opens the dialog. Its dismissal runs answerFirst(), which
 * answers, removes the front and posts the next showNext(). While a dialog shows, it belongs to
 * the front of waiting_, so whatever removes the front must also deal with the dialog.
 */
#include "input/phone/PairingQuestions.h"

#include "base/Clock.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/UserProfile.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

static constexpr int64_t refusalMilliseconds = 30'000;

static bool isUrgentShowing() {
  const Dialog* top = findTopDialog();
  return top && top->isUrgent();
}

void PairingQuestions::ask(int phone, const std::string& address, const std::string& name, Answer answer) {
  // Expired refusals go first, so that below contains() alone decides. One noted at 100,000 ms
  // holds until 130,000.
  std::erase_if(refusedUntil_, [](const auto& refusal) { return refusal.second <= Clock::milliseconds(); });
  const auto waiting = std::ranges::find(waiting_, address, &Question::address);
  // A second phone at a waiting address is declined at once; the same phone asking again keeps its
  // first question.
  if (refusedUntil_.contains(address) || (waiting != waiting_.end() && waiting->phone != phone)) return answer(false);
  if (waiting == waiting_.end()) waiting_.push_back({phone, address, name, std::move(answer)});
  if (!isOpen()) showNext();
}

void PairingQuestions::withdraw(int phone) {
  const bool isFirst = !waiting_.empty() && waiting_.front().phone == phone;
  std::erase_if(waiting_, [phone](const Question& question) { return question.phone == phone; });
  if (!isFirst || !dialog_ || !dialog_->isShowing()) return;
  // Without this, dismiss() would run answerFirst() on whichever question has moved to the front.
  dialog_->setOnDismissListener(nullptr);
  dialog_->dismiss();
  noteUnaskedDialog();  // what shows now was below it
  showNext();
}

bool PairingQuestions::isOpen() const {
  return dialog_ && dialog_->isShowing() && !isUrgentShowing();
}

void PairingQuestions::showNext() {
  if (waiting_.empty() || UserProfile::getLoginToken().empty()) return;  // there may be nothing to give any more
  if (isUrgentShowing())                                                 // nobody would see it below that
    return Director::getInstance().getRunningScene()->scheduleOnce("pairing", 0.1f, [this](float) {
      if (!isOpen()) showNext();
    });
  prepare_();
  auto* dialog = DialogMessage::create();
  dialog_ = dialog;
  std::string name = CutStringWithEnd(waiting_.front().name, 16);
  std::ranges::replace_if(
      name, [](char c) { return c >= 0 && c < ' '; }, ' ');  // lines would push the warning out
  dialog->setMessage(sf(tr("helper_pair_question"), name));
  // Set before dismiss(), because the dismiss listener reads it. Closing in another way leaves it
  // false.
  const auto agreed = std::make_shared<bool>(false);
  dialog->setButton(tr("helper_pair_decline"), true);
  dialog->setButton(tr("helper_pair_accept"), [dialog, agreed] {
    *agreed = true;
    dialog->dismiss();
  });
  dialog->setOnDismissListener([this, agreed](Dialog*) {
    answerFirst(*agreed);
    return true;
  });
  dialog->show();
  noteUnaskedOffer();  // a tap that comes too late would give the login away
}

void PairingQuestions::answerFirst(bool agreed) {
  // Taken out before the answer runs, so the queue is already consistent if that calls back.
  const Question question = std::move(waiting_.front());
  waiting_.pop_front();
  if (!agreed) refusedUntil_[question.address] = Clock::milliseconds() + refusalMilliseconds;
  question.answer(agreed);
  postToMainThread([this] {
    if (!isOpen()) showNext();
  });
}
