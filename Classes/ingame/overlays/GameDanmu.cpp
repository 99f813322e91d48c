/*
 * Turns a chat message into a node that slides over the game from right to left. AddDanmu shortens
 * the text, finds a lane, builds the line with its sender's head, and starts two independent
 * actions on it: one moves the line and removes it, the other frees the lane earlier, once another
 * line can follow.
 */
#include "ingame/overlays/GameDanmu.h"

#include <algorithm>

#include "core/text/Texts.h"
#include "stream/GameUserHeaderImage.h"
#include "ui/Build.h"

namespace {

constexpr int laneHeight = 105;
constexpr float speed = 320, gap = 150;

Node* GameDanmuImpl(const GameUser& sender, const std::string& text) {
  constexpr float height = 75, middle = height / 2;
  // The text starts at 90, so 110 leaves 20 behind it.
  const float width = measureText(text, 36) + 110;
  Layout* comment = addLayout(nullptr, {0, 0, {}, {width, height}});
  addNineSlice(comment, "image/game_danmu_bk.png", {middle, middle, anchor::left, {width - middle, height}});
  addUserHead(comment, sender, {middle, middle});
  addText(comment, text, 36, {90, middle, anchor::left});
  return comment;
}

}  // namespace

bool GameDanmu::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  return true;
}

void GameDanmu::onExit() {
  // Another screen ends their moves: they would stand still for good.
  removeAllChildren();
  // The lines took the actions that free their lanes with them; without this, those lanes would
  // stay busy.
  busyLanes_.clear();
  Layout::onExit();
}

void GameDanmu::AddDanmu(const GameUser& sender, std::string text) {
  constexpr int longest = 150;  // or one line of a rude player would run for hours
  text = CutStringWithEnd(text, longest);
  std::ranges::replace(text, '\n', ' ');
  // Lanes are multiples of 105. On a screen 1080 high, 1050 is the tenth and last; a message that
  // finds all ten busy is dropped, not queued.
  int lane = laneHeight;
  while (busyLanes_.contains(lane)) lane += laneHeight;
  if (lane > Director::designSize.height) return;  // nobody would see it
  busyLanes_.insert(lane);
  const float start = getContentSize().width, y = static_cast<float>(lane);
  Node* comment = add(this, GameDanmuImpl(sender, text), {start, y, anchor::left});
  const float width = comment->getContentSize().width;
  comment->runAction(action::sequence({action::moveTo((start + width) / speed, {-width, y}), action::removeSelf()}));
  comment->runAction(
      action::sequence({action::delay((width + gap) / speed), action::call([this, lane] { busyLanes_.erase(lane); })}));
}
