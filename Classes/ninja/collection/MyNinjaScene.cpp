/*
 * Shows the user's ninjas in a list and the chosen one in a panel beside it, with its skins in a
 * strip below. shown_ is the scene's own copy of that ninja, and the panel, the strip, the buttons
 * and the dialogs work from it. A reply of the service goes through getNinJaList to
 * setListViewData, which rebuilds the list, finds shown_ again and calls ShowNinjaInfo; a press on
 * a card joins at that last step. Upgrades change nothing here by themselves: the list is read
 * again when their dialog closes.
 */
#include "ninja/collection/MyNinjaScene.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Ninja.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ninja/cards/NinjaListItemLayout.h"
#include "ninja/cards/NinjaScreen.h"
#include "ninja/collection/BuyNinjaSelectSkinDialog.h"
#include "ninja/collection/LevelUpDialog.h"
#include "ninja/collection/NinjaSkinItem.h"
#include "ninja/collection/RecruitDialog.h"
#include "pay/NinjaPictures.h"
#include "protocol/WebProtocol7.h"
#include "ui/Spending.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/PictureGuide.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/AnyImageView.h"

namespace {

constexpr float stripLeft = 1170;
constexpr Place leftButton{1176, 268, anchor::bottomLeft}, rightButton{1533, 268, anchor::bottomLeft},
    onlyButton{1503, 268, anchor::bottom};

struct FirestEnterMyNinjaDialog : PictureGuide {
  FirestEnterMyNinjaDialog()
      : PictureGuide({"image/firest_enter_myninja_1.png", "image/firest_enter_myninja_2.png"},
                     UserProfile::setFirestEnterMyNinjaDialog) {}
};

/// Of several, the last; a card shows the first.
NinjaSkin lastDefaultSkin(Ninja ninja) {
  // The ninja came by value, so reversing its skins leaves the caller's order alone. Without a
  // default skin the result is an empty record, and the panel's texts stay blank.
  std::ranges::reverse(ninja.get_skins());
  return defaultSkin(ninja);
}

}  // namespace

bool MyNinjaScene::init() {
  if (!NorvaScene::init()) return false;
  addNinjaFrame(this, tr("my_ninja_scene_title"));
  list_ = add(this, ListView::create(), {90, 125, anchor::bottomLeft, {1030, 797}});
  list_->setBackgroundImage("advset_item_bk.png");
  list_->setBackgroundNineSlice(true);
  add(this, LoadState::create(), {605, 523});
  addPanel();
  addButtons();
  strip_ = add(this, TableView::create(this, {750, 126}), {stripLeft, 120, anchor::bottomLeft});
  strip_->setDirection(ScrollView::Axis::horizontal);
  // The list is read again when it is outdated, and `known` is called once a reply has been dealt
  // with, even one that brought no change.
  whenOutdated(this, [this](std::function<void()> known) { getNinJaList(std::move(known)); });
  NorvaAnalytics(111);
  return true;
}

void MyNinjaScene::addPanel() {
  const Place portrait{1175, 413, anchor::bottomLeft, {300, 440}};
  panel_ = addLayout(this, {});
  panel_->setVisible(false);
  ground_ = add(panel_, ImageView::create(), portrait);
  picture_ = add(panel_, AnyImageView::create(), portrait);
  ImageView* plate = addPicture(panel_, "my_ninja_ninjanamebk.png", {1175, 873, anchor::bottomLeft});
  name_ = addText(plate, "", 30, {32, 8, anchor::bottomLeft})->setOneLine(250);
  addText(panel_, tr("my_ninja_ultra_skill_lab"), 26, {1523, 830, anchor::topLeft});
  ultraSkill_ = addText(panel_, "", 26, {1523, 782, anchor::topLeft})->setOneLine(370);
  addText(panel_, tr("my_ninja_skill_lab"), 26, {1523, 692, anchor::topLeft});
  skill_ = addText(panel_, "", 26, {1523, 644, anchor::topLeft})->setOneLine(370);
  levelLabel_ = addText(panel_, tr("my_ninja_level_lab"), 26, {1523, 519, anchor::bottomLeft});
  stars_ = addLayout(panel_, {1578, 519});
  soulsRow_ = addLayout(panel_, {});
  souls_ = addText(soulsRow_, "", 26, {1523, 473, anchor::bottomLeft});
  addNineSlice(soulsRow_, "select_ninja_progressnormal.png", {1676, 446, anchor::center, {296, 8}});
  soulsBar_ = add(soulsRow_, ProgressSprite::create(Sprite::create("my_ninja_level_progress_bar.png")),
                  {1676, 446, anchor::center});
}

