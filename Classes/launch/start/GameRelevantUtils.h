#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol4.h"

/// What screens ask before a start, while the user waits. The functions end with the node; without one they
/// end with the user's login.
struct GameRelevantUtils {
  /// With the offers, for a page that can't do without. The function also gets a refusal, which the user is told of.
  static void getGameInfo(int game, Node* page, std::function<void(const ptc::get_gameinfo::response&)> onReply);
  /// Of the default serial unless one above 0 is named. An account that plays or watches already is led there instead.
  static void GetGameLastSave(int game, int serial, Node* owner,
                              std::function<void(const ptc::get_last_save::response::serial&)> onSave);
};
