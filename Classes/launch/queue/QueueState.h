#pragma once

// What the panels of the queue's screen share, and the rules by which they read it.

#include "lobby/Server.h"
#include "streaming/LobbyRecords.h"
#include "ui/player/Membership.h"

/// As the lobby last told the queue's screen.
inline DiriziDara::NlsRunningGames gGameQueueRunningGames;

/// Where the user waits now, or -1; the first of several.
int awaitedRegion();
/// Where the user waits: in a game's own regions, or else in the usual ones.
std::vector<int> queuedRegions(const DiriziDara::NlsUserQueueInfo& info);
/// False, and the user is told, when the request can't be sent. Also told when no answer comes.
bool leaveQueues(const std::vector<int>& regions);
/// Opens another screen in place of the queue's, and tells the statistics.
void leaveQueueScreenFor(const std::string& analyticsEvent, void (*open)());

// The queue is null for a user who isn't in one.
std::string queuePositionText(const DiriziDara::NlsUserQueueInfo::QueueInfo* queue, Membership membership);
std::string queueStatusText(const DiriziDara::NlsUserQueueInfo::QueueInfo* queue, Membership membership);
/// How many would be before the user in that region.
int usersAhead(const DiriziDara::NlsRegionStatus& region, Membership membership);

/// Those that have the game and are fast enough to change to, the fastest first.
Server::Regions regionsToChangeTo(Server::Regions regions, int game);
