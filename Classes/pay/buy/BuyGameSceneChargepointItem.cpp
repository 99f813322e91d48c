/*
 * Shows one offer as a row in the buying screen and takes it through the purchase. A press on the
 * buy button leads to recharging if the gold doesn't suffice, else to an optional offer of free
 * time and then to a question that names the price. That question can include a box that swaps the
 * offer for a bundle. What follows a successful purchase depends on the way of paying: using the
 * card, starting the game, or nothing more.
 */
#include "pay/buy/BuyGameSceneChargepointItem.h"

#include "core/entries/Catalog.h"
#include "core/entries/Pay.h"
#include "core/events/Core.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusSearch.h"
#include "ui/focus/PressRules.h"

bool BuyGameSceneChargepointItem::init() {
  if (!Layout::init()) return false;  // the row itself isn't clicked, its buttons are
  setContentSize(size);
  line_ = addNineSlice(this, "image/vr_slider.png", {42, 2, anchor::left, {1240, 3}});
  name_ = addText(this, "", 36, {42, 59, anchor::left})->setOneLine(300);
  duration_ = addText(this, "", 32, {42, 59, anchor::left}, colors::grey);
  couponMark_ = addPicture(this, "coupon_icon.png", {464, 59});
  price_ = addLayout(this, {495, 0, anchor::bottomLeft, {277, 118}});
  // Reads the offer at the moment of the click, so a row that was filled again opens the coupons
  // of its present offer.
  coupon_ =
      addButton(this, couponButton, "", {884, 59}, [this] { screens::showCouponChoice(topScreen(), item_, nullptr); });
  buy_ = addButton(this, plainButton, "", {1162, 59, anchor::center, {303, 116}}, [this] { pressBuy(); });
  // The button's title depends on the user's gold, so a changed balance can turn "recharge" into
  // "buy" or back.
  on(this, events::MyUser_EventCuscomName, [this] { showBuyTitle(); });
  return true;
}

void BuyGameSceneChargepointItem::onEnter() {
  Tile::onEnter();
  showBuyTitle();
}

void BuyGameSceneChargepointItem::setData(const ChargePoint& item, const ChargePoint& bundle, const Terms& terms) {
  // What is held was to buy the offer that was here.
  if (item_.get_id() > 0 && item_.get_id() != item.get_id()) EventDispatcher::getInstance().endPresses(this);
  // Has to follow the check above, which needs the old id, and precede the calls below, which read
  // the offer and the terms from the fields.
  item_ = item;
  bundle_ = bundle;
  terms_ = terms;
  const bool isCard = terms.type == BuyGameType::pointCard;
  const int seconds = item.get_deadline_time_increase();
  const std::string time =
      isCard ? timeOnOffer(seconds, "buygamescen_buypoint_card_time_lab", "buygamescen_buypoint_card_hours_lab")
             : timeOnOffer(seconds, "buygamescen_buygame_time_lab", "buygamescen_buygame_hours_lab");
  name_->setString(item.get_show_name());
  // A text from the service takes precedence over the one worked out from the seconds.
  duration_->setString(item.get_show_name_end().empty() ? time : item.get_show_name_end());
  duration_->setPositionX(name_->getBoundingBox().right());
  // The text follows the name and has to end by 440, short of the coupon mark centred on 464.
  // After a name that ends at 342 it has 98 left.
  duration_->setOneLine(440 - duration_->getPosition().x);
  const bool hasCoupons = terms.type == BuyGameType::gold && !item.get_coupon().empty();
  // The button appears when there are coupons to choose from, the mark only when the price already
  // counts one.
  couponMark_->setVisible(hasCoupons && item.get_buy_way() == "coupon");
  coupon_->setVisible(hasCoupons);
  showBuyTitle();
  showPrice();
}

// Only a gold price can send the user to recharge. With 50 gold and a price of 60 it does; with
// exactly 60 the purchase goes ahead.
bool BuyGameSceneChargepointItem::needsRecharge() const {
  return currency() == Currency::gold && MyUser::getGold() < priceToPay(item_);
}

void BuyGameSceneChargepointItem::showBuyTitle() {
  buy_->setTitleText(tr(needsRecharge() ? "buy_game_to_recharge_lab" : "buy_now_lab"));
}

void BuyGameSceneChargepointItem::showPrice() {
  const bool byCoin = currency() == Currency::coin;
  const int price = byCoin ? item_.get_coin() : priceToPay(item_);
  const int former = formerPrice(byCoin ? item_.get_origin_coin() : item_.get_origin_gold(), price);
  const bool isReduced = terms_.type != BuyGameType::fluxer && former > 0;
  price_->removeAllChildren();
  // Alone the price sits at 59, half of the row's 118; with a struck price below it, it moves up
  // to 80.
  addAmount(price_, tr("savemarket_now_lab"), price, 36, {0, isReduced ? 80.f : 59.f, anchor::left}, currency());
  if (isReduced) addStruckText(price_, sf(tr("buypackage_orgin_lab"), former), 26, {4, 35, anchor::left});
}

// --- Buying

