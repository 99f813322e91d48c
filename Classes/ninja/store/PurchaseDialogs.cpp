/*
 * Sells souls and scrolls and opens the scrolls the user has. Each dialog keeps a copy of its
 * record, notes the screen in init and, on a press, hands spend a request with what to do on
 * success and on failure. The scroll dialogs close at once, so their answers work on copies and on
 * the screen. The soul dialog stays open for more and is kept alive until its answer has come.
 * Refusals make the store be read anew, and a balance that is too low leads to tasks for coins or
 * to a recharge for gold.
 */
#include "ninja/store/PurchaseDialogs.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Purchase.h"
#include "core/entries/Tasks.h"
#include "core/text/NorvaLanguage.h"
#include "ninja/cards/BuyPlaygroudOrSubstituteDialog.h"
#include "ninja/store/NinjaStoreTurnDialog.h"
#include "ninja/store/NinjaStroeCoinLayout.h"
#include "ninja/store/PrizeCards.h"
#include "pay/NinjaPictures.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"
#include "ui/picture/AnyImageView.h"

// The requests belong to the store's screen: most of them outlive their dialog.

namespace {

constexpr Size dialogSize{1150, 785};
// The id under which souls are named in the ChargePoint made up for a recharge.
constexpr int soulGoods = 124211;
enum Report { BOUGHT_TEN_SOULS = 129, BOUGHT_ONE_SOUL = 130, BOUGHT_SCROLL = 131, OPENED_SCROLL = 132 };

void offerTasks(Node* owner) {
  askUser(aboveAll(owner), tr("ninja_store_no_coin"),
          {{tr("common_cancel")}, {tr("ninja_store_go_task_scene"), [] { screens::openTasks(0); }}});
}

bool isBalanceTooLow(const ServerFailure& failure) {
  return refusalOf(failure.ret) == Refusal::balanceTooLow;
}

/// What was offered may be gone, or yesterday's.
void readAnewIfRefused(const ServerFailure& failure) {
  // A failure with any other code leaves the offers on show as they are.
  if (failure.code == 0) emit(events::ninjaStoreOutdated);
}

// Both 0 and -1 count as no price.
bool hasPrice(const auto& given) {
  return given.get_gold() > 0 || given.get_coin() > 0;
}

// ScrollOffer and OwnScroll are separate types that share the getters used here, hence the
// template.
template <class Scroll>
Layout* addScrollFrame(Dialog* dialog, const std::string& title, const Scroll& scroll) {
  Layout* panel = addFrame(dialog, dialogSize, title);
  add(panel, AnyImageView::create(), {320, 410, anchor::center, {270, 360}})->setImageURL(scroll.get_pic());
  addText(panel, scroll.get_desc(), 36, {765, 410, anchor::center, {465, 360}});
  return panel;
}

// Brings the content of a scroll into the form of a draw with a single prize, so that bought and
// opened scrolls share the result dialog of the draws.
DrawResult resultOf(const ptc::ScrollResult& content) {
  DrawResult result;
  result.get_info().push_back(prizeOf(content));
  result.set_desc(content.get_desc());
  result.set_normal_confirm(content.get_sure_btn_normal());
  result.set_focus_confirm(content.get_sure_btn_focus());
  return result;
}

// Also called from the result dialog to buy the same scroll again, long after the first dialog has
// closed. It therefore takes all it needs as arguments, and the functions below capture by value,
// which copies the offer although it is passed by reference.
void buyScroll(Node* screen, const ScrollOffer& offer, int gameId, Currency currency) {
  const bool byCoin = currency == Currency::coin;
  const ChargePoint& named = offer.get_chargepoint();
  // Only a price below 0 is turned away here, with a message; 0 goes on to the service.
  if ((byCoin ? named.get_coin() : named.get_gold()) < 0) return PopToast(tr("gameshop_notbuy"));
  if (!spending::hasPaused()) return;
  auto request = storeRequest<ptc::NinjaStoreBuyScroll>();
  request.set_scroll_id(offer.get_id());
  request.set_money_type(byCoin ? "coin" : "gold");
  const auto onBought = [=](const ptc::NinjaStoreBuyScroll::response& reply) {
    const ChargePoint& price = offer.get_chargepoint();
    // The currency not used is reported as -1 but goes into PriceOfAgain as 0: for 50 gold, the
    // report has gold=50 and coin=-1, and again is {50, 0}.
    NorvaAnalytics(BOUGHT_SCROLL, sf("price:scrollid=%d&gold=%d&coin=%d", offer.get_id(),
                                     byCoin ? -1 : price.get_gold(), byCoin ? price.get_coin() : -1));
    DrawResult result = resultOf(reply.get_res());
    // Set here and not in resultOf, because only a purchase can be repeated, not the opening of a
    // scroll the user had.
    result.set_normal_again(reply.get_res().get_repurchase_btn_normal());
    result.set_focus_again(reply.get_res().get_repurchase_btn_focus());
    const PriceOfAgain again{byCoin ? 0 : price.get_gold(), byCoin ? price.get_coin() : 0};
    // The answer may come while another screen covers the store; the result waits for the screen
    // that owns it.
    whenShown(screen, "scroll bought", [=] {
      auto* dialog = NinjaStoreTurnFuwenDialog::create(result, -1, again);
      dialog->againCallback = [=](Widget*) { buyScroll(screen, offer, gameId, currency); };
      dialog->ownedBy(screen)->show();
    });
  };
  spend(screen, ptc::filled(ninjaAction(gameId, "buy_scroll"), request), onBought, [=](const ServerFailure& failure) {
    // A balance that is too low may do both: have the store read anew and make an offer to the
    // user.
    readAnewIfRefused(failure);
    if (isBalanceTooLow(failure)) byCoin ? offerTasks(screen) : offerRechargeFor(offer.get_chargepoint());
  });
}

}  // namespace

