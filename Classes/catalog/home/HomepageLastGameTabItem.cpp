/*
 * Shows the picture of the game played last and opens that game on a click. Each onEnter asks for
 * the list again, and showLast turns the reply into what the tile shows.
 */
#include "catalog/home/HomepageLastGameTabItem.h"

#include "Android/Toast.h"
#include "catalog/games/Games.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"

void HomepageLastGameTabItem::onInit() {
  const Size size = getContentSize();
  standIn_ = addPicture(this, "homepage_lastgame_default.png", {0, 0, anchor::bottomLeft, size});
  titleBar_ = addNineSlice(this, "game_menu_background.png", {0, 0, anchor::bottomLeft, {size.width, 60}});
  title_ = addText(titleBar_, "", 36, {size.width / 2, 30, anchor::center})->setOneLine(size.width);
  titleBar_->setVisible(false);
  showPlaceholder(false);
  addClickEventListener([this](Widget*) {
    ReportClick();
    open();
  });
}

void HomepageLastGameTabItem::open() {
  // Known but without a game means that nothing was played yet. While unknown, the list is asked
  // for first; showLast sets isKnown_, so the second call to open ends here.
  if (isKnown_) return game_ ? openGame(*game_, "") : PopToast(tr("homepage_has_no_games"));
  askServer(this, ptc::get_played_list(), [this](const ptc::get_played_list::response& reply) {
    showLast(reply.get_games());
    open();
  });
}

void HomepageLastGameTabItem::onEnter() {
  HomepageTabItem::onEnter();
  const auto show = [this](int, const std::string&, const ptc::get_played_list::response* reply) {
    if (reply && reply->get_ret() == 0) return showLast(reply->get_games());
    // A failed refresh leaves an earlier result on show; the failure text appears only if there is
    // none.
    if (isKnown_) return;
    title_->setString(tr("homepage_last_game_failed"));
    titleBar_->setVisible(true);
  };
  ptc::send(lifetime(), ptc::get_played_list(), show, "played");
}

void HomepageLastGameTabItem::showLast(const std::vector<Game>& played) {
  isKnown_ = true;
  game_ = played.empty() ? std::nullopt : std::optional(played.front());
  standIn_->setVisible(!game_);
  title_->setString(tr("homepage_last_game"));
  titleBar_->setVisible(game_.has_value());
  if (game_) showRemotePicture(pictureOfPlayed(*game_));
}
