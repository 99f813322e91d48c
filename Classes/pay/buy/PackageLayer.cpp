/*
 * Loads a pack and lays out its page. The first valid reply fills the texts and builds either a
 * strip or a grid of games; later replies replace only the offers and the discount, so the games
 * and their scroll position stay. With a grid, key focus and finger movements set fold_, which
 * trades the summary's space for a taller grid. setFold() is the one place that changes it, and it
 * needs grid_, so a strip does not fold.
 */
#include "pay/buy/PackageLayer.h"

#include "core/entries/Catalog.h"
#include "core/entries/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/buy/BuyPackageDialog.h"
#include "tasks/GameListItemLayout.h"
#include "ui/Keys.h"
#include "ui/Spending.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/PagedGrid.h"
#include "ui/picture/AnyImageView.h"

namespace {
constexpr Size cell{443, 323};
constexpr int columns = 4;
constexpr size_t longestStrip = 8;
// The width is four cells of 443. The grid's view is 466 high while the summary shows and 629 once
// it is folded away, a difference of 163.
constexpr float gridWidth = 1772, lowGrid = 466, highGrid = 629;
}  // namespace

bool PackageLayer::init() {
  if (!Layer::init()) return false;
  const Place whole{0, 0, anchor::bottomLeft, Director::designSize};
  addPicture(this, "image/homepage_background.jpg", whole);
  background_ = add(this, AnyImageView::create(false), whole);
  addPicture(this, "image/package_mask_bk1.png", {0, 0, anchor::bottomLeft, {1920, 720}});
  addPicture(this, "image/package_mask_bk2.png", {0, 0, anchor::bottomLeft, {1280, 1080}});
  name_ = addScreenTitle(this, "", 36, Color::white);
  summary_ = addText(this, "", 30, {92, 935, anchor::topLeft, {899, 193}}, Color::white, HorizontalAlignment::left,
                     VerticalAlignment::top);
  buyRow_ = addLayout(this, {0, baseY_, {}, {}, 1});
  buyRow_->setVisible(false);
  buy_ = addButton(
      buyRow_, smallTitleButton, tr("pack_buypackage_btn_title"), {59, 0, anchor::topLeft, {335, 128}}, [this] {
        // Read at the press, so the dialog gets the offers of the latest reply.
        const ChargePoints& offers = pack_.get_chargepoints();
        make<BuyPackageDialog>(getParent(), offers, packDiscount(offers), pack_.get_forbid_gift() == 0)->show();
      });
  addUsualHints(this);
  // `known` is called only after pack_ holds the new offers.
  whenOutdated(this, [this](std::function<void()> known) { getPackageInfo(std::move(known)); });
  getPackageInfo();
  return true;
}

void PackageLayer::getPackageInfo(std::function<void()> then) {
  ptc::getPackInfo request;
  request.set_packid(packId_);
  const auto show = [=, this](const ptc::getPackInfo::response& reply) {
    const auto& pack = reply.get_pack();
    // Until a valid pack has been stored, each reply counts as the first.
    const bool isFirst = pack_.get_pack_id() <= 0;
    if (isFirst) LoadState::of(this)->setEmpty(pack.get_games().empty());
    if (pack.get_pack_id() <= 0) return;
    if (isFirst)
      pack_ = pack;
    else
      pack_.get_chargepoints() = pack.get_chargepoints();
    buyRow_->setVisible(!pack_.get_chargepoints().empty());
    showDiscount();
    if (isFirst) showPackInfo();
    if (then) then();
  };
  askServer(this, request, show, FAILURE_ON_PAGE);
}

void PackageLayer::showDiscount() {
  if (badge_) badge_->removeFromParent();
  // The layout is made even without a discount and then stays empty, so badge_ points to a current
  // child that the next call can remove.
  badge_ = addLayout(buyRow_, {});
  const int discount = packDiscount(pack_.get_chargepoints());
  if (discount <= 0) return;
  addNineSlice(badge_, "favorable_bk.png", {383, -64, anchor::left, {123, 47}}, Rect{4, 4, 119, 43});
  addText(badge_, discountText(discount), 29, {444.5, -64}, colors::discount);
}

void PackageLayer::showPackInfo() {
  name_->setString(pack_.get_pack_name());
  summary_->setString(pack_.get_summary());
  background_->setImageURL(pack_.get_bg_pic());
  // The summary must have its text before its height is measured. A height of 193 puts the row at
  // 721, which is 21 below the summary.
  baseY_ = 935 - summary_->getContentSize().height - 21;
  buyRow_->setPositionY(baseY_);
  // Eight games still make a strip; nine make a grid.
  pack_.get_games().size() <= longestStrip ? addStrip() : addGrid();
  if (buyRow_->isVisible()) focusUnlessTaken(buy_);
}