// Copies the fields one by one, as the reply has its own type for a price. The id, name and
// picture of the offer stay. Tile and dialog each hold a copy of the offer and each call this.
void takeNewPrices(SoulOffer& offer, const ptc::NinjaStoreBuySoul::response& reply) {
  const auto priceOf = [](const auto& given) {
    SoulOffer::buy price;
    price.set_gold(given.get_gold());
    price.set_coin(given.get_coin());
    price.set_rmb(given.get_rmb());
    return price;
  };
  offer.set_buy_one(priceOf(reply.get_data().get_ninja_price().get_buy_one()));
  offer.set_buy_ten(priceOf(reply.get_data().get_ninja_price().get_buy_ten()));
}

// --- Souls

bool NinjaStroeBuyChipDialog::init() {
  if (!Dialog::init()) return false;
  screen_ = topScreen();
  closeIfOutdated(this);
  Layout* panel = addFrame(this, dialogSize, tr("ninja_store_buy_chip"));
  addText(panel, sf(tr("ninja_store_buy_chip_tips"), offer_.get_ninja_name()), 36, {575, 625})->setOneLine(1050);
  // The columns return empty price tags; showPrices fills them now and again after each purchase.
  priceOfOne_ = addColumn(panel, 370, 1, tr("ninja_store_buy_chip_one"));
  priceOfTen_ = addColumn(panel, 780, 10, tr("ninja_store_buy_chip_ten"));
  showPrices();
  return true;
}

NinjaStroeCoinLayout* NinjaStroeBuyChipDialog::addColumn(Node* panel, float x, int souls, const std::string& caption) {
  addPicture(panel, "image/ninja_background_chip.png", {x, 400, anchor::center, {240, 352}});
  auto* picture = add(panel, AnyImageView::create(false), {x, 400, anchor::center, {230, 342}});
  picture->reuse("image/ninja_placehold.png", offer_.get_img());
  addSoulCount(picture, souls, {30, 325});
  addNineSlice(picture, "game_menu_background.png", {0, 0, anchor::bottomLeft, {230, 44}});
  addText(picture, offer_.get_ninja_name(), 26, {120, 22})->setOneLine(216);
  Button* button = addButton(panel, plainButton, caption, {x, 120}, [this, souls] { buy(souls); });
  // One button alone asks for the focus, so the cheaper choice is preselected whatever the order
  // of the columns.
  if (souls == 1) FocusManager::ChangeFocus(button);
  return add(panel, NinjaStroeCoinLayout::create(), {x, 182, anchor::center});
}

