/*
 * Shows phone cards in pages, with a tab for each known operator. init() sets up the tabs and an
 * empty PageView and then asks the service for the cards; addGrids() makes a page for each channel
 * in the reply. Tabs, icons and pages belong together by index. Opening a tab scrolls to its page
 * and turning a page opens its tab, and a click on a card leads on to the form.
 */
#include "pay/recharge/phonecard/RechargeUsePhoneCardLayout.h"

#include "core/NumberedActions.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/recharge/phonecard/PhoneCards.h"
#include "pay/recharge/phonecard/RechargePhoneCardItemLayout.h"
#include "pay/recharge/phonecard/RechargeUsePhoneCardScene.h"
#include "ui/ServerRequest.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/PagedGrid.h"
#include "ui/tabs/Tabs.h"

namespace {

constexpr Size pageSize{1278, 652};

/// The cards of one operator. A click opens the form for one.
class RechargePhoneCardGridView : public PagedGrid {
 public:
  using Item = RechargePhoneCardItemLayout;

  // cards_ isn't constructed yet when the base class gets it, so it may only be referred to here.
  // setData() fills it and then has the grid reload.
  explicit RechargePhoneCardGridView(int cardType)
      : PagedGrid({.view = pageSize, .columns = 3, .cell = Item::size, .item = {9, 0}},
                  gridItems<Item>(cards_, [cardType](Item* tile, const Item::Card& card) {
                    tile->setData(card);
                    tile->setMobileType(cardType);
                    // The click keeps copies of the type and the price, so it doesn't need the
                    // card any more.
                    tile->addClickEventListener([cardType, yuan = card.get_rmb()](Widget*) {
                      openScreen<RechargeUsePhoneCardScene>(cardType, yuan);
                    });
                  })) {}

  void setData(std::vector<Item::Card> cards) {
    cards_ = std::move(cards);
    reload();
  }

 private:
  std::vector<Item::Card> cards_;
};

}  // namespace

bool RechargeUsePhoneCardLayout::init() {
  if (!RechargePage::init()) return false;
  setContentSize(1278, 848);
  addNineSlice(this, "image/recharge_phone_layout_bk.png", {0, 60, anchor::bottomLeft, {1278, 707}});
  addTip(this, tr("use_phonecard_tips2"), 30, {639, 710, anchor::bottom});
  addNote(this, tr("use_phonecard_tips"), 0, {36, 0});
  addPicture(this, "recharge_phonecardpage_tab_line.png", {1236, 767, anchor::bottomLeft, {42, 1}});
  pages_ = add(this, PageView::create(), {0, 55, anchor::bottomLeft, pageSize});
  pages_->addPageTurnedListener([this](PageView* view) { tabs_->open(view->getCurrentPageIndex()); });

  tabs_ = add(this, Tabs::create(), {});
  tabs_->setRest(0);
  tabs_->setColors(Color::white, colors::grey);
  tabs_->setOnOpen([this](int tab, bool) { DispayTabStatus(tab); });
  // The count before addTab() gives the position: the tabs start at 0, 412 and 824.
  for (const CardOperator& each : cardOperators) {
    Button* tab =
        addButton(this, {"recharge_phonecard_tab_normal.png", "recharge_phonecard_tab_select.png", ""}, tr(each.title),
                  {412.f * static_cast<float>(tabs_->getCount()), 767, anchor::bottomLeft, {412, 78}});
    icons_.push_back(addPicture(tab, each.tabIcon, {52, 39, anchor::left}));
    tabs_->addTab(tab);
  }
  tabs_->open(0);

  loadPage(this, ptc::get_phonecard_paytype_list(),
           [this](const ptc::get_phonecard_paytype_list::response& reply) { addGrids(reply.get_channel_list()); });
  return true;
}

void RechargeUsePhoneCardLayout::addGrids(const std::vector<Channel>& channels) {
  // The user may have opened another tab while the request was under way, so that one is kept.
  const int shown = tabs_->getShown();
  for (const Channel& channel : channels) {
    auto* grid = make<RechargePhoneCardGridView>(channel.get_pay_channel_id());
    // The page count, read before addPage(), is the index of this page and so of its tab. The grid
    // takes pageTab_ as it is now, so setTab() has to come before the reply.
    grid->setNeighbours(pageTab_, nullptr, tabs_->getTab(pages_->getPageCount()));
    pages_->addPage(grid);
    grid->setData(channel.get_rmb_list());
  }
  tabs_->open(shown);
  // A tab opened before the reply had no page to scroll to; this catches up.
  DispayTabStatus(shown);
}

void RechargeUsePhoneCardLayout::DispayTabStatus(int tab) {
  // Without pages only the looks of the tabs change. The comparison with the current page keeps a
  // turned page, which opens its tab, from being scrolled to again.
  if (tab < pages_->getPageCount() && tab != pages_->getCurrentPageIndex()) pages_->scrollToPage(tab);
  for (int i = 0; i < tabs_->getCount(); ++i) {
    tabs_->getTab(i)->loadTextureNormal(i == tab ? "recharge_phonecard_tab_disenable.png"
                                                 : "recharge_phonecard_tab_normal.png");
    icons_[i]->loadTexture(i == tab ? cardOperators[i].shownTabIcon : cardOperators[i].tabIcon);
  }
}

void RechargeUsePhoneCardLayout::RegisterFirestFocuse() {
  tabs_->open(0);
  FocusManager::ChangeFocus(tabs_->getTab(0));
}

void RechargeUsePhoneCardLayout::setTab(Widget* tab) {
  pageTab_ = tab;
  tabs_->getTab(0)->setLeftFocusWidget(tab);
}