void PackageLayer::fill(GameListItemLayout* item, const ptc::gameentity& game) const {
  item->setData(game);
  item->addClickEventListener([id = game.get_game_id(), isArcade = game.get_category() == 2](Widget*) {
    if (isArcade)
      screens::startArcadeGame(id);
    else
      screens::openGamePage(id);
  });
}

void PackageLayer::addStrip() {
  auto* strip = add(this, ListView::create(), {0, 120, anchor::bottomLeft, {1920, 443}});
  strip->setDirection(ScrollView::Axis::horizontal);
  strip->setScrollBarEnabled(false);
  // The empty cells at both ends keep the first and last game 74 away from the screen's edge when
  // scrolled fully.
  addLayout(strip, {0, 0, {}, {74, cell.height}});
  for (const ptc::gameentity& game : pack_.get_games())
    fill(add(addLayout(strip, {0, 0, {}, cell}), GameListItemLayout::create(),
             {cell.width / 2, cell.height / 2, anchor::center}),
         game);
  addLayout(strip, {0, 0, {}, {74, cell.height}});
}

void PackageLayer::addGrid() {
  const auto fillItem = [this](GameListItemLayout* item, const ptc::gameentity& game, int index) {
    fill(item, game);
    // With keys, focus on the first four games brings the summary back, and focus on index 4 or
    // higher folds it away. In touch mode followFinger() decides instead.
    item->setFocusChangedCallback([this, item, index](Widget*, Widget* gained) {
      if (gained == item && FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY)
        setFold(index < columns ? 0 : 1, 0.1f);
    });
    item->addTouchEventListener([this](Widget* touched, TouchPhase phase) { followFinger(touched, phase); });
  };
  const GridShape shape{.view = {gridWidth, lowGrid},
                        .columns = columns,
                        .cell = cell,
                        .item = {cell.width / 2, cell.height / 2, anchor::center}};
  GridItems items = gridItems<GameListItemLayout>(pack_.get_games(), fillItem);
  items.make = [this] {
    GameListItemLayout* item = GameListItemLayout::create();
    // The buy button may lie nearer than a row that is scrolled out of sight.
    onFocusedKey(item, keys::up, [this] {
      // From index 6 the focus goes to 2 and the key counts as handled. From index 2 the result is
      // -2, so there is no row above and the key is left to the usual search.
      const int above = grid_->getFocusedIndex() - columns;
      grid_->focusItem(above);
      return above >= 0;
    });
    return item;
  };
  grid_ = add(this, PagedGrid::create(shape, items), {74, 120});
  grid_->reload();
}

// Turns a drag into a fold. Beyond a slack of 30, a finger that has moved up 81.5 of the 163 gives
// 0.5. The min and max keep a drag in one direction from undoing a fold that is already further
// along.
void PackageLayer::followFinger(const Widget* item, TouchPhase phase) {
  constexpr float slack = 30, way = highGrid - lowGrid;
  const GridView* table = grid_->getTable();
  // Zero when the first row is at the top, positive when scrolled further down, negative when the
  // list is pulled past its top.
  const float belowTop = table->getContentOffset().y - table->minContainerOffset().y;
  const Point now = phase == TouchPhase::moved ? item->getTouchMovePosition() : item->getTouchEndPosition();
  const float up = now.y - item->getTouchBeganPosition().y;
  if (phase == TouchPhase::moved) {
    if (belowTop < 0 && -up > slack) setFold(std::min(fold_, 1 + up / way));
    if (belowTop >= 0 && up > slack) setFold(std::max(fold_, up / way));
  } else if (phase == TouchPhase::cancelled) {  // as every drag ends
    // The summary returns only if the list is at its top and the finger ended lower than it began;
    // otherwise the grid takes the full height.
    setFold(belowTop <= 0 && up < 0 ? 0 : 1);
  } else if (phase == TouchPhase::dropped) {
    // Settles a half-way state at the nearer end: 0.37 becomes 0, and 0.5 becomes 1.
    setFold(std::round(fold_));
  }
}

// Grid height, button row and summary change together. At 0.5 the grid is 547 high, the row has
// risen by half the summary's height and the summary's opacity is 127.
void PackageLayer::setFold(float fold, float seconds) {
  fold = std::clamp(fold, 0.f, 1.f);
  if (fold == fold_) return;
  fold_ = fold;
  grid_->getTable()->setViewSize({gridWidth, std::trunc(lowGrid + fold * (highGrid - lowGrid))});
  buyRow_->setPositionY(baseY_ + fold * summary_->getContentSize().height);
  const auto opacity = static_cast<uint8_t>(255 * (1 - fold));
  // A fade still running would overwrite the new opacity.
  summary_->stopAllActions();
  if (seconds > 0)
    summary_->runAction(action::fadeTo(seconds, opacity));
  else
    summary_->setOpacity(opacity);
}
