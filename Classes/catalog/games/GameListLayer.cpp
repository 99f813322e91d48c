/*
 * Joins a column of categories with one grid of games for each category opened so far. The
 * categories come from the stored text first and then from the service, and showCategories builds
 * the tabs from either. Opening a tab ends in showGames, which hides the former grid and shows the
 * one of that category, made on first use. category_ outlasts a rebuild of the tabs, so the same
 * category can be opened again by its id when its index has changed.
 */
#include "catalog/games/GameListLayer.h"

#include <algorithm>

#include "catalog/games/GameListGridView.h"
#include "core/Global.h"
#include "core/entries/Catalog.h"
#include "core/user/UserProfile.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/tabs/TabColumn.h"

static const std::string storeKey = "Client_gamecat_list";

bool GameListLayer::init() {
  if (!Layer::init()) return false;
  // The map is static and outlives the screen, while the grids it speaks of don't.
  _DataMap.clear();
  column_ = addTabColumn(this, {}, [this](int index, bool entered) { showGames(index, entered); });
  column_->setListArea(124, 755);
  column_->getTabs()->setColors({35, 175, 55, 255}, colors::darkGrey);
  column_->getTabs()->setOnEnter([this] {
    // After a failed request, going right into the games asks again, as there may be nothing to
    // focus.
    if (grid_ && grid_->hasFailed())
      showGames(column_->getTabs()->getShown(), true);
    else if (grid_)
      grid_->focusItem(0);
  });
  column_->getList()->addScrollListener([this](ScrollView*) { updateArrows(); });

  addPicture(this, "image/gamelist_cat_topline.png", {230, 905, anchor::bottom});
  search_ = addButton(this, {"image/gamelist_search_normal_btn.png", "image/gamelist_search_select_btn.png", ""}, "",
                      {230, 952, anchor::bottom}, [] { screens::openSearch(); });
  search_->setFocused(true);  // until there are categories
  upArrow_ = addPicture(this, "game_cat_list_up_icon.png", {240, 883, anchor::center});
  downArrow_ = addPicture(this, "game_cat_list_down_icon.png", {240, 108, anchor::bottom});
  updateArrows();
  addHintBar(this, {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
  return true;
}

void GameListLayer::onEnter() {
  Layer::onEnter();
  // Taken out, so that the wish counts for one entrance only. If the categories aren't loaded yet,
  // GetGameCat picks it up from category_.
  if (const auto category = std::exchange(asked_, std::nullopt)) {
    category_ = *category;
    if (loaded_) openCategory();
  }
  if (!loaded_) GetGameCat();
}

// --- Categories

void GameListLayer::GetGameCat() {
  // The one to begin with has the focus, and opens by that if the service doesn't answer.
  showCategories(UserProfile::getStrByKey(storeKey));
  // An unknown category gives -1, for which focusCategory finds no tab and does nothing.
  if (const int index = indexOf(category_); index != column_->getTabs()->getShown()) focusCategory(index);

  ptc::gamecat_list request;
  request.set_version(Global::getVersionCode());
  const auto take = [this](const ptc::gamecat_list::response&, const std::string& body) {
    if (!isRunning()) return;  // another screen lies above: this one asks again when it returns
    loaded_ = true;
    UserProfile::SaveKeyValueStr(storeKey, body);
    showCategories(body);
    LoadState::of(this)->setEmpty(categories_.empty());
    // If the answer equals the stored text, showCategories has changed nothing, and a tab that has
    // opened meanwhile stays open.
    if (column_->getTabs()->getShown() < 0) openCategory();
  };
  // Without stored categories the page itself has to wait for the answer; with them the request
  // runs beside what shows.
  if (categories_.empty()) return loadPage(this, request, take);
  ptc::send(lifetime(), request, serverRequest::sortOut<ptc::gamecat_list>(take), "categories");
}

void GameListLayer::showCategories(const std::string& body) {
  ptc::gamecat_list::response reply;
  // The same text, an unreadable one or an error leaves the tabs, the focus and the grid alone.
  if (body == shownBody_ || !reply.from_json(body) || reply.get_ret() != 0) return;
  shownBody_ = body;
  categories_ = reply.get_categories();
  std::vector<std::string> titles;
  for (const auto& category : categories_) titles.push_back(category.get_cat_name());
  // The buttons go, and with them the focus and what they have opened.
  if (GameListGridView* grid = std::exchange(grid_, nullptr)) {
    // The grid is hidden but remains in grids_, where showGames finds it again by category.
    FocusManager::ClearFocus(grid->getItem(grid->getFocusedIndex()));
    grid->setVisible(false);
  }
  FocusManager::ChangeFocus(search_);
  column_->setTitles(titles, {.height = 85, .tabX = 240, .tabWidth = 240});
  // Needed after each setTitles, because the new buttons know nothing of what was set on the old.
  guardCategories();
  updateArrows();
}

void GameListLayer::guardCategories() {
  const Tabs* tabs = column_->getTabs();
  // Asks for grid_ at the time of use, since it changes with the category.
  column_->leadFocusToShownTab([this] { return grid_; });
  // Down from the last category leads to itself, so the focus doesn't slip out of the column.
  if (Button* last = tabs->getTab(tabs->getCount() - 1)) last->setDownFocusWidget(last);
}

void GameListLayer::focusCategory(int index) {
  if (!column_->getTabs()->getTab(index)) return;
  FocusManager::ClearFocus(search_);  // below a waiting dialog it would keep it
  column_->focusTab(index);
}

void GameListLayer::openCategory() {
  // indexOf turns -1 into 0, so a category that has gone is replaced by the first.
  if (indexOf(category_) < 0) category_ = -1;  // the service has it no more
  focusCategory(indexOf(category_));
  GetGameList(category_, false);
}

/// -1 when the service doesn't have it.
int GameListLayer::indexOf(int category) const {
  if (category == -1) return 0;
  const auto found = std::ranges::find(categories_, category, [](const auto& entry) { return entry.get_cat_id(); });
  return found == categories_.end() ? -1 : static_cast<int>(found - categories_.begin());
}

void GameListLayer::updateArrows() {
  constexpr float nearly = 59;  // most of a row
  const ListView* list = column_->getList();
  const float offset = list->getInnerContainer()->getPosition().y;
  // The container's y is lowest at the top of the list and 0 at its end. With a view of 700 and
  // rows of 1000 in all, top is -300. An offset of -200 hides 100 above and 200 below, so both
  // arrows show; at -300 only the lower one does.
  const float top = list->getContentSize().height - list->getInnerContainerSize().height;
  upArrow_->setVisible(offset - top > nearly);
  downArrow_->setVisible(-offset > nearly);
}

// --- Games

void GameListLayer::GetGameList(int category, bool focusIntoGrid) {
  // Goes through the tabs, whose callback calls showGames, so that tab and grid stay in step.
  column_->getTabs()->open(indexOf(category), focusIntoGrid);
}

void GameListLayer::showGames(int index, bool focusIntoGrid) {
  const int category = categories_[index].get_cat_id();
  if (category < 1) return;
  category_ = category;
  Button* tab = column_->getTabs()->getTab(index);
  column_->focusTab(index);
  if (grid_) grid_->setVisible(false);
  // Adds an empty place if the category is new, which the next line fills with a grid.
  const auto [kept, isFirstTime] = grids_.try_emplace(category);
  if (isFirstTime) kept->second = add(this, GameListGridView::create(), {496, 112, anchor::bottomLeft});
  grid_ = kept->second;
  grid_->setVisible(true);
  if (isFirstTime || grid_->hasFailed()) return grid_->GetGameList(category, focusIntoGrid, tab);
  // The tabs may have been rebuilt since this grid was made, so it needs the present button.
  grid_->setCategoryButton(tab);
  if (focusIntoGrid) grid_->SelectLastFocuse();
}

bool GameListLayer::takeFocusBack() {
  return column_->takeFocusFromPage();
}
