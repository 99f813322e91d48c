/*
 * Builds one row of the table of regions and words the question about changing to it. The count of
 * users ahead follows the region's status, while the speed in the row is read once, in init().
 */
#include "launch/queue/DialogGameQueueServerItem.h"

#include "core/text/NorvaLanguage.h"
#include "launch/queue/QueueState.h"
#include "lobby/speed/RegionQueues.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/Build.h"

bool DialogGameQueueServerItem::init() {
  if (!TableRow::init()) return false;
  const int kbps = speedOf(region_);
  if (isCurrent_) addPicture(this, "speed_select_server.png", {40, middle});
  addText(this, region_.get_name(), 36, {70, middle, anchor::left})->setOneLine(330);
  addText(this, megabitsText(kbps), 36, {515, middle, anchor::right}, speedColor(kbps));
  addPicture(this, "speed_mbps.png", {525, middle, anchor::left});
  ahead_ = addText(this, "-", 36, {895, middle, anchor::right});
  onRegionQueue(this, region_.get_id(), [this](const auto* status) {
    ahead_->setString(status ? std::to_string(usersAhead(*status, ownMembership())) : "-");
  });
  return true;
}

// The count comes from the label's own text, so the question says "-" when the region has no
// status.
std::string DialogGameQueueServerItem::question() const {
  return sf(tr("game_queue_change_server_question"), region_.get_name(), megabitsText(speedOf(region_)),
            ahead_->getString());
}
