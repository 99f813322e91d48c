/*
 * Connects the arena's screens and dialogs to the rest of the client in two ways. It assigns
 * functions to entries in screens::, so that callers need not know the classes behind them, and it
 * adds the numbered actions 39, 44 and 45, which open screens from parameters.
 */
#include "arena/Register.h"

#include "Android/Toast.h"
#include "arena/hall/ArenaListScene.h"
#include "arena/hall/GameArenaScene.h"
#include "arena/hall/GameCardArenaScene.h"
#include "arena/join/ArenaServerDialog.h"
#include "arena/join/ArenaWaitDialog.h"
#include "arena/videos/ArenaVideoScene.h"
#include "arena/videos/GameChallengeVideoScene.h"
#include "core/NumberedActions.h"
#include "core/entries/Arena.h"
#include "core/screen/GoAnyWhere.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"

void registerArena() {
  screens::openArenaVideos = [](int game) { openScreen<ArenaVideoScene>(game); };
  screens::openChallengeVideos = [](const std::string& type, int stage, const std::string& title) {
    openScreen<GameChallengeVideoScene>(type, stage, title);
  };
  screens::showArenaWaitFor = [](int region, int regions, const std::string& game) {
    ArenaWaitDialog::create(region, regions, game)->show();
  };
  screens::showArenaWait = [](int region, int regions) {
    // Goes through the entry set just above. The game's name is read from Pending at each call,
    // not at registration, so it has to be there before the wait is shown.
    screens::showArenaWaitFor(region, regions, Pending::_arenaGameEntity.get_short_game_name());
  };
  screens::showArenaRegions = [](const ptc::gameentity& game) { ArenaServerDialog::create(game)->show(); };

  NumberedActions& actions = clientActions();
  actions.addScreen<ArenaListScene>({39, "arenas"});
  actions.add<ActionParams>(
      {44, "arena", {takes::number("game_id"), takes::number("fight_game_id"), takes::number("room_type").optional()}},
      [](const ActionParams& arena) {
        const int kind = arena.get_room_type();
        // Both scenes take the same two ids, and the kind alone decides. Any kind but 0 and 1,
        // such as 2, ends in the toast and opens nothing.
        if (kind == 0) return openScreen<GameArenaScene>(arena.get_game_id(), arena.get_fight_game_id());
        if (kind == 1) return openScreen<GameCardArenaScene>(arena.get_game_id(), arena.get_fight_game_id());
        PopToast(tr("homepage_not_implement"));
      });
  actions.add<ActionParams>({45, "arena videos", {takes::number("game_id")}},
                            [](const ActionParams& videos) { screens::openArenaVideos(videos.get_game_id()); });
}