void BuyGameSceneChargepointItem::pressBuy() {
  // Checked afresh at the press instead of relying on the button's title. It comes first, so free
  // time isn't offered to someone who has to recharge.
  if (needsRecharge())
    screens::openRecharge();
  else if (terms_.type == BuyGameType::fluxer && terms_.freeFluxerAllowed)
    offerFreeFluxer([this] { confirm(); });
  else
    confirm();
}

// `buy` goes on to the purchase question, and is empty when that question is already open behind
// this one. The other answer emits an event that the scene turns into a request.
void BuyGameSceneChargepointItem::offerFreeFluxer(std::function<void()> buy) {
  askUser(aboveAll(this), tr("fluxer_test_tips"),
          {{tr("fluxer_buy"), std::move(buy)},
           {tr("fluxer_get_free_time_lab"), [] { emit(events::GET_FREE_FLUXER_TIME); }}});
}

void BuyGameSceneChargepointItem::confirm() {
  DialogMessage* question = DialogMessage::create(topScreen());
  // Shared by the box and the buy button: the box rewrites it through `choose`, and the button
  // reads what it holds when pressed. So the message and the purchase stay in step.
  const auto sale = std::make_shared<Sale>();
  // Copies both offers, so filling the row again doesn't change a question that is open.
  const auto choose = [=, this, alone = item_, bundle = bundle_](bool bundled) {
    const ChargePoint& offer = bundled ? bundle : alone;
    *sale = saleOf(offer);
    const bool byCoin = currency() == Currency::coin;
    question->setMessage(sf(tr(byCoin ? "buygame_scene_dialog_title2" : "buygame_scene_dialog_title"), sale->name,
                            byCoin ? sale->coin : sale->gold) +
                         (byCoin ? "" : couponNote(*sale)));
  };
  // Fills the sale and the message before anything can be pressed; without a bundle this is the
  // final state.
  choose(false);
  if (bundle_.get_rmb() > 0) addBundleBox(question, choose);
  closeIfOutdated(question);
  question->setButton(tr("common_cancel"));
  const auto buy = [=, this] {
    BuyChargePointUtils(*sale, this, currency(),
                        [this, sale = *sale, open = RefPtr<Dialog>(question)](const Purchase& purchase) {
                          open->dismiss();
                          if (purchase.succeeded()) bought(sale, purchase);
                        });
  };
  question->setButton(tr("test_skin_buy_confirm"), buy, true);
  question->ownedBy(this)->show();
}

void BuyGameSceneChargepointItem::addBundleBox(DialogMessage* question, std::function<void(bool)> choose) {
  const bool isFluxer = terms_.type == BuyGameType::fluxer;
  // A fluxer offer starts with the box ticked and the picture hidden, unless the rest of the
  // bundle is already there: then it starts unticked and without a picture. For other ways of
  // paying it starts unticked with the picture shown.
  const bool hasAdvice = !isFluxer || !terms_.hasRestOfBundle;
  const bool ticked = isFluxer && hasAdvice;
  Layout* panel = question->getContainer();
  ImageView* advice = addPicture(panel, isFluxer ? "buy_fluxer_dialog_tips.png" : "buy_game_fluxer_dialog_tips.png",
                                 {0, 480, anchor::bottomLeft});
  advice->setVisible(hasAdvice && !ticked);
  auto* box = add(panel, CheckBoxItem::create(terms_.bundleLabel), {50, 410, anchor::bottomLeft});
  box->setCheck(ticked, false);
  // Brings the sale and the message in line with the box before its listener is set.
  choose(ticked);
  box->setOnChangeLisnister([=, this](bool bundled) {
    EventDispatcher::getInstance().endPresses(question);  // a finger that rests on "buy" meant the other price
    advice->setVisible(hasAdvice && !bundled);
    choose(bundled);
    // Ticking the box adds fluxer to a gold purchase, so free time is offered here as it is for a
    // fluxer offer. No action is passed, as the question is still open.
    if (bundled && terms_.type == BuyGameType::gold && terms_.freeFluxerAllowed) offerFreeFluxer(nullptr);
  });
}

void BuyGameSceneChargepointItem::bought(const Sale& sale, const Purchase& purchase) {
  // On its own screen, even if another one has come meanwhile: that one would be covered, or closed.
  auto* screen = GetParentWithType<NorvaVirtualScene>(this);
  if (terms_.type == BuyGameType::pointCard) {
    // Without a card number in the purchase, the list of cards opens instead.
    const auto use = [this, card = purchase.pointCard] { card < 1 ? screens::openPointCards() : UsePointCard(card); };
    askUser({screen, this}, sf(tr("gameinfo_buy_point_card_finish_dialog_tips"), sale.name),
            {{tr("common_cancel")}, {tr("common_sure"), use, true}});
    noteUnaskedWarning();
    return;
  }
  // The remaining types go on to the offer to start the game.
  if (terms_.type == BuyGameType::fluxer) return;
  // The wish to start is noted before the scene is popped, so that it is in place when the screen
  // beneath returns.
  const auto start = [] {
    screens::startGameOnReturn();
    Director::getInstance().popScene();
  };
  askUser(screen, tr("buygame_success_tips"), {{tr("common_cancel")}, {tr("gameinfo_startgame_lab"), start, true}});
}

void BuyGameSceneChargepointItem::UsePointCard(int card) {
  usePointCard(card);
}
