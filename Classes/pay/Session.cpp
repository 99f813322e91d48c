/*
 * Deals with the service at both ends of a stream: before one it learns whether HEVC may be used,
 * and after a battle it arranges the next. For a rematch the service is first asked about the
 * user's play time. If that has run out, the answer leads to the purchase dialog; otherwise the
 * game scene is told to exit and the queue is joined afterwards on the main thread. The regions to
 * queue in are worked out only at that last step.
 */
#include "pay/Session.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/events/Stream.h"
#include "core/screen/Pending.h"
#include "core/text/IdLists.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "lobby/Server.h"
#include "lobby/speed/RegionSpeed.h"
#include "pay/buy/GameBuyDialog.h"
#include "protocol/AllProtocols.h"
#include "stream/GameSceneParam.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"

namespace {

// Without a region that is fast enough nothing is sent and the user gets only a toast. The wait
// dialog is asked for only when JoinQueue returns 0.
void queueAgain(NLS::Join join) {
  join.regionIds = rematchRegions(join.gameId);
  if (join.regionIds.empty()) return PopToast(tr("game_battle_rematch_no_servers"));
  if (NLS::getInstance()->JoinQueue(join) == 0) Pending::_NeedShowArenaWaitDialog = true;
}

}  // namespace

void GetCanUseHevcFun(const GameSceneParam& session, std::function<void()> done) {
  const DiriziDara::NlsConnectGSInfo& server = session.getConnectGsInfo();
  ptc::GetCanUseHevc request;
  request.set_gameid(session.game().get_game_id());
  request.set_regionid(server.regionId);
  request.set_gamemode(server.gameMode);
  request.set_inputdevice(3);
  request.set_gamepayment(server.payment);
  if (server.gsId > 0) request.set_gs_id(server.gsId);
  request.set_decode_type(UserProfile::getDecoderType());
  // The request was filled on the calling thread and is copied here, so the session isn't needed
  // once this function has returned.
  postToMainThread([request, done] {
    const auto take = [done](int, const std::string&, const ptc::GetCanUseHevc::response* reply) {
      Global::SetUseHevc(reply && (reply->get_ret() != 0 || reply->get_data().get_can_use_hevc() == 1));
      done();
    };
    PerformHttpRequestInDialogWaiting(request, take, FAILURE_SILENT);
  });
}

void RematchBattle(const GameSceneParam& session, std::function<void()> done) {
  const StreamDescription& stream = session.description();
  // Nothing has been asked or left at this point, and `done` doesn't run.
  if (NLS::refusesTeam(stream.c24)) return;
  NLS::Join join;
  join.gameId = stream.gameId;
  join.packId = 0;
  join.gameMode = DiriziDara::kModeBattle;
  join.payment = DiriziDara::kPaymentPaid;
  join.fightGameId = session.getFightGameID();
  join.text3 = stream.c24;
  join.roomType = session.getBattleRoomType();
  join.modId = stream.c25;
  // Copied out of the session, which may be gone by the time the user answers the question.
  const auto buy = [offers = session.getChargepoints(), svipOnly = session.WhetherGameSVIP(),
                    giftAllowed = session.game().get_forbid_gift() != 1] {
    GameBuyDialog(offers, svipOnly, giftAllowed, false);
  };

  ptc::GetArenaInfo request;
  request.set_game_id(join.gameId);
  const auto go = [=](const ptc::GetArenaInfo::response& reply) {
    // Expired time stops only a room of type 0; with another room type the rematch goes on.
    if (reply.get_fight_game_record().get_myrecord().get_game_info().get_expired() != 0 && join.roomType == 0) {
      askUser(aboveAll(), tr("arena_start_game_time_less_tips"),
              {{tr("common_cancel")}, {tr("game_trail_buy_buy_buy"), buy}});
      return;
    }
    // Not before the game's screen has gone: the arena below hears the lobby's answer only while it shows.
    emit(events::GAMESCENE_STANDARD_EXITSCENE, [join] { postToMainThread([join] { queueAgain(join); }); });
    // Runs straight after the exit was emitted, without waiting for the queue. The branch that
    // offers play time returns before it.
    if (done) done();
  };
  askServer(Director::getInstance().getRunningScene(), request, go);
}

std::vector<int> rematchRegions(int game) {
  const std::vector<int> chosen = idsIn(UserProfile::getSelectArenaServer());
  std::vector<int> ids;
  for (const int id : chosen)
    if (speedOfRegion(id) >= goodSpeed) ids.push_back(id);
  // A choice is binding even if nothing is left of it. With 3 and 8 chosen and only 8 fast enough
  // the result is {8}; with both too slow it is empty, and the regions that host the game aren't
  // tried.
  if (!chosen.empty()) return ids;
  for (const ptc::Region& region : Server::getInstance()->GetRegionArray())
    if (speedOf(region) >= goodSpeed && std::ranges::count(region.get_fight_game_list(), game))
      ids.push_back(region.get_id());
  return ids;
}
