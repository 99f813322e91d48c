#include "core/Global.h"
#include "core/entries/Pay.h"
#include "core/entries/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "launch/steps/Steps.h"
#include "net/NetImageCache.h"
#include "protocol/Send.h"
#include "ui/WhileAlive.h"
#include "ui/dialog/DialogMessage.h"

template <class Request>
static void fetch(const PrecedeStep& step, const Request& request,
                  void (GameSceneParam::*store)(const typename Request::response&)) {
  ptc::send(step.owner()->lifetime(), request, [step, store](int code, const std::string&, const auto* reply) {
    if (reply)
      (step.param().session.*store)(*reply);
    else
      tellUser(aboveAll(), sf(tr("common_http_error"), code));
    step.report(reply != nullptr);
  });
}

PrecedeListItem GamePrecedeGameInfoItem() {
  return {__func__, [](const PrecedeStep& step) {
            if (step.param().gameId <= 0) return step.fail();
            ptc::get_gameinfo request;
            request.set_gameid(std::to_string(step.param().gameId));
            fetch(step, ptc::filled({Global::WEB_M_GET_GAME_LIST, Global::WEB_A_GET_GAMEINFO}, request),
                  &GameSceneParam::setGameInfo);
          }};
}

PrecedeListItem GamePrecedeGameSaveItem() {
  return {__func__, [](const PrecedeStep& step) {
            ptc::get_my_serial_list request;
            request.set_gameid(step.param().gameId);
            request.set_ver(Global::getVersionCode());
            fetch(step, request, &GameSceneParam::setGameSave);
          }};
}

PrecedeListItem GamePrecedeBattlePlayerPositionItem() {
  return {__func__, [](const PrecedeStep& step) {
            ptc::GameBattleHeadPosition request;
            request.set_game_id(step.param().gameId);
            fetch(step, request, &GameSceneParam::setGameBattleHeadPosition);
          }};
}

/// The game starts without it if it fails or takes too long.
static void fetchPicture(const PrecedeStep& step, const std::string& url) {
  constexpr float patience = 10;
  if (url.empty()) return step.succeed();
  step.owner()->scheduleOnce("limit", patience, [step](float) { step.succeed(); });
  NetImageCache::getInstance()->DownloadFile(step.owner()->lifetime(), url,
                                             [step](int, const std::string&) { step.succeed(); });
}

PrecedeListItem GamePrecedeGameControlImageItem() {
  return {__func__, [](const PrecedeStep& step) { fetchPicture(step, step.param().session.getControlImage()); }};
}

PrecedeListItem GamePrecedeRoomControlImageItem() {
  return {__func__, [](const PrecedeStep& step) { fetchPicture(step, step.param().session.getRoomImage()); }};
}

PrecedeListItem GamePrecedeStartupGameItem(HevcCheck check) {
  return {__func__, [check](const PrecedeStep& step) {
            const auto open = whileAlive(step.owner(), [step] {
              screens::openGame(step.param().session);
              step.succeed();
            });
            check == HevcCheck::askService ? screens::GetCanUseHevcFun(step.param().session, open) : open();
          }};
}
