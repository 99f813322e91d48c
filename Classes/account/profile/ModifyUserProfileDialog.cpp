/*
 * Builds the menu of profile edits and takes each press to its next step. Some rows open their
 * dialog at once through open(), others first ask the server and let the reply decide what opens,
 * and the skin and background rows dismiss the menu before they hand over to another screen. The
 * nickname row opens nothing itself: it emits whether a change is allowed, and the page's listener
 * goes on from there. The menu stays up when there are no titles to offer or the user's own record
 * could not be read.
 */
#include "account/profile/ModifyUserProfileDialog.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/profile/ModifyAddressDialog.h"
#include "account/profile/ModifyUserContactDialog.h"
#include "account/profile/ModifyUserTitleDialog.h"
#include "account/profile/ProfileRows.h"
#include "account/profile/UserInfoChangeGenderBirthdayDialog.h"
#include "account/profile/UserInfoChangeHeadDialog.h"
#include "account/profile/UserInfoTextDialogs.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Membership.h"
#include "ui/WhileAlive.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"
#include "ui/player/SkinManagement.h"

namespace {

/// Who is no member may change the name once. The dialog closes when that is known.
void checkNickname(Dialog* dialog) {
  // The menu is dismissed before the event goes out, because hearProfileEdits answers either event
  // by putting the next dialog or offer on the page.
  const auto answer = [dialog](bool may) {
    dialog->dismiss();
    emit(may ? events::userinfoscene_event_canchangenickname : events::userinfoscene_event_cantchangenickname);
  };
  if (isMember(Membership::vip)) return answer(true);
  askServer(dialog, ptc::changenicknamenum(), [answer](const ptc::changenicknamenum::response& reply) {
    const auto& changes = reply.get_user_operation_info();
    // The change is allowed when the count is present and 0 or less. A count of 1 refuses it, and
    // so does a reply without the count.
    answer(changes.has_modify_nickname_num() && changes.get_modify_nickname_num() <= 0);
  });
}

void changeSkin() {
  screens::pickProfileSkin(tr("userinfo_save_and_preview"), [](const std::string& skin) {
    SkinManagement::getInstance()->reportUserSkin(skin, [] { emit(events::userinfoscene_event_change_skin); });
  });
}

}  // namespace

// The next dialog goes on the menu's own parent, so it does not hang on the menu that is about to
// go. The parent is read from the menu, hence dismiss() comes last.
template <class Next, class... Arguments>
void ModifyUserProfileDialog::open(const Arguments&... arguments) {
  make<Next>(parentNode(), arguments...)->show();
  dismiss();
}

bool ModifyUserProfileDialog::init() {
  constexpr int contactOpened = 86;
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1154, 792}, tr("userinfo_modifyuserinfo_dialog_title"), 690);
  addNineSlice(panel, "rechargeitem_bk.png", {68, 645, anchor::topLeft, {1017, 580}});
  ListView* list = add(panel, ListView::create(), {68, 68, anchor::bottomLeft, {1017, 577}});
  const auto addRow = [list](const std::string& text, OnClick onClick) {
    Widget* row = UserCenterModifyDilaogItem::create(text);
    row->addClickEventListener(onClick);
    list->pushBackItem(row);
  };
  const auto closing = [this](std::function<void()> go) {
    return [this, go = std::move(go)] {
      dismiss();
      go();
    };
  };

  addRow(tr("userinfo_changehead"), [this] { open<UserInfoChangeHeadDialog>(); });
  addRow(tr("userinfo_changenickname"), [this] { checkNickname(this); });
  addRow(tr("userinfo_modeify_title"), [this] { getUserTitleList(); });
  addRow(tr("userinfo_change_skin"), closing(changeSkin));
  addRow(tr("userinfo_change_backgroud"), closing([] { screens::showSetBackground(); }));
  addRow(tr("userinfo_userinfochangemottodialog_title"), [this] { open<UserInfoChangeMottoDialog>(); });
  addRow(tr("userinfo_modify_contact"), [this] {
    NorvaAnalytics(contactOpened);
    // The form sends all of it: what the phone has hidden since would show again.
    screens::readOwnRecord(whileAlive(this, [this, finish = serverRequest::wait(this, this)](bool read) {
      // The wait has to end on both outcomes. If the record could not be read, the contact form
      // stays closed and the menu remains.
      finish();
      read ? open<ModifyUserContactDialog>() : toastFailure({0, ptc::NO_RESULT});
    }));
  });
  addRow(tr("userinfo_modify_sex_and_constellation"), [this] { open<UserInfoChangeGenderBirthdayDialog>(); });
  // The address row is missing only when both checks hold: Tibrexo with the English client has
  // none, while either one alone still shows it.
  if (!IsTibrexo() || !IsEnglishClient()) addRow(tr("userinfo_nodify_add_lab"), [this] { getLocationInfo(); });
  FocusManager::ChangeFocus(list->getItem(0));
  return true;
}

void ModifyUserProfileDialog::getUserTitleList() {
  constexpr int titlesOpened = 88;
  askServer(this, ptc::GetUserTitleList(), [this](const ptc::GetUserTitleList::response& reply) {
    // Without titles the menu stays open under the toast, and nothing is counted as opened.
    if (reply.get_account_titles().empty()) return PopToast(tr("userprofile_no_usertitle_tips"));
    NorvaAnalytics(titlesOpened);
    open<ModifyUserTitleDialog>(reply.get_account_titles());
    noteUnaskedOffer();  // one press changes it
  });
}

void ModifyUserProfileDialog::getLocationInfo() {
  askServer(this, ptc::getAddressConfig(), [this](const ptc::getAddressConfig::response& reply) {
    const auto& config = reply.get_content();
    // A province id above 0 means that the service already holds an address, which is then shown
    // for modification; otherwise the user goes straight to entering one.
    config.get_user().get_province_id() > 0 ? open<ModifyAddressDialog>(config) : open<UserInfoChangeAddDialog>(config);
  });
}
