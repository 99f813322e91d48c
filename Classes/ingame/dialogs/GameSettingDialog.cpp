/*
 * Lets the user choose picture size, quality, automatic bitrate, frame rate and the length of
 * saved videos. Each row of options writes into one field of the pending choices, which start as a
 * copy of the stored settings. Options beyond the user's membership are refused with an offer,
 * which closes the dialog. Confirming compares the pending choices with the stored ones and passes
 * on only the differences.
 */
#include "ingame/dialogs/GameSettingDialog.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/user/UserProfile.h"
#include "ui/focus/FocusManager.h"

static constexpr Size rowSize{1081, 175};

GameSettingDialog::GameSettingDialog(const GameSceneParam* session)
    : premium_(session->description().IsFluxer),
      game_(session->game().get_game_id()),
      choices_(session->description().choices()),
      chosen_(stored()) {}

// Read when the dialog is made and again on confirming, so both sides of the comparison come from
// the same sources.
GameSettingDialog::Choices GameSettingDialog::stored() const {
  return {.size = choices_.displaySize(),
          .quality = choices_.quality(),
          .autoBitrate = UserProfile::IsAutoDropRate(),
          .fps = UserProfile::GetFluxerFps(game_),
          .videoLength = UserProfile::GetVideoSaveTime()};
}

bool GameSettingDialog::init() {
  if (!GameDialog::init()) return false;
  Layout* panel = addLargeFrame(tr("game_setting"));
  rows_ = add(panel, ListView::create(), {35, 165, anchor::bottomLeft, {rowSize.width, 512}});
  rows_->setItemsMargin(-22);  // so that the fourth row shows that the list goes on
  addSizeRow();
  addQualityRow();
  const auto automatic =
      addRow(tr("game_menu_auto_bitrate"), tr("game_menu_auto_bitrate_instruction"),
             {{tr("game_menu_auto_bitrate"), true}, {tr("game_menu_auto_bitrate_forbid"), false}}, chosen_.autoBitrate);
  automatic[0]->setName("zdjsButton");
  automatic[1]->setName("jyzdjsButton");
  // Without this row the frame rate stays as it was stored, and confirm has no reason to send its
  // event.
  if (premium_)
    addRow(tr("game_fps_lab"), tr("game_fps_desc"), {{"60fps", 60}, {"45fps", 45}, {"30fps", 30}}, chosen_.fps);
  const auto lengths = addRow(tr("game_menu_save_video_time"), "",
                              {{sf(tr("advset_savevideo_second_lab"), 15), UserProfile::SAVE_VIDEO_SHORT},
                               {sf(tr("advset_savevideo_second_lab"), 30), UserProfile::SAVE_VIDEO_LONG}},
                              chosen_.videoLength);
  lengths[0]->setName("15sbtn");
  lengths[1]->setName("30sbtn");
  addYesAndNo(panel, [this] { confirm(); });
  return true;
}

std::vector<SettingBtn*> GameSettingDialog::addRow(const std::string& title, const std::string& explanation,
                                                   const std::vector<SettingOption>& options, int& choice,
                                                   std::function<bool(int)> allows) {
  constexpr float overlap = 36;
  Layout* row = addLayout(rows_, {0, 0, {}, rowSize});
  addCaption(row, title, explanation, {36, 118});
  // Buttons overlap by 36 and leave 10 free at each side of the row. Four options give a step of
  // 1025 / 4 = 256.25 and a width of 292.25, so the last one ends at 10 + 768.75 + 292.25 = 1071
  // of 1081.
  const float step = (rowSize.width - 20 - overlap) / options.size();
  return addOptions(row, options, choice, {10, 0, anchor::bottomLeft, {step + overlap, 135}}, step,
                    [&choice, allows](int value) {
                      // A refused value leaves the earlier choice in place.
                      if (allows && !allows(value)) return false;
                      choice = value;
                      return true;
                    });
}

