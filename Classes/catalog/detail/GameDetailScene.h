#pragma once

#include "core/entries/Catalog.h"
#include "core/screen/NorvaScene.h"

/// The screen of one game.
class GameDetailScene : public NorvaScene, public ScreenOfKind, public ChosenSave {
 public:
  /// The next entry reads the game's record again. Whoever can't have changed it clears this.
  inline static bool REFRESH_GAMINFO = true;
  /// The next entry starts the game, once it has the record.
  inline static bool STARTGAME = false;

  static GameDetailScene* create(int game) { return make<GameDetailScene>(game); }
  explicit GameDetailScene(int game);
  ~GameDetailScene() override;
  bool init() override;

  int getGameId() const { return game_; }

 private:
  void leave();

  const int game_;
};

/// Makes the page and its dialogs known to lower code. Once, at start-up.
void registerGamePage();
