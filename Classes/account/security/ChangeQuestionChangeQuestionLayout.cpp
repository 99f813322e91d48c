#include "account/security/ChangeQuestionChangeQuestionLayout.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/security/ChangeScene.h"
#include "core/Analytics.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol4.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

static constexpr char retryTimer[] = "questionlist";

bool ChangeQuestionChangeQuestionLayout::init() {
  if (!FormLayout::init()) return false;
  addLine(tr("changequestion_changequestionbindquestion_choosequestion"), 780);
  addQuestionButton();
  addLine(tr("changequestion_changequestionbindquestion_answertip"), 625);
  answer_ = addBox(tr("changequestion_changequestionbindquestion_answerplaceholder"), 520);
  addFoot(460, tr("changequestion_changequestionbindquestion_set"), [this] { confirm(); });
  FocusManager::ChangeFocus(question_);
  getQuestionList();
  return true;
}

void ChangeQuestionChangeQuestionLayout::addQuestionButton() {
  // The list takes the click over when it is there.
  question_ = addButton(this, {"general_input_normal.png", "general_input_selected.png", ""},
                        tr("changequestion_changequestionbindquestion_chooseaquestion"),
                        {middle, 700, anchor::center, {800, 75}}, [this] { getQuestionList(); });
  question_->setTitleAlignment(HorizontalAlignment::left);
  addPicture(question_, "pop_list_triangle.png", {785, 37.5, anchor::right});
}

void ChangeQuestionChangeQuestionLayout::getQuestionList() {
  constexpr float pause = 15;
  unschedule(retryTimer);
  const auto load = [this](const ptc::GetQuestionList::response& reply) {
    if (reply.get_all_safe_question().empty()) return;
    list_ = make<SafetyQuestionPopList>(this, question_);
    for (const auto& question : reply.get_all_safe_question()) list_->addQuestion(question.get_safe_question());
  };
  const auto failed = [this](const ServerFailure& failure) {
    if (failure.ret != ptc::LOGIN_EXPIRED) scheduleOnce(retryTimer, pause, [this](float) { getQuestionList(); });
  };
  askInBackground(lifetime(), userAction(Global::WEB_A_GET_QUESTION), ptc::GetQuestionList(), load, failed);
}

void ChangeQuestionChangeQuestionLayout::confirm() {
  if (!list_) return PopToast(tr("changequestion_changequestionbindquestion_questionnoempty"));
  if (answer_->getText().empty()) return PopToast(tr("changequestion_changequestionbindquestion_answernoempty"));
  DialogMessage* dialog = DialogMessage::create(this);
  dialog->setMessage(tr("changequestion_changequestionbindquestion_questiontitle") + list_->getQuestion() + "\n" +
                     tr("changequestion_changequestionbindquestion_answertitle") + answer_->getText() + "\n\n" +
                     tr("changequestion_changequestionbindquestion_warning"));
  dialog->setButton(tr("common_cancel"), true);
  dialog->setButton(tr("common_sure"), [this] { send(); });
  dialog->show();
}

void ChangeQuestionChangeQuestionLayout::send() {
  constexpr int questionSent = 55;
  NorvaAnalytics(questionSent);
  ptc::changequestion request;
  request.set_safe_question(UrlEncode(list_->getQuestion()));
  request.set_answer(UrlEncode(answer_->getText()));
  const auto set = [question = list_->getQuestion(), close = screenCloser(this)](const auto& reply) {
    PopToast(reply.get_msg());
    MyUser::BeginSet();
    MyUser::setSafetyQuestion(question);
    MyUser::EndSet();
    close();
  };
  askInBackground(loginRequests(), userAction(Global::WEB_A_SET_ACCOUNT_INFO), request, set);
}
