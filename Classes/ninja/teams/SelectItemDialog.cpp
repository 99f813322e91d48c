/*
 * Lists playgrounds or substitutes in three columns and lets the user choose or buy one. One
 * template serves both kinds, and Kind holds what differs: sizes, ids, names and the event that
 * reports a new list. Pressing a usable item writes it to the shared configuration, emits
 * update_playgroud_config and closes the dialog. Any other item leads to a purchase, after which
 * the item is marked permanent and the tiles are built again.
 */
#include "ninja/teams/SelectItemDialog.h"

#include "core/Analytics.h"
#include "core/events/Ninja.h"
#include "core/text/NorvaLanguage.h"
#include "ninja/cards/BuyPlaygroudOrSubstituteDialog.h"
#include "ninja/cards/NinjaScreen.h"
#include "pay/Look.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"
#include "ui/picture/AnyImageView.h"

namespace {

/// What the two kinds differ in.
template <class Item>
struct Kind;

template <>
struct Kind<ptc::NinjaPlaygroud> {
  static constexpr Size tile{348, 225}, picture{300, 150};
  static constexpr const char* report = "playgroud_id=%d";
  // A reference to the event of this list alone, so news of the other list does not rebuild the
  // tiles.
  static constexpr auto& reloaded = events::refresh_playgroud_list;
  static int id(const ptc::NinjaPlaygroud& item) { return item.get_bg_id(); }
  static std::string name(const ptc::NinjaPlaygroud& item) { return item.get_name(); }
  // Id and index are set together, as the configuration keeps both for the same item.
  static void choose(const ptc::NinjaPlaygroud& item, ptc::NinjaTeamConfig& config) {
    config.set_bg_id(item.get_bg_id());
    config.set_bg_g_index(item.get_g_index());
  }
};

template <>
struct Kind<ptc::NinjaSub> {
  static constexpr Size tile{342, 384}, picture{300, 300};
  static constexpr const char* report = "sub_id=%d";
  static constexpr auto& reloaded = events::refresh_sub_list;
  static int id(const ptc::NinjaSub& item) { return item.get_sub_id(); }
  static std::string name(const ptc::NinjaSub& item) { return item.get_sub_name(); }
  static void choose(const ptc::NinjaSub& item, ptc::NinjaTeamConfig& config) {
    config.set_sub_id(item.get_sub_id());
    config.set_sub_g_index(item.get_g_index());
  }
};

// One of three is enough: owned for good, time left, or free. Free needs both ids of the price to
// be -1; with only one of them -1 the item still has to be bought.
template <class Item>
bool isUsable(const Item& item) {
  const ptc::chargepoint_entity& price = item.get_chargepoint();
  const bool isFree = price.get_chargepoint_id() == -1 && price.get_id() == -1;
  return item.get_permanent() == 1 || item.get_valid_time() > 0 || isFree;
}

// Sets the parts from left to right, with the former price only when it is higher than the present
// one.
void addPrice(Node* bar, const ptc::chargepoint_entity& offer) {
  Layout* line = addLayout(bar, {150, 25, anchor::center});
  float x = 0;
  // Moves x past a part and its gap. With parts 60, 50 and 30 wide, x goes from 0 to 72, 124 and
  // 154.
  const auto pass = [&x](const Node* part, float gap) { x += part->getContentSize().width + gap; };
  if (offer.get_gold() < offer.get_origin_gold())
    pass(addFormerPrice(line, offer.get_origin_gold(), {x, 25, anchor::left}), 12);
  pass(addText(line, std::to_string(offer.get_gold()), 32, {x, 25, anchor::left}, colors::price), 2);
  pass(addPicture(line, "image/norva_small_kcoin.png", {x, 25, anchor::left}), 0);
  // The width is known only after the last part; setting it centres the line in the bar, which is
  // 300 wide.
  line->setContentSize(x, 50);
}

}  // namespace

template <class Item>
bool ItemTile<Item>::init() {
  if (!Tile::init()) return false;
  constexpr Size size = Kind<Item>::picture;
  // The 54 below the picture is room for the name. A playground's picture is centred at y 129, a
  // substitute's at 204.
  constexpr float x = Kind<Item>::tile.width / 2, y = 54 + size.height / 2;
  setContentSize(Kind<Item>::tile);
  ImageView* highlight =
      addNineSlice(this, "image/gamelist_item_select.png", {x, y, anchor::center, {size.width + 10, size.height + 10}});
  setLook([highlight](bool pressed) { highlight->setVisible(pressed); });
  AnyImageView* picture = add(this, AnyImageView::create(), {x, y, anchor::center, size});
  picture->setImageURL(item_.get_pic());
  addStatus(addNineSlice(picture, "ninja_star_layout_bk.png", {0, 0, anchor::bottomLeft, {300, 50}}));
  addText(this, Kind<Item>::name(item_), 30, {x, 0, anchor::bottom})->setOneLine(Kind<Item>::tile.width - 20);
  return true;
}

