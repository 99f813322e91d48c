/*
 * Builds two dialogs that set the players of a battle side by side, one with heads and scores, the
 * other with their ninjas. The base class takes users 0 and 1 of the session into seats_, and
 * addIntroFrame() adds the frame, a timer and a listener that close the dialog. The first dialog
 * also emits an event when it is dismissed.
 */
#include "arena/battle/BattleIntroDialogs.h"

#include "core/events/Arena.h"
#include "core/text/NorvaLanguage.h"
#include "pay/NinjaPictures.h"
#include "stream/GameSceneParam.h"
#include "stream/GameUserHeaderImage.h"
#include "ui/Build.h"
#include "ui/Listen.h"
#include "ui/player/NameRow.h"

namespace {

void addTeam(Layout* panel, const GameUser& user, bool onLeft) {
  // Mirrors x in the panel's width of 1150: 335 on the left becomes 815 on the right.
  const auto side = [onLeft](float x) { return onLeft ? x : 1150 - x; };
  const int stars = user.leadStarLevel;
  ImageView* lead = addPicture(panel, GetNinjaBackground(stars, NINJA_BACKGROUND_FULL), {side(335), 340});
  addNinjaPart(lead, user.leadSkin, {});
  addNinjaStars(lead, "ninja_star_icon.png", stars, {0, 0, anchor::bottomLeft}, {0, 37});
  // This picture hangs by a corner, so the anchor has to change sides along with x to keep the
  // mirror image.
  if (user.usesToken > 0)
    addPicture(panel, "ninja_token_icon.png", {side(470), 95, onLeft ? anchor::bottomLeft : anchor::bottomRight});

  for (size_t place = 0; place < user.teammates.size(); ++place) {
    const GameUser::Teammate& mate = user.teammates[place];
    // A mate left out keeps its gap, since y follows from the place: 180, 320, 460.
    if (mate.attackType < 0) continue;
    ImageView* card = addPicture(panel, GetNinjaBackground(stars, NINJA_BACKGROUND_200),
                                 {side(100), 180.f + 140 * place, anchor::center, {120, 120}});
    addNinjaPart(card, mate.skin, Rect{50, 14, 200, 200});
    addPicture(card, GetNinjaMateTypePic(mate.attackType), {120, 120, anchor::topRight, {37.5, 37.5}});
  }
}

}  // namespace

Widget* addBattleHead(Node* parent, const GameUser& user, Point center) {
  Widget* head = add(parent, GameUserHeaderImage::create(user), {center.x, center.y, anchor::center});
  head->setTouchEnabled(false);
  head->setFocusEnabled(false);
  return head;
}

void showName(NameRow* row, const GameUser& user) {
  row->show(user.nickname, membershipInLobby(user.vipLevel, user.svipLevel), user.faithLevel, user.faithIcon);
}

BattleIntroDialog::BattleIntroDialog(const GameSceneParam& session)
    : seats_{session.getUserByIndex(0), session.getUserByIndex(1)} {}

Layout* BattleIntroDialog::addIntroFrame(float versusY) {
  Layout* panel = addBattleFrame(tr("game_battle_information"), BACKGROUND_NONE);
  addPicture(panel, "image/game_battle_vs.png", {575, versusY});
  // Ten seconds at most; the status notice below may close it sooner.
  scheduleOnce("Close", 10, [this](float) { dismiss(); });
  on<I_NlsNotify::kVSStatus>(this, [this] { dismiss(); });
  return panel;
}

bool GameBattleRoleChooseFinishDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addIntroFrame(475);
  for (const GameUser& user : seats_) {
    // The side is told by address, so the loop must go by reference: a copy would never equal the
    // front seat, and both users would land at 855.
    const float x = &user == &seats_.front() ? 295 : 855;
    Widget* head = addBattleHead(panel, user, {x, 475});
    // Makes the head 180 wide whatever its own size: one of 120 is scaled by 1.5.
    head->setScale(180 / head->getContentSize().width);
    showName(add(panel, NameRow::create(36, 500), {x, 340, anchor::center}), user);
    addText(panel, sf(tr("game_battle_score"), user.battleScore), 36, {x, 270});
    addText(panel, sf(tr("game_battle_times"), user.fightCount), 36, {x, 205});
  }
  // Hooked to the dismissal itself, so the event goes out whether the timer, the notice or the
  // scene's exit closes the dialog.
  setOnDismissListener([](Dialog*) {
    emit(events::GAME_BATTLE_ROLE_CHOOSE_FINISH_CLOSE);
    return true;
  });
  return true;
}

bool GameBattleGroupDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addIntroFrame(350);
  // A seat without valid team information leaves its half of the panel empty.
  for (const GameUser& user : seats_)
    if (user.BattleTeamInfoValid()) addTeam(panel, user, &user == &seats_.front());
  return true;
}
