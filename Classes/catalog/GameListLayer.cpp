/*
 * Shows a column of category tabs with the chosen category's games beside it. On entering, the
 * stored category list is shown and the service is asked for a new one, until an answer has been
 * taken. Opening a tab leads to GetGameList, which makes a grid on the category's first visit and
 * shows the same one again later. categories_ is in the order of the tabs, so a tab's index finds
 * its category.
 */
#include "catalog/GameListLayer.h"

#include <algorithm>

#include "catalog/GameListGridView.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/UserProfile.h"
#include "input/JoystickTipsWidget.h"
#include "protocol/Send.h"
#include "ui/FocusManager.h"
#include "ui/TabColumn.h"

static const std::string storeKey = "Client_gamecat_list";

bool GameListLayer::init() {
  if (!Layer::init()) return false;
  _DataMap.clear();
  column_ = addTabColumn(this, {}, [this](int index, bool entered) { GetGameList(index, entered); });
  column_->setListArea(124, 755);
  column_->getTabs()->setColors({35, 175, 55, 255}, colors::darkGrey);
  column_->getTabs()->setOnEnter([this] {
    if (grid_) grid_->focusItem(0);
  });
  column_->getList()->addScrollListener([this](ScrollView*) { updateArrows(); });

  addPicture(this, "image/gamelist_cat_topline.png", {230, 905, anchor::bottom});
  addButton(this, {"image/gamelist_search_normal_btn.png", "image/gamelist_search_select_btn.png", ""}, "",
            {230, 952, anchor::bottom}, [] { screens::openSearch(); });
  upArrow_ = addPicture(this, "game_cat_list_up_icon.png", {230, 891, anchor::center});
  downArrow_ = addPicture(this, "game_cat_list_down_icon.png", {230, 98, anchor::bottom});
  updateArrows();
  addHintBar(this, {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
  return true;
}

void GameListLayer::onEnter() {
  Layer::onEnter();
  if (!loaded_) GetGameCat();
}

// --- Categories

void GameListLayer::GetGameCat() {
  // The one to begin with has the focus, and opens by that if the service doesn't answer.
  if (showCategories(UserProfile::getStrByKey(storeKey))) column_->focusTab(std::max(indexOfCategory(), 0));

  ptc::gamecat_list request;
  request.set_version(Global::getVersionCode());
  const auto take = [this](int, const std::string& body, const ptc::gamecat_list::response* reply) {
    // Another screen lies above: this one asks again when it returns.
    if (!reply || reply->get_ret() != 0 || !isRunning()) return;
    // Set only by a good answer, so after a failure the next onEnter asks again.
    loaded_ = true;
    UserProfile::SaveKeyValueStr(storeKey, body);
    showCategories(body);
    // A tab opened from the stored list stays open; otherwise the wanted one opens now.
    if (column_->getTabs()->getShown() < 0) column_->getTabs()->open(indexOfCategory());
  };
  ptc::send(lifetime(), {Global::WEB_M_CLIENT, Global::WEB_A_GET_GAME_CAT_LIST}, request, take, "categories");
}

bool GameListLayer::showCategories(const std::string& body) {
  // The same text again would rebuild the tabs for nothing, so false means unchanged as well as
  // unreadable.
  if (body == shownBody_) return false;
  ptc::gamecat_list::response reply;
  if (!reply.from_json(body) || reply.get_ret() != 0) return false;
  // Kept only once the reply has proved readable, so a bad one leaves the tabs and this text as
  // they were.
  shownBody_ = body;
  categories_ = reply.get_categories();
  std::vector<std::string> titles;
  for (const auto& category : categories_) titles.push_back(category.get_cat_name());
  column_->setTitles(titles, 240);
  updateArrows();
  return true;
}

/// -1 when the service doesn't have it.
int GameListLayer::indexOfCategory() const {
  if (category_ == -1) return 0;
  const auto found = std::ranges::find(categories_, category_, [](const auto& entry) { return entry.get_cat_id(); });
  return found == categories_.end() ? -1 : static_cast<int>(found - categories_.begin());
}

void GameListLayer::updateArrows() {
  constexpr float nearly = 59;  // most of a row
  const ListView* list = column_->getList();
  const float offset = list->getInnerContainer()->getPosition().y;
  // The container's position runs from this value, at the top of the list, up to 0 at its end.
  // With 700 in view of 1000 it is -300: there only the down arrow shows, and at 0 only the up
  // arrow.
  const float top = list->getContentSize().height - list->getInnerContainerSize().height;
  upArrow_->setVisible(offset - top > nearly);
  downArrow_->setVisible(-offset > nearly);
}

// --- Games

void GameListLayer::GetGameList(int index, bool focusIntoGrid) {
  const int category = categories_[index].get_cat_id();
  if (category < 1) return;
  category_ = category;
  Button* tab = column_->getTabs()->getTab(index);
  column_->focusTab(index);
  // Must come before grid_ changes, while it still points to the grid being left.
  if (grid_) grid_->setVisible(false);
  // A new entry holds no grid yet; the branch below creates it and asks for its games. Later
  // visits send no request from here.
  const auto [kept, isFirstTime] = grids_.try_emplace(category);
  if (isFirstTime) {
    grid_ = kept->second = add(this, GameListGridView::create(), {496, 112, anchor::bottomLeft});
    grid_->GetGameList(category, focusIntoGrid, tab);
    return;
  }
  grid_ = kept->second;
  grid_->setVisible(true);
  grid_->setNeighbours(tab);
  if (focusIntoGrid) grid_->SelectLastFocuse();
}

// True when the focus was right of the tabs and the column took it; the scene closes only on
// false.
bool GameListLayer::takeFocusBack() {
  const Widget* focused = FocusManager::GetFocusWidget();
  return focused && focused->getWorldBoundingBox().x > TabColumn::width && column_->takeFocusBack();
}
