/*
 * Draws ninja cards, singly and in rows. init() builds all parts of a card once, and setData()
 * then only changes pictures, visibility and stars, so a card can be reused for another ninja.
 * ninja_ holds what is shown, and showMarks() and showStars() read it. A row makes its cards in
 * advance and hides those it has no ninja for.
 */
#include "ninja/cards/NinjaListItemLayout.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

bool NinjaListItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(compact_ ? Size{248, 300} : Size{250, 353});
  const Size size = compact_ ? Size{208, 300} : Size{230, 333};
  // A margin of 5 on each side: a frame of 230 x 333 leaves 220 x 323 for the pictures.
  const Place inside{5, 5, anchor::bottomLeft, {size.width - 10, size.height - 10}};

  ImageView* frame = addNineSlice(this, "image/transparency_img.png", {10, 0, anchor::bottomLeft, size});
  ground_ = addPicture(frame, "image/ninja_no_person.png", inside);
  picture_ = add(frame, AnyImageView::create(), inside);
  selected_ = addPicture(frame, "ninja_select_icon.png", {size.width - 5, size.height - 5, anchor::topRight});
  upgrade_ = addPicture(frame, "ninja_role_uplevel_icon.png", {size.width - 11, size.height - 11, anchor::topRight});
  skinCount_ = add(frame, ImageView::create(), {11, size.height - 11, anchor::topLeft});
  stars_ = addLayout(frame, {0, 0});
  soulMark_ = addPicture(frame, "image/ninja_store_ghost.png", {7, 7, anchor::bottomLeft});
  souls_ = add(frame, GlyphLabel::create("0", "image/ninja_store_ghost_number.png", 18, 25), {49, 24.5, anchor::left});
  selected_->setVisible(false);
  showMarks();
  setLook(pictures(frame, "image/transparency_img.png", "image/gamelist_item_select.png"));
  return true;
}

// A bool as second argument leads here, an int chooses a skin. The flag is stored first because
// the other overload reads it, and it holds for later calls, too.
void NinjaListItemLayout::setData(const Ninja& ninja, bool grey) {
  grey_ = grey;
  setData(ninja);
}

void NinjaListItemLayout::setData(const Ninja& ninja, int skin) {
  ninja_ = ninja;
  // With three skins, 0 to 2 are taken from the list; -1 or 3 gives the default skin.
  const bool listed = skin >= 0 && skin < std::ssize(ninja.get_skins());
  ninja_.set_skin(listed ? ninja.get_skins()[skin] : defaultSkin(ninja));
  ground_->loadTexture(largeTierPicture(starTier(game_, ninja.get_star_level())));
  picture_->reuse("", ninja_.get_skin().get_pic());
  picture_->picture().effect = grey_ && ninja.get_star_level() <= 0 ? Effect::gray : Effect::normal;
  // The marks go first: showStars() places the stars by whether the soul mark is visible.
  showMarks();
  showStars();
}

void NinjaListItemLayout::showMarks() {
  // A skin counts as owned if it is permanent or has time left. The badge appears for 1 to 9 of
  // them.
  const auto owned = std::ranges::count_if(
      ninja_.get_skins(), [](const NinjaSkin& skin) { return skin.get_permanent() == 1 || skin.get_valid_time() > 0; });
  skinCount_->setVisible(!compact_ && owned >= 1 && owned <= 9);
  if (skinCount_->isVisible()) skinCount_->loadTexture(sf("ninja_skin_count_icon_%d.png", static_cast<int>(owned)));
  upgrade_->setVisible(!compact_ && showsUpgrade_ && ninja_.get_can_upgrade() == 1);

  // Souls are shown only while the ninja has pieces but no star yet.
  const bool gathering = !compact_ && ninja_.get_pieces() > 0 && ninja_.get_star_level() < 1;
  soulMark_->setVisible(gathering);
  souls_->setVisible(gathering);
  if (gathering) souls_->setString(std::to_string(ninja_.get_pieces()));
}

void NinjaListItemLayout::showStars() {
  const int shown = starsShown(game_, ninja_.get_star_level());
  const auto addStar = [this](const char* picture, float x, float y) {
    addPicture(stars_, picture, {x, y, anchor::bottomLeft})->setScale(compact_ ? 0.659f : 0.734f);
  };
  stars_->removeAllChildren();
  // This game shows a row with all places of a tier, the first ones filled; the others stack only
  // the stars reached, upwards.
  if (game_ == tieredNinjaGame) {
    for (int i = 0; i < starsPerTier; ++i)
      addStar(i < shown ? "ninja_166_star_icon.png" : "ninja_166_star_empty_icon.png", 26.f * i, 0);
    stars_->setPositionY(soulMark_->isVisible() ? 52 : 23);  // above the souls
    stars_->setContentSize(32.5f * shown, 60);
  } else {
    for (int i = 0; i < shown; ++i) addStar("ninja_star_icon.png", 0, 26.f * i);
    stars_->setContentSize(60, 32.5f * shown);
  }
}

// Only the background changes and the stars go; the next setData() brings both back.
void NinjaListItemLayout::setNinjaBk(const std::string& file) {
  ground_->loadTexture(file);
  stars_->removeAllChildren();
}

void NinjaListItemLayout::setNinjaLocalPic(const std::string& name, PictureSource source) {
  setData(Ninja());  // nothing stays of the ninja that the card showed, and its picture doesn't come late
  // The empty ninja has no star, so a card with grey_ set could have turned the picture gray.
  picture_->picture().effect = Effect::normal;
  picture_->loadTexture(name, source);
  // In the tiered game even an empty ninja gets empty stars.
  stars_->removeAllChildren();
}

// The copy's skin list holds just the skin shown, while the card keeps the full list.
Ninja NinjaListItemLayout::getData() const {
  Ninja ninja = ninja_;
  ninja.get_skins() = {ninja_.get_skin()};
  return ninja;
}

bool NinjaListHorItemLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(1030, 353);
  for (size_t i = 0; i < length; ++i) {
    cards_.push_back(
        add(this, NinjaListItemLayout::create(false, true, game_), {15 + 250.f * i, 0, anchor::bottomLeft}));
    // Tags start at 1, so the card at index 0 has tag 1.
    cards_.back()->setTag(static_cast<int>(i) + 1);
    cards_.back()->setVisible(false);
  }
  return true;
}

// Ninjas beyond the row's length are ignored. A hidden card keeps its old data until it is filled
// again.
void NinjaListHorItemLayout::setData(const std::vector<Ninja>& ninjas) {
  for (size_t i = 0; i < length; ++i) {
    cards_[i]->setVisible(i < ninjas.size());
    if (i < ninjas.size()) cards_[i]->setData(ninjas[i]);
  }
}
