/*
 * Fetches the goods of a tab in pages of 24 and keeps them in goods_, from which the grid draws
 * its cells. The grid asks for pages through getShopList(), and setData() puts each reply in its
 * place. When the data is outdated, reload() reads the pages again over the old goods, and known_
 * is called after the last of them.
 */
#include "catalog/shop/GameShopListView.h"

#include "core/events/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Spending.h"
#include "ui/list/NorvaListView.h"
#include "ui/list/PagedGrid.h"

static constexpr int rows = 24;

template <class Cell>
bool GameShopListView::initWith(int columns, Size cell) {
  if (!Layout::init()) return false;
  setContentSize(1326, 870);
  const auto fill = [this](Cell* item, const ptc::GoodsType& goods) { item->setData(goods, tab_); };
  const GridShape shape{
      .view = {1350, 870}, .columns = columns, .cell = cell, .item = {0, cell.height, anchor::topLeft}, .ahead = 40};
  grid_ = add(this, PagedGrid::create(shape, gridItems<Cell>(goods_, fill)), {0, 0});
  grid_->setNeighbours(tabButton_, nullptr, nullptr);
  grid_->setEmptyText(tr("gameshop_list_empty_tips"));
  grid_->useTriggers();
  loadingMore_ = add(this, LoadMoreLayout::create(), {675, -6, anchor::center});
  reload(nullptr);
  whenOutdated(this, [this](std::function<void()> known) { reload(std::move(known)); });
  // Three rows of empty goods, such as 12 for four columns, which the cells draw as bare frames.
  // hasGoods_ stays false, so nobody takes them for real ones.
  goods_.resize(3 * columns);
  grid_->reload();
  return true;
}

void GameShopListView::SelectFirest() {
  // Without goods the wish is kept for setData(), which grants it only if this list still shows
  // and the focus is still on its tab.
  focusFirst_ = !hasGoods_;
  if (hasGoods_) grid_->focusItem(0);
}

void GameShopListView::reload(std::function<void()> known) {
  known_ = std::move(known);
  grid_->setPages(rows, [this](int page) { getShopList(page); });
}

void GameShopListView::getShopList(int page) {
  asked_ = page;
  loadingMore_->setVisible(page > 1);
  ptc::GetGameShopCenterList request;
  request.set_goods_type(tab_.get_id());
  request.set_rows(rows);
  request.set_page(page);
  const auto take = [this, page](const ptc::GetGameShopCenterList::response& reply) {
    loadingMore_->setVisible(false);
    setData(page, reply.get_goods());
  };
  loadPage(grid_, request, take, [this] {
    loadingMore_->setVisible(false);
    // The callback isn't called after a failure. The empty function only carries it, so that what
    // it holds is released later.
    postToMainThread([known = std::exchange(known_, nullptr)] {});  // once this failure has been dealt with
    if (hasGoods_) return;
    goods_.clear();  // they only stood for those to come
    grid_->reload();
  });
}

void GameShopListView::setData(int page, const std::vector<ptc::GoodsType>& goods) {
  // What is read anew takes the place of the same page; the user may have scrolled beyond it.
  const size_t first = std::min<size_t>(rows * (page - 1), goods_.size());
  // With 60 goods, page 2 replaces 24 to 47. If it brings just 10, it is the last: all from 24 on
  // goes and 34 remain. The first page ever also clears all, as only empty goods are there.
  const bool isLast = goods.size() < rows;
  const size_t end = isLast || !hasGoods_ ? goods_.size() : std::min<size_t>(rows * page, goods_.size());
  goods_.insert(goods_.erase(goods_.begin() + first, goods_.begin() + end), goods.begin(), goods.end());
  hasGoods_ = !goods_.empty();
  grid_->pageArrived(goods.size());
  if (std::exchange(focusFirst_, false) && isVisible() && tabButton_->isFocused()) grid_->focusItem(0);
  // A grid that is scrolled to its end has asked for the next one itself.
  if (asked_ == page && goods_.size() > static_cast<size_t>(rows * page)) getShopList(page + 1);
  // A later page is on its way, so not all is read yet.
  if (asked_ > page) return;
  if (const auto known = std::exchange(known_, nullptr)) known();
}

void GameShopListView::markOwnedOn(const EventOf<ptc::GoodsType>& bought, int32_t (*idOf)(const ptc::GoodsInfo&)) {
  // Also while the shop is covered: a skin may be bought on the page on which it is tried.
  on(lifetime(), bought, [this, idOf](const ptc::GoodsType& owned) {
    for (ptc::GoodsType& goods : goods_) {
      if (!goods.has_goods_info() || idOf(goods.get_goods_info()) != idOf(owned.get_goods_info())) continue;
      // The offer is changed in a copy and set back. addPrice() then writes that it is owned, and
      // canBeBought() refuses it.
      ptc::chargepoint_entity offer = goods.get_chargepoint();
      offer.set_type_weight(GOODS_OWNED);
      goods.set_chargepoint(offer);
    }
    grid_->reload();
  });
}

bool GameShopHeadListView::init() {
  markOwnedOn(events::updata_title_status, [](const ptc::GoodsInfo& info) { return info.get_id(); });
  // Four cells of 336 take 1344 of the grid's 1350. The frames are 317 wide, which leaves gaps of
  // 19.
  return initWith<GameShopListItemLayout>(4, {336, 358});
}

bool GameShopSkipListView::init() {
  markOwnedOn(events::updata_skip_status, [](const ptc::GoodsInfo& info) { return info.get_skin_id(); });
  return initWith<GameShopSkipListItemLayout>(2, {662, 443});
}

bool GameShopAboutListView::init() {
  return initWith<GameShopAboutListItemLayout>(3, {447, 322});
}
