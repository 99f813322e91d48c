#include "settings/options/Settings.h"

#include "Android/Apps.h"
#include "Android/Device.h"
#include "Android/Toast.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/InGame.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Membership.h"
#include "core/user/MyUser.h"
#include "core/user/StreamChoices.h"
#include "core/user/UserProfile.h"
#include "net/NetImageCache.h"
#include "ui/dialog/DialogMessage.h"

namespace {

using Profile = UserProfile;

void confirm(Node* owner, const std::string& question, const std::string& yes, std::function<void()> action) {
  askUser(aboveAll(owner), question, {{tr("common_cancel")}, {yes, std::move(action), true}})
      ->setDismissOnControllerKey(BUTTON_B);
}

void offerSvip(Node* owner, const std::string& reason, const std::string& button, const std::string& event) {
  const auto buy = [event] {
    AnalyticsEvent(event);
    screens::openBuyVip();
  };
  offerMembership(aboveAll(owner), reason, {button, buy, true})->setDismissOnControllerKey(BUTTON_B);
}

Setting switchRow(std::string title, std::string description, bool on, void (*set)(bool), std::string key = "") {
  return {.title = title,
          .description = description,
          .options = {tr("advset_on_lab"), tr("advset_off_lab")},
          .shown = on ? 0 : 1,
          .store = [set](int option) { set(option == 0); },
          .key = key};
}

Setting actionRow(std::string title, std::string description, std::string label, std::function<void()> act) {
  return {.title = title, .description = description, .options = {label}, .act = std::move(act)};
}

Setting displaySize(Node* owner) {
  const int stored = Profile::getDisplaySize();
  return {.title = tr("advset_gamescene_size_lab"),
          .description = tr("advset_gamescene_size_desc_lab"),
          .options = {tr("game_menu_automaticlly_choose"), tr("advset_gamescene_480_lab"),
                      tr("advset_gamescene_576_lab"), tr("advset_gamescene_720_lab")},
          .shown = StreamChoices().coversDisplaySize(stored) ? stored : GetDefaultDisplaySize(),
          .store = Profile::setDisplaySize,
          .key = "displaySize",
          .reset = Utils::ISPHONE ? 0 : 1,
          .offerMembership =
              [owner] { offerSvip(owner, tr("not_svip_use720p_tips"), tr("buy_svip_now_tips"), "BuyVipWith720P"); },
          .isMember = [] { return isMember(Membership::vip); }};
}

Setting bitrate(Node* owner) {
  const bool member = MyUser::getSVIPValid();
  const int stored = Profile::getVideoQuality();
  return {.title = tr("advset_display_bitrate_title_lab"),
          .description = tr("advset_display_bitrate_desc_lab"),
          .options = {tr("advset_display_auto_bitrate_lab"), tr("advset_display_low_bitrate_lab"),
                      tr("advset_display_mid_bitrate_lab"), tr("advset_display_height_bitrate_lab")},
          .shown = !member && stored == Profile::QUALITY_HIGH ? 0 : stored,
          .store = Profile::setVideoQuality,
          .key = "bitrate",
          .offerMembership =
              [owner] {
                offerSvip(owner, tr("not_svip_usehightbitrate_tips"),
                          tr(MyUser::getVIPValid() ? "update_svip_now_tips" : "buy_svip_now_tips"),
                          "BuySvipWithHightBitrate");
              },
          .isMember = MyUser::getSVIPValid};
}

Setting decoder() {
  Setting row{.title = tr("advset_videodecoder_title_lab"),
              .description = tr("advset_videodecoder_desc_lab"),
              .options = {tr("advset_autoselect_lab"), tr("advset_videodecoder_android_lab"),
                          tr("advset_videodecoder_software_lab")},
              .shown = Profile::getDecoderType(),
              .store = Profile::setDecoderType,
              .key = "videoDecoder"};
  if (Global::IsSupportHevc() && Profile::GetDeviceSupportHevc())
    row.options.push_back(tr("advset_videodecoder_hevc_lab"));
  return row;
}

void clearPictures() {
  const std::string folder = files::writablePath() + "ImageCache/";
  files::remove(folder);
  files::createFolder(folder);
  NetImageCache::getInstance()->CleanCache();
  PopToast(tr("advset_clean_cache_success_tips"));
}

SettingsPanel streaming(Node* owner) {
  return {tr("advset_gamescene_size_title_lab"),
          {displaySize(owner), bitrate(owner),
           switchRow(
               tr("advset_autosetbitrate_title_lab"), tr("advset_autosetbitrate_desc_lab"), Profile::IsAutoDropRate(),
               [](bool on) { Profile::setAutoDropRate(on); }, "atuto_set_bitrate"),
           switchRow(tr("screen_orientation_lock_title"), tr("screen_orientation_lock_content"),
                     Profile::isScreenAutoOrientation(), Profile::setScreenAutoOrientation, "orientationLock")}};
}

SettingsPanel messages() {
  const std::string change = tr("safety_change");
  return {tr("advset_voice_title_lab"),
          {{.title = tr("advset_msg_receive_type_title_lab"),
            .description = tr("advset_msg_receive_type_lab"),
            .options = {tr("advset_msg_receive_type_lab_val0"), tr("advset_msg_receive_type_lab_val1"),
                        tr("advset_msg_receive_type_lab_val2")},
            .shown = Profile::getDefaultReceiveMsgType(),
            .store = Profile::setDefaultReceiveMsgType,
            .key = "pushType"},
           actionRow(tr("advset_msg_push_private_set_title"), tr("advset_msg_push_private_set_content"), change,
                     std::ref(screens::showMessagePrivacy)),
           actionRow(tr("advset_private_set_title"), tr("advset_private_set_content"), change,
                     std::ref(screens::showProfilePrivacy)),
           actionRow(tr("advset_voice_set_title"), tr("advset_voice_set_content"), change,
                     std::ref(screens::showAudioSettings))}};
}

SettingsPanel gamepads() {
  return {tr("advset_gamepad_function_lab"),
          {{.title = tr("advset_gamepad_function_title_lab"),
            .description = tr("advset_gamepad_function_desc_lab"),
            .options = {tr("advset_auto_on_lab"), tr("advset_auto_off_lab")},
            .shown = Profile::IsShowSoftGamePad() ? 0 : 1,
            .store = [](int option) { Profile::setShowSoftGamePad(option == 0); },
            .key = "SoftFunction"},
           {.title = tr("advset_gamepad_mod_title_lab"),
            .description = tr("advset_gamepad_mod_desc_lab"),
            .options = {tr("advset_autoselect_lab"), tr("advset_gamepad_mode_android_lab"),
                        tr("advset_gamepad_mode_xbox_lab"), tr("advset_gamepad_mode_pc_lab"),
                        tr("advset_gamepad_mode_ps_lab")},
            .shown = Profile::getGamePadMode(),
            .store = Profile::setGamePadMode},
           switchRow(tr("advset_gamepad_bfm_title_lab"), tr("advset_gamepad_bfm_desc_lab"), Profile::getBFMOn(),
                     [](bool on) { Profile::setBFMOn(on); })}};
}

SettingsPanel others(Node* owner, std::function<void()> resetAll) {
  const std::string seconds = tr("advset_savevideo_second_lab");
  return {tr("advset_other_function_lab"),
          {decoder(),
           {.title = tr("advset_connecttips_title_lab"),
            .description = tr("advset_connecttips_connect_lab"),
            .options = {tr("advset_on_lab"), tr("only_vibrator_lab"), tr("advset_off_lab")},
            .shown = Profile::getConnectGsTipsPostion(),
            .store = Profile::setConnectGsTipsSwitch,
            .key = "voiceTips"},
           {.title = tr("advset_savevideo_time_lab"),
            .description = tr("advset_savevideo_time_desc"),
            .options = {sf(seconds, 15), sf(seconds, 30)},
            .shown = Profile::GetVideoSaveTime(),
            .store = Profile::SetVideoSaveTime},
           actionRow(tr("advset_clean_title_lab"), tr("advset_clean_desc_lab"), tr("advset_clean_lab"), clearPictures),
           actionRow(tr("advset_reset_title_lab"), tr("advset_reset_desc_lab"), tr("advset_reset_lab"),
                     [=] { confirm(owner, tr("advset_reset_tips"), tr("common_sure"), resetAll); })}};
}

}  // namespace

std::vector<SettingsPanel> settingsPanels(Node* owner, std::function<void()> resetAll) {
  std::vector panels = {streaming(owner), messages(), gamepads(), others(owner, std::move(resetAll))};
  for (SettingsPanel& panel : panels)
    for (Setting& row : panel.rows)
      if (row.shown < 0 || row.shown >= std::ssize(row.options)) row.shown = 0;
  return panels;
}

std::string changeReport(const OptionLabels& initial, const OptionLabels& chosen) {
  std::string report;
  for (const auto& [key, label] : chosen)
    if (initial.at(key) != label) report += (report.empty() ? "" : "-") + key + "=" + label;
  return report;
}
