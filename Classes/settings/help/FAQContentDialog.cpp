#include "settings/help/FAQContentDialog.h"

#include "core/Analytics.h"
#include "core/entries/Settings.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/AllProtocols.h"
#include "settings/help/PagedWebView.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"

bool FAQContentDialog::init() {
  if (!Dialog::init()) return false;
  setBackgroundType(BACKGROUND_SHADE);
  setDismissOnControllerKey(BUTTON_B);
  Layout* content = addLayout(nullptr, {0, 0, {}, Director::designSize});
  content->setBackgroundImage("image/aboutus_bg.webp");
  title_ = addScreenTitle(content, tr("faq_title"));
  addTouchArea(content, {60, 944, {}, {100, 100}}, [this] { dismiss(); });  // nothing lies outside for a finger
  page_ = add(content, make<PagedWebView>(), {960, 580, anchor::center, {1700, 700}});
  votes_ = addLayout(content, {});
  addButton(votes_, plainButton, tr("faqcontent_unsolve"), {780, 170}, [this] { showThanks(notUseful); });
  Button* solved = addButton(votes_, plainButton, tr("faqcontent_solve"), {1140, 170}, [this] { showThanks(useful); });
  thanks_ = addText(content, tr("faqcontent_thanks"), 36, {960, 170, anchor::center, {1700, 170}});
  thanks_->setVisible(false);
  advise_ = addButton(content, plainButton, tr("faqcontent_advise"), {960, 170}, [this] {
    dismiss();
    screens::openFeedback();
  });
  advise_->setVisible(false);
  setContentNode(content);
  FocusManager::ChangeFocus(solved);  // now: it would take that of the screen below
  return true;
}

void FAQContentDialog::setTitleContent(int question, const std::string& title, const std::string& url) {
  question_ = question;
  title_->setString(title);
  page_->loadURL(url);
}

void FAQContentDialog::showThanks(Vote vote) {
  vote_ = vote;
  votes_->setVisible(false);
  thanks_->setVisible(true);
  if (vote == useful) return FocusManager::ChangeFocus(page_);
  thanks_->setPositionY(80);  // below the button
  advise_->setVisible(true);
  FocusManager::ChangeFocus(advise_);
}

void FAQContentDialog::onExit() {
  Dialog::onExit();
  if (vote_ == none) return;
  ptc::faqisuseful request;
  request.set_question_id(question_);
  request.set_is_useful(std::exchange(vote_, none));
  sendReport(request);
}
