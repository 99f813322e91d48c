/*
 * Lets the user tick which of four kinds of players are permitted something. The stored setting, a
 * text that lists relation numbers, becomes a set that ticks the rows; submitting joins the
 * numbers of the ticked rows into such a text again, sends it and stores it once accepted.
 * forMessages_ chooses the title, the setting read, the field sent and the setting written, and
 * these have to stay in agreement.
 */
#include "social/profile/SetFriendPermissionDialog.h"

#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/screen/ChatIntake.h"
#include "core/text/IdLists.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "protocol/WebProtocol8.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/TableRow.h"

namespace {

/// A kind of players, and whether they may.
class FriendRelationshipItem : public TableRow {
 public:
  FriendRelationshipItem(std::string title, const std::set<int>& permitted, int relation)
      : relation(relation), title_(std::move(title)), permitted_(permitted.contains(relation)) {}
  bool init() override;
  bool isCheck() const { return box_->isCheck(); }

  const int relation;

 private:
  const std::string title_;
  const bool permitted_;  // at first
  // Null until init() has run, so isCheck() may be called only after that.
  CheckBoxItem* box_ = nullptr;
};

bool FriendRelationshipItem::init() {
  if (!TableRow::init()) return false;
  addText(this, title_, 36, {92, middle, anchor::left});
  box_ = addCheckBox(permitted_);
  return true;
}

}  // namespace

std::set<int> permittedRelations(const std::string& setting) {
  // The set drops duplicates and the order: 4, 1, 4 becomes {1, 4}. With no ids it is empty, and
  // no row starts ticked.
  const std::vector<int> relations = idsIn(setting);
  return {relations.begin(), relations.end()};
}

bool SetFriendPermissionDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1149, 786},
                           tr(forMessages_ ? "adv_push_set_dialog_title" : "adv_userprofile_set_dialog_title"), 685);
  const Place box{574.5, 286, anchor::bottom, {985, 312}};
  addNineSlice(panel, "advset_item_bk.png", box);
  ListView* list = add(panel, ListView::create(), box);

  const std::set<int> permitted =
      permittedRelations(forMessages_ ? UserProfile::getFriendMsgPermission() : UserProfile::getFriendPagePermission());
  // The numbers are those that the setting lists, and their order here is that of the rows. If the
  // setting holds 1 and 4, the first two rows start ticked.
  constexpr std::pair<const char*, int> kinds[] = {
      {"my_friend_lab", 4}, {"my_flow_lab", 1}, {"my_fans_lab", 3}, {"stranger_lab", 0}};
  // The rows belong to the list, and send copies these plain pointers, so no row may be removed
  // while the dialog is open.
  std::vector<const FriendRelationshipItem*> rows;
  for (const auto& [title, relation] : kinds)
    rows.push_back(add(list, make<FriendRelationshipItem>(tr(title), permitted, relation), {}));

  // Goes by the order of the rows: with the first and third ticked, checked is {4, 3}. With none
  // ticked, the list made from nothing is still submitted.
  const auto send = [this, rows] {
    std::vector<int> checked;
    for (const auto* row : rows)
      if (row->isCheck()) checked.push_back(row->relation);
    submit(listOf(checked));
  };
  // Up from either button leads to the last row, so the focus can get back into the list.
  for (Button* button :
       {addButton(panel, plainButton, tr("common_cancel"), {201, 106, anchor::bottomLeft}, [this] { dismiss(); }),
        addButton(panel, plainButton, tr("common_submit"), {660, 106, anchor::bottomLeft}, send)})
    button->setUpFocusWidget(list->getItems().back());
  FocusManager::ChangeFocus(list->getItem(0));
  return true;
}

void SetFriendPermissionDialog::submit(const std::string& permitted) {
  if (screens::refusesPress()) return;
  ptc::SetFriendPermisstion request;
  forMessages_ ? request.set_new_message_remind(permitted) : request.set_personal_info_lookup(permitted);
  // The local setting changes only here, so that a refused request leaves it as it was.
  const auto accepted = [this, permitted](const ptc::SetFriendPermisstion::response& reply) {
    PopToast(reply.get_msg());
    forMessages_ ? UserProfile::setFriendMsgPermission(permitted) : UserProfile::setFriendPagePermission(permitted);
    dismiss();
  };
  askServer(this, request, accepted, [] { GetFriendPermission(); });  // without an answer it may hold, too
}
