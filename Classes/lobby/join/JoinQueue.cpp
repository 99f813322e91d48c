/*
 * Takes a join from the user's press to the point where JoinRun sends it. The first JoinQueue
 * settles the region, waiting for the list if need be, and the second turns away what can't start
 * and checks the speed. A join without a region leads to a speed test, whose result enters
 * JoinQueue again from the top. A return of 0 means only that the join is under way, since the
 * list, the speed check and the lobby answer later.
 */
#include "lobby/join/JoinQueue.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/entries/Settings.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/StreamParameters.h"
#include "core/user/UserProfile.h"
#include "lobby/join/JoinRun.h"
#include "lobby/join/OwnRegion.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedAllTestDialog.h"
#include "lobby/speed/SpeedIntelligentDialog.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"

using namespace DiriziDara;
using Game = ptc::get_gameinfo::response::game;

static void testUsualRegions(const NLS::Join& join) {
  // The region is stored as the user's choice before the join, so it also holds for later games.
  const auto joinThere = [join](const ptc::Region& region) {
    UserProfile::setSelectServer(region.get_id(), true);
    NLS::getInstance()->JoinQueue(region.get_id(), join);
  };
  const Server::Regions regions = Server::getInstance()->GetRegionArray();
  if (!allowsFastTest(regions)) return offerTestOfAllRegions(regions, SPEED_FOR_START, joinThere);
  SpeedIntelligentDialog* test = SpeedIntelligentDialog::create(nullptr, SPEED_FOR_START);
  test->setOnCompleteFunc(joinThere);
  test->show();
}

void testSpeedAndJoin(const NLS::Join& join) {
  screens::getGameInfo(join.gameId, nullptr, [join](const ptc::get_gameinfo::response& reply) {
    const Game& game = reply.get_game();
    // A game without regions of its own is tested in the usual ones; otherwise its own list is
    // measured.
    if (game.get_region_list().empty()) return testUsualRegions(join);
    chooseOwnRegion(nullptr, game, [join, game] { joinWhereItRuns(nullptr, game, join); });
  });
}

static bool isFastEnough(const NLS::Join& join, const Game& game) {
  if (!game.get_region_list().empty()) return true;  // the game's page has just tested those
  // Premium asks for three things at once: switched on for this game, a mode no higher than
  // single, and a level that the service grants. Otherwise 30 frames are reckoned with.
  const bool isPremium =
      UserProfile::GetFluxerIsOpen(join.gameId) && join.gameMode <= kModeSingle && game.get_in_fluxer_level() > 0;
  const int fps = isPremium ? UserProfile::GetFluxerFps(join.gameId) : 30;
  const float needed = static_cast<float>(game.get_min_speed_test_kbps()) *
                       GetDisplaySizeBitrateRate(UserProfile::getDisplaySize(), fps);
  const auto region = Server::getInstance()->GetRegionByID(join.regionIds.front());
  // Only 70 percent of the measured speed counts. With 8000 needed, 12000 gives 8400 and passes,
  // while 11000 gives 7700 and fails. A region that is no longer known fails as well.
  return region && static_cast<float>(speedOf(*region)) * 0.7f >= needed;
}

static void tellOfLowSpeed() {
  const Choice otherRegion{tr("nls_low_speed_goto_change_region"), [] { screens::openRegions(); }, true};
  const Choice smallerPicture{tr("nls_low_speed_goto_change_displaysize"), [] { screens::openAdvancedSettings(); }};
  // At 480P the advice to choose a smaller picture is left out.
  if (UserProfile::getDisplaySize() == UserProfile::DISPLAY_480P)
    askUser(aboveAll(), tr("nls_low_speed_tips1"), {otherRegion});
  else
    askUser(aboveAll(), tr("nls_low_speed_tips2"), {smallerPicture, otherRegion});
}

void checkSpeed(const NLS::Join& join, std::function<void()> goOn) {
  ptc::get_gameinfo request;
  request.set_gameid(std::to_string(join.gameId));
  const auto judge = [join, goOn = std::move(goOn)](int, const std::string&, const ptc::get_gameinfo::response* reply) {
    if (reply && reply->get_ret() == 0)
      UserProfile::SetFluxerLevel(join.gameId, reply->get_game().get_in_fluxer_level());
    // Without a reply the join goes on unchecked.
    !reply || isFastEnough(join, reply->get_game()) ? goOn() : tellOfLowSpeed();  // the user's place may hang on it
  };
  PerformHttpRequestInDialogWaiting({Global::WEB_M_GET_GAME_LIST, "game_info_with_point"}, request, judge,
                                    FAILURE_TOAST);
}

int NLS::JoinQueue(int region, Join join) {
  // A direct server needs neither a region nor the lobby, so this comes before both.
  if (UserProfile::getDirectGSEnable()) {
    screens::startOnDirectServer(join.gameId);
    return 0;
  }
  // The join is a copy, so the caller's premium level stays as it is.
  if (join.gameMode > kModeSingle) join.premiumLevel = 0;
  const auto joinIn = [this, join](int chosen) {
    NLS::Join there = join;
    // A negative region becomes an empty list, which the other JoinQueue answers with the offer of
    // a test.
    there.regionIds = chosen < 0 ? std::vector<int>() : std::vector{chosen};
    return JoinQueue(there);
  };
  Server* regions = Server::getInstance();
  if (!regions->GetRegionArray().empty()) return joinIn(region);
  // The lobby is checked before the wait for the regions, so the user doesn't wait for a join that
  // can't be sent.
  if (!sentToLobby(WhetherRunning() ? 0 : -1)) return -1;
  // They haven't come with the login; one of them may be chosen already.
  regions->update([region, joinIn] { joinIn(region < 0 ? UserProfile::getSelectServer() : region); });
  return 0;
}

int NLS::JoinQueue(const Join& join) {
  if (refusesTeam(join.text3)) return -1;
  // Callers may also write "no region" as a single -1.
  if (join.regionIds.empty() || join.regionIds == std::vector{-1}) {
    askUser(aboveAll(), tr("nls_speed_test_first"),
            {{tr("common_cancel")}, {tr("nls_goto_speed_test"), [join] { testSpeedAndJoin(join); }, true}});
    NorvaAnalytics(76);
    return -1;
  }
  if (!sentToLobby(WhetherRunning() ? 0 : -1)) return -1;
  // The mark is made now, before the speed check, so that JoinRun can tell whether the user has
  // moved on since the press.
  const auto start = [join, askedOn = ScreenMark()] { JoinRun::start(join, {}, askedOn); };
  // Battles skip the speed check.
  join.gameMode == kModeBattle ? start() : checkSpeed(join, start);
  return 0;
}