void MyNinjaScene::addButtons() {
  buySkin_ = addButton(panel_, plainButton, tr("my_ninja_buyskin_btn_title"), leftButton, [this] { buySkin(); });
  getSouls_ = addButton(panel_, plainButton, tr("my_ninja_getsoul_btn_title"), rightButton, [this] {
    // A press by finger may leave the focus elsewhere. setListViewData looks for the focused
    // button when the user is back, so it is set before leaving.
    FocusManager::ChangeFocus(getSouls_);
    screens::openNinjaStore(game_);
  });
  levelUp_ = addButton(panel_, plainButton, tr("my_ninja_levelup_btn_title"), rightButton, [this] { NinjaLevelUp(); });
  recruit_ = addButton(panel_, plainButton, tr("my_ninja_compound_btn_title"), onlyButton, [this] { NinjaLevelUp(); });
  // These two lead up to themselves, which keeps the focus from leaving them that way. The other
  // two get their neighbour in showButtons, as it depends on the ninja.
  for (Button* button : {buySkin_, getSouls_}) button->setUpFocusWidget(button);
}

void MyNinjaScene::onEnter() {
  NorvaScene::onEnter();
  getNinJaList();
  showGuideIf<FirestEnterMyNinjaDialog>(UserProfile::isFirestEnterMyNinjaDialog(), this);
}

// --- The list

/// After the first list, and after each that took long, an impatient press would spend the souls. On a quick line one
/// star may follow the other at once.
void MyNinjaScene::getNinJaList(std::function<void()> known) {
  askServer(
      this, ninjaAction(game_, Global::WEB_A_MY_NINJA), ptc::getNinjaList(),
      [this, known, asked = Clock::seconds()](const ptc::getNinjaList::response& reply, const std::string& body) {
        // Has to stand before the exchange below, which fills lastReply_ and would hide that this
        // is the first reply.
        if (lastReply_.empty() || Clock::seconds() - asked > 1) noteOffer();
        // What is the same leaves the user where they are.
        if (std::exchange(lastReply_, body) != body) setListViewData(reply.get_info());
        if (known) known();
      },
      FAILURE_ON_PAGE);
}

// Rebuilds the list with the recruited ninjas above the line and the others, with a star level
// below 1, under it. The rebuilt list keeps the scroll position and, where it can, the ninja and
// the focused button.
void MyNinjaScene::setListViewData(const std::vector<Ninja>& ninjas) {
  std::vector<Ninja> recruited, others;
  for (const Ninja& ninja : ninjas) (ninja.get_star_level() < 1 ? others : recruited).push_back(ninja);
  const auto again = std::ranges::find(ninjas, shown_.get_ninja_id(), &Ninja::get_ninja_id);
  // The same ninja with its new numbers if it is still listed, otherwise the first recruited one.
  // With neither, an empty record is left, whose id below 1 leads to showNothing. The assignment
  // is made in place, so an open skin dialog, which holds the address of shown_, sees the new
  // data.
  shown_ = again != ninjas.end() ? *again : recruited.empty() ? Ninja() : recruited.front();

  const float scrolled = list_->getScrolledPercent();
  list_->removeAllItems();
  addRows(recruited);
  addPicture(list_, "ninjalist_scene_unexist_line.png", {});
  addRows(others);
  addText(list_, tr("my_ninja_list_bottom_tips"), 36, {0, 0, {}, {1030, 60}}, colors::grey);
  list_->jumpToPercent(scrolled);

  if (shown_.get_ninja_id() < 1) return showNothing();
  bringShownIntoView();
  // Who comes back from the store or a dialog finds the focus on the button that led there.
  const std::array buttons{buySkin_, getSouls_, levelUp_, recruit_};
  // Has to be found before ShowNinjaInfo, which ends in showButtons and moves the focus to the
  // first visible button. It gets the focus back only if it is still visible for the new state.
  const auto used = std::ranges::find_if(buttons, &Button::isFocused);
  ShowNinjaInfo();
  if (used != buttons.end() && (*used)->isVisible()) FocusManager::ChangeFocus(*used);
}

