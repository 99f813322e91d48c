/*
 * Lets the user follow a player, with an optional message of up to 50 characters. On the button,
 * follow checks for a chat ban and for the same change already under way, then emits the fixed
 * greeting, the typed text if there is any, and the change of relation, in that order. The dialog
 * itself sends nothing to a server for these; it hands them over as events.
 */
#include "social/profile/FollowDialog.h"

#include "Android/Toast.h"
#include "core/entries/Account.h"
#include "core/entries/Input.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "social/Relations.h"
#include "social/TickRow.h"
#include "ui/Build.h"
#include "ui/controls/TextInput.h"

namespace {

/// Whether the typed message goes along.
class SelectLayout : public TickRow {
 public:
  SelectLayout() : TickRow(tr("userprofile_follow_selection"), Color::white, colors::green) {}
  bool init() override {
    if (!TickRow::init()) return false;
    setContentSize(Size{800, 50});
    add(nullptr, line_, {400, 25, anchor::center});
    addClickEventListener([this](Widget*) { setItemSelect(!getSelectType()); });
    return true;
  }
};

}  // namespace

bool FollowDialog::init() {
  if (!FormDialog::init()) return false;
  dismissWhenBlocked(this, account_);
  setTitle(tr("userprofile_follow"));
  TextInput* input =
      addInput(getContainer(), "", {574.5, 460, anchor::bottom, {701, 152}}, {.maxLength = 50, .multiline = true});
  input->setTextColor(colors::grey);
  input->setText(sf(tr("userprofile_follow_tip"), MyUser::getNickname()));
  const SelectLayout* withMessage = add(getContainer(), make<SelectLayout>(), {574.5, 374, anchor::bottom});
  setButton(tr("common_cancel"));
  // The tick and the text are read when the button is pressed. Without the tick an empty string is
  // passed, which follow takes as no message.
  setButton(
      tr("userprofile_follow"), [=, this] { follow(withMessage->getSelectType() ? input->getText() : ""); }, true);
  return true;
}

void FollowDialog::follow(const std::string& message) {
  if (screens::refusesPress()) return;  // once for all that follows
  // A banned user sends nothing and is not made to follow either. The dialog stays open, so the
  // press can be repeated.
  if (MyUser::getChatDisEnable() == 1) {
    screens::readOwnRecord(nullptr);  // the ban may have ended
    return PopToast(tr("chat_send_msg_disenable_tips"));
  }
  const RelationChange change{RelationChangeAction::follow, account_};
  if (isUnderWay(change)) return dismiss();  // the messages are out, too
  // The greeting and the typed message share one event, chosen by whether the dialog was opened
  // from a chat.
  const auto& send = fromChat_ ? events::USER_PROFILE_SEND_MSG_ON_CHATTING : events::USER_PROFILE_SEND_MSG;
  emit(send, tr("userprofile_i_follow_you"));
  if (!message.empty()) emit(send, message);
  emit(events::USER_PROFILE_CHANGE_RELATION, change);
  dismiss();
}
