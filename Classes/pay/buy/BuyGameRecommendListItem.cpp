/*
 * Shows a recommended offer as a tile in a list and, on a click, opens a dialog with its
 * description and a button to buy it with gold. The tile and the dialog share the price row, and
 * the dialog adds the note about a coupon to it. A tile can be filled again with another offer,
 * even while its dialog is open.
 */
#include "pay/buy/BuyGameRecommendListItem.h"

#include "core/Capped.h"
#include "core/text/Markup.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/dialog/BigDialogMessage.h"

namespace {

constexpr Size size{642, 154};

/// The price, and what it was and what that saves if it was another, with the note behind it.
void addPriceRow(Node* parent, const ChargePoint& item, const Place& place, const std::string& note = "") {
  const int price = priceToPay(item), former = formerPrice(item.get_origin_gold(), price);
  Layout* row = addLayout(parent, place);
  const Node* last = addAmount(row, tr("savemarket_now_lab"), price, 32, {0, 20, anchor::left});
  // Reads `last` by reference, so each piece starts to the right of the one added before it.
  const auto after = [&](float gap) { return Place{last->getBoundingBox().right() + gap, 20, anchor::left}; };
  if (former > 0) last = addStruckText(row, sf(tr("buypackage_orgin_lab"), former), 32, after(30));
  // With a price of 60 that was 100, the row has the price, the struck 100 and the saving. With a
  // former price of 0 only the price remains, followed by the note if there is one.
  const std::string saved = former > 0 ? sf(tr("buygame_save_gold_lab1"), cappedDifference(former, price)) : "";
  if (!(saved + note).empty()) last = addText(row, saved + note, 32, after(26), colors::grey)->setOneLine(500);
  // The width is known only now, and a caller that centres the row depends on it.
  row->setContentSize(last->getBoundingBox().right(), 40);
}

}  // namespace

bool BuyGameRecommendListItem::init() {
  if (!Tile::init()) return false;
  setContentSize(size);
  ImageView* ground = addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, size});
  setLook(pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
  // Holds what setData replaces; the background stays outside it and keeps its normal and selected
  // look.
  content_ = addLayout(this, {});
  addClickEventListener([this](Widget*) { showDetails(); });
  return true;
}

void BuyGameRecommendListItem::setData(const ChargePoint& item) {
  // What is held was to buy the offer that was here.
  if (item_.get_id() > 0 && item_.get_id() != item.get_id()) EventDispatcher::getInstance().endPresses(this);
  // Assigned after the check above, which compares with the old id. A tile that was not filled yet
  // has no positive id and ends no presses.
  item_ = item;
  content_->removeAllChildren();
  addText(content_, item.get_name(), 36, {28, 105, anchor::left, {473, 48}}, Color::white, HorizontalAlignment::left)
      ->setWrap(false);
  addPriceRow(content_, item, {26, 45, anchor::left});
  if (const int discount = discountOf(priceToPay(item), item.get_origin_gold()); discount > 0) {
    const Place badge{516, 89, anchor::bottomLeft, {101, 35}};
    addNineSlice(content_, "favorable_bk.png", badge, Rect{4, 4, 93, 23});
    // A discount of 40 reads "-40%". The text sits on the middle of the badge: 516 + 101 / 2 =
    // 566.5 and 89 + 35 / 2 = 106.5.
    addText(content_, sf("%d%%", -discount), 29, {566.5, 106.5}, colors::discount);
  }
}

void BuyGameRecommendListItem::showDetails() {
  BigDialogMessage* details = BigDialogMessage::create(topScreen());
  closeIfOutdated(details);
  details->setTitle(item_.get_name());
  Layout* panel = details->getContainer();
  // Fixed when the dialog opens and copied into the button's action. If the tile gets another
  // offer meanwhile, the purchase is still the one that the dialog describes.
  const Sale sale = saleOf(item_);
  addPriceRow(panel, item_, {574.5, 597, anchor::bottom}, couponNote(sale));
  addNineSlice(panel, "tasksscene_taskitem_normal.png", {573.5, 387, anchor::center, {928, 330}}, Rect{4, 4, 12, 12});
  addText(panel, withoutMarkup(item_.get_desc()), 32, {573.5, 387, anchor::center, {880, 282}}, Color::white,
          HorizontalAlignment::left, VerticalAlignment::top);
  details->setButton(tr("common_cancel"));
  const auto buy = [=, this] {
    buyWithGold(sale, this, nullptr);
    details->dismiss();
  };
  details->setButton(tr("buy_now_lab"), buy, true);
  details->ownedBy(this)->show();
}