void MyNinjaScene::addRows(const std::vector<Ninja>& ninjas) {
  constexpr size_t length = NinjaListHorItemLayout::length;
  // Cuts the ninjas into rows of four, the last one taking what remains: six ninjas give the
  // ranges 0 to 4 and 4 to 6. An empty list adds no row.
  for (size_t first = 0; first < ninjas.size(); first += length) {
    auto* row = NinjaListHorItemLayout::create(game_);
    row->setData({ninjas.begin() + first, ninjas.begin() + std::min(first + length, ninjas.size())});
    for (NinjaListItemLayout* card : row->cards())
      card->addClickEventListener([this, card](Widget*) {
        for (Button* button : {levelUp_, recruit_}) button->dropFinger();  // or it would raise this one
        // The copy wears the skin of the card, but ShowNinjaInfo starts from the default skin all
        // the same.
        shown_ = card->getOrignData();
        ShowNinjaInfo();
      });
    list_->pushBackItem(row);
  }
}

/// One that has just been recruited stands in another row now.
void MyNinjaScene::bringShownIntoView() {
  const auto isShown = [this](const NinjaListItemLayout* card) {
    return card->getOrignData().get_ninja_id() == shown_.get_ninja_id();
  };
  for (Widget* item : list_->getItems()) {
    // The list also holds the dividing line and the closing text, which are no rows and are passed
    // over here.
    const auto* row = dynamic_cast<NinjaListHorItemLayout*>(item);
    if (!row || std::ranges::none_of(row->cards(), isShown)) continue;
    // A row whose centre is in view is left alone, so one cut off a little at the edge doesn't
    // make the list jump.
    if (!list_->getWorldBoundingBox().contains(row->getWorldBoundingBox().center()))
      list_->jumpToItem(list_->getIndex(row));
  }
}

// --- The ninja on show

std::string MyNinjaScene::groundPicture() const {
  return largeTierPicture(starTier(game_, shown_.get_star_level()));
}

void MyNinjaScene::showNothing() {
  panel_->setVisible(false);
  // The cells read skins_ by index, so it has to be changed before the strip is reloaded.
  skins_.clear();
  strip_->reloadData();
}

// Fills the panel, the buttons and the strip from shown_. It has to be called after each change of
// shown_, as none of them follows it by itself. The default skin comes first, so a skin the user
// was looking at gives way to it.
void MyNinjaScene::ShowNinjaInfo() {
  const int level = shown_.get_star_level(), needed = shown_.get_up_pieces();
  panel_->setVisible(true);
  ShowNinjaInfo(lastDefaultSkin(shown_));
  ground_->loadTexture(groundPicture());
  levelLabel_->setVisible(level > 0);
  stars_->removeAllChildren();
  const int stars = starsShown(game_, level);
  addNinjaStars(stars_, "ninja_star_icon.png", stars, {2.5, 0, anchor::bottomLeft}, {32.5, 0});
  // Fills the tier up to five. Level 7 has 2 stars, so 3 empty ones follow from x 2.5 + 32.5 * 2 =
  // 67.5. At level 0 there are neither.
  if (game_ == tieredNinjaGame && stars > 0)
    addNinjaStars(stars_, "ninja_166_star_empty_icon.png", starsPerTier - stars,
                  {2.5f + 32.5f * static_cast<float>(stars), 0, anchor::bottomLeft}, {32.5, 0});
  soulsRow_->setVisible(needed > 0);
  // Also keeps the division below from a zero. With 30 of 40 pieces the bar stands at 75.
  if (needed > 0) {
    souls_->setString(sf(tr("my_ninja_ghost_lab"), shown_.get_pieces(), needed));
    soulsBar_->setPercentage(100.f * shown_.get_pieces() / needed);
  }
  showButtons();
  skins_ = skinsInDisplayOrder(shown_);
  strip_->reloadData();
}

// Shows one skin without touching shown_, the stars or the buttons, which is how a press in the
// strip previews it.
void MyNinjaScene::ShowNinjaInfo(const NinjaSkin& skin) {
  name_->setString(skin.get_name());
  ultraSkill_->setString(skin.get_ultra_skill());
  skill_->setString(skin.get_skill());
  // The picture arrives later, if at all. Until then the path is empty, so an upgrade confirmed
  // early can't hand the former skin's file to the RecruitDialog.
  pictureFile_.clear();
  picture_->reuse("", "");
  picture_->setImageURL(skin.get_pic(), [this](int code, const std::string& path) {
    if (code == 0) pictureFile_ = path;
  });
}

