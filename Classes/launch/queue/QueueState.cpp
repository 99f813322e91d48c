/*
 * Reads the lobby's records for the queue's panels: where the user waits, what place and crowd to
 * show, and which regions are worth a change. The counting depends on membership, as SVIP members
 * go before VIP members and those before the rest. Apart from awaitedRegion(), which looks at the
 * shared gGameQueueRunningGames, the reading functions work on what they are given.
 */
#include "launch/queue/QueueState.h"

#include "Android/Apps.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/AwaitLobby.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "lobby/speed/RegionSpeed.h"

using namespace DiriziDara;

int awaitedRegion() {
  const std::vector<int>& regions = gGameQueueRunningGames.queueInfo.gameInfo.regionIds;
  return regions.empty() ? -1 : regions.front();
}

std::vector<int> queuedRegions(const NlsUserQueueInfo& info) {
  return regionsOf(info.otherQueues.empty() ? info.queues : info.otherQueues);
}

// True means that the request went out, not that the queue has been left. The watch for a missing
// answer starts only after a successful send.
bool leaveQueues(const std::vector<int>& regions) {
  if (!sentToLobby(NLS::getInstance()->LeaveQueue(regions))) return false;
  tellOfSilence<I_NlsNotify::kLeaveQueueResult>();
  return true;
}

void leaveQueueScreenFor(const std::string& analyticsEvent, void (*open)()) {
  AnalyticsEvent(analyticsEvent);
  open();
  emit(events::GAMEQUEUESCENE_EXIT);
}

std::string queuePositionText(const NlsUserQueueInfo::QueueInfo* queue, Membership membership) {
  if (!queue) return tr("game_queue_not_in_queue_success");
  // Turns a position counted from 0 into a place among equals, never below 1. With position 9,
  // vipAhead 2 and svipAhead 3, an SVIP member reads 10, a VIP member 10 - 2 = 8, and anyone else
  // 10 - 5 = 5.
  const auto placeAfter = [queue](int members) { return std::max(queue->position + 1 - members, 1); };
  const int vip = queue->vipAhead, svip = queue->svipAhead;
  if (membership == Membership::svip) return sf(tr("game_queue_position_svip"), placeAfter(0));
  if (membership == Membership::vip) return sf(tr("game_queue_position_vip"), placeAfter(vip), vip);
  return sf(tr("game_queue_position"), placeAfter(vip + svip), svip);
}

std::string queueStatusText(const NlsUserQueueInfo::QueueInfo* queue, Membership membership) {
  if (!queue) return "";
  // With a queueLength of 20, 2 VIP and 3 SVIP members, others is 15. An SVIP member is then told
  // 15 and 3, a VIP member 15 and 2, and anyone else 5 and 3.
  const int vip = queue->vipAhead, svip = queue->svipAhead, others = queue->queueLength - vip - svip;
  if (membership == Membership::svip) {
    if (svip > 0)
      return others > 0 ? sf(tr("game_queue_status_svip_3"), others, svip) : sf(tr("game_queue_status_svip_2"), svip);
    return others > 0 ? sf(tr("game_queue_status_svip_1"), others) : "";
  }
  if (membership == Membership::vip) {  // two of its texts are the other membership's, crosswise: that is meant
    if (vip > 0)
      return others > 0 ? sf(tr("game_queue_status_vip_3"), others, vip) : sf(tr("game_queue_status_svip_1"), vip);
    return others > 0 ? sf(tr("game_queue_status_svip_2"), others) : "";
  }
  return vip + svip > 0 ? sf(tr("game_queue_status_1"), vip + svip, svip) : tr("game_queue_status_2");
}

// Counts those of the same or a higher rank. With 2 SVIP and 3 VIP members in a queue of 12, the
// results are 2, 5 and 12.
int usersAhead(const NlsRegionStatus& region, Membership membership) {
  if (membership == Membership::svip) return region.svipQueued;
  return membership == Membership::vip ? region.svipQueued + region.vipQueued : region.queueLength;
}

// Works on its own copy, so the caller's list keeps its order. A region with game id -1 takes any
// game: for game 7, those with -1 and 7 stay and one with 9 goes.
Server::Regions regionsToChangeTo(Server::Regions regions, int game) {
  std::erase_if(regions, [game](const ptc::Region& region) {
    return speedOf(region) < goodSpeed || (region.get_game_id() != -1 && region.get_game_id() != game);
  });
  // Stable, so regions of equal speed keep the order in which they came.
  std::ranges::stable_sort(regions, std::greater(), speedOf);
  return regions;
}
