#include "pay/records/PayHistoryScene.h"

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/records/PayHistoryBaseLayer.h"
#include "ui/tabs/TabColumn.h"

bool PayHistoryScene::init() {
  if (!NorvaScene::init()) return false;
  column_ = addTabbedFrame(this, tr("pay_history_scene_title"), [this](int tab, bool in) { SelectType(tab, in); },
                           {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
  std::vector<std::string> titles;
  for (const HistoryKind& kind : historyKinds()) titles.push_back(tr(kind.title));
  pages_.resize(titles.size());
  column_->setTitles(titles, {.tabWidth = 252});
  Tabs* tabs = column_->getTabs();
  tabs->setOnEnter([this, tabs] { SelectType(tabs->getShown(), true); });
  tabs->open(0);
  NorvaAnalytics(8);
  return true;
}

void PayHistoryScene::onEnter() {
  NorvaScene::onEnter();
  focusUnlessTaken(column_->getTabs()->getShownTab());
}

void PayHistoryScene::SelectType(int tab, bool takeFocus) {
  if (!pages_[tab])
    pages_[tab] = add(this, make<PayHistoryBaseLayer>(historyKinds()[tab], column_->getTabs()->getTab(tab)), {500, 91});
  for (PayHistoryBaseLayer* page : pages_)
    if (page) page->setVisible(page == pages_[tab]);
  if (takeFocus) pages_[tab]->enter();
}
