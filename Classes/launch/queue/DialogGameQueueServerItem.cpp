#include "launch/queue/DialogGameQueueServerItem.h"

#include "core/text/NorvaLanguage.h"
#include "core/user/StreamParameters.h"
#include "launch/queue/QueueState.h"
#include "lobby/speed/RegionQueues.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/Build.h"

bool DialogGameQueueServerItem::init() {
  if (!Tile::init()) return false;
  static constexpr Color levelColors[] = {
      {39, 188, 58, 255}, {38, 138, 200, 255}, {232, 170, 23, 255}, {222, 93, 9, 255}};
  const int kbps = speedOf(region_);
  setContentSize(985, 78);
  addPicture(this, "gamedetail_rank_line.png", {492.5, 1, anchor::center, {950, 2}});
  ImageView* mark = addNineSlice(this, "game_queue_item_press.png", {492.5, 39, anchor::center, {985, 78}});
  setLook([mark](bool pressed) { mark->setVisible(pressed); });
  if (isCurrent_) addPicture(this, "speed_select_server.png", {40, 39});
  addText(this, region_.get_name(), 36, {70, 39, anchor::left})->setMaxLineWidth(415);
  addText(this, megabitsText(kbps), 36, {515, 39, anchor::right}, levelColors[NetQualityLevel(kbps) - 1]);
  addPicture(this, "speed_mbps.png", {525, 39, anchor::left});
  ahead_ = addText(this, "-", 36, {895, 39, anchor::right});
  onRegionQueue(this, region_.get_id(), [this](const auto* status) {
    ahead_->setString(status ? std::to_string(usersAhead(*status, ownMembership())) : "-");
  });
  return true;
}

std::string DialogGameQueueServerItem::question() const {
  return sf(tr("game_queue_change_server_question"), region_.get_name(), megabitsText(speedOf(region_)),
            ahead_->getString());
}
