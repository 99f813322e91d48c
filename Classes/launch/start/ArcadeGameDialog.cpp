/*
 * Lets the user choose between playing an arcade game alone and with others, then joins its queue.
 * The dialog only builds the two buttons; startArcadeGame() gives them their listeners. Playing
 * alone joins at once, while the other choice first opens MultGameDialog for a name and password,
 * and both end in joinArcade().
 */
#include "launch/start/ArcadeGameDialog.h"

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "launch/rooms/MultGameDialog.h"
#include "lobby/NLS.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

using namespace DiriziDara;

bool ArcadeGameDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1147, 784});
  addTitleBar(panel, tr("select_paymode_tips"), 684, 40);
  addText(panel, tr("select_startarcade_mode_tips"), 36, {609.5, 586, anchor::bottom});
  single_ = addButton(panel, {"arcade_single_normal_btn.png", "arcade_single_select_btn.png", ""}, "",
                      {179, 160, anchor::bottomLeft});
  addText(panel, tr("arcade_single_tips"), 26, {364, 152, anchor::bottom}, colors::grey);
  multi_ = addButton(panel, {"arcade_mulit_normal_btn.png", "arcade_mulit_select_btn.png", ""}, "",
                     {629, 160, anchor::bottomLeft});
  addText(panel, tr("arcade_mulit_tips"), 26, {814, 152, anchor::bottom}, colors::grey);
  // The focus starts on the single mode, so confirming at once means playing alone.
  FocusManager::ChangeFocus(single_);
  return true;
}

static void joinArcade(int game, Game_Mode mode, const std::string& name = "", const std::string& password = "") {
  NLS::Join join;
  join.gameId = game;
  join.packId = 0;
  join.gameMode = mode;
  join.payment = kPaymentRoom;
  // Name and password go along only for a valid SVIP. For others the fields keep their defaults,
  // even if something was typed.
  if (MyUser::getSVIPValid()) {
    join.text1 = name;
    join.text2 = password;
  }
  NLS::getInstance()->JoinQueue(UserProfile::getSelectServer(), join);
}

void startArcadeGame(int game) {
  ArcadeGameDialog* dialog = ArcadeGameDialog::create();
  // The listeners run after startArcadeGame() has returned, so they hold copies of the pointer and
  // the game id.
  dialog->getSingleBtn()->addClickEventListener([dialog, game](Widget*) {
    NorvaAnalytics(72);
    dialog->dismiss();
    joinArcade(game, kModeSingle);
  });
  dialog->getMulitBtn()->addClickEventListener([dialog, game](Widget*) {
    NorvaAnalytics(73);
    dialog->dismiss();
    // Keeps only the game id, as the first dialog has been dismissed by the time this is called.
    MultGameDialog::create(nullptr, [game](const std::string& name, const std::string& password) {
      joinArcade(game, kModeRoom, name, password);
    })->show();
  });
  dialog->show();
}
