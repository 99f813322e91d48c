/*
 * Asks the web service and the lobby about a game before it starts. getGameInfo() goes straight to
 * the service, while GetGameLastSave() first runs a chain of one step that clears up whether the
 * account is already in a game, and fetches the save only when that chain gets through.
 */
#include "launch/start/GameRelevantUtils.h"

#include "core/Global.h"
#include "core/user/UserProfile.h"
#include "launch/start/Starts.h"
#include "launch/steps/Steps.h"
#include "lobby/RunningGames.h"
#include "ui/ServerRequest.h"
#include "ui/WhileAlive.h"

void GameRelevantUtils::getGameInfo(int game, Node* parent,
                                    std::function<void(const ptc::get_gameinfo::response&)> onReply) {
  if (game <= 0) return;
  const bool isOnPage = parent != nullptr;
  ptc::get_gameinfo request;
  request.set_gameid(std::to_string(game));
  PerformHttpRequestInDialogWaiting(
      {Global::WEB_M_GET_GAME_LIST, "game_info_with_point"}, request,
      [onReply = std::move(onReply)](int, const std::string&, const ptc::get_gameinfo::response* reply) {
        // Without a reply onReply isn't called, so a caller can't count on hearing back.
        if (!reply) return;
        // Stored before onReply runs, so the level is up to date there. A refusal leaves the old
        // level but still reaches onReply.
        if (reply->get_ret() == 0)
          UserProfile::SetFluxerLevel(reply->get_game().get_game_id(), reply->get_game().get_in_fluxer_level());
        onReply(*reply);
      },
      isOnPage ? FAILURE_ON_PAGE : FAILURE_TOAST, parent);
}

void GameRelevantUtils::GetGameLastSave(int game, int serial, Node* owner,
                                        std::function<void(const ptc::get_last_save::response::serial&)> onSave) {
  if (!owner) owner = Director::getInstance().getRunningScene();
  ptc::get_last_save request;
  request.set_gameid(game);
  request.set_ver(Global::getVersionCode());
  if (serial > 0) request.set_serial_id(serial);

  // Only a watched game can still turn up here, and it is re-entered instead of asking for the
  // save.
  startGame({}, {GamePrecedeRunningGamesItem()}, whileAlive(owner, [=](const PrecedeParam& param) {
              if (NLSRunningGames_Obversing(&param.runningGames)) return reenterGame(param.runningGames);
              askServer(
                  owner, request, [onSave](const ptc::get_last_save::response& reply) { onSave(reply.get_serial()); },
                  FAILURE_RETRY);
            }));
}
