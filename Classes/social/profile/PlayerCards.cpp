/*
 * Shows who a player is in a dialog over a game or a video. addCardHead lays out the upper part,
 * PlayerCard::addCard feeds it from the user record and adds gender and contact, and the two
 * dialogs add their buttons and place the focus. Over a game the buttons are handed to
 * RelationButtons; over a video they close the card or open the player's page.
 */
#include "social/profile/PlayerCards.h"

#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/text/Dates.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "social/Players.h"
#include "social/profile/RelationButtons.h"
#include "ui/Build.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

NameRow* addCardHead(Layout* panel, const CardHead& head) {
  add(panel, Avatar::create(165, 195), {260, 570, anchor::center})->show(head.membership, head.avatar, head.title);
  NameRow* name = add(panel, NameRow::create(36, 600), {380, 600, anchor::left});
  name->show(shownName(head.name), head.membership, head.faithLevel, head.faithIcon);
  const Text* level = addText(panel, sf("LV:%d", countOf(head.level)), 36, {380, 520, anchor::left});
  // Placed 50 units after the level, whose width changes with its digits, so the level has to be
  // laid out first.
  addText(panel, getConstellationName(head.birthday), 36, {level->getBoundingBox().right() + 50, 520, anchor::left});

  ImageView* box = addNineSlice(panel, "image/game_content.png", {175, 450, anchor::topLeft, {800, 155}});
  // The two lines leave a gap in the box's upper edge: the left one ends at 62, the right one
  // starts at 800 - 696 = 104. The triangle is centred between them at 83.
  addNineSlice(box, "image/game_white_bian.png", {0, 155, anchor::bottomLeft, {62, 1}});
  addNineSlice(box, "image/game_white_bian.png", {800, 155, anchor::bottomRight, {696, 1}});
  addPicture(box, "image/game_sanjiao.png", {83, 155, anchor::bottom});
  addText(panel, head.motto.empty() ? tr("userprofile_motto_empty_tips") : head.motto, 36,
          {195, 430, anchor::topLeft, {760, 115}}, Color::white, HorizontalAlignment::left, VerticalAlignment::top);
  return name;
}

Layout* PlayerCard::addCard(const std::string& contact) {
  Layout* panel = addFrame(this, {1150, 785}, tr("game_player_infomation"));
  // An svip level above zero outranks whatever membershipOf would answer.
  const Membership membership = player_.get_svip_level() > 0 ? Membership::svip : membershipOf(player_);
  const NameRow* name =
      addCardHead(panel, {membership, player_.get_avatar(), titlePicture(player_), player_.get_nickname(),
                          player_.get_level(), player_.get_birthday(), player_.get_motto()});
  // Values other than 1 and 2 get no icon. It follows the name at a distance of 10, which is why
  // addCardHead returns the row.
  if (const int gender = player_.get_gender(); gender == 1 || gender == 2)
    addPicture(panel, gender == 2 ? "game_male.png" : "game_female.png",
               {name->getBoundingBox().right() + 10, 600, anchor::left, {36, 36}});
  addText(panel, contact, 36, {180, 230, anchor::left})->setOneLine(790);
  return panel;
}

bool UserProfileInGameDialog::init() {
  if (!Dialog::init()) return false;
  // The contact line stays empty unless the player's switch is on and a contact has been entered.
  const bool showsContact = player_.get_swich() > 0 && !player_.get_contact_way().empty();
  Layout* panel = addCard(showsContact ? contactLineOf(player_) : "");
  // Starts without a caption, as RelationButtons below is given this button to run.
  Button* first = addButton(panel, plainButton, "", {430, 90});
  Button* more = addButton(panel, plainButton, tr("userprofile_more"), {800, 90});
  FocusManager::ChangeFocus(first);

  auto* buttons = add(this, make<RelationButtons>(player_.get_id(), player_, RelationPlace::card, first, more), {});
  scheduleOnce("ask", 0, [buttons](float) { buttons->updateRelationship(); });  // the waiting lies above the card
  // A chat above the card may lead to one, which the card would cover.
  on(this, events::GLOBAL_SCENE_ONENTER, [this] { dismiss(); });
  on(this, events::USER_PROFILE_CHAT, [this, buttons](Event& event) {
    // Stopped here, so that the listeners after this one do not answer the same request.
    event.stop();
    // Comes before dismiss, because the buttons are a child of this dialog and go with it.
    buttons->openChat();
    dismiss();
  });
  return true;
}

bool VideoUserinfoDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addCard(contactLineOf(player_));
  setBackgroundType(BACKGROUND_NONE);
  addButton(panel, plainButton, tr("common_cancel"), {365, 90}, [this] { dismiss(); });
  FocusManager::ChangeFocus(addButton(panel, plainButton, tr("gamevideo_userinfo_btn_lab"), {735, 90}, [this] {
    // The id is read before the dialog that holds player_ is dismissed.
    screens::openProfile(player_.get_id());
    dismiss();
  }));
  return true;
}
