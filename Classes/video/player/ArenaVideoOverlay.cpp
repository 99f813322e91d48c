/*
 * Draws two players and the sign between them over the picture of a battle, at positions that come
 * as text with the video. show() clears the last battle and calls addPlayer() for either side, and
 * readPoint() decides for each part whether it has a place. The sides mirror each other: names and
 * scores on the left end at their point, those on the right begin there.
 */
#include "video/player/ArenaVideoOverlay.h"

#include <cstdio>

#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/player/PlayerMarks.h"

std::optional<Point> readPoint(const std::string& text) {
  int x = 0, y = 0;
  // "720,735" fills both numbers and gives a point, while "720" fills one and gives nothing. Nine
  // digits at most keep a number within the range of int.
  if (std::sscanf(text.c_str(), "%9d ,%9d", &x, &y) != 2) return {};
  return Point{static_cast<float>(x), static_cast<float>(y)};
}

void ArenaVideoOverlay::show(const ptc::ArenaVideoListItemEntity& video, bool marksOwner) {
  removeAllChildren();
  const auto& places = video.get_fight_screen_pos();
  if (const auto at = readPoint(places.get_vs()))
    addPicture(this, "image/game_battle_vs.png", {at->x, at->y, anchor::center, {77, 87}});
  // Without a place for the first avatar neither player is drawn. This also keeps away the stars,
  // whose positions are fixed and would appear regardless.
  if (places.get_p1().get_avatar().empty()) return;
  const auto isOwner = [&](const Player& player) {
    return marksOwner && player.get_account_id() == video.get_video_owner();
  };
  addPlayer(video.get_p1_account_info(), places.get_p1(), true, isOwner(video.get_p1_account_info()));
  addPlayer(video.get_p2_account_info(), places.get_p2(), false, isOwner(video.get_p2_account_info()));
}

void ArenaVideoOverlay::addPlayer(const Player& player, const Places& places, bool onLeft, bool isOwner) {
  const Point inner = onLeft ? anchor::bottomRight : anchor::bottomLeft;
  if (const auto at = readPoint(places.get_avatar()))
    showHead(add(this, Avatar::create(75, 87), {at->x, at->y, anchor::center}), player);
  if (const auto at = readPoint(places.get_nickname())) {
    const std::string mark = isOwner ? tr("my_arena_video_author") : "";
    NameRow* name = add(this, NameRow::create(30), {at->x, at->y, inner});
    name->setMirrored(onLeft);
    // The mark goes to the outer side: before the name on the left, after it on the right.
    showMarked(name, player, onLeft ? mark + player.get_nickname() : player.get_nickname() + mark);
  }
  if (const auto at = readPoint(places.get_score())) {
    addPicture(this, "task_item_user_title_icon.png", {at->x, at->y, inner});
    addText(this, figureOf(player.get_score()), 30, {at->x + (onLeft ? -43 : 43), at->y, inner});
  }

  // The limit keeps the column short: the tenth star hangs at -58 - 28 * 9 = -310 from its top.
  // With no stars the token is left out, too.
  const int stars = std::min(player.get_star_level(), 10);
  Node* column = add(this, Node::create(), {onLeft ? 86.f : 1356.f, 790});
  if (stars > 0 && player.get_use_token() == 1) addPicture(column, "ninja_token_icon.png", {0, 0, anchor::top});
  for (int star = 0; star < stars; ++star)
    addPicture(column, "ninja_star_icon.png", {0, -58.f - 28 * star, anchor::top})->setScale(0.734f);
}
