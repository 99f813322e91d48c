/*
 * Lists the rooms of one region and game and keeps the list up to date. RoomScene only wraps
 * RoomLayer; there LobbyRefresh sends requests through ask, and the answers arrive separately as
 * kRoomList notices, which show() sorts and puts into the list.
 */
#include "launch/rooms/RoomScene.h"

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/NLS.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"

using namespace DiriziDara;

bool RoomScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addChild(make<RoomLayer>(region_, game_));
  NorvaAnalytics(22);
  return true;
}

bool RoomLayer::init() {
  if (!Layer::init()) return false;
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_Y, BUTTON_RIGHT_SHOULDER});
  addScreenTitle(this, tr("room_name"), 41);
  list_ = add(this, make<CellRows<RoomListItem>>(), {90, 120, anchor::bottomLeft, {1740, 810}});
  list_->setItemsMargin(25);
  nothing_ = addNothingListed(this, tr("room_no_games"), 960);
  LoadState* state = add(this, LoadState::create(""), {960, 540});
  state->setHasContent([this] { return list_->getItemCount() > 0; });
  state->setOnFailure([this] { nothing_->setVisible(false); });
  const auto ask = [this] { return NLS::getInstance()->RequestRoomList(region_, game_, false) == 0; };
  addChild(refresh_ = make<LobbyRefresh>(10.f, ask, *state));
  on<I_NlsNotify::kRoomList>(lifetime(), [this](const NlsRoomList& answer) {
    // An answer that refresh_ counts as late is dropped, so it can't replace what is shown.
    if (!refresh_->isLate()) show(answer);
  });
  return true;
}

void RoomLayer::onEnter() {
  Layer::onEnter();
  // Only the first entry forces a request; entering again doesn't.
  if (!std::exchange(entered_, true)) refresh_->force();
}

void RoomLayer::show(const NlsRoomList& answer) {
  if (!refresh_->countAnswer(answer.code, answer.message)) return;
  // The answer is const and sorting works in place, hence the copy.
  std::vector<LobbyRoom> rooms = answer.rooms;
  LOG(INFO) << "RoomList Update With " << rooms.size() << " Games.";
  sortRooms(rooms);
  nothing_->setVisible(rooms.empty());
  list_->show(rooms);
  // The order of the two tests matters: an empty answer leaves focusFirst_ set, so the first
  // answer with rooms gets the focus and later ones don't move it.
  if (!rooms.empty() && std::exchange(focusFirst_, false)) list_->focusFirstCell();
}
