/*
 * Points the hooks in screens at GameScene's own functions.
 */
#include "stream/Register.h"

#include "core/entries/Stream.h"
#include "stream/scene/GameScene.h"

void registerStream() {
  screens::openGame = GameScene::open;
  screens::runningSession = GameScene::runningSession;
}
