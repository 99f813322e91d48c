/*
 * Wraps the layer of one game's page in a screen and gives lower code the functions to open it,
 * through the hooks in `screens`. The page and that code also talk through static fields: a flag
 * for starting and the save chosen on another screen, which the layer takes when it is entered.
 */
#include "catalog/detail/GameDetailScene.h"

#include "catalog/detail/GameDetailLayer.h"
#include "catalog/detail/GameDetailNoGamePadDialog.h"
#include "catalog/detail/comments/GameDeatilCommentSendOrModifyDialog.h"
#include "core/Analytics.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "ui/dialog/DialogMessage.h"

GameDetailScene::GameDetailScene(int game) : ScreenOfKind(ScreenKind::gamePage), game_(game) {
  // The choice is static and would start a save at the first entry. So it must be made while the
  // page exists; one made before is lost here.
  forgetChosenSave();
}

GameDetailScene::~GameDetailScene() {
  forgetChosenSave();
}

bool GameDetailScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  setBackGroudPic(false);
  setOnBackFunc([this] { leave(); });
  addChild(GameDetailLayer::create(game_));
  NorvaAnalytics(25, std::to_string(game_));
  return true;
}

void GameDetailScene::leave() {
  Director& director = Director::getInstance();
  // Popping needs a screen below. If the app was started for a single game and this page is the
  // only one on the stack, the user is asked whether to go to the home screen instead.
  if (singleGameStart.gameId == -1 || director.getSceneStack().size() > 1) return director.popScene();
  askUser(this, tr("go_norva_main_tips"),
          {{tr("common_cancel")}, {tr("common_sure"), std::ref(screens::openHome), true}});
}

void registerGamePage() {
  GameDetailScene::STARTGAME = false;
  screens::createGameScreen = [](int game) { return GameDetailScene::create(game); };
  screens::openGamePage = [](int game) { openScreen<GameDetailScene>(game); };
  screens::isPageOfGame = [](const NorvaVirtualScene* screen, int game) {
    // Gives null for another kind of screen, and for null itself, so both answer false.
    const auto* page = dynamic_cast<const GameDetailScene*>(screen);
    return page && page->getGameId() == game;
  };
  // Only sets the flag; the start happens when a game's page is next entered.
  screens::startGameOnReturn = [] { GameDetailScene::STARTGAME = true; };
  screens::showNoGamepad = [](Node* owner, const std::string& picture, std::function<void()> startAnyway) {
    GameDetailNoGamePadDialog::create(nullptr, picture, std::move(startAnyway))->ownedBy(owner)->show();
  };
  screens::writeComment = GameDeatilCommentSendOrModifyDialog::open;
  clientActions().add<ActionParams>({1, "game page", {takes::number("game_id")}},
                                    [](const ActionParams& p) { screens::openGamePage(p.get_game_id()); });
}
