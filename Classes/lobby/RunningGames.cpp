#include "lobby/RunningGames.h"

bool isQueued(const DiriziDara::ResultMessage& joinResult) {
  return joinResult.code == 0 || joinResult.code == -888 || joinResult.code == -777;
}

bool NLSRunningGames_ActiveMoveGame(const DiriziDara::NlsRunningGames* games) {
  if (!games || games->code != 0 || !games->moveAllowed || !games->moveOffered) return false;
  const DiriziDara::NlsConnectGSInfo& game = games->runningGame;
  const bool isWaiting = game.svipWaitSeconds != 0 || game.vipWaitSeconds != 0 || game.waitSeconds != 0;
  return (game.gameId > 0 && !isWaiting) || games->watchedGame.gameId > 0;
}
