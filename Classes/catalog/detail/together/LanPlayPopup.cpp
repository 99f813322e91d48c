/*
 * Offers two choices in a player's row, each closing the popup before it runs its action; the
 * profile choice is the one focused.
 */
#include "catalog/detail/together/LanPlayPopup.h"

#include "core/text/NorvaLanguage.h"

bool LanPlayPopup::init() {
  if (!RowPopup::init()) return false;
  const auto closing = [this](const std::function<void()>& action) {
    return [this, action] {
      close();
      action();
    };
  };
  addChoice(tr("gameinfo_invite_join_muilt_game_lab"), 240, closing(invite_));
  focused_ = addChoice(tr("gameinfo_look_info_lab"), 240, closing(showProfile_));
  return true;
}
