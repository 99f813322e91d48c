/*
 * Edits copies of two settings, the receive mode and the set of permitted groups, and applies them
 * on confirmation. The mode is stored on the device alone, while the groups also go to the
 * service. They are stored locally before the answer and put back if it is a failure.
 */
#include "ingame/dialogs/GameVoiceSettingDialog.h"

#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/screen/ChatIntake.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "ui/ServerRequest.h"
#include "ui/controls/SettingBtn.h"
#include "ui/focus/FocusManager.h"

bool GameVoiceSettingDialog::init() {
  if (!GameDialog::init()) return false;
  mode_ = UserProfile::getDefaultReceiveMsgType();
  // The mode is also the index of the focused option below, so a stored 5 would reach past the
  // three buttons.
  if (mode_ < 0 || mode_ > 2) mode_ = 0;
  // A code is one character: "1,4" gives the set of '1' and '4'.
  for (const char code : UserProfile::getFriendMsgPermission())
    if (code != ',') groups_.insert(code);
  shownGroups_ = groups_;

  Layout* panel = addLargeFrame(tr("game_voice_setting_advance"));
  addCaption(panel, tr("game_voice_receive_message"), tr("game_voice_receive_message_tip"), {80, 592});
  // Each option's value equals its position, which makes modes[mode_] the chosen button.
  // Reordering the options would break that.
  const auto modes = addOptions(panel,
                                {{tr("game_voice_receive_message_on"), 0},
                                 {tr("game_voice_receive_message_on_only_outgame"), 1},
                                 {tr("game_voice_receive_message_off"), 2}},
                                mode_, {232.5, 530, anchor::center, {375, 135}}, 341, [this](int mode) {
                                  mode_ = mode;
                                  return true;
                                });
  addCaption(panel, tr("game_voice_receive_message_permition"), tr("game_voice_receive_message_permition_tip"),
             {80, 427});
  addGroup(panel, tr("my_friend_lab"), '4', {318, 365})->setName("myFriendButton");
  addGroup(panel, tr("my_flow_lab"), '1', {828, 365})->setName("jyzdjsButton");
  addGroup(panel, tr("my_fans_lab"), '3', {318, 272});
  addGroup(panel, tr("stranger_lab"), '0', {828, 272});
  addYesAndNo(panel, [this] { confirm(); });
  FocusManager::ChangeFocus(modes[mode_]);
  return true;
}

Widget* GameVoiceSettingDialog::addGroup(Node* panel, const std::string& title, char code, Point center) {
  SettingBtn* toggle =
      addSettingButton(panel, title, {center.x, center.y, anchor::center, {546, 135}}, [this, code](Widget* clicked) {
        // Erasing returns zero when the code was absent, and then it is inserted. The tick follows
        // the set, so the two can't disagree.
        if (!groups_.erase(code)) groups_.insert(code);
        static_cast<SettingBtn*>(clicked)->setTickVisible(groups_.contains(code));
      });
  toggle->setTickVisible(groups_.contains(code));
  return toggle;
}

void GameVoiceSettingDialog::confirm() {
  // The mode needs no answer, so it is kept even when the groups are unchanged or the press is
  // refused below.
  if (mode_ != UserProfile::getDefaultReceiveMsgType()) UserProfile::setDefaultReceiveMsgType(mode_);
  // Another device may have changed them since.
  if (groups_ == shownGroups_) return PopToast(tr("game_menu_setting_success"));
  if (screens::refusesPress()) return;
  std::string groups;
  // The set is sorted: '4' and '0' become "0,4". With no group left the string is empty, and it is
  // sent like that.
  for (const char code : groups_) groups += (groups.empty() ? "" : ",") + std::string(1, code);
  ptc::SetFriendPermisstion request;
  request.set_new_message_remind(groups);
  // The game goes on meanwhile, and may end; the dialog may come again before the answer, and shows the new choice.
  const std::string before = UserProfile::getFriendMsgPermission();
  UserProfile::setFriendMsgPermission(groups);
  // Only the old value is captured, never the dialog, so the answer may arrive after the dialog
  // has closed.
  const auto take = [before](int code, const std::string&, const ptc::SetFriendPermisstion::response* reply) {
    if (reply && reply->get_ret() == 0) return PopToast(tr("game_menu_setting_success"));
    // Both a refusal and a missing reply restore the old groups; only the missing one leaves open
    // what the service has stored, hence the question to it.
    UserProfile::setFriendMsgPermission(before);
    if (!reply) GetFriendPermission();  // the service may have the new ones
    toastFailure(serverRequest::endOf(code, reply), Wording::numbered);
  };
  ptc::send(loginRequests(), request, take, "message groups");
}
