/*
 * Picks picture names for ninja cards and puts parts onto the cards: a cut-out of the ninja, a row
 * of stars and a soul count. The two Get functions turn numbers into file names, and the add
 * functions hang nodes on the given parent. Levels, types and star counts out of range get a
 * fallback, an empty name or a cap.
 */
#include "pay/NinjaPictures.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

std::string GetNinjaBackground(int level, NinjaBackgroundType type) {
  const char* size = type == NINJA_BACKGROUND_FULL ? "" : type == NINJA_BACKGROUND_200 ? "_200" : "_172";
  return sf("image/ninja_background_level_%d%s.png", level >= 1 && level <= 4 ? level : 5, size);
}

std::string GetNinjaMateTypePic(int type) {
  constexpr const char* pictures[] = {"ninja_helper_attack_icon.png", "ninja_helper_defense_icon.png",
                                      "ninaj_helper_balance_icon.png"};
  return type >= 0 && type <= 2 ? pictures[type] : "";
}

AnyImageView* addNinjaPart(Node* card, const std::string& url, std::optional<Rect> part) {
  auto* picture = add(card, AnyImageView::create(false), {0, 0, anchor::bottomLeft, card->getContentSize()});
  // Set before the URL, so that it is in place when the picture arrives. A texture too small for
  // the part stays whole.
  if (part)
    picture->setOnTextureChanged([part](ImageView* view) {
      const SpriteFrame* whole = view->getSpriteFrame();
      if (whole && whole->getSize().width >= part->right() && whole->getSize().height >= part->top())
        view->picture().frame = SpriteFrame::create(whole->getTexture(), *part);
    });
  picture->setImageURL(url);
  return picture;
}

void addNinjaStars(Node* parent, const std::string& picture, int stars, Place place, Point step) {
  constexpr int most = 64;
  stars = std::min(stars, most);
  // Ten stars from 20 in steps of 40 would put the last at 380 on a card 200 long. The step
  // becomes (200 - 20 - 40) / 9, about 15.6, and the last star stands at 160. With one star the
  // condition fails, so there is no division by 0.
  const auto within = [last = static_cast<float>(stars - 1)](float length, float from, float each) {
    const bool isCard = each > 0 && length > from + 2 * each;
    return isCard && from + last * each > length ? (length - from - each) / last : each;
  };
  const Size card = parent->getContentSize();
  step = {within(card.width, place.x, step.x), within(card.height, place.y, step.y)};
  for (int star = 0; star < stars; ++star) {
    addPicture(parent, picture, place);
    place.x += step.x;
    place.y += step.y;
  }
}

void addSoulCount(Node* card, int souls, Point at) {
  ImageView* ground = addNineSlice(card, "ninja_soul_count_bk.png", {at.x - 21, at.y, anchor::left});
  addPicture(card, "image/ninja_store_ghost.png", {at.x, at.y});
  const Node* count = add(card, GlyphLabel::create(std::to_string(souls), "image/ninja_store_ghost_number.png", 18, 25),
                          {at.x + 26, at.y, anchor::left});
  ground->setContentSize(count->getContentSize().width + 59, 40);
}
