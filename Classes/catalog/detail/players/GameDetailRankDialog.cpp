/*
 * Shows a ranking that it is given, without asking the server. The dialog passes its list to the
 * grid, which cuts or fills it and then draws the rows, each with a medal, the gender and the time
 * played. The order of the list decides the places.
 */
#include "catalog/detail/players/GameDetailRankDialog.h"

#include "catalog/detail/players/GamePlayerRow.h"
#include "core/text/NorvaLanguage.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/list/PagedGrid.h"

namespace {

class RankRow : public GamePlayerRow {
 public:
  static RankRow* create() { return make<RankRow>(); }
  RankRow() : GamePlayerRow({{508, 102}, 100, 150, 345}) {}

  bool init() override {
    if (!GamePlayerRow::init()) return false;
    medal_ = addPicture(this, "gamedetail_rank_1.png", {12, 32, anchor::bottomLeft});
    gender_ = addPicture(this, "boy_icon.png", {218, 30, anchor::left});
    return true;
  }

  void setData(const ptc::GameRankEntity& player, int index) {
    constexpr int female = 1, male = 2;
    const int gender = player.get_gender();
    showPlayer(player);
    showRules(index % 2 == 1);
    // The place picks the picture: index 0 loads gamedetail_rank_1.png, index 9
    // gamedetail_rank_10.png. A longer list than ten would need more pictures.
    medal_->loadTexture(sf("gamedetail_rank_%d.png", index + 1));
    // A value other than 1 or 2 hides the icon, and the note then moves left from 250 to 218, into
    // its place. Both are set on every call, so a row that is filled again keeps nothing of the
    // player before.
    gender_->setVisible(gender == female || gender == male);
    gender_->loadTexture(gender == female ? "game_female.png" : "boy_icon.png");
    note_->setPositionX(gender_->isVisible() ? 250 : 218);
    note_->setString(rankText(player));
  }

 private:
  ImageView *medal_ = nullptr, *gender_ = nullptr;
};

/// A click closes the dialog that it lies in.
class GameDetailRankGridView : public PagedGrid {
 public:
  explicit GameDetailRankGridView(Dialog* dialog)
      : PagedGrid({.view = {1017, 513}, .columns = 2, .cell = {508, 102}},
                  gridItems<RankRow>(ranks_, [dialog](RankRow* row, const ptc::GameRankEntity& player, int index) {
                    row->setData(player, index);
                    row->addClickEventListener([dialog, account = player.get_account_id()](Widget*) {
                      openRankedPlayer(account);
                      // The dialog closes even where openRankedPlayer ignores the account.
                      dialog->dismiss();
                    });
                  })) {}

  /// The first ten; three vacant places stand in for an empty list.
  void setData(std::vector<ptc::GameRankEntity> ranks) {
    ranks_ = std::move(ranks);
    if (ranks_.size() > 10) ranks_.resize(10);
    if (ranks_.empty()) {
      // No account id is set, so a vacant place keeps the entity's default one.
      ptc::GameRankEntity vacant;
      vacant.set_level(0);
      vacant.set_nickname(tr("no_rank_lab"));
      ranks_.assign(3, vacant);
    }
    reload();
  }

 private:
  std::vector<ptc::GameRankEntity> ranks_;
};

}  // namespace

bool GameDetailRankDialog::init() {
  if (!Dialog::init()) return false;
  auto* grid = add(addFrame(this, {1149, 786}, tr("gameinfo_rank_btn_title"), 683), make<GameDetailRankGridView>(this),
                   {574.5, 98, anchor::bottom});
  grid->setData(ranks_);
  // Must follow setData, which makes the rows. Even an empty ranking has three by then, so there
  // is a first one to focus.
  grid->focusItem(0);
  return true;
}
