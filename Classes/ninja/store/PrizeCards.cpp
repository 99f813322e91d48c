/*
 * Draws prizes as cards, large or small, from the type, stars and souls of the record. These
 * settle the ground, the size of the large card, the part of the picture that is used and the
 * marks on it. The layers are added from the back to the front: ground, picture, marks and, on the
 * small card, the strip with the name.
 */
#include "ninja/store/PrizeCards.h"

#include "pay/NinjaPictures.h"
#include "ui/picture/AnyImageView.h"

namespace {

bool hasStars(const Prize& prize) {
  return prize.get_type() == PRIZE_NINJA && prize.get_star() > 0;
}

// Excludes hasStars: a ninja with 3 stars and 10 souls counts as a ninja, one with 0 stars and 10
// souls as souls.
bool isSouls(const Prize& prize) {
  return prize.get_type() == PRIZE_NINJA && prize.get_star() <= 0 && prize.get_chip() > 0;
}

std::string groundOf(const Prize& prize, NinjaBackgroundType type) {
  const bool large = type == NINJA_BACKGROUND_200;
  // Has to come before the test for PRIZE_NINJA, since souls have that type too and would get a
  // ground by stars.
  if (isSouls(prize)) return large ? "image/ninja_background_chip_200.png" : "image/ninja_background_chip_172.png";
  if (prize.get_type() == PRIZE_NINJA) return GetNinjaBackground(prize.get_star(), type);
  if (prize.get_type() != PRIZE_CLOTHES) return "general_empty.png";
  return large ? "image/ninja_background_clothes_200.png" : "image/ninja_background_clothes_172.png";
}

Size bigCardSize(const Prize& prize) {
  const int type = prize.get_type();
  if (type == PRIZE_SQUARE) return {250, 250};
  if (type == PRIZE_WIDE) return {500, 250};
  // A ninja or card with stars is 294 high; souls, clothes and unknown types get the square of
  // 200.
  return {200, (type == PRIZE_NINJA || type == PRIZE_CARD) && prize.get_star() > 0 ? 294.f : 200.f};
}

// At most one of the three marks appears, so their heights may coincide, as they do for souls and
// clothes on the small card.
void addMarks(Node* card, const Prize& prize, float starsY, float soulsY, float clothesY) {
  if (hasStars(prize)) addPrizeStars(card, prize.get_star(), {20, starsY});
  if (isSouls(prize)) addSoulCount(card, prize.get_chip(), {30, soulsY});
  if (prize.get_type() == PRIZE_CLOTHES) addPicture(card, "image/ninja_store_yifu.png", {30, clothesY});
}

}  // namespace

void addPrizeStars(Node* card, int stars, Point first) {
  addNinjaStars(card, "image/ninja_store_star.png", stars, {first.x, first.y}, {30, 0});
}

void addSmallPrize(Node* card, const Prize& prize, Point center, bool withGround) {
  const Place place{center.x, center.y, anchor::center, NinjaStorePrize172Card::size};
  if (withGround) addPicture(card, groundOf(prize, NINJA_BACKGROUND_172), place);
  const bool showsNinja = prize.get_type() == PRIZE_NINJA || prize.get_type() == PRIZE_CLOTHES;
  // The card is already handed to addNinjaPart, so add gets no parent and serves for the place.
  // The part of 200 by 172 has almost the shape of the card, 172 by 148, and is hardly distorted.
  add(nullptr, addNinjaPart(card, prize.get_pic(), showsNinja ? std::optional(Rect{50, 28, 200, 172}) : std::nullopt),
      place);
}

bool NinjaStorePrizeBig200Card::init() {
  if (!Layout::init()) return false;
  const Size size = bigCardSize(prize_);
  setContentSize(size);
  const Place whole{0, 0, anchor::bottomLeft, size};
  addPicture(this, groundOf(prize_, NINJA_BACKGROUND_200), whole);
  const int type = prize_.get_type();
  const bool headOnly = type == PRIZE_CLOTHES || (type == PRIZE_NINJA && prize_.get_chip() > 0);
  addNinjaPart(this, prize_.get_pic(), headOnly ? std::optional(Rect{50, 14, 200, 200}) : std::nullopt);
  // Stars occur only on a card 294 high, so 270 is near its top; souls and clothes are on one of
  // 200.
  addMarks(this, prize_, 270, 180, 175);
  return true;
}

bool NinjaStorePrize172Card::init() {
  if (!Layout::init()) return false;
  setContentSize(size);
  addSmallPrize(this, prize_, {size.width / 2, size.height / 2});
  addMarks(this, prize_, 130, 120, 120);
  ImageView* strip = addNineSlice(this, "game_menu_background.png", {0, 2, anchor::bottomLeft, {size.width, 38}});
  addText(strip, prize_.get_name(), 26, {86, 19})->setOneLine(size.width - 8);
  return true;
}
