#include "catalog/GameListScene.h"

#include "catalog/GameListGridView.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/GoAnyWhere.h"
#include "input/JoystickTipsWidget.h"
#include "ui/TabColumn.h"

static const char storedCategories[] = "Client_gamecat_list";

bool GameListScene::init() {
  if (!NorvaScene::init()) return false;
  stackMode = reuse;
  setBackEnable(true);
  setOnBackFunc([this] { goBack(); });
  column_ = addTabColumn(this, {}, [this](int index, bool entered) { openCategory(index, entered); });
  column_->getTabs()->setOnEnter([this] {
    if (shown_) shown_->SelectLastFocuse();
  });
  addHintBar(this, {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
  NorvaAnalytics(27);
  return true;
}

void GameListScene::onEnter() {
  NorvaScene::onEnter();
  if (!loaded_) GetGameCat();
}

void GameListScene::GetGameCat() {
  ptc::gamecat_list::response last;
  const std::string stored = KeyValueStore::getInstance().getString(storedCategories);
  if (!stored.empty() && last.from_json(stored) && last.get_ret() == 0) showCategories(last);

  ptc::gamecat_list request;
  request.set_version(Global::getVersionCode());
  const auto take = [this, stored](int, const std::string& body, const ptc::gamecat_list::response* reply) {
    if (!reply || reply->get_ret() != 0) return;
    loaded_ = true;
    if (body == stored) return;
    showCategories(*reply);
    KeyValueStore::getInstance().setString(storedCategories, body);
    KeyValueStore::getInstance().flush();
  };
  ptc::send(lifetime(), {Global::WEB_M_CLIENT, "gamecat_list"}, request, take, "categories");
}

void GameListScene::showCategories(const ptc::gamecat_list::response& reply) {
  for (GameListGridView* grid : grids_)
    if (grid) grid->removeFromParent();
  shown_ = nullptr;
  categories_ = reply.get_categories();
  grids_.assign(categories_.size(), nullptr);
  std::vector<std::string> titles;
  int first = category_ == -1 ? 0 : -1;
  for (const auto& category : categories_) {
    if (category.get_cat_id() == category_) first = static_cast<int>(titles.size());
    titles.push_back(category.get_cat_name());
  }
  column_->setTitles(titles, 240);
  column_->getTabs()->open(first);
  column_->takeFocusBack();
}

void GameListScene::openCategory(int index, bool entered) {
  if (shown_) shown_->setVisible(false);
  GameListGridView*& grid = grids_.at(index);
  if (grid) {
    grid->setVisible(true);
    if (entered) grid->SelectLastFocuse();
  } else {
    grid = add(this, GameListGridView::create(), {496, 112, anchor::bottomLeft, {1326, 870}});
    grid->GetGameList(categories_[index].get_cat_id(), entered, column_->getTabs()->getTab(index));
  }
  shown_ = grid;
}

void GameListScene::goBack() {
  if (!column_->takeFocusBack()) Director::getInstance().popScene();
}

void registerGameList() {
  clientActions().add<ActionParams>(
      19, [](const ActionParams& parameters) { openScreen<GameListScene>(parameters.get_category()); });
}
