#include "Android/Toast.h"
#include "core/GameServerOffer.h"
#include "core/Global.h"
#include "core/entries/Pay.h"
#include "core/entries/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "launch/steps/Steps.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "net/NetImageCache.h"
#include "protocol/Send.h"
#include "ui/ServerRequest.h"
#include "ui/WhileAlive.h"
#include "ui/dialog/DialogMessage.h"

/// What a step makes do with.
enum class Enough { goodReply, anyReply, silence };

/// A server that the lobby holds waits for some seconds: time enough to ask again, or to be offered it once more.
template <class Request>
static void fetch(const PrecedeStep& step, const Request& request,
                  void (GameSceneParam::*store)(const typename Request::response&), Enough enough) {
  ptc::send(step.owner()->lifetime(), request, [=](int code, const std::string&, const auto* reply) {
    const bool isEnough = reply && (reply->get_ret() == 0 || enough != Enough::goodReply);
    if (isEnough) (step.param().session.*store)(*reply);
    if (isEnough || enough == Enough::silence) return step.succeed();
    const std::string failure = failureText(serverRequest::endOf(code, reply), Wording::numbered);
    if (failure.empty()) return step.fail();
    const auto retry = [=] {
      step.waitAgain();
      // The server won't be held until the service is back.
      const bool goesOn = enough == Enough::anyReply && GameServerOffer::held;
      fetch(step, request, store, goesOn ? Enough::silence : enough);
    };
    step.hideWaiting();
    askUser(urgently(step.owner()), failure, {{tr("common_cancel")}, {tr("common_retry"), retry, true}})
        ->setDismissOnTouchOutside(false);
  });
}

/// Who starts without an answer about the game, on a held server, waits in vain for the service's others, too.
static bool isServiceSilent(const PrecedeStep& step) {
  return !step.param().session.getGameinfo().has_ret();  // a refusal has one
}

/// For what a game can start without. A question about it could cost the server that is held for the user.
template <class Request>
static void fetchExtra(const PrecedeStep& step, const Request& request,
                       void (GameSceneParam::*store)(const typename Request::response&)) {
  if (isServiceSilent(step)) return step.succeed();
  fetch(step, request, store, GameServerOffer::held ? Enough::silence : Enough::anyReply);
}

PrecedeListItem GamePrecedeGameInfoItem() {
  return {__func__, [](const PrecedeStep& step) {
            if (step.param().gameId <= 0) {
              PopToast(tr("nls_request_failure"));
              return step.fail();
            }
            ptc::get_gameinfo request;
            request.set_gameid(std::to_string(step.param().gameId));
            // Who has waited for a server plays on it, though the service has nothing to say of the game.
            const bool isHeld = step.param().session.getConnectGsInfo().gsId > 0;
            fetch(step, ptc::filled({Global::WEB_M_GET_GAME_LIST, Global::WEB_A_GET_GAMEINFO}, request),
                  &GameSceneParam::setGameInfo, isHeld ? Enough::anyReply : Enough::goodReply);
          }};
}

PrecedeListItem GamePrecedeGameSaveItem() {
  return {__func__, [](const PrecedeStep& step) {
            ptc::get_my_serial_list request;
            request.set_gameid(step.param().gameId);
            request.set_ver(Global::getVersionCode());
            fetchExtra(step, request, &GameSceneParam::setGameSave);
          }};
}

PrecedeListItem GamePrecedeBattlePlayerPositionItem() {
  return {__func__, [](const PrecedeStep& step) {
            ptc::GameBattleHeadPosition request;
            request.set_game_id(step.param().gameId);
            fetchExtra(step, request, &GameSceneParam::setGameBattleHeadPosition);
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

/// The steps may have taken longer than the server was held for. Only the lobby knows whether it still is.
static void whenStillThere(const PrecedeStep& step, std::function<void()> open) {
  const DiriziDara::NlsConnectGSInfo server = step.param().session.getConnectGsInfo();
  const DiriziDara::NlsConnectGSInfo now = NLS::getInstance()->GetLastConnectGSInfo();
  const bool isOver = GameServerOffer::held && server.gsId == now.gsId && waitSecondsOf(now) == 0;
  if (!isOver) return open();
  NLS::getInstance()->WhetherAtQueue(whileAlive(step.owner(), [=](const DiriziDara::NlsRunningGames& games) {
    games.code != 0 || games.runningGame.gsId == server.gsId ? open() : step.fail();
  }));
}

PrecedeListItem GamePrecedeStartupGameItem(HevcCheck check) {
  return {__func__, [check](const PrecedeStep& step) {
            const auto open = whileAlive(step.owner(), [step] {
              whenStillThere(step, [step] {
                screens::openGame(step.param().session);
                step.succeed();
              });
            });
            const bool asks = check == HevcCheck::askService && !isServiceSilent(step);
            asks ? screens::GetCanUseHevcFun(step.param().session, open) : open();
          }};
}
