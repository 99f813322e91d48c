/*
 * Builds one scrolling panel of a game's offers and later refreshes it in place. init() makes a
 * row for each offer that has a price in the panel's currency, and fill() puts data into those
 * rows, both then and after each RefreshChargepointCouponData(). Rows are hidden rather than
 * removed, so the pointers in items_ stay usable. AddRecommendLayout() appends the recommendations
 * below and works the same way: it builds them once and refills them afterwards.
 */
#include "pay/buy/BuyGameSceneInfoLayout.h"

#include "core/entries/Lobby.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/buy/BuyGameRecommendListItem.h"
#include "ui/focus/FocusManager.h"

namespace {

using Game = BuyGameSceneInfoLayout::Game;
constexpr float width = 1391;

// Gold and coin panels draw on the same list, so an offer with both prices appears in both panels,
// and one with 300 gold and 0 coins only in the gold one. Point cards and Fluxer offers are judged
// by their gold price too.
ChargePoints offersOf(const Game& game, BuyGameType type) {
  ChargePoints offers = type == BuyGameType::pointCard ? game.get_point_card()
                        : type == BuyGameType::fluxer  ? game.get_fluxer()
                                                       : game.get_chargepoints();
  std::erase_if(offers, [type](const ChargePoint& offer) {
    return (type == BuyGameType::coin ? offer.get_coin() : offer.get_gold()) <= 0;
  });
  return offers;
}

// Matches by the time the offer adds. If several bundles add the same time the last one wins;
// without a match the result is a default ChargePoint, which setData() takes as "no bundle".
ChargePoint bundleFor(const ChargePoint& item, const Game& game) {
  ChargePoint found;
  for (const ChargePoint& bundle : game.get_fluxer_multi())
    if (bundle.get_deadline_time_increase() == item.get_deadline_time_increase()) found = bundle;
  return found;
}

}  // namespace

// Point cards and the Fluxer mode are not filtered by price here, so such a panel can open without
// rows. RegisterFirestFocuse() and AddRecommendLayout() therefore check items_ before they use it.
bool BuyGameSceneInfoLayout::isOffered(const Game& game, BuyGameType type) {
  if (type == BuyGameType::pointCard) return !game.get_point_card().empty();
  if (type == BuyGameType::fluxer) return game.get_is_support_fluxer() > 0;
  return !offersOf(game, type).empty();
}

bool BuyGameSceneInfoLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(width, 809);
  list_ = add(this, ListView::create(), {0, 0, anchor::bottomLeft, getContentSize()});

  constexpr Size row = BuyGameSceneChargepointItem::size;
  const size_t count = offersOf(game_, type_).size();
  const float height = row.height * static_cast<float>(count);
  Layout* rows = addLayout(list_, {0, 0, {}, {width, height}});
  ground_ = addNineSlice(rows, "tasksscene_taskitem_normal.png", {33, height, anchor::topLeft, {row.width, height}},
                         Rect{4, 4, 12, 12});
  // y grows upwards, so the first offer gets the highest place: three offers make a height of 354
  // and rows at 236, 118 and 0.
  for (size_t i = 1; i <= count; ++i) {
    items_.push_back(
        add(rows, BuyGameSceneChargepointItem::create(), {33, height - row.height * static_cast<float>(i)}));
  }
  fill();
  addFooter();
  return true;
}

