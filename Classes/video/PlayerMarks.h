#pragma once

#include "core/NodeTools.h"
#include "ui/player/Avatar.h"
#include "ui/player/NameRow.h"

// A player as the records of videos and ranks describe him: all use the same names.

/// An animated title counts only beside a still one.
inline std::string titlePicture(const std::string& still, const std::string& animated) {
  return still.empty() ? "" : GetUserTitleImage(still, animated);
}

template <class Player>
void showHead(Avatar* avatar, const Player& player) {
  avatar->show(membershipOf(player.get_vip_level(), player.get_svip_level()), player.get_avatar(),
               titlePicture(player.get_account_title_image(), player.get_account_title_gif_image()));
}

/// The text behind the player's marks.
template <class Player>
void showMarked(NameRow* row, const Player& player, const std::string& text) {
  row->show(text, membershipOf(player.get_vip_level(), player.get_svip_level()), player.get_faith_level(),
            player.get_faith_icon());
}

template <class Player>
void showName(NameRow* row, const Player& player) {
  showMarked(row, player, player.get_nickname());
}
