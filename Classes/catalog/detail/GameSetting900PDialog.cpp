#include "catalog/detail/GameSetting900PDialog.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

static constexpr float rowWidth = 1081;

static PremiumChoice::Hevc deviceHevc() {
  return {Global::IsSupportHevc(), UserProfile::GetDeviceSupportHevc()};
}

bool GameSetting900PDialog::init() {
  if (!Dialog::init()) return false;
  choice_.size = std::min<int>(choice_.size, UserProfile::DISPLAY_900P);
  Layout* panel = addFrame(this, {1150, 785}, tr("game_setting"));
  summary_ =
      addText(panel, "", 32, {60, 572, anchor::bottomLeft, {1030, 100}}, Color::white, HorizontalAlignment::left);
  rows_ = add(panel, ListView::create(), {575, 162, anchor::bottom, {rowWidth, 400}});
  rows_->setItemsMargin(3);
  addRows();
  addButton(panel, plainButton, tr("game_menu_no"), {400, 34, anchor::bottom}, [this] { dismiss(); });
  addButton(panel, plainButton, tr("game_menu_yes"), {750, 34, anchor::bottom}, [this] { apply(); });
  ShowSelectResult();
  return true;
}

void GameSetting900PDialog::addRows() {
  using P = UserProfile;
  addRow(tr("gameinfo_fluxer_lab"), tr("gameinfo_fluxer_desc"), choice_.on,
         {{true, tr("game_menu_screen_orientation_on")}, {false, tr("game_menu_screen_orientation_forbid")}});
  addRow(tr("game_menu_size"), tr("game_menu_size_tip"), choice_.size,
         {{P::DISPLAY_900P, tr("super_display_size")},
          {P::DISPLAY_720P, tr("advset_gamescene_720_lab")},
          {P::DISPLAY_576P, tr("advset_gamescene_576_lab")},
          {P::DISPLAY_480P, tr("advset_gamescene_480_lab")}});
  addRow(tr("game_menu_bitrate"), tr("game_menu_bitrate_instruction"), choice_.quality,
         {{P::QUALITY_AUTOMATIC, tr("game_menu_bitrate_auto")},
          {P::QUALITY_HIGH, tr("game_menu_bitrate_gaoqing")},
          {P::QUALITY_MEDIUM, tr("game_menu_bitrate_biaoqing")},
          {P::QUALITY_LOW, tr("game_menu_bitrate_liuchang")}});
  addRow(tr("game_fps_lab"), tr("game_fps_desc"), choice_.fps, {{60, "60fps"}, {45, "45fps"}, {30, "30fps"}});
  std::vector<Option> decoders{{P::DECODER_AUTOMATIC, tr("auto_lab")},
                               {P::DECODER_HARDWARE, tr("hard_decode_short_lab")},
                               {P::DECODER_SOFTWARE, tr("soft_decode_short_lab")}};
  if (deviceHevc().listed && deviceHevc().allowed)
    decoders.insert(decoders.begin() + 1, {P::DECODER_HEVC, tr("hevc_decode_short_lab")});
  addRow(tr("game_videodecode_lab"), tr("game_videodecode_desc"), choice_.decoder, decoders);
}

void GameSetting900PDialog::addRow(const std::string& label, const std::string& explanation, int& chosen,
                                   const std::vector<Option>& options) {
  constexpr float margin = 26, buttonY = 60;
  Layout* row = addLayout(rows_, {0, 0, {}, {rowWidth, 160}});
  const float labelEnd = addText(row, label, 32, {margin, 132, anchor::left})->getBoundingBox().right();
  addText(row, explanation, 26, {labelEnd + 20, 130, anchor::left}, colors::grey);

  const float width = (rowWidth - margin) / static_cast<float>(options.size());
  std::vector<std::pair<int, Button*>> buttons;
  for (const Option& option : options) {
    const float x = margin / 2 + width * (static_cast<float>(buttons.size()) + 0.5f);
    addNineSlice(row, "game_menu_button_background.png", {x, buttonY, anchor::center, {width - margin, 82}});
    // The frame's glow reaches beyond the ground.
    buttons.emplace_back(option.value, addButton(row, {"", "safetyscene_btn_press.png", ""}, option.title,
                                                 {x, buttonY, anchor::center, {width + margin, 82 + 2 * margin}}));
  }
  ImageView* tick = addPicture(row, "game_menu_tick.png", {0, buttonY, anchor::right});
  const auto mark = [buttons, tick, &chosen] {
    tick->setVisible(false);
    for (const auto& [value, button] : buttons) {
      button->setTitleColor(value == chosen ? Color{49, 237, 77, 255} : Color::white);
      if (value != chosen) continue;
      tick->setVisible(true);
      tick->setPositionX(button->getPosition().x - button->getTitle()->getTextSize().width / 2 - 6);
    }
  };
  mark();
  for (size_t i = 0; i < buttons.size(); ++i) {
    const auto [value, button] = buttons[i];
    button->setLeftFocusWidget(i > 0 ? buttons[i - 1].second : Widget::INVALIDP);
    button->setRightFocusWidget(i + 1 < buttons.size() ? buttons[i + 1].second : Widget::INVALIDP);
    button->addClickEventListener([this, value = value, mark, &chosen](Widget*) {
      chosen = value;
      mark();
      ShowSelectResult();
    });
  }
  if (rows_->getItemCount() == 1) FocusManager::ChangeFocus(buttons.front().second);
}

void GameSetting900PDialog::ShowSelectResult() {
  summary_->setString(sf(tr("fluxer_condition_tips"), choice_.estimatedKbps(game_, deviceHevc()) / 1000.0,
                         tr(choice_.deviceTip()), game_.get_fluxer_time_desc()));
}

void GameSetting900PDialog::apply() {
  choice_.store(game_.get_game_id());
  PopToast(tr("game_menu_setting_success"));
  dismiss();
}