// The first rule that fits decides: owned for good, then the text that came with the item, then
// time left, then the default mark, then the price.
template <class Item>
void ItemTile<Item>::addStatus(Node* bar) {
  const auto say = [bar](const std::string& text) { addText(bar, text, 32, {150, 25})->setOneLine(290); };
  if (item_.get_permanent() == 1) return say(tr("ninja_playgroud_perpetual_lab"));
  if (!item_.get_str().empty()) return say(item_.get_str());
  // Still usable but without a text, so the bar stays empty and shows no price.
  if (item_.get_valid_time() > 0) return;
  if (item_.get_chargepoint().get_gold() == -1) return say(tr("ninja_playgroud_default_lab"));
  addPrice(bar, item_.get_chargepoint());
}

template <class Item>
bool SelectItemDialog<Item>::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addNinjaPanel(this, tr("ninja_select_playgroud_dialog_title"));
  list_ = add(panel, ListView::create(), {62, 173, anchor::bottomLeft, {1028, 482}});
  addButton(panel, plainButton, tr("common_cancel"), {ninjaPanelMiddle, 37, anchor::bottom}, [this] { dismiss(); });
  setListviewData();
  on(this, Kind<Item>::reloaded, [this] {
    setListviewData();
    noteUnaskedOffer();
  });
  return true;
}

// Builds all tiles anew from the shared list, so it must run after every change to that list. The
// tiles hold copies and do not follow it.
template <class Item>
void SelectItemDialog<Item>::setListviewData() {
  constexpr size_t columns = 3;
  list_->removeAllItems();
  std::vector<Widget*> tiles;
  Layout* row = nullptr;
  for (const Item& item : *items_) {
    // The fifth item finds four tiles, and 4 % 3 gives column 1 at x 342. Items 1, 4 and 7 begin a
    // new row.
    const size_t column = tiles.size() % columns;
    if (column == 0) row = addLayout(list_, {0, 0, {}, {1026, Kind<Item>::tile.height}});
    Widget* tile = add(row, make<ItemTile<Item>>(item), {342.f * column, 0, anchor::bottomLeft});
    // The item is captured by value, because a reload replaces the contents of the list it came
    // from.
    tile->addClickEventListener([this, item](Widget*) { isUsable(item) ? choose(item) : offer(item); });
    // Links the tile one row up to this one: the fifth tile becomes the lower neighbour of the
    // second.
    if (tiles.size() >= columns) tiles[tiles.size() - columns]->setDownFocusWidget(tile);
    tiles.push_back(tile);
  }
  list_->jumpToTop();
  if (!tiles.empty()) FocusManager::ChangeFocus(tiles.front());
}

// The configuration is written before the event goes out, since the listener reads the choice from
// there.
template <class Item>
void SelectItemDialog<Item>::choose(const Item& item) {
  Kind<Item>::choose(item, *config_);
  emit(events::update_playgroud_config);
  dismiss();
}

template <class Item>
void SelectItemDialog<Item>::offer(const Item& item) {
  auto* question = BuyPlaygroudOrSubstituteDialog::create(parentNode(), item.get_chargepoint());
  // Keeps the id and not a reference to the item, as the list may be reloaded before the purchase
  // is through. The id is then looked up in the list as it is at that time.
  question->setSuccessCallback([this, question, id = Kind<Item>::id(item)] {
    NorvaAnalytics(121, sf(Kind<Item>::report, id));
    // It can be chosen even if the new list never comes.
    for (Item& bought : *items_)
      if (Kind<Item>::id(bought) == id) bought.set_permanent(1);
    // Needed for the mark to take effect, since the tiles still hold the item as it was before the
    // purchase.
    setListviewData();
    question->dismiss();
  });
  question->ownedBy(this)->show();
}

// The template bodies are in this file, so other files can link only to the kinds named here. A
// new kind needs its own Kind and both of these lines.
template class ItemTile<ptc::NinjaPlaygroud>;
template class ItemTile<ptc::NinjaSub>;
template class SelectItemDialog<ptc::NinjaPlaygroud>;
template class SelectItemDialog<ptc::NinjaSub>;