void GameSettingDialog::addSizeRow() {
  // The first option depends on the membership; the other three are the same for everyone.
  const SettingOption first = premium_
                                  ? SettingOption{tr("super_display_size"), UserProfile::DISPLAY_900P}
                                  : SettingOption{tr("game_menu_automaticlly_choose"), UserProfile::DISPLAY_OF_GAME};
  const auto buttons = addRow(tr("game_menu_size"), tr("game_menu_size_tip"),
                              {first,
                               {tr("advset_gamescene_720_lab"), UserProfile::DISPLAY_720P},
                               {tr("advset_gamescene_576_lab"), UserProfile::DISPLAY_576P},
                               {tr("advset_gamescene_480_lab"), UserProfile::DISPLAY_480P}},
                              chosen_.size, [this](int size) {
                                // refuse gives false, so the option is turned down after the offer
                                // is shown.
                                return choices_.coversDisplaySize(size) || refuse(tr("game_setting_720p_vip"), false);
                              });
  // The second button is 720p, the size that the refusal speaks of; a change of the options' order
  // has to move the badge too.
  if (!premium_) buttons[1]->setBadge("vip_icon.png");
  // The focus starts at the size in use.
  FocusManager::ChangeFocus(*std::ranges::find_if(buttons, &SettingBtn::isChosen));
}

void GameSettingDialog::addQualityRow() {
  const auto buttons =
      addRow(tr("game_menu_bitrate"), tr("game_menu_bitrate_instruction"),
             {{tr("game_menu_bitrate_auto"), UserProfile::QUALITY_AUTOMATIC},
              {tr("game_menu_bitrate_liuchang"), UserProfile::QUALITY_LOW},
              {tr("game_menu_bitrate_biaoqing"), UserProfile::QUALITY_MEDIUM},
              {tr("game_menu_bitrate_gaoqing"), UserProfile::QUALITY_HIGH}},
             chosen_.quality, [this](int quality) {
               return choices_.coversQuality(quality) || refuse(tr("game_menu_bitrate_gaoqing_forbid"), true);
             });
  // The badge belongs to the high quality, which therefore has to stay last in the list.
  if (!premium_) buttons.back()->setBadge("svip_icon.png");
}

// Gives false in every case, so that a check can end with it. Dismissing drops the other pending
// choices as well, since only confirm passes them on.
bool GameSettingDialog::refuse(const std::string& reason, bool svip) {
  offerMembershipInGame(reason, svip, "BuySvipWithGameScene");
  dismiss();
  return false;
}

/// The game's screen stores what it is asked for. The length has no event: it is read when a video is saved.
void GameSettingDialog::confirm() {
  // Read anew instead of kept from the start, so that each event stands for a real difference from
  // what is stored now.
  const Choices before = stored();
  if (const int quality = chosen_.quality; quality != before.quality) {
    // The quality serves as an index, so its values have to run from 0 to 3 in the order of these
    // names.
    NorvaAnalytics(143, std::array{"AUTO", "LOW", "MIDDLE", "HIGH"}[quality]);
    emit(events::GAMESCENE_STANDARD_VIDEO_QUALITY, quality);
  }
  if (const bool automatic = chosen_.autoBitrate; automatic != before.autoBitrate) {
    NorvaAnalytics(144, automatic ? "OPEN" : "CLOSE");
    emit(events::GAMESCENE_STANDARD_AUTO_BITRATE, automatic);
  }
  if (chosen_.size != before.size) emit(events::GAME_STANDARD_CHANGE_SIZE, chosen_.size);
  if (chosen_.videoLength != before.videoLength) UserProfile::SetVideoSaveTime(chosen_.videoLength);
  if (chosen_.fps != before.fps) emit(events::GAME_STANDARD_MODIFY_FPS, chosen_.fps);
  // Also shown when nothing was changed.
  PopToast(tr("game_menu_setting_success"));
}
