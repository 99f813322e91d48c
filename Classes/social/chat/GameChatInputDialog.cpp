/*
 * Takes one typed line, offers it to the owner's callback and closes once the line is accepted or
 * no callback is set. An accepted line also goes to the front of the phrases stored on the device.
 */
#include "social/chat/GameChatInputDialog.h"

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/Build.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool GameChatInputDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1100, 735}, tr("game_menu_room_chat_custom"));
  setBackgroundType(BACKGROUND_NONE);
  addText(panel, tr("game_menu_room_chat_custom_input_tips"), 26, {550, 385});
  TextInput* input = addInput(panel, "", {550, 460, anchor::center, {705, 70}}, {.maxLength = 30});
  addButton(panel, plainButton, tr("common_cancel"), {380, 150}, [this] { dismiss(); });
  addButton(panel, plainButton, tr("common_sure"), {710, 150}, [this, input] { confirm(input->getText()); });
  FocusManager::ChangeFocus(input);
  return true;
}

void GameChatInputDialog::confirm(const std::string& line) {
  if (line.empty()) return PopToast(tr("game_menu_room_chat_custom_input_empty_tips"));
  if (onComplete_ && !onComplete_(line)) return;
  // The new line leads and its older twin is skipped: with a, b, c stored, b gives b, a, c and d
  // gives d, a, b.
  std::vector<std::string> lines{line};
  for (const std::string& older : UserProfile::getGameRoomChatLocal())
    if (older != line && lines.size() < 3) lines.push_back(older);
  UserProfile::setGameRoomChatLocal(lines);
  dismiss();
}