void NinjaStroeBuyChipDialog::showPrices() {
  priceOfOne_->showGoldFirst(offer_.get_buy_one().get_coin(), offer_.get_buy_one().get_gold());
  priceOfTen_->showGoldFirst(offer_.get_buy_ten().get_coin(), offer_.get_buy_ten().get_gold());
}

void NinjaStroeBuyChipDialog::buy(int souls) {
  const SoulOffer::buy price = souls == 1 ? offer_.get_buy_one() : offer_.get_buy_ten();
  // The same preference as in showGoldFirst, so that the user pays in the currency on the tag.
  const bool byGold = price.get_gold() > 0;
  if (!byGold && price.get_coin() < 0) return PopToast(tr("gameshop_notbuy"));
  if (!spending::hasPaused()) return;
  // Gold gives 1 for one soul and 2 for ten, coins 3 and 4. Ten souls for coins are 3 + 1 = 4, and
  // chargePoints_[4 - 1] is the last entry, coinTen. Types and array have to keep the same order.
  const int type = (byGold ? 1 : 3) + (souls == 1 ? 0 : 1);
  const int chargePoint = chargePoints_[static_cast<size_t>(type - 1)];
  auto request = storeRequest<ptc::NinjaStoreBuySoul>();
  request.set_chargepointid(chargePoint);
  request.set_ninja_id(offer_.get_id());
  request.set_type(type);

  // Held by both functions below, so that this and offer_ stay valid if the user closes the dialog
  // before the answer comes.
  const RefPtr<Dialog> self(this);
  // The price is captured as it was at the press: offer_ may hold newer ones by the time of the
  // report.
  const auto onBought = [this, self, screen = screen_, souls, price,
                         byGold](const ptc::NinjaStoreBuySoul::response& reply) {
    NorvaAnalytics(souls == 1 ? BOUGHT_ONE_SOUL : BOUGHT_TEN_SOULS,
                   sf("price:ninjaid=%d&gold=%d&coin=%d", offer_.get_id(), byGold ? price.get_gold() : -1,
                      byGold ? -1 : price.get_coin()));
    PopToast(sf(tr("ninja_store_buy_chip_success"), souls));
    const auto& prices = reply.get_data().get_ninja_price();
    // Unless both amounts still have a price, the dialog has no full offer to show; it closes and
    // the store is read anew.
    if (!hasPrice(prices.get_buy_one()) || !hasPrice(prices.get_buy_ten())) {
      self->dismiss();
      return emit(events::ninjaStoreOutdated);
    }
    takeNewPrices(offer_, reply);
    // The dialog's own copy is already up to date; this event brings the new prices to the tiles,
    // once their screen is on show.
    whenShown(screen, "souls bought", [reply] { emit(events::NINJASTORE_BUY_CHIP_SUCCESS, reply); });
    showPrices();
    noteUnaskedOffer();  // an impatient press would buy again
  };
  const auto onFailure = [self, screen = screen_, price, byGold, chargePoint](const ServerFailure& failure) {
    // A login that has expired and a ban have their own dialogs, and this one stays.
    if (failure.ret == ptc::LOGIN_EXPIRED || failure.ret == ptc::ACCOUNT_BANNED) return;
    self->dismiss();
    readAnewIfRefused(failure);
    if (!isBalanceTooLow(failure)) return;
    // An offer of souls has no ChargePoint of its own, which the recharge needs, so one is put
    // together from the price at the press.
    if (byGold) {
      ChargePoint item;
      item.set_id(soulGoods);
      item.set_chargepoint_id(chargePoint);
      item.set_gold(price.get_gold());
      item.set_rmb(price.get_rmb());
      offerRechargeFor(item);
    } else if (price.get_coin() > 0) {
      offerTasks(screen);
    }
  };
  spend(screen_, ptc::filled(ninjaAction(gameId_, Global::WEB_A_BUY_SOUL), request), onBought, onFailure);
}

