#include "catalog/detail/players/GameDetailLastPlayDialog.h"

#include "catalog/Refusal.h"
#include "catalog/detail/players/GamePlayerRow.h"
#include "core/Global.h"
#include "core/entries/Lobby.h"
#include "core/entries/Social.h"
#include "core/events/Social.h"
#include "core/screen/ChatIntake.h"
#include "protocol/WebProtocol2.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/list/PagedGrid.h"
#include "ui/player/OnlineStatus.h"

namespace {

class GameDetailLastPlayItem : public GamePlayerRow {
 public:
  static constexpr Size size{507, 102};

  static GameDetailLastPlayItem* create() { return make<GameDetailLastPlayItem>(); }
  GameDetailLastPlayItem() : GamePlayerRow({size, 64, 115, 380}) {}

  void setData(const ptc::GameRankEntity& player, int index) {
    showPlayer(player);
    showRules(index % 2 == 1);
    note_->setString(onlineStatusText(player.get_account_id()));
  }
};

}  // namespace

bool GameDetailLastPlayDialog::init() {
  if (!Dialog::init()) return false;
  const auto fill = [this](GameDetailLastPlayItem* row, const ptc::GameRankEntity& player, int index) {
    row->setData(player, index);
    row->addClickEventListener([this, account = player.get_account_id()](Widget*) {
      screens::openProfile(account);
      dismiss();
    });
  };
  grid_ = PagedGrid::create({.view = {1017, 513}, .columns = 2, .cell = GameDetailLastPlayItem::size},
                            gridItems<GameDetailLastPlayItem>(players_, fill));
  add(addFrame(this, {1149, 786}, tr("gameinfo_lastplay_lab"), 683), grid_, {574.5, 98, anchor::bottom});
  on(grid_, events::update_friend_online_status, [this] { grid_->reload(); });
  return true;
}

void GameDetailLastPlayDialog::onEnter() {
  Dialog::onEnter();
  GetLastPlayHttp();
}

void GameDetailLastPlayDialog::GetLastPlayHttp() {
  ptc::getGameLastPlayUserList request;
  request.set_gameid(std::to_string(game_));
  request.set_ver(Global::getVersionCode());
  askServer(
      this, {Global::WEB_M_GET_GAME_LIST, "get_recent_play"}, request,
      [this](const ptc::getGameLastPlayUserList::response& reply) { setData(reply.get_user_info()); }, FAILURE_SILENT,
      toastRefusal);
}

void GameDetailLastPlayDialog::setData(const std::vector<ptc::GameRankEntity>& players) {
  players_ = players;
  std::vector<int> accounts;
  std::string joined;
  for (const ptc::GameRankEntity& player : players_) {
    accounts.push_back(player.get_account_id());
    joined += (joined.empty() ? "" : ",") + std::to_string(player.get_account_id());
  }
  screens::queryAccountStatus(accounts);
  getUserOnlineStatus(joined);
  grid_->reload();
  grid_->focusItem(0);
}
