#include "account/register/RegisterSetQuestionLayer.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol4.h"
#include "ui/WhileAlive.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/HeldDevice.h"

bool RegisterSetQuestionLayer::init() {
  constexpr int questionStepShown = 14;
  if (!RegisterBaseLayer::init()) return false;
  addStepRow(2);
  addTip(tr("register_setquestion_tips"), 723);
  firstFocus_ = question_ = addQuestionField(this, 629);
  question_->setQuestion(tr("changequestion_changequestionbindquestion_chooseaquestion"));
  question_->addClickEventListener([this](Widget*) { getQuestionList(); });  // until the list takes the click over
  answer_ = addInput(this, tr("register_setanswer_hint"), {middle, 495, anchor::bottom, {797, 75}});
  hideFromFinger(addTip(tr("tv_input_tips"), 450));
  addButton(this, stepButton, tr("next_lab"), {middle, 288, anchor::bottom, {304, 128}}, [this] { confirm(); });
  addSkipButton(tr("register_gomain_btn_title"));
  getQuestionList();
  NorvaAnalytics(questionStepShown);
  return true;
}

void RegisterSetQuestionLayer::getQuestionList() {
  askOn(this, ptc::GetQuestionList(),
        [this](const auto& reply) { list_ = SafetyQuestionPopList::create(this, question_, reply); });
}

void RegisterSetQuestionLayer::confirm() {
  if (!list_) return PopToast(tr("changequestion_changequestionbindquestion_questionnoempty"));
  if (answer_->getText().empty()) return PopToast(tr("register_setanswer_tips"));
  askUser(this, sf(tr("register_setquestion_tips1"), question_->getQuestion(), answer_->getText()),
          {{tr("common_cancel")}, {tr("common_sure"), [this] { SetQuestion(); }, true}});
}

void RegisterSetQuestionLayer::SetQuestion() {
  constexpr int questionSet = 181;
  setSafetyQuestion(question_->getQuestion(), answer_->getText(), whileAlive(this, [this](const std::string&) {
                      NorvaAnalytics(questionSet);
                      scene_->goTo(Step::bindOther);
                    }));
}
