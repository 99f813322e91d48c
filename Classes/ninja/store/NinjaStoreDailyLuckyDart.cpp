/*
 * Flies a dart round the track, brakes it onto a slot and sets off its bomb. From onEnter it
 * circles until stopAt gives it a goal; level flight, braking and land then follow in one
 * sequence, and onExploded is called when the bomb is gone. The flight actions move the track
 * position, and setTrackPosition derives the point on the page from it.
 */
#include "ninja/store/NinjaStoreDailyLuckyDart.h"

#include "ninja/store/DartTrack.h"
#include "ninja/store/NinjaStoreBombLayout.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

namespace {

/// Moves a dart along the track from where it is.
class TrackAction : public Action {
 public:
  using Action::Action;
  // The start is read here and not on construction, because stopAt makes the braking action before
  // the level flight has moved the dart.
  void startWithTarget(Node* target) override {
    Action::startWithTarget(target);
    start_ = dart()->getTrackPosition();
  }
  void update(float t) override { dart()->setTrackPosition(start_ + covered(t)); }

 private:
  virtual float covered(float t) const = 0;
  NinjaStoreDailyLuckyDart* dart() const { return static_cast<NinjaStoreDailyLuckyDart*>(target_); }

  float start_ = 0;
};

class NinjaStoreDailyLuckyDartMoveBy : public TrackAction {
 public:
  static Action* create(float duration, float distance) {
    return make<NinjaStoreDailyLuckyDartMoveBy>(duration, distance);
  }
  NinjaStoreDailyLuckyDartMoveBy(float duration, float distance) : TrackAction(duration), distance_(distance) {}

 private:
  float covered(float t) const override { return distance_ * t; }

  const float distance_;
};

class NinjaStoreDailyLuckyDartBrakeMoveBy : public TrackAction {
 public:
  NinjaStoreDailyLuckyDartBrakeMoveBy() : TrackAction(dartTrack::brakeSeconds) {}

 private:
  // t is a share of the duration, so it is turned into seconds first. At t = 0.5, 7.2 s have
  // passed and 7776 of the 10368 units are covered.
  float covered(float t) const override { return brakeDistance(duration_ * t); }
};

}  // namespace

NinjaStoreDailyLuckyDart::NinjaStoreDailyLuckyDart(int slot, std::string pictureUrl)
    : pictureUrl_(std::move(pictureUrl)), trackPosition_(GetDartLineSyncCard(slot)) {}

bool NinjaStoreDailyLuckyDart::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{2, 2});
  setAnchorPoint(anchor::center);
  setTrackPosition(trackPosition_);
  const Place middle{1, 1, anchor::center};
  picture_ = add(this, AnyImageView::create(false), middle);
  picture_->setScale(0.45f);
  picture_->setImageURL(pictureUrl_);
  bomb_ = add(this, NinjaStoreBombLayout::create(), middle);
  add(this, Particles::create("image/ninja_store_particle.png", sparks(25, 20, 160)), middle);
  return true;
}

void NinjaStoreDailyLuckyDart::onEnter() {
  Layout::onEnter();
  picture_->runAction(action::repeatForever(action::rotateBy(0.3f, 360)));
  if (!goal_)
    runAction(action::repeatForever(NinjaStoreDailyLuckyDartMoveBy::create(1, dartTrack::speed)));
  else if (onExploded_)
    land();  // another screen has covered the board, which ended flight and explosion
}

void NinjaStoreDailyLuckyDart::setTrackPosition(float position) {
  trackPosition_ = position;
  setPosition(GetPointSyncLine(position));
}

bool NinjaStoreDailyLuckyDart::isWhole() const {
  return picture_->isVisible();
}

void NinjaStoreDailyLuckyDart::stopAt(int slot, std::function<void()> onExploded) {
  goal_ = slot;
  onExploded_ = std::move(onExploded);
  // From the launch at -252 to slot 0 this is 1404, flown in 0.975 s. Braking adds 10368 and ends
  // at 11520, four whole laps. It begins at the speed of the level flight, so the change does not
  // show.
  const float distance = distanceToBrakePoint(trackPosition_, slot);
  // The endless flight has to end, or it would go on setting the position too. The spin runs on
  // picture_ and is not touched.
  stopAllActions();
  runAction(action::sequence({NinjaStoreDailyLuckyDartMoveBy::create(distance / dartTrack::speed, distance),
                              make<NinjaStoreDailyLuckyDartBrakeMoveBy>(), action::call([this] { land(); })}));
}

void NinjaStoreDailyLuckyDart::land() {
  landed_ = true;
  // Needed when onEnter comes here directly, with the dart still somewhere on its way.
  setPosition(slotPoint(*goal_));
  // Hiding the picture makes isWhole false, which lets the card below settle. onExploded_ is
  // emptied before it is called, so it runs once and a later onEnter does not land the dart again.
  bomb_->StartBomb([this](int phase) {
    if (phase == NinjaStoreBombLayout::BOMB_SHOWS)
      picture_->setVisible(false);
    else
      std::exchange(onExploded_, nullptr)();
  });
}
