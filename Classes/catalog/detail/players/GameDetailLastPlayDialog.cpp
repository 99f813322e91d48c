/*
 * Shows a game's recent players in two columns inside a framed dialog. The grid asks the server
 * shortly after it comes on stage, keeps the reply in players_, asks for the online states of
 * those accounts and draws the rows. When a status event comes later, the rows are drawn again
 * from the same list. A click opens the player's profile and closes the dialog.
 */
#include "catalog/detail/players/GameDetailLastPlayDialog.h"

#include "catalog/detail/players/GamePlayerRow.h"
#include "core/Global.h"
#include "core/entries/Lobby.h"
#include "core/entries/Social.h"
#include "core/events/Social.h"
#include "core/screen/ChatIntake.h"
#include "core/text/IdLists.h"
#include "protocol/WebProtocol2.h"
#include "ui/ServerRequest.h"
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
    // Odd indices stand in the right column: 0 and 1 share the first line, 2 and 3 the second.
    showRules(index % 2 == 1);
    note_->setString(onlineStatusText(player.get_account_id()));
  }
};

/// Loads itself whenever it comes on stage. A click closes the dialog that it lies in.
class GameDetailLastPlayGridView : public PagedGrid {
 public:
  GameDetailLastPlayGridView(Dialog* dialog, int game);
  bool init() override;
  void onEnter() override;

 private:
  void GetLastPlayHttp();
  void setData(const std::vector<ptc::GameRankEntity>& players);

  const int game_;
  std::vector<ptc::GameRankEntity> players_;
};

GameDetailLastPlayGridView::GameDetailLastPlayGridView(Dialog* dialog, int game)
    : PagedGrid({.view = {1017, 513}, .columns = 2, .cell = GameDetailLastPlayItem::size},
                gridItems<GameDetailLastPlayItem>(
                    players_,
                    [dialog](GameDetailLastPlayItem* row, const ptc::GameRankEntity& player, int index) {
                      row->setData(player, index);
                      // The id is copied into the handler, which runs long after this call and
                      // must not depend on the `player` reference. Dismissing comes last, so
                      // nothing captured is needed once the dialog goes.
                      row->addClickEventListener([dialog, account = player.get_account_id()](Widget*) {
                        screens::openProfile(account);
                        dialog->dismiss();
                      });
                    })),
      game_(game) {}

bool GameDetailLastPlayGridView::init() {
  if (!PagedGrid::init()) return false;
  setEmptyText(tr("list_empty_tips"));
  // A reload is enough, with no new request: each row's setData reads the status text afresh.
  on(this, events::update_friend_online_status, [this] { reload(); });
  return true;
}

void GameDetailLastPlayGridView::onEnter() {
  PagedGrid::onEnter();
  // Not at once: the spinner belongs above the dialog, which is still entering.
  scheduleOnce("load", 0, [this](float) { GetLastPlayHttp(); });
}

void GameDetailLastPlayGridView::GetLastPlayHttp() {
  ptc::getGameLastPlayUserList request;
  request.set_gameid(std::to_string(game_));
  request.set_ver(Global::getVersionCode());
  askServer(
      this, request, [this](const ptc::getGameLastPlayUserList::response& reply) { setData(reply.get_user_info()); },
      FAILURE_ON_PAGE);
}

void GameDetailLastPlayGridView::setData(const std::vector<ptc::GameRankEntity>& players) {
  // The grid's items read players_ itself, so it must be filled before reload().
  players_ = players;
  std::vector<int> accounts;
  for (const ptc::GameRankEntity& player : players_) accounts.push_back(player.get_account_id());
  screens::queryAccountStatus(accounts);
  getUserOnlineStatus(listOf(accounts));
  reload();
  // Only after the reload do the rows for the new players exist to take the focus.
  focusItem(0);
}

}  // namespace

bool GameDetailLastPlayDialog::init() {
  if (!Dialog::init()) return false;
  // The grid gets the dialog itself, so that its rows can dismiss it.
  add(addFrame(this, {1149, 786}, tr("gameinfo_lastplay_lab"), 683), make<GameDetailLastPlayGridView>(this, game_),
      {574.5, 98, anchor::bottom});
  return true;
}
