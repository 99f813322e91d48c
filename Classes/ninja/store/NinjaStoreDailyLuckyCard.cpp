/*
 * Keeps one slot's prize on show and makes it react to darts and new boards. A refresh stores the
 * new prize at once and schedules flip, which redraws the face half way through; faceIsStale_ is
 * set for the time in between. update looks at the darts anew each time. The flip scales the card
 * itself, while growing and shaking act on face_, so they do not overwrite each other.
 */
#include "ninja/store/NinjaStoreDailyLuckyCard.h"

#include <algorithm>

#include "base/Random.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "ninja/store/NinjaStoreDailyLuckyDart.h"
#include "ninja/store/NinjaStoreDailyLuckyDartLayout.h"
#include "ninja/store/PrizeCards.h"
#include "ui/picture/AnyImageView.h"

namespace {

constexpr Point restPosition{92, 80};

// Ignores the progress and sets a new random offset on each update. The offsets start from
// restPosition, so they do not add up and the face cannot wander off.
class NinjaStoreDailyLuckyDartShake : public Action {
 public:
  NinjaStoreDailyLuckyDartShake() : Action(0.5f) {}
  void update(float) override {
    const auto jolt = [] { return static_cast<float>(randomInt(-5, 4)); };
    target_->setPosition(restPosition + Point{jolt(), jolt()});
    target_->setRotation(jolt());
  }
};

}  // namespace

std::string shortPrizeName(const std::string& name) {
  return firstBytes(name, 12);
}

bool NinjaStoreDailyLuckyCard::init() {
  if (!Layout::init()) return false;
  setContentSize(size);
  face_ = addLayout(this, {restPosition.x, restPosition.y, anchor::center, size});
  // Only a ninja with neither stars nor chips is first shown without its ground.
  showPrize(prize_.get_type() != PRIZE_NINJA || prize_.get_star() > 0 || prize_.get_chip() > 0);
  scheduleUpdate();

  on(this, events::NINJASTORE_DAILYLUCK_REFRESH_END, [this](const ptc::NinjaStoreRefresh::response& reply) {
    const std::vector<BoardPrize>& prizes = reply.get_data().get_prize();
    if (prizeIndex_ >= std::ssize(prizes)) return;
    prize_ = prizes[static_cast<size_t>(prizeIndex_)];
    faceIsStale_ = true;
    // The delay makes the cards turn one after another: slot 3 starts after 0.3 s, slot 15 after
    // 1.5 s.
    scheduleOnce(sf("NINJASTORE_DAILYLUCK_REFRESH_%d", prizeIndex_), 0.1f * static_cast<float>(prizeIndex_),
                 [this](float) { flip(); });
  });
  return true;
}

void NinjaStoreDailyLuckyCard::onEnter() {
  Layout::onEnter();
  setScale(1);  // a screen that covered this one may have ended a flip half way
  // A flip that was cut off before its middle has not drawn the new prize yet.
  if (faceIsStale_) showPrize();
}

void NinjaStoreDailyLuckyCard::showPrize(bool withGround) {
  faceIsStale_ = false;
  face_->removeAllChildren();
  addSmallPrize(face_, prizeOf(prize_), restPosition, withGround);
  if (prize_.get_type() == PRIZE_NINJA) addPrizeStars(face_, prize_.get_star(), {30, 130});
  if (prize_.get_type() == PRIZE_CLOTHES) addPicture(face_, "image/ninja_store_yifu.png", {40, 120});
  ImageView* bar = addNineSlice(face_, "game_menu_background.png", {92, 27.5, anchor::center, {172, 42}});
  addText(bar, shortPrizeName(prize_.get_name()), 26, {86, 22});
  add(face_, AnyImageView::create(false),
      {restPosition.x, restPosition.y, anchor::center, NinjaStorePrize172Card::size})
      ->setImageURL(prize_.get_frame());
}

void NinjaStoreDailyLuckyCard::flip() {
  stopAllActions();
  // The width shrinks to 0 first, so that the prize changes while the face cannot be seen.
  runAction(action::sequence(
      {action::scaleTo(0.5f, 0, 1), action::call([this] { showPrize(); }), action::scaleTo(0.5f, 1, 1)}));
}

void NinjaStoreDailyLuckyCard::update(float) {
  const auto& darts = darts_->getDarts();
  const auto dart = std::ranges::find_if(
      darts, [box = getBoundingBox()](const Node* candidate) { return box.contains(candidate->getPosition()); });
  // A dart stops being whole when its bomb shows. The face then goes back to its rest position,
  // which also undoes the last jolt.
  const bool lit = dart != darts.end() && (*dart)->isWhole();
  face_->setScale(lit ? 1.17f : 1);
  if (!lit) {
    face_->stopAllActions();
    face_->setPosition(restPosition);
    face_->setRotation(0);
  } else if ((*dart)->hasLanded() && !face_->isRunningAction()) {
    // Started only while nothing runs on face_, or each update would add another shake.
    face_->runAction(action::repeatForever(make<NinjaStoreDailyLuckyDartShake>()));
  }
}