void BuyGameSceneInfoLayout::fill() {
  BuyGameSceneChargepointItem::Terms terms{type_};
  const bool isFluxer = type_ == BuyGameType::fluxer, withBundles = isFluxer || type_ == BuyGameType::gold;
  if (withBundles) {
    terms.bundleLabel = isFluxer ? tr("gameinfo_buy_fluxer_and_game_tips") : game_.get_fluxer_desc();
    terms.hasRestOfBundle = isFluxer && game_.get_expired() == 0;
    terms.freeFluxerAllowed = game_.get_allow_receive_fluxer() > 0;
  }
  const ChargePoints offers = offersOf(game_, type_);
  // The number of rows was fixed in init(). With four rows, a fifth offer is not shown, while two
  // offers hide the last two rows and shrink the ground to 236.
  const size_t count = std::min(offers.size(), items_.size());
  ground_->setVisible(count > 0);
  ground_->setContentSize(ground_->getContentSize().width, BuyGameSceneChargepointItem::size.height * count);
  for (size_t i = 0; i < items_.size(); ++i) {
    items_[i]->setVisible(i < count);
    // The line separates rows, so the last visible one goes without it.
    items_[i]->setBootomLineVisible(i + 1 < count);
    if (i < count)
      items_[i]->setData(offers[i], withBundles ? bundleFor(offers[i], game_) : ChargePoint(), terms);
    else if (items_[i]->getBuyButton()->isFocused())
      RegisterFirestFocuse();
  }
}

void BuyGameSceneInfoLayout::addFooter() {
  if (type_ == BuyGameType::coin) return;
  Layout* footer = addLayout(list_, {0, 0, {}, {width, 140}});
  const char* tips = type_ == BuyGameType::gold        ? "buygame_use_gold_tips"
                     : type_ == BuyGameType::pointCard ? "buygame_gift_card_tips"
                                                       : "buy_fluxer_tips";
  addText(footer, tr(tips), 26, {33, 70, anchor::left}, colors::grey);
  const Place button{1318, 70, anchor::right};
  // The handler reads game_ when pressed, so it passes on the offers of the latest refresh.
  if (type_ == BuyGameType::gold && !game_.get_forbid_gift())
    addButton(footer, giftButton, "", button, [this] { screens::giveToFriend(game_.get_chargepoints(), false); });
  if (type_ == BuyGameType::fluxer)
    addButton(footer, {"fluxer_test_btn_normal.png", "fluxer_test_btn_select.png", ""}, "", button,
              [] { screens::showFluxerSpeedTest(); });
}

void BuyGameSceneInfoLayout::RegisterFirestFocuse() {
  if (items_.empty()) return;
  list_->jumpToTop();
  FocusManager::ChangeFocus(items_.front()->getBuyButton());
}

void BuyGameSceneInfoLayout::RefreshChargepointCouponData(const Game& game) {
  game_ = game;
  fill();
}

// Once items exist their number is fixed: after a first call with four, three hide the last item
// and six still show four. If nothing was recommended before, a later call can still build the
// items.
void BuyGameSceneInfoLayout::AddRecommendLayout(const std::string& label, const ChargePoints& recommended) {
  if (!recommended_.empty()) {
    for (size_t i = 0; i < recommended_.size(); ++i) {
      recommended_[i]->setVisible(i < recommended.size());
      if (recommended_[i]->isVisible())
        recommended_[i]->setData(recommended[i]);
      else if (recommended_[i]->isFocused())
        RegisterFirestFocuse();
    }
    return;
  }
  if (!recommended.empty()) addText(addLayout(list_, {0, 0, {}, {width, 60}}), label, 32, {33, 30, anchor::left});
  Layout* row = nullptr;
  for (size_t i = 0; i < recommended.size(); ++i) {
    // Two items share a row, so five items take three rows and the last is half filled.
    if (i % 2 == 0) row = addLayout(list_, {0, 0, {}, {width, 194}});
    recommended_.push_back(add(row, BuyGameRecommendListItem::create(), {i % 2 == 0 ? 33.f : 715.f, 20}));
    recommended_.back()->setData(recommended[i]);
  }
  if (!recommended_.empty() && !items_.empty()) recommended_.front()->setUpFocusWidget(items_.back()->getBuyButton());
  // The bottom margin. The first call adds it even if nothing is recommended; a later one only
  // after new rows, because the earlier margin then lies above them.
  if (!std::exchange(hasEnd_, true) || !recommended.empty()) addLayout(list_, {0, 0, {}, {50, 50}});
}
