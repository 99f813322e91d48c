#include "catalog/home/HomepageLastGameTabItem.h"

#include "Android/Toast.h"
#include "catalog/games/Games.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/Send.h"
#include "ui/Build.h"

void HomepageLastGameTabItem::onInit() {
  const Size size = getContentSize();
  standIn_ = addPicture(this, "homepage_lastgame_default.png", {0, 0, anchor::bottomLeft, size});
  titleBar_ = addNineSlice(this, "game_menu_background.png", {0, 0, anchor::bottomLeft, {size.width, 60}});
  addText(titleBar_, tr("homepage_last_game"), 36, {size.width / 2, 30, anchor::center});
  showPlaceholder(false);
  showLast({});
  addClickEventListener([this](Widget*) {
    ReportClick();
    game_ ? openGame(*game_, "") : PopToast(tr("homepage_has_no_games"));
  });
}

void HomepageLastGameTabItem::onEnter() {
  HomepageTabItem::onEnter();
  const auto show = [this](int, const std::string&, const ptc::get_played_list::response* reply) {
    if (reply && reply->get_ret() == 0) showLast(reply->get_games());
  };
  ptc::send(lifetime(), ptc::get_played_list(), show, "played");
}

void HomepageLastGameTabItem::showLast(const std::vector<Game>& played) {
  game_ = played.empty() ? std::nullopt : std::optional(played.front());
  standIn_->setVisible(!game_);
  titleBar_->setVisible(game_.has_value());
  if (game_) showRemotePicture(pictureOfPlayed(*game_));
}
