/*
 * Turns a user record into the sections of a profile page: basic facts, achievements, recent games
 * and videos. Each section is built without a parent and returned for the caller to place. The
 * click handlers keep copies of the ids and lists they need, because the record is passed by
 * reference and may be gone by the time of a click. Games and videos have a fixed number of
 * places, and placeholders fill those left over.
 */
#include "social/profile/ProfileSections.h"

#include "core/entries/Catalog.h"
#include "core/entries/Tasks.h"
#include "core/entries/Video.h"
#include "core/text/Dates.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "social/Players.h"
#include "social/profile/PicAndName.h"
#include "social/profile/SkinLook.h"
#include "ui/Build.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/picture/AnyImageView.h"

namespace {

/// An achievement's round picture in its frame.
class AchievementItem : public Layout {
 public:
  bool init() override {
    if (!Layout::init()) return false;
    setContentSize(Size{200, 200});
    addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, {200, 200}});
    picture_ = addRoundPicture(this, 177, {100, 100});
    // Added after the picture and slightly larger, 180 against 177, so that it covers the round
    // edge.
    frame_ = add(this, AnyImageView::create(false), {100, 100, anchor::center, {180, 180}});
    return true;
  }
  void setURL(const std::string& picture, const std::string& frame) {
    picture_->reuse("user_default_avatar.png", picture);
    frame_->setImageURL(frame);
  }

 private:
  AnyImageView *picture_ = nullptr, *frame_ = nullptr;
};

}  // namespace

Layout* basicInfo(const ptc::userinfo& player) {
  Layout* info = Layout::create();
  showHead(add(info, Avatar::create(180, 206), {340, 612, anchor::center}), player);
  showName(add(info, NameRow::create(30, 620), {340, 446, anchor::bottom}), player);
  const std::string sign = getConstellationName(player.get_birthday());
  // The level and the sign on either side of the gender's icon.
  const std::array texts = {
      addText(info, sf("LV:%d", countOf(player.get_level())), 30, {300, 379, anchor::bottomRight}),
      addText(info, sign.empty() ? tr("userprofile_no_xingzuo") : sign, 30, {380, 379, anchor::bottomLeft}),
      addText(info, contactLineOf(player), 30, {340, 310, anchor::bottom})->setOneLine(640),
      addText(info, mottoOf(player), 30, {340, 282, anchor::top, {560, 130}}, Color::white, HorizontalAlignment::center,
              VerticalAlignment::top)};
  // Values other than 1 and 2 leave the space between the level and the sign empty.
  if (const int gender = player.get_gender(); gender == 1 || gender == 2)
    addPicture(info, gender == 2 ? "image/boy_icon.png" : "image/girl_icon.png", {340, 382, anchor::bottom});
  // The array of pointers is captured by value, as the local one no longer exists when a skin
  // arrives.
  on(info, events::USER_PROFILE_UPDATE_SKIN, [texts](const ptc::skin& skin) {
    for (Text* text : texts) text->setTextColor(skinColor(skin, skin.get_color().get_base_info()));
  });
  return info;
}

Layout* achievementInfo(const ptc::userinfo& player) {
  constexpr int most = 6;
  const int count = static_cast<int>(player.get_achievement_info().size());
  // A single achievement needs one column of 200; otherwise there are two with a gap of 20, hence
  // 420.
  Layout* section = dressSection(Layout::create(), "achievementInfoLayout", count == 1 ? 200 : 420,
                                 tr("userprofile_achievement_info"), "skin_achievement_info_title.png");
  for (int i = 0; i < std::min(count, most); ++i) {
    const auto& achievement = player.get_achievement_info()[i];
    // Two to a row, from the top left: item 0 goes to (0, 532), item 1 to (220, 532), item 2 to
    // (0, 312) and item 5 to (220, 92).
    add(section, make<AchievementItem>(), {i % 2 * 220.f, 532.f - i / 2 * 220, anchor::bottomLeft})
        ->setURL(achievement.get_back_image(), achievement.get_fore_image());
  }
  // Appears when some are left out: six achievements fit without it, while seven show six and the
  // button.
  if (count > most)
    addButton<TitleColorButton>(section, plainButton, tr("userprofile_check_all_achievement"), {210, 32},
                                [account = player.get_id()] { screens::openAchievements(account); });
  return section;
}