// Picks the buttons for the ninja's state and gives the focus to the first visible one. An
// upgradable ninja gets levelUp_ or recruit_, depending on whether it is recruited, and any other
// gets getSouls_, so there is always one to focus.
void MyNinjaScene::showButtons() {
  const bool recruited = shown_.get_star_level() > 0, upgradable = shown_.get_can_upgrade() != 0;
  const auto forSale = std::ranges::count_if(shown_.get_skins(), isForSale);
  const bool sellsSkins = recruited && forSale > 0;
  buySkin_->setVisible(sellsSkins && forSale != std::ssize(shown_.get_skins()));
  levelUp_->setVisible(upgradable && recruited);
  recruit_->setVisible(upgradable && !recruited);
  getSouls_->setVisible(!upgradable || (recruited && !sellsSkins));
  // getSouls_ is already in the panel and only changes its place. It goes right when a recruited
  // ninja has skins for sale, left beside levelUp_ when there are none, and to the middle when it
  // stands alone.
  add(nullptr, getSouls_, sellsSkins ? rightButton : upgradable ? leftButton : onlyButton);
  for (Button* button : {levelUp_, recruit_}) button->setUpFocusWidget(buySkin_->isVisible() ? buySkin_ : button);
  for (Button* button : {levelUp_, buySkin_, getSouls_, recruit_})
    if (button->isVisible()) return FocusManager::ChangeFocus(button);
}

TableViewCell* MyNinjaScene::tableCellAtIndex(TableView* table, ssize_t index) {
  TableViewCell* cell = table->dequeueCell();
  if (!cell) {
    cell = TableViewCell::create();
    NinjaSkinItem* tile = add(cell, make<NinjaSkinItem>(game_), {1, 0, anchor::bottomLeft});
    tile->setTag(1);
    // Done once for each new tile, since the callback depends on no skin. What does depend on it
    // is set below each time the cell is used.
    whenFocused(tile, [this](const Rect& box) { scrollStripTo(box); });
  }
  auto* tile = static_cast<NinjaSkinItem*>(cell->getChildByTag(1));
  tile->setData(shown_, skins_[index]);
  // The skin is captured by value, so the press doesn't depend on skins_, which is replaced with
  // the next ninja.
  tile->addClickEventListener([this, skin = skins_[index]](Widget*) { ShowNinjaInfo(skin); });
  return cell;
}

// Brings a tile focused by keys fully into view; one that is already inside stays put. With its
// left edge at 1100 the way is 1170 - 1100 + 13 = 83, which puts that edge at 1183. One that
// reaches 50 beyond the right side moves by -80 and ends 30 short of it.
void MyNinjaScene::scrollStripTo(const Rect& tile) {
  constexpr float right = Director::designSize.width;
  if (tile.x > stripLeft && tile.right() < right) return;
  const float way = tile.x <= stripLeft ? stripLeft - tile.x + 13 : right - tile.right() - 30;
  strip_->setContentOffset(strip_->getContentOffset() + Point{way, 0}, true);
}

// --- What the buttons do

void MyNinjaScene::buySkin() {
  FocusManager::ChangeFocus(buySkin_);
  make<BuyNinjaSelectSkinDialog>(this, &shown_, game_)->show();
}

// Serves both levelUp_ and recruit_, as the request is the same and the service raises the ninja
// by its id. A press that meets a fresh offer is dropped before anything is spent.
void MyNinjaScene::NinjaLevelUp() {
  if (hasNewOffer()) return;
  ptc::NinjaLevelUp request;
  request.set_ninja_id(shown_.get_ninja_id());
  const auto raised = [this](const ptc::NinjaLevelUp::response&) {
    const int id = shown_.get_ninja_id(), level = shown_.get_star_level();
    Dialog* dialog;
    // shown_ still has the level from before the upgrade, and the choice rests on that. In the
    // tiered game level 5 leads to the RecruitDialog, as its five stars are full, while level 6
    // leads to the LevelUpDialog with one old star.
    if (upgradeRecruits(game_, level)) {
      NorvaAnalytics(123, sf("ninjaid=%d", id));
      dialog = RecruitDialog::create(this, shown_, pictureFile_, files::fullPath(groundPicture()), game_);
    } else {
      NorvaAnalytics(123, sf("ninjaid=%d-level=%d", id, level + 1));
      dialog = make<LevelUpDialog>(this, starsShown(game_, level));
    }
    // The new level reaches the panel only through this, after the celebration is over.
    dialog->setOnDismissListener([this](Dialog*) { return getNinJaList(), true; });
    dialog->show();
  };
  const auto refused = [this](const ServerFailure& failure) {
    if (failure.code == 0) getNinJaList();  // another device may have raised it
  };
  spend(this, ptc::filled(ninjaAction(game_, Global::WEB_A_UPGRADE_NINJA), request), raised, refused);
}
