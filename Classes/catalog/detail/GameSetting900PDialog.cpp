/*
 * Lets the user set how one game is streamed in the premium mode and shows at once what the choice
 * costs. The constructor loads the stored settings into `choice_`; `init` builds a row of buttons
 * per setting, and a press writes straight into a field of `choice_` and refreshes the summary.
 * UserProfile stays untouched until `apply` stores the choice, so the "no" button just dismisses
 * the dialog.
 */
#include "catalog/detail/GameSetting900PDialog.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

static constexpr float rowWidth = 1081;

// The order of the two values matters: `listed` comes first, then `allowed`. Both are bools, so a
// swap would still compile but change the estimated bitrate.
static PremiumChoice::Hevc deviceHevc() {
  return {Global::IsSupportHevc(), UserProfile::GetDeviceSupportHevc()};
}

bool GameSetting900PDialog::init() {
  if (!Dialog::init()) return false;
  // A stored size above DISPLAY_900P is lowered to it, the largest size offered. Since `store`
  // compares with the profile again, "yes" then writes the lowered size even if the user touched
  // nothing.
  choice_.size = std::min<int>(choice_.size, UserProfile::DISPLAY_900P);
  Layout* panel = addFrame(this, {1150, 785}, tr("game_setting"));
  summary_ =
      addText(panel, "", 32, {60, 572, anchor::bottomLeft, {1030, 100}}, Color::white, HorizontalAlignment::left);
  // Five rows of 160 with gaps of 3 need 812, more than the 400 shown here, so the list has to
  // scroll.
  rows_ = add(panel, ListView::create(), {575, 162, anchor::bottom, {rowWidth, 400}});
  rows_->setItemsMargin(3);
  addRows();
  addButton(panel, plainButton, tr("game_menu_no"), {400, 34, anchor::bottom}, [this] { dismiss(); });
  addButton(panel, plainButton, tr("game_menu_yes"), {750, 34, anchor::bottom}, [this] { apply(); });
  // Has to follow the creation of `summary_`, which it fills without a null check.
  ShowSelectResult();
  return true;
}

void GameSetting900PDialog::addRows() {
  using P = UserProfile;
  addRow(tr("gameinfo_fluxer_lab"), tr("gameinfo_fluxer_desc"), choice_.on,
         {{tr("game_menu_screen_orientation_on"), true}, {tr("game_menu_screen_orientation_forbid"), false}});
  addRow(tr("game_menu_size"), tr("game_menu_size_tip"), choice_.size,
         {{tr("super_display_size"), P::DISPLAY_900P},
          {tr("advset_gamescene_720_lab"), P::DISPLAY_720P},
          {tr("advset_gamescene_576_lab"), P::DISPLAY_576P},
          {tr("advset_gamescene_480_lab"), P::DISPLAY_480P}});
  addRow(tr("game_menu_bitrate"), tr("game_menu_bitrate_instruction"), choice_.quality,
         {{tr("game_menu_bitrate_auto"), P::QUALITY_AUTOMATIC},
          {tr("game_menu_bitrate_gaoqing"), P::QUALITY_HIGH},
          {tr("game_menu_bitrate_biaoqing"), P::QUALITY_MEDIUM},
          {tr("game_menu_bitrate_liuchang"), P::QUALITY_LOW}});
  addRow(tr("game_fps_lab"), tr("game_fps_desc"), choice_.fps, {{"60fps", 60}, {"45fps", 45}, {"30fps", 30}});
  std::vector<SettingOption> decoders{{tr("auto_lab"), P::DECODER_AUTOMATIC},
                                      {tr("hard_decode_short_lab"), P::DECODER_HARDWARE},
                                      {tr("soft_decode_short_lab"), P::DECODER_SOFTWARE}};
  // HEVC is offered right after "auto", and just where the service lists the decoder and it is
  // allowed here.
  if (deviceHevc().listed && deviceHevc().allowed)
    decoders.insert(decoders.begin() + 1, {tr("hevc_decode_short_lab"), P::DECODER_HEVC});
  addRow(tr("game_videodecode_lab"), tr("game_videodecode_desc"), choice_.decoder, decoders);
}

// `chosen` is a field of `choice_`, and the button callback keeps the reference, so it must not be
// bound to a local variable. `options` must not be empty, as `buttons.front()` is used below.
void GameSetting900PDialog::addRow(const std::string& label, const std::string& explanation, int& chosen,
                                   const std::vector<SettingOption>& options) {
  constexpr float margin = 26, buttonY = 60;
  Layout* row = addLayout(rows_, {0, 0, {}, {rowWidth, 160}});
  // The explanation starts 20 after the measured end of the label, so translations of different
  // lengths don't run into it.
  const float labelEnd = addText(row, label, 32, {margin, 132, anchor::left})->getBoundingBox().right();
  addText(row, explanation, 26, {labelEnd + 20, 130, anchor::left}, colors::grey);

  // The options share the row evenly, and the boxes are `margin` wider than their share. With four
  // options `width` is 263.75 and a box 289.75, centred at 144.875, so the first begins at x 0.
  const float width = (rowWidth - margin) / static_cast<float>(options.size());
  const auto buttons = addOptions(row, options, chosen,
                                  {(margin + width) / 2, buttonY, anchor::center, {width + margin, 82 + 2 * margin}},
                                  width, [this, &chosen](int value) {
                                    chosen = value;
                                    ShowSelectResult();
                                    return true;
                                  });
  // A value that isn't offered, as the service may give it, marks none.
  buttons.front()->setTickVisible(options.front().value == chosen);
  for (size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->setLeftFocusWidget(i > 0 ? buttons[i - 1] : Widget::INVALIDP);
    buttons[i]->setRightFocusWidget(i + 1 < buttons.size() ? buttons[i + 1] : Widget::INVALIDP);
  }
  // True just for the first row, so the rows added later don't take the focus from its first
  // button.
  if (rows_->getItemCount() == 1) FocusManager::ChangeFocus(buttons.front());
}

// Called after a press as well as from `init`, so the text follows `choice_` and not the stored
// settings. The estimate is turned from kbps into thousands: 6000 is passed on as 6.0.
void GameSetting900PDialog::ShowSelectResult() {
  summary_->setString(sf(tr("fluxer_condition_tips"), choice_.estimatedKbps(game_, deviceHevc()) / 1000.0,
                         tr(choice_.deviceTip()), game_.get_fluxer_time_desc()));
}

void GameSetting900PDialog::apply() {
  choice_.store(game_.get_game_id());
  PopToast(tr("game_menu_setting_success"));
  dismiss();
}
