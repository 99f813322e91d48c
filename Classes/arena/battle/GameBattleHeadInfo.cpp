/*
 * Draws one seat of a battle and keeps it in step with the session. update() runs regularly, asks
 * for the player's details while they are incomplete, and builds the parts once they are there.
 * What is visible is decided in updateDisplay() alone, from the mode, whether the seat is taken
 * and whether it is the user's own. It first puts the parts back to their resting state, so it may
 * be called at any time, even during the fly-in.
 */
#include "arena/battle/GameBattleHeadInfo.h"

#include "arena/battle/BattleIntroDialogs.h"
#include "core/NodeTools.h"
#include "core/text/Figures.h"
#include "core/user/MyUser.h"
#include "pay/NinjaPictures.h"
#include "stream/GameSceneParam.h"
#include "ui/Build.h"
#include "ui/player/NameRow.h"

std::optional<Point> pointOf(const std::vector<int32_t>& list) {
  if (list.size() < 2) return {};
  return Point{static_cast<float>(list[0]), static_cast<float>(list[1])};
}

bool GameBattleHeadInfo::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  // A layout with too few players leaves all three positions empty.
  if (const auto& players = session_->getGameBattleHeadPosition().get_pos().get_players();
      seat_ < std::ssize(players)) {
    portrait_ = pointOf(players[seat_].get_portrait());
    name_ = pointOf(players[seat_].get_name());
    score_ = pointOf(players[seat_].get_score());
  }
  if (portrait_) defaultHead_ = addPicture(this, "game_battle_default_header.png", {portrait_->x, portrait_->y});
  scheduleUpdate(1);
  return true;
}

void GameBattleHeadInfo::onEnter() {
  Layout::onEnter();
  updateDisplay();  // another screen has ended its actions
}

void GameBattleHeadInfo::update(float) {
  const GameUser user = session_->getUserByIndex(seat_);
  const bool complete = user.InfoValid() && user.BattleInfoValid();
  // Asked again at each update until the details are complete. The answer is ignored here because
  // the next update reads the session anyway.
  if (user.Valid() && !complete) session_->updateUserInfo([](bool) {});
  const bool isNew = complete && portrait_ && !head_;
  if (isNew) build(user);
  // The exchange has to stand first: behind isNew it would be skipped when that is true, and
  // seatValid_ would stay old.
  if (std::exchange(seatValid_, user.Valid()) != user.Valid() || isNew) updateDisplay();
}

// Runs only once, as head_ is never reset: name, score and stars stay those of the first complete
// details.
void GameBattleHeadInfo::build(const GameUser& user) {
  isMe_ = user.accountId == MyUser::getAccountID();
  head_ = addBattleHead(this, user, *portrait_);

  // Rows grow away from the head.
  texts_ = addLayout(this, {0, 0});
  if (name_) {
    const bool leftwards = name_->x < portrait_->x;
    constexpr float ninjaWidth = 150;  // at either edge of the screen
    // A name at x = 700 that grows leftwards has 700 - 150 = 550 to fill. The lower limit of 1
    // keeps the width positive when the name stands closer to the edge than that.
    const float room = (leftwards ? name_->x : Director::designSize.width - name_->x) - ninjaWidth;
    auto* row = add(texts_, NameRow::create(32, std::max(1.f, room)),
                    {name_->x, name_->y, leftwards ? anchor::right : anchor::left});
    row->setMirrored(leftwards);
    showName(row, user);
  }
  if (score_) {
    const bool leftwards = score_->x < portrait_->x;
    const Point side = leftwards ? anchor::right : anchor::left;
    const float offset =
        addPicture(texts_, "score_icon.png", {score_->x, score_->y, side})->getContentSize().width + 10;
    addText(texts_, figureOf(user.battleScore), 32, {score_->x + (leftwards ? -offset : offset), score_->y, side});
  }
  // A node passes its opacity on only where this is enabled, so the fade in flyIn() needs it on
  // all the parts, after they have been added.
  texts_->setCascadeOpacityEnabled(true);
  FindAllNodeWithNode(
      texts_, [](Node* part) { part->setCascadeOpacityEnabled(true); }, true);

  ninja_ = addLayout(this, {seat_ == 0 ? 110.f : 1810.f, 975});
  if (user.usesToken > 0) addPicture(ninja_, "ninja_token_icon.png", {1, 25});
  addNinjaStars(ninja_, "ninja_star_icon.png", user.leadStarLevel, {1, -23}, {0, -44});
}

void GameBattleHeadInfo::setDisplayMode(DisplayMode mode) {
  if (std::exchange(mode_, mode) != mode) updateDisplay();
}

void GameBattleHeadInfo::updateDisplay() {
  if (!defaultHead_) return;
  // The opponent stays unknown until both have chosen.
  const bool known = head_ && seatValid_ && (isMe_ || mode_ > RolesChosen);
  // While the opponent's head flies in, the default one still holds its place.
  defaultHead_->setVisible(!known || (mode_ == IntroAnimated && !isMe_));
  if (seatValid_) {
    defaultHead_->stopAllActions();
    // The blinking may have been stopped half faded.
    defaultHead_->setOpacity(255);
  } else if (!defaultHead_->isRunningAction()) {
    defaultHead_->runAction(action::repeatForever(action::sequence({action::fadeIn(0.5f), action::fadeOut(0.5f)})));
  }
  if (!head_) return;

  // A fly-in that was cut short leaves position, scale and opacity somewhere on the way, so they
  // are all reset before another may start.
  for (Widget* part : {head_, static_cast<Widget*>(texts_)}) {
    part->stopAllActions();
    part->setVisible(known);
  }
  head_->setPosition(*portrait_);
  head_->setScale(1);
  texts_->setOpacity(255);
  ninja_->setVisible(known && mode_ >= Fighting);
  if (known && mode_ == IntroAnimated) flyIn();
}

/// From where the dialog about both players showed the head.
void GameBattleHeadInfo::flyIn() {
  texts_->setOpacity(0);
  texts_->runAction(action::fadeIn(1));
  if (!name_) return;
  head_->setPosition(name_->x < portrait_->x ? 732.5f : 1292.5f, 675);
  // The head starts 180 wide whatever its own size: one of 120 begins at scale 1.5 and shrinks to
  // 1.
  head_->setScale(180 / head_->getContentSize().width);
  head_->runAction(action::sequence({action::together({action::moveTo(1, *portrait_), action::scaleTo(1, 1)}),
                                     action::call([this] { setDisplayMode(Fighting); })}));
}
