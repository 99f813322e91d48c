/*
 * Puts the video centre together: a column of categories and, beside it, the grid of the open one.
 * The categories are asked for when the layer first comes on stage, and the reply fills
 * categories_ before the tabs. Choosing a tab leads to SelectCat, which makes that category's grid
 * or shows it again. Going back first moves the focus from a grid to its category, and leaves the
 * scene only if there was none to move.
 */
#include "video/centre/GameVideoListScene.h"

#include "core/Analytics.h"
#include "core/events/Video.h"
#include "core/text/NorvaLanguage.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/tabs/TabColumn.h"
#include "video/FocusKeeper.h"
#include "video/centre/GameVideoListGridView.h"

bool GameVideoListLayer::init() {
  if (!Layer::init()) return false;
  column_ = addTabColumn(this, {}, [this](int index, bool entered) { SelectCat(index, entered); });
  column_->setListArea(53, 899.5);
  column_->getTabs()->setOnEnter([this] { categories_[column_->getTabs()->getShown()].grid->focusLast(); });
  addScreenTitle(this, tr("gamevideo_center_lab"));
  addHintBar(this, {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
  return true;
}

/// Not before: a centre that gives way to one on the stack asks nothing.
void GameVideoListLayer::onEnter() {
  Layer::onEnter();
  // A second reply would append all the categories again, hence the flag.
  if (!std::exchange(asked_, true)) getCategories();
}

void GameVideoListLayer::getCategories() {
  const auto show = [this](const ptc::GetShareVideoCenterTaps::response& reply) {
    if (reply.get_content().empty())
      return addEmptyHint(this, tr("gamevideo_list_empty_tips"), {1159, 547})->setEmpty(true);
    std::vector<std::string> titles;
    int first = 0;
    for (const auto& category : reply.get_content()) {
      // Read before the title is added, so the size is this category's own index. Without a match,
      // the first category is taken.
      if (category.get_type() == firstType_) first = static_cast<int>(titles.size());
      titles.push_back(category.get_title());
      categories_.push_back({category.get_type()});
    }
    column_->setTitles(titles, {.tabWidth = 240});
    Tabs* tabs = column_->getTabs();
    for (int index = 0; index < tabs->getCount(); ++index) tabs->getTab(index)->setLeftFocusWidget(Widget::INVALIDP);
    tabs->getTab(0)->setUpFocusWidget(Widget::INVALIDP);
    tabs->getTab(tabs->getCount() - 1)->setDownFocusWidget(Widget::INVALIDP);
    tabs->open(0);
    column_->focusTab(first);
  };
  askServer(this, ptc::GetShareVideoCenterTaps(), show, FAILURE_RETRY_ON_PAGE);
}

void GameVideoListLayer::SelectCat(int index, bool entered) {
  for (const Category& category : categories_)
    if (category.grid) category.grid->setVisible(&category == &categories_[index]);
  // A reference to the stored pointer, so that the assignment below keeps the new grid for the
  // next visit.
  GameVideoListGridView*& grid = categories_[index].grid;
  if (grid) return entered ? grid->focusLast() : void();
  grid = GameVideoListGridView::create(categories_[index].type);
  // A new grid has no cells to focus yet, so the wish is left with it until its first page
  // arrives. It is set before the grid is added, as paging starts on stage.
  grid->AutoSelect(entered);
  grid->setNeighbours(column_->getTabs()->getTab(index));
  add(this, grid, {496, 112, anchor::bottomLeft});
}

bool GameVideoListLayer::takeFocusBack() {
  return column_->takeFocusFromPage();
}

bool GameVideoListScene::init() {
  if (!NorvaScene::init()) return false;
  // The category reaches the layer only at its creation, so a scene that is reused can't switch to
  // another one.
  stackMode = categoryType_.empty() ? reuse : replace;
  setBackEnable(true);
  addFocusKeeper(this, events::share_video_center);
  auto* layer = add(this, GameVideoListLayer::create(categoryType_), {});
  setOnBackFunc([layer] {
    if (!layer->takeFocusBack()) Director::getInstance().popScene();
  });
  NorvaAnalytics(29);
  return true;
}
