/*
 * Lets the user pick a question from a fetched list, type an answer and confirm both in a dialog
 * before they are sent. The list is requested in init and, after a failure, again by a timer.
 * Until it has loaded list_ is null, and confirm relies on that.
 */
#include "account/security/change/ChangeQuestionChangeQuestionLayout.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/security/change/ChangeScene.h"
#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol4.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

// Names the one waiting retry, so that a new request can cancel it.
static constexpr char retryTimer[] = "questionlist";

bool ChangeQuestionChangeQuestionLayout::init() {
  if (!FormLayout::init()) return false;
  addLine(tr("changequestion_changequestionbindquestion_choosequestion"), 780);
  question_ = addQuestionField(this, 662);
  question_->setQuestion(tr("changequestion_changequestionbindquestion_chooseaquestion"));
  question_->addClickEventListener([this](Widget*) { getQuestionList(); });  // until the list takes the click over
  addLine(tr("changequestion_changequestionbindquestion_answertip"), 620);
  answer_ = addBox(tr("changequestion_changequestionbindquestion_answerplaceholder"), 520);
  addFoot(460, tr("changequestion_changequestionbindquestion_set"), [this] { confirm(); });
  // addBox gave the focus to the answer, being the form's first box; this moves it up to the
  // question.
  FocusManager::ChangeFocus(question_);
  getQuestionList();
  return true;
}

void ChangeQuestionChangeQuestionLayout::getQuestionList() {
  constexpr float pause = 15;
  // A click can ask while a retry is still waiting, which would then ask once more.
  unschedule(retryTimer);
  const auto load = [this](const ptc::GetQuestionList::response& reply) {
    list_ = SafetyQuestionPopList::create(this, question_, reply);
  };
  const auto failed = [this](const ServerFailure& failure) {
    // An expired login ends the retries, since asking again can't help. After other failures the
    // next try comes in 15 seconds.
    if (failure.ret != ptc::LOGIN_EXPIRED) scheduleOnce(retryTimer, pause, [this](float) { getQuestionList(); });
  };
  askInBackground(lifetime(), ptc::GetQuestionList(), load, failed);
}

void ChangeQuestionChangeQuestionLayout::confirm() {
  // Until the list has come the field holds the prompt set in init, which would otherwise pass as
  // the chosen question.
  if (!list_) return PopToast(tr("changequestion_changequestionbindquestion_questionnoempty"));
  if (answer_->getText().empty()) return PopToast(tr("changequestion_changequestionbindquestion_answernoempty"));
  DialogMessage* dialog = DialogMessage::create(getParent());
  // The dialog is created on the parent, but its button calls this form, hence the tie.
  dialog->ownedBy(this);
  dialog->setMessage(tr("changequestion_changequestionbindquestion_questiontitle") + question_->getQuestion() + "\n" +
                     tr("changequestion_changequestionbindquestion_answertitle") + answer_->getText() + "\n\n" +
                     tr("changequestion_changequestionbindquestion_warning"));
  dialog->setButton(tr("common_cancel"), true);
  dialog->setButton(tr("common_sure"), [this] { send(); });
  dialog->show();
}

void ChangeQuestionChangeQuestionLayout::send() {
  constexpr int questionSent = 55;
  NorvaAnalytics(questionSent);
  // The callback holds the closer instead of this form, which may be gone when the reply comes.
  setSafetyQuestion(question_->getQuestion(), answer_->getText(),
                    [close = screenCloser(this)](const std::string& message) {
                      PopToast(message);
                      close();
                    });
}
