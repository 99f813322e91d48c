/*
 * Builds the queue screen's middle panel and keeps its two lines about the queue current. Queue
 * info reaches showPlace() in two ways, as a notification while the panel is on stage and as the
 * last known info in onEnter(); both labels are then worded from the same first queue and the
 * user's membership. The game's name comes separately, by one web request sent from init().
 */
#include "launch/queue/GameQueueInfo.h"

#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Launch.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "launch/queue/GameQueueServerDialog.h"
#include "launch/queue/QueueState.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "protocol/Send.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

using Queue = DiriziDara::NlsUserQueueInfo::QueueInfo;

// What both lines have in common; only their wording differs below.
struct QueueLine : Text {
  bool init() override {
    if (!Text::init()) return false;
    setFontSize(26);
    setTextHorizontalAlignment(HorizontalAlignment::center);
    return true;
  }
};

/// The user's place.
class QueueInfoTipsLabel : public QueueLine {
 public:
  void setQueuePosition(const Queue* queue) { setString(queuePositionText(queue, ownMembership())); }
};

/// What the memberships do to that place.
class QueueInfoStatusLabel : public QueueLine {
 public:
  void setQueueStatus(const Queue* queue) { setString(queueStatusText(queue, ownMembership())); }
};

bool GameQueueInfo::init() {
  if (!Layout::init()) return false;
  setContentSize(900, 815);
  addGameName();
  addText(this, tr("game_queue_info_tips1"), 26, {450, 705}, colors::grey);
  position_ = add(this, make<QueueInfoTipsLabel>(), {450, 635});
  status_ = add(this, make<QueueInfoStatusLabel>(), {450, 585});
  on<I_NlsNotify::kQueueInfo>(this, [this](const DiriziDara::NlsUserQueueInfo& info) { showPlace(info); });
  addPicture(this, "image/gamequeue_vip_logo.png", {285, 430});
  addPicture(this, "image/gamequeue_svip_logo.png", {615, 430});
  // Decided once, when the panel is built: who is svip already, or has no membership screens, gets
  // no offer.
  if (ownMembership() != Membership::svip && hasMembershipScreens()) {
    constexpr Color orange{255, 143, 11, 255};
    addText(this, tr("game_queue_info_tips3"), 30, {450, 280}, orange);
    addButton(this, {"button_normal.png", "button_select.png", "", 36, orange}, tr("game_queue_buy_svip"),
              {450, 200, anchor::center, {350, 128}},
              [] { leaveQueueScreenFor("BuyVipWithQueueScene", [] { screens::openBuyVip(); }); });
  }

  FocusManager::ChangeFocus(
      addButton(this, plainButton, tr("game_queue_change_server"), {230, 95}, GameQueueServerDialog::offer));
  addText(this, tr("game_queue_change_server_tips"), 26, {230, 22}, colors::grey);
  addButton(this, plainButton, tr("game_queue_room_list"), {670, 95},
            [] { leaveQueueScreenFor("ToRoomSceneWithGameDetail", [] { screens::openRooms(); }); });
  addText(this, tr("game_queue_room_list_tips"), 26, {670, 22}, colors::grey);
  return true;
}

void GameQueueInfo::onEnter() {
  Layout::onEnter();
  showPlace(NLS::getInstance()->GetLastUserQueueInfo());  // it may have changed out of sight
}

void GameQueueInfo::showPlace(const DiriziDara::NlsUserQueueInfo& info) {
  // firstQueue() may give null, and the labels pass that on to the functions that word the text.
  position_->setQueuePosition(firstQueue(info));
  status_->setQueueStatus(firstQueue(info));
}

void GameQueueInfo::addGameName() {
  // Added empty before the request, so the line stays blank if there is no game id or no reply.
  // Centred at 450, its limit of 860 reaches from 20 to 880 in a panel 900 wide.
  Text* name = addText(this, "", 36, {450, 770}, colors::green)->setOneLine(860);
  const int game = gGameQueueRunningGames.queueInfo.gameInfo.gameId;
  if (game <= 0) return;
  ptc::get_gameinfo request;
  request.set_gameid(std::to_string(game));
  // Tied to the panel's lifetime, as the callback holds a bare pointer to a label that goes with
  // the panel.
  ptc::send(lifetime(), {Global::WEB_M_GET_GAME_LIST, Global::WEB_A_GET_GAMEINFO}, request,
            [name](int, const std::string&, const ptc::get_gameinfo::response* reply) {
              if (reply) name->setString(reply->get_game().get_game_name());
            });
}
