/*
 * Draws a card with a title and a value, and recolours both when a skin arrives. The value's
 * wording decides the rest: setContentString searches it for translated phrases to choose a tip
 * picture, and clicked searches it again to tell joining from watching. The flags set in
 * UserProfile on a click keep that tip from coming back.
 */
#include "social/profile/CountInfoItem.h"

#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "social/profile/SkinLook.h"
#include "ui/Build.h"
#include "ui/FitWidth.h"

bool CountInfoItem::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{301, 125});
  addCardGround(this, "skin_status_info_item.png");
  Text* title = addText(this, title_, 30, {14, 118, anchor::topLeft});
  title->setOpacity(200);
  value_ = addText(this, "", 33, {150.5, 44});
  // The copy keeps the argument apart from content_, which the call overwrites.
  setContentString(std::string(content_));
  ImageView* frame = addNineSlice(this, "selected_frame_no_content.png", {150.5, 62.5, anchor::center, {311, 135}},
                                  Rect{7, 7, 16, 16});
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  addClickEventListener([this](Widget*) { clicked(); });
  on(this, events::USER_PROFILE_UPDATE_SKIN, [this, title](const ptc::skin& skin) {
    title->setTextColor(skinColor(skin, skin.get_color().get_status_info_title()));
    value_->setTextColor(skinColor(skin, skin.get_color().get_status_info_content()));
  });
  return true;
}

void CountInfoItem::setContentString(const std::string& text) {
  content_ = text;
  value_->setString(text);
  fitWidth(value_, 285);
  removeChild(std::exchange(tip_, nullptr));
  const Place above{195, 129, anchor::bottom};
  if (says(tr("friend_gaming")) && !UserProfile::getUserProfileGaming())
    tip_ = addPicture(this, "image/userprofile_game_status_tip1.png", above);
  else if (says(tr("friend_mulitgaming")) && !UserProfile::getUserProfileFighting())
    tip_ = addPicture(this, "image/userprofile_game_status_tip2.png", above);
}

void CountInfoItem::clicked() {
  // Formatting with an empty name leaves the label's fixed words to search for. The room is tested
  // first, so a value with both phrases counts as a room.
  const bool inRoom = says(sf(tr("friend_mulitgame_lab"), ""));
  if (!inRoom && !says(sf(tr("friend_gameing_lab"), ""))) return;
  inRoom ? UserProfile::setUserProfileFighting(true) : UserProfile::setUserProfileGaming(true);
  removeChild(std::exchange(tip_, nullptr));
  emit(events::USER_PROFILE_CLICK_COUNT_INFO_ITEM, inRoom ? StateClick::join : StateClick::watch);
}