// --- Scrolls

bool NinjaStroeBuyScrollDialog::init() {
  if (!Dialog::init()) return false;
  screen_ = topScreen();
  closeIfOutdated(this);
  Layout* panel = addScrollFrame(this, tr("ninja_store_buy_scroll"), offer_);
  const ChargePoint& price = offer_.get_chargepoint();
  const bool forCoins = price.get_coin() > 0, forGold = price.get_gold() > 0;
  const auto addColumn = [&](float x, const std::string& caption, OnClick buy) {
    // A single column goes to the middle of the panel, 1150 / 2 = 575.
    if (forCoins != forGold) x = 575;
    Button* button = addButton(panel, plainButton, caption, {x, 105}, std::move(buy));
    // The first button added takes the focus, and the second finds it taken; with both columns the
    // focus is on coins.
    if (findFocusedBeside(button).empty()) FocusManager::ChangeFocus(button);
    return add(panel, NinjaStroeCoinLayout::create(), {x, 175, anchor::center});
  };
  // Without any price both this and the next condition hold, so both buttons appear, with their
  // tags hidden. Otherwise a column appears only for a currency that has a price.
  if (forCoins || !forGold)
    addColumn(360, tr("ninja_store_buy_scroll_by_coin"), [this] {
      BuyByCoin();
    })->Reset(price.get_coin(), -1, price.get_origin_coin(), -1);
  if (forGold || !forCoins)
    addColumn(765, tr("ninja_store_buy_scroll_by_gold"), [this] {
      BuyByGold();
    })->Reset(-1, price.get_gold(), -1, price.get_origin_gold());
  return true;
}

void NinjaStroeBuyScrollDialog::BuyByCoin() {
  // Comes before dismiss, since it still reads the members of this dialog; the answer then works
  // on copies.
  buyScroll(screen_, offer_, gameId_, Currency::coin);
  dismiss();
}

void NinjaStroeBuyScrollDialog::BuyByGold() {
  buyScroll(screen_, offer_, gameId_, Currency::gold);
  dismiss();
}

bool NinjaStroeOpenMyScrollDialog::init() {
  if (!Dialog::init()) return false;
  screen_ = topScreen();
  closeIfOutdated(this);
  Layout* panel = addScrollFrame(this, tr("ninja_store_open_myscroll"), scroll_);
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("ninja_store_open_atonce"), {575, 105}, [this] { open(); }));
  return true;
}

void NinjaStroeOpenMyScrollDialog::open() {
  auto request = storeRequest<ptc::NinjaStoreOpenScroll>();
  request.set_scroll_id(scroll_.get_id());
  // Copies the screen and the index instead of capturing this, because the dialog is dismissed
  // before the answer is dealt with.
  const auto onOpened = [screen = screen_, index = index_](const ptc::NinjaStoreOpenScroll::response& reply) {
    NorvaAnalytics(OPENED_SCROLL, "open my scroll");
    whenShown(screen, "scroll opened", [=] {
      // Sent first, so that the opened scroll leaves the list before the result comes up over it.
      emit(events::NINJASTOREOPEN_SCROLL_SUCCESS, index);
      // No price for another go is passed, as an opened scroll is used up.
      NinjaStoreTurnFuwenDialog::create(resultOf(reply.get_res()), -1)->ownedBy(screen)->show();
    });
  };
  spend(screen_, ptc::filled(ninjaAction(gameId_, "open_scroll"), request), onOpened, FAILURE_MESSAGE,
        readAnewIfRefused);
  dismiss();
}
