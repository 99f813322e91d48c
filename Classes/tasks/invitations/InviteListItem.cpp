/*
 * Draws one row of the list of invited players. init creates the widgets empty and setData fills
 * them from an account, so init must have run first. A later setData replaces all that the one
 * before has shown. Icons and caption follow the rules in InviteRules, as does the dialog that the
 * row leads to.
 */
#include "tasks/invitations/InviteListItem.h"

#include "core/text/NorvaLanguage.h"
#include "tasks/invitations/InviteRules.h"
#include "ui/Build.h"
#include "ui/list/TextRow.h"
#include "ui/player/PlayerMarks.h"

bool InviteListItem::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{1130, 140});
  setLook(framedRow(this, {565, 70}, {1110, 120}));
  avatar_ = add(this, Avatar::create(75), {70.5, 70, anchor::center});
  name_ = add(this, NameRow::create(36, 311), {125, 70, anchor::left});
  for (size_t i = 0; i < tasks_.size(); ++i) tasks_[i] = add(this, ImageView::create(), {560.f + 86 * i, 70});
  action_ = addText(this, "", 36, {1064, 70, anchor::right});
  addPicture(this, "horizroll_arrow_right_icon.png", {1070, 70, anchor::left});
  return true;
}

void InviteListItem::setData(const ptc::InviteAccountInfo& account) {
  // A vip level below 1 means no membership, even if get_is_svip is 1.
  const Membership membership = account.get_vip() < 1        ? Membership::none
                                : account.get_is_svip() == 1 ? Membership::svip
                                                             : Membership::vip;
  avatar_->show(membership, account.get_avatar(), titlePicture(account));
  name_->show(account.get_nickname(), membership, account.get_faith_level(), account.get_faith_icon());
  const auto tasks = tasksOf(account);
  for (size_t i = 0; i < tasks.size(); ++i) tasks_[i]->loadTexture(tasks[i].icon);
  const bool due = hasCollectable(account);
  // The two tests cannot clash: with all four tasks collected, none is collectable.
  action_->setString(tr(isAllCollected(account) ? "invite_frient_info_lab"
                        : due                   ? "invite_get_award_lab"
                                                : "invite_look_award_lab"));
  action_->setTextColor(due ? Color{49, 237, 77, 255} : Color::white);
}
