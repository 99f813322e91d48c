#include "settings/help/FAQScene.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "settings/help/FAQContentDialog.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"
#include "ui/controls/LoadState.h"
#include "ui/list/TextRow.h"

namespace {

using Category = ptc::faqlist::response::questioncategory;
using OnQuestion = std::function<void(int id)>;

struct FAQItem : TextRow {
  FAQItem() : TextRow({"faqscene_faqitem_normal.png", "faqscene_faqitem_press.png", "faqscene_faqitem_frame.png"}) {}

  void setFAQInfo(const Category::questionitem& question, const OnQuestion& onClick) {
    setTexts(question.get_title(), question.get_desc());
    addClickEventListener([onClick, id = std::atoi(question.get_id().c_str())](Widget*) { onClick(id); });
  }
};

struct FAQList : ListView {
  void loadFAQs(const Category& category, const OnQuestion& onClick) {
    for (const auto& question : category.get_question_detail()) {
      auto* row = make<FAQItem>();
      row->setFAQInfo(question, onClick);
      pushBackItem(row);
    }
  }
};

}  // namespace

FAQScene::FAQScene(const std::string& parameters) {
  ptc::faqparam question;
  if (question.from_json(parameters) && question.get_sub_id() >= 0) wanted_ = question.get_sub_id();
}

bool FAQScene::init() {
  if (!NorvaScene::init()) return false;
  build(tr("faq_title"));
  NorvaAnalytics(44);
  return true;
}

void FAQScene::onEnter() {
  NorvaScene::onEnter();
  if (!categories_.empty()) return;
  ptc::faqlist request;
  request.set_pid(Global::getChannelName());
  loadPage(this, request, [this](const ptc::faqlist::response& reply) { loadFAQList(reply); });
}

void FAQScene::loadFAQList(const ptc::faqlist::response& reply) {
  categories_ = reply.get_question();
  LoadState::of(this)->setEmpty(categories_.empty());
  std::vector<std::string> titles;
  std::vector<ListView*> lists;
  for (const auto& category : categories_) {
    titles.push_back(category.get_title());
    auto* list = make<FAQList>();
    list->loadFAQs(category, [this](int id) { showFAQContent(id); });
    lists.push_back(list);
  }
  setTabs(titles, lists, "faqscene_cat_press.png");
  openTab(0);
  if (const auto id = std::exchange(wanted_, std::nullopt))
    whenShown(this, "wanted", [this, id] { showFAQContent(*id); });
}

void FAQScene::showFAQContent(int id) {
  for (const auto& category : categories_) {
    for (const auto& question : category.get_question_detail()) {
      if (std::atoi(question.get_id().c_str()) != id) continue;
      auto* answer = make<FAQContentDialog>(this);
      answer->setTitleContent(id, question.get_title(), question.get_link_url());
      return answer->show();
    }
  }
}
