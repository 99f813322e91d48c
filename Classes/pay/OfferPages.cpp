/*
 * Keeps tabs, page view and focus in step, whichever of them the user moves. A turned page or a
 * focused offer opens its tab, the tab reports to turned, and that scrolls the page view, lights
 * the underline and tells the listener. addPage is called for each page, then finish, which needs
 * the number of pages to place the tabs. Tab, sheet and entry in pages_ share one index, as
 * addPage appends to all three.
 */
#include "pay/OfferPages.h"

#include "core/NodeTools.h"
#include "pay/BuyTitlteBtn.h"
#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"
#include "ui/tabs/Tabs.h"

namespace {
constexpr float tabWidth = 325, middle = 573.5;
}

Widget* offerIn(Widget* cell) {
  // A cell that can't take the focus must have a child, since front() of an empty list is
  // undefined.
  return cell->isFocusEnabled() ? cell : static_cast<Widget*>(cell->getChildren().front().get());
}

ListView* addOfferRow(Node* parent, const std::vector<Widget*>& cells, float mostWidth, const Place& place) {
  ListView* row = add(parent, ListView::create(), place);
  row->setDirection(ScrollView::Axis::horizontal);
  row->setScrollBarEnabled(false);
  Size size;
  // Widths add up, while the height is that of the last cell: the cells of a row are expected to
  // be equally high.
  for (const Widget* cell : cells) size = {size.width + cell->getContentSize().width, cell->getContentSize().height};
  row->setContentSize(std::min(size.width, mostWidth), size.height);
  // Frames reach beyond their cells, and a row that fits leaves the finger to what it lies in.
  const bool scrolls = size.width > mostWidth;
  row->setClippingEnabled(scrolls);
  row->setTouchEnabled(scrolls);
  for (Widget* cell : cells) row->pushBackItem(cell);
  return row;
}

bool OfferPages::init() {
  if (!Layout::init()) return false;
  pageView_ = add(this, PageView::create(), view_);
  pageView_->addPageTurnedListener([this](PageView* view) { tabs_->open(view->getCurrentPageIndex()); });
  tabs_ = add(this, Tabs::create(), {});
  tabs_->setRest(0);
  tabs_->setColors(Color::white, colors::grey);
  tabs_->setOnOpen([this](int page, bool entered) { turned(page, entered); });
  tabs_->setOnEnter([this] { turned(tabs_->getShown(), true); });

  onFocusMoved(this, [this](Widget* gained) {
    for (int page = 0; page < getPageCount(); ++page)
      if (gained && ContainChild(pages_[page].row, gained)) tabs_->open(page);
  });
  onKey(this, keys::triggers, [this](int key) { trigger(key == AXIS_LEFT_TRIGGER ? -1 : 1); });
  return true;
}

void OfferPages::addPage(const std::string& title, const std::vector<Widget*>& cells) {
  Page page{
      addNineSlice(this, "buygame_type_normal_bk.png", {0, 591, anchor::bottomLeft, {tabWidth, 16}}), {}, nullptr};
  for (Widget* cell : cells) page.offers.push_back(offerIn(cell));
  Layout* sheet = addLayout(nullptr, {0, 0, {}, view_.size});
  page.row = addOfferRow(sheet, cells, view_.size.width, {view_.size.width / 2, 0, anchor::bottom});
  // This offer ends the chain until the next addPage call overwrites its right neighbour with the
  // first offer of the new row.
  page.offers.back()->setRightFocusWidget(INVALIDP);
  page.offers.front()->setLeftFocusWidget(pages_.empty() ? INVALIDP : pages_.back().offers.back());
  if (!pages_.empty()) pages_.back().offers.back()->setRightFocusWidget(page.offers.front());
  pages_.push_back(page);
  pageView_->addPage(sheet);
  tabs_->addTab(addButton<BuyTitlteBtn>(this, {}, title, {0, 600, anchor::bottomLeft, {tabWidth, 76}}));
}

void OfferPages::finish() {
  if (pages_.empty()) return;
  for (int page = 0; page < getPageCount(); ++page) {
    // Tabs are placed by their left edges: two of them stand at 248.5 and 573.5 and reach to
    // 898.5, evenly around the middle.
    const float x = middle + (static_cast<float>(page) - static_cast<float>(getPageCount()) / 2) * tabWidth;
    tabs_->getTab(page)->setPositionX(x);
    pages_[page].underline->setPositionX(x);
  }
  tabs_->getTab(0)->setLeftFocusWidget(INVALIDP);
  tabs_->getTab(getPageCount() - 1)->setRightFocusWidget(INVALIDP);
  tabs_->open(0);
  turned(0, false);  // the page view may have opened it before it had a place
}

void OfferPages::focusTab(int page) {
  if (!tabs_->getTab(page)) return;
  FocusManager::ChangeFocus(tabs_->getTab(page));
  tabs_->open(page);  // off stage the tabs don't hear of the focus
}

void OfferPages::turned(int page, bool entered) {
  // The check ends a circle: a turned page opens its tab, which leads here again.
  if (pageView_->getCurrentPageIndex() != page) pageView_->scrollToPage(page);
  for (int i = 0; i < getPageCount(); ++i)
    pages_[i].underline->loadTexture(i == page ? "buygame_type_select_bk.png" : "buygame_type_normal_bk.png");
  if (Widget* tab = tabs_->getShownTab(); tab->isHighlighted()) tab->onPressStateChangedToPressed();
  if (onTurn_) onTurn_(page);
  if (entered && tabsLeadIn_) FocusManager::ChangeFocus(pages_[page].offers.front());
}

void OfferPages::trigger(int step) {
  const int page = tabs_->getShown() + step;
  if (page < 0 || page >= getPageCount()) return;
  const auto& offers = pages_[page].offers;
  // Going left enters the row at its near end, the last offer; if tabs lead in, it is the first.
  // The page itself turns through the focus listener set in init.
  FocusManager::ChangeFocus(step < 0 && !tabsLeadIn_ ? offers.back() : offers.front());
}