Layout* recentPlay(const ptc::userinfo& player) {
  const auto& games = player.get_history_games();
  Layout* section = dressSection(Layout::create(), "recentPlayLayout", 850, tr("userprofile_recent_game_info"),
                                 "skin_recent_play_title.png");
  // The first game gets the large place on top, the next two the usual size side by side below it.
  const Place places[] = {{0, 253, anchor::bottomLeft, {850, 479}},
                          {0, 0, anchor::bottomLeft, PicAndName::usualSize},
                          {446, 0, anchor::bottomLeft, PicAndName::usualSize}};
  for (size_t i = 0; i < std::size(places); ++i) {
    // Tested before games[i] is read: with one game, the two lower places get placeholders.
    if (i >= games.size()) {
      add(section, PicAndName::createPlaceholder(PicAndName::Missing::game, places[i].size), places[i]);
      continue;
    }
    const auto& game = games[i];
    // The screenshot is preferred; the title picture serves when there is none.
    const std::string& picture = game.get_screenshot().empty() ? game.get_title_pic() : game.get_screenshot();
    add(section,
        PicAndName::create(places[i].size, picture, game.get_game_name(),
                           [id = game.get_game_id()] { screens::openGamePage(id); }),
        places[i]);
  }
  return section;
}

static Node* moreVideosTile(const ptc::userinfo& player) {
  // A copy, so that the entry added below stays out of the player's record. The shared pointer
  // spares the click handler a further copy of the list.
  const auto all = std::make_shared<std::vector<ptc::GameShortVideoEntity>>(player.get_selected_video());
  // One entry at the front stands for the arena videos together, marked by the placeholder value
  // and the owner's id. With 2 arena videos and 5 selected ones the list has 6 entries.
  if (!player.get_arena_video().empty()) {
    ptc::GameShortVideoEntity& battles = *all->emplace(all->begin());
    battles.set_account_id(player.get_id());
    battles.set_convert_time(arenaVideosPlaceholder);
  }
  const std::string title = sf(tr("userprofiel_videopage_title"), player.get_nickname());
  return PicAndName::createMoreVideos([=] { screens::openVideoList(all, title); });
}

// Treats the two kinds of video as one row of numbers: arena videos come first, then the selected
// ones from battleCount on. Each kind has its own player, so the index has to be turned back into
// a position in its own list.
Layout* videosInfo(const ptc::userinfo& player) {
  const auto& battles = player.get_arena_video();
  const auto shorts = std::make_shared<std::vector<ptc::GameShortVideoEntity>>(player.get_selected_video());
  const int battleCount = static_cast<int>(battles.size()), count = battleCount + static_cast<int>(shorts->size());

  const auto videoTile = [](const auto& video, std::function<void()> play) -> Node* {
    // The click passes playback to CheckVRQuitMessageDialog instead of starting it directly.
    return PicAndName::create(PicAndName::usualSize, video.get_short_pic(), video.get_video_name(),
                              [play] { CheckVRQuitMessageDialog(play); });
  };
  const auto tileAt = [&](int i) {
    // Has to come first, since the cases below index the lists without checking their ends.
    if (i >= count) return PicAndName::createPlaceholder(PicAndName::Missing::video, PicAndName::usualSize);
    // The third place shows a video if there are exactly three, and leads to the whole list from
    // four on.
    if (i == 2 && count > 3) return moreVideosTile(player);
    if (i < battleCount)
      return videoTile(battles[i],
                       [=] { screens::playArenaVideos(battles, i, battles[i].get_game_name(), VE_ACCOUNT); });
    // With 1 arena video and 4 selected ones, tile 0 plays battles[0], tile 1 plays shorts[1 - 1],
    // and tile 2 opens the list.
    return videoTile((*shorts)[i - battleCount], [=] { screens::playShortVideos(shorts, i - battleCount); });
  };
  Layout* section =
      dressSection(Layout::create(), "videosInfoLayout", 403, tr("userprofile_video"), "skin_video_info_title.png");
  // The tiles stand at y 504, 252 and 0; at a height of 228 this leaves 24 between them.
  for (int i = 0; i < 3; ++i) add(section, tileAt(i), {0, 504.f - 252 * i, anchor::bottomLeft});
  return section;
}
