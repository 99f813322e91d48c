/*
 * Runs the invitation screen: the user's points and code on the left, the invited players on the
 * right. getData asks the server on each entry and when the screen is outdated, stores the reply
 * in own_, reward_ and invited_, and redraws from them. Until the first reply own_ is empty and
 * the buttons do nothing. Dialogs work on copies of these figures, so one still open at a new
 * reply is closed and built again through openAgain_, which remembers how it was opened.
 */
#include "tasks/invitations/InviteScene.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Settings.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/events/Pay.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/AllProtocols.h"
#include "tasks/invitations/InviteDialogs.h"
#include "tasks/invitations/InviteListItem.h"
#include "ui/FitWidth.h"
#include "ui/Spending.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/list/PagedGrid.h"
#include "ui/player/NameRow.h"

bool InviteScene::init() {
  if (!NorvaScene::init()) return false;
  NorvaAnalytics(146);
  setBackEnable(true);
  addScreenTitle(this, tr("my_invite_scene_title"));
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  addPicture(this, "image/invite_account_info_layout_bk.png", {90, 577, anchor::bottomLeft, {570, 358}});
  figures_ = addLayout(this, {});
  auto* name = add(this, NameRow::create(36, 380), {375, 893, anchor::center});
  name->showOwn();
  on(lifetime(), events::MyUser_EventCuscomName, [name] { name->showOwn(); });  // a prize may be a membership
  addButtons();

  const auto fill = [this](InviteListItem* row, const ptc::InviteAccountInfo& account) {
    row->setData(account);
    // The handler holds a copy of the account, since the next reply replaces the contents of
    // invited_.
    row->addClickEventListener([this, account](Widget*) { open(account); });
  };
  list_ = add(this,
              PagedGrid::create({.view = {1190, 835}, .cell = {1190, 140}, .item = {35, 0, anchor::bottomLeft}},
                                gridItems<InviteListItem>(invited_, fill)),
              {685, 110});
  emptyHint_ = addPicture(this, "image/invite_list_empty_tips_img.png", {1280, 527.5});
  emptyHint_->setVisible(false);
  whenOutdated(this, [this](std::function<void()> known) { getData(std::move(known)); });
  return true;
}

static bool canShare() {
  return Global::getChannelName() != "tibrexo";
}

/// What stands below the button that shares takes its place where there is none.
static Place belowSharing(float y) {
  // Without the button that shares, the rules button goes from 110 to 250 and the invite code from
  // 246 to 386.
  return {375, canShare() ? y : y + 140, anchor::bottom};
}

void InviteScene::addButtons() {
  FocusManager::ChangeFocus(
      addButton(this, smallTitleButton, tr("invite_exchange_btn_title"), {375, 600, anchor::bottom}, [this] {
        if (own_) offerAwards();
      }));
  addButton(this, smallTitleButton, tr("invite_btn_title"), {375, 290, anchor::bottom}, [this] {
    if (own_)
      screens::showShareInvitation(own_->get_invite_code(), {own_->get_share_title(), own_->get_share_content(),
                                                             own_->get_share_pic(), own_->get_invate_url()});
  })->setVisible(canShare());
  addButton(this, {"image/exchange_role_btn_normal.png", "image/exchange_role_btn_select.png", ""}, "",
            belowSharing(110), [this] {
              if (own_) screens::openAwardRules(own_->get_rule());
            });
}

void InviteScene::onEnter() {
  NorvaScene::onEnter();
  getData();
}

// Needs own_ to be set. It stores a call to itself in openAgain_, so a new reply can repeat it
// with the new own_.
void InviteScene::offerAwards() {
  openAgain_ = [this] { offerAwards(); };
  dialog_ = make<InvitePointExchangeDialog>(this, *own_);
  dialog_->show();
}

// Takes an id instead of an account, so a repeat after a reload finds the fresh entry. For a
// player no longer in invited_ nothing opens, and openAgain_ stays as it was.
void InviteScene::showTasksOf(int guest) {
  const auto account = std::ranges::find(invited_, guest, &ptc::InviteAccountInfo::get_id);
  if (account == invited_.end()) return;
  openAgain_ = [=, this] { showTasksOf(guest); };
  dialog_ = make<InviteGetAwardUserDialog>(this, reward_, *account);
  dialog_->show();
}

// `known` runs only once a reply is on the screen; after a failure getData does not call it.
void InviteScene::getData(std::function<void()> known) {
  const auto show = [this, known](const ptc::GetInviteInfo::response& reply) {
    // All three are stored before anything is drawn: showFigures reads own_, and a dialog that
    // opens again is built from the new values.
    own_ = reply.get_result().get_account_info();
    reward_ = reply.get_result().get_users_info().get_reward();
    invited_ = reply.get_result().get_users_info().get_data();
    showFigures();
    emptyHint_->setVisible(invited_.empty());
    list_->reload();
    if (dialog_ && dialog_->isShowing()) {
      dialog_->dismiss();
      // The call assigns openAgain_ anew, which would destroy the function while it runs, so a
      // copy is called.
      const auto openAgain = openAgain_;
      openAgain();
      noteUnaskedOffer();
    }
    if (known) known();
  };
  // The last handler hides the picture for an empty list, which thus stands only for a reply that
  // brought no players.
  askServer(this, ptc::GetInviteInfo(), show, FAILURE_ON_PAGE, [this] { emptyHint_->setVisible(false); });
}

void InviteScene::showFigures() {
  const auto addCoins = [this](const std::string& text, float y) {
    auto* line = add(figures_, RichText::create(), {375.5, y, anchor::bottom});
    line->append(RichText::text(text + " ", 30));
    line->append(RichText::picture("image/norva_yuncoin.png"));
  };
  // The lines are created again at each reply; without this they would pile up on the old ones.
  figures_->removeAllChildren();
  const int points = countOf(own_->get_usable_point());
  // The card behind starts at 90 and is 570 wide, so 375 is its middle and a width of 540 leaves
  // 15 free on either side.
  fitWidth(addText(figures_, std::to_string(points), 88, {375, 817, anchor::center}, {12, 154, 229, 255}), 540);
  addText(figures_, sf(tr("invite_point_count_lab"), points), 30, {375, 746, anchor::center});
  addCoins(sf(tr("invite_get_count_lab"), countOf(own_->get_got_coin())), 510);
  addCoins(sf(tr("invite_can_get_count_lab"), countOf(own_->get_not_have_coin())), 447);
  addText(figures_, sf(tr("invite_code_lab"), own_->get_invite_code()), 30, belowSharing(246), colors::yellow);
}

// Judges by the copy that the row holds, while the dialog looks the player up again by id.
void InviteScene::open(const ptc::InviteAccountInfo& account) {
  if (isAllCollected(account))
    screens::openProfile(account.get_account_id());
  else
    showTasksOf(account.get_id());
}
