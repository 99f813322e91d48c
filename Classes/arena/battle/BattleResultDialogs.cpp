/*
 * Shows how a battle ended and what it brought, in one or two dialogs. The first gives the outcome
 * and the score. In a room of type 1 with reward items it leads on to the second, which shows the
 * cards. Whichever comes last carries the buttons to leave, to play again and, if the result has a
 * fight id, to keep the video. Each dialog holds its own copy of the outcome, but the session and
 * owner in it are plain pointers that have to outlast it.
 */
#include "arena/battle/BattleResultDialogs.h"

#include "arena/battle/SaveVideoDialog.h"
#include "core/entries/Pay.h"
#include "core/events/Arena.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "pay/NinjaPictures.h"
#include "stream/GameSceneParam.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/AnyImageView.h"

namespace {

enum Result { won = 1, lost = 2, drawn = 3 };
enum RewardType { ninja = 1, clothes = 2 };
using Reward = ptc::NLSType10::card_reward::item;

// For a ninja the stars decide first: with 3 stars and 10 chips it gets the background for 3
// stars, and only with 0 stars and some chips the one for chips.
std::string groundOf(const Reward& reward) {
  if (reward.get_type() == clothes) return "image/ninja_background_clothes_172.png";
  if (reward.get_type() != ninja) return "general_empty.png";
  if (reward.get_star() != 0) return GetNinjaBackground(reward.get_star(), NINJA_BACKGROUND_172);
  return reward.get_chip() > 0 ? "image/ninja_background_chip_172.png" : "";
}

constexpr Size cardSize{164, 142};

void addReward(Layout* row, const Reward& reward, float x) {
  const Place place{x, 0, anchor::bottomLeft, cardSize};
  const bool isNinja = reward.get_type() == ninja, isClothes = reward.get_type() == clothes;
  ImageView* card = addPicture(row, groundOf(reward), place);
  addNinjaPart(card, reward.get_pic(), isNinja || isClothes ? std::optional(Rect{50, 28, 200, 172}) : std::nullopt);
  if (isNinja) addNinjaStars(card, "image/ninja_store_star.png", reward.get_star(), {20, 125}, {30, 0});
  // The same condition as for the chip background, so a ninja with stars shows no count even if it
  // has chips.
  if (isNinja && reward.get_star() == 0 && reward.get_chip() > 0) addSoulCount(card, reward.get_chip(), {30, 120});
  if (isClothes) addPicture(card, "image/ninja_store_yifu.png", {30, 115});
  addText(addNineSlice(card, "game_menu_background.png", {0, 2, anchor::bottomLeft, {164, 38}}), reward.get_name(), 26,
          {82, 19})
      ->setOneLine(156);
  add(row, AnyImageView::create(false), place)->setImageURL(reward.get_frame());
}

/// All of them side by side, smaller where the panel is too narrow.
void addRewards(Layout* panel, const std::vector<Reward>& rewards) {
  constexpr float spacing = 244, mostWidth = 1040;
  // No gap follows the last card: 4 cards take 244 * 4 - 80 = 896 and keep their size, 5 take 1140
  // and shrink to 1040 / 1140, about 0.91. An empty list would give -80, so callers have to check
  // for it first.
  const float width = spacing * static_cast<float>(rewards.size()) - (spacing - cardSize.width);
  Layout* row = addLayout(panel, {575, 440, anchor::center, {width, cardSize.height}});
  row->setScale(std::min(1.f, mostWidth / width));
  for (size_t index = 0; index < rewards.size(); ++index) addReward(row, rewards[index], spacing * index);
}

}  // namespace

BattleOutcomeDialog::BattleOutcomeDialog(BattleOutcome outcome) : outcome_(std::move(outcome)) {
  ownedBy(outcome_.owner);
}

void BattleOutcomeDialog::addNextSteps(Layout* panel, float y, bool fromRewards) {
  const bool hasVideo = outcome_.result.has_fight_id();
  // The buttons stand 300 apart around the panel's middle at 575: three at 275, 575 and 875, two
  // at 425 and 725.
  const float first = hasVideo ? 275 : 425;
  addButton(panel, plainButton, tr("game_battle_exit"), {first, y},
            [] { emit(events::GAMESCENE_STANDARD_EXITSCENE, {}); });
  Button* rematch = addButton(panel, plainButton, tr("game_battle_rematch"), {first + 300, y},
                              [this] { screens::RematchBattle(*outcome_.session, nullptr); });
  if (!hasVideo) return FocusManager::ChangeFocus(rematch);
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("game_battle_save_video_lab"), {first + 600, y}, [=, this] {
        // The outcome is a member of this dialog, so it is handed over before dismiss().
        SaveVideoDialog::create(outcome_, fromRewards)->show();
        dismiss();
      }));
}

bool GameBattleResultDialog::init() {
  if (!Dialog::init()) return false;
  const ptc::NLSType10& battle = outcome_.result;
  // From the list of battles: the lobby's own word, which names the video, may still come.
  if (!battle.has_fight_id()) on(lifetime(), events::battleResultKnown, [this] { dismiss(); });
  const std::map<int, std::pair<std::string, std::string>> looks = {
      {won, {tr("game_battle_result_win"), "image/game_battle_result_win.png"}},
      {lost, {tr("game_battle_result_lose"), "image/game_battle_result_lose.png"}},
      {drawn, {tr("game_battle_result_equal"), "image/game_battle_result_equal.png"}}};
  // A result other than these three gets no picture, but the scores and buttons still follow.
  const auto look = looks.find(battle.get_result());
  Layout* panel = addBattleFrame(look == looks.end() ? "" : look->second.first, BACKGROUND_SHADE);
  if (look != looks.end()) addPicture(panel, look->second.second, {575, 470});
  // A draw is worded as a gain; every other value, also an unknown one, takes the wording for a
  // loss.
  const bool gains = battle.get_result() == won || battle.get_result() == drawn;
  if (battle.has_changed_score())
    addText(panel, sf(tr(gains ? "game_battle_get_score" : "game_battle_sub_score"), battle.get_changed_score()), 36,
            {575, 255});
  if (battle.has_score()) addText(panel, sf(tr("game_battle_now_score"), battle.get_score()), 36, {575, 195});

  // If there are cards to show, this dialog has only the button that leads to them, and the reward
  // dialog offers the next steps instead.
  if (outcome_.session->getBattleRoomType() != 1 || battle.get_card_reward().get_item().empty()) {
    addNextSteps(panel, 90, false);
    return true;
  }
  FocusManager::ChangeFocus(addButton(panel, plainButton, tr("game_battle_next"), {575, 90}, [this] {
    GameBattleRewardDialog::create(outcome_)->show();
    dismiss();
  }));
  return true;
}

bool GameBattleRewardDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addBattleFrame(tr("game_battle_get_reward"), BACKGROUND_SHADE);
  const auto& rewards = outcome_.result.get_card_reward();
  if (!rewards.get_item().empty()) addRewards(panel, rewards.get_item());
  addText(panel, rewards.get_desc(), 36, {575, 305})->setOneLine(1050);
  addNextSteps(panel, 200, true);
  return true;
}
