#pragma once

// A player as the service's records describe them: those of friends, comments, videos and ranks use the same names.

#include <algorithm>

#include "core/NodeTools.h"
#include "core/text/Texts.h"
#include "ui/player/Avatar.h"
#include "ui/player/NameRow.h"

template <class Player>
Membership membershipOf(const Player& player) {
  return membershipOf(player.get_vip_level(), player.get_svip_level());
}

/// An animated title counts only beside a still one.
inline std::string titlePicture(const std::string& still, const std::string& animated) {
  return still.empty() ? "" : GetUserTitleImage(still, animated);
}

template <class Player>
std::string titlePicture(const Player& player) {
  return titlePicture(player.get_account_title_image(), player.get_account_title_gif_image());
}

/// No name is longer or has another line, whatever a peer sends.
inline std::string shownName(std::string name) {
  std::ranges::replace(name, '\n', ' ');
  return CutStringWithEnd(name, 32);
}

template <class Player>
void showHead(Avatar* avatar, const Player& player) {
  avatar->show(membershipOf(player), player.get_avatar(), titlePicture(player));
}

/// The text behind the player's marks.
template <class Player>
void showMarked(NameRow* row, const Player& player, const std::string& text) {
  row->show(shownName(text), membershipOf(player), player.get_faith_level(), player.get_faith_icon());
}

template <class Player>
void showName(NameRow* row, const Player& player) {
  showMarked(row, player, player.get_nickname());
}
