#include "tasks/invitations/InviteDialogs.h"

#include "Android/Toast.h"
#include "core/entries/Social.h"
#include "core/events/Tasks.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/AllProtocols.h"
#include "ui/ServerRequest.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

static constexpr Color within{49, 237, 77, 255};  // reach

template <class Request>
static void exchange(Dialog* dialog, const std::string& action, int id, const std::string& success) {
  Request request;
  request.set_id(id);
  askServer(dialog, {"Yue", action}, request, [=](const typename Request::response&) {
    PopToast(success);
    dialog->dismiss();
    emit(events::exchange_success_action);
  });
}

// --- One player's rewards

static void addTask(ListView* list, const InviteTask& task, const ptc::InviteAward& award) {
  Layout* row = addLayout(list, {0, 0, {}, {930, 106}});
  addPicture(row, task.icon, {0, 53, anchor::left});
  addText(row, award.get_desc(), 30, {86, 53, anchor::left});
  auto* reward = add(row, RichText::create(), {600, 53, anchor::center});
  if (award.get_coin() > 0) {
    reward->append(RichText::text(sf("%d ", award.get_coin()), 30));
    reward->append(RichText::picture("norva_yuncoin.png"));
  }
  reward->append(RichText::text(sf(tr("invite_and_point_lab"), award.get_point()), 30));
  const bool due = task.state == InviteTask::collectable;
  addText(row,
          tr(due                                   ? "invite_no_get_award_lab"
             : task.state == InviteTask::collected ? "invite_geted_award_lab"
                                                   : "invite_nopass_award_lab"),
          30, {929, 53, anchor::right}, due ? within : colors::grey);
}

bool InviteGetAwardUserDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1149, 786}, account_.get_nickname());
  auto* list = add(panel, ListView::create(), {574.5, 243, anchor::bottom, {930, 426}});
  list->setScrollBarEnabled(false);
  const auto tasks = tasksOf(account_);
  const std::array awards{reward_.get_bind_mobile(), reward_.get_level(), reward_.get_vip(), reward_.get_buy_game()};
  for (size_t i = 0; i < tasks.size(); ++i) addTask(list, tasks[i], awards[i]);
  addText(panel, tr("invite_get_user_award_dialog_bottom_tips"), 30, {574.5, 200}, colors::grey);

  const bool due = hasCollectable(account_);
  Button* first =
      addButton(panel, plainButton, tr("game_player_infomation"), {due ? 354.5f : 574.5f, 56, anchor::bottom}, [this] {
        screens::openProfile(account_.get_account_id());
        dismiss();
      });
  if (due)
    first = addButton(panel, plainButton, tr("invite_exhcnage_all_btn_title"), {653, 56, anchor::bottomLeft},
                      [this] { ExchangeAward(); });
  FocusManager::ChangeFocus(first);
  return true;
}

void InviteGetAwardUserDialog::ExchangeAward() {
  exchange<ptc::GetInviteReward>(this, "get_reward", account_.get_id(), tr("get_award_success_tips"));
}

// --- Spending points

static void addAward(Node* parent, const PointAward& award, Point picture, float textX) {
  const AwardLook look = lookOf(award);
  addPicture(parent, look.picture, {picture.x, picture.y});
  addText(parent, look.text, 30, {textX, picture.y, anchor::left});
}

bool InvitePointExchangeDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1149, 786}, tr("invite_exchange_point_dialog_title"));
  addText(panel, sf(tr("invite_can_use_point_lab"), own_.get_usable_point()), 36, {69, 594, anchor::bottomLeft});
  addText(panel, sf(tr("invite_get_count_lab"), own_.get_got_point()), 36, {1081, 594, anchor::bottomRight});
  addNineSlice(panel, "advset_item_bk.png", {574.5, 114, anchor::bottom, {1012, 453}});
  auto* list = add(panel, ListView::create(), {574.5, 114, anchor::bottom, {1012, 453}});
  for (const PointAward& award : own_.get_exchange()) addOffer(list, award);
  addText(panel, tr("invite_exchange_dialog_bottom_tips"), 30, {574.5, 57, anchor::bottom}, colors::grey);
  FocusManager::ChangeFocus(list->getItem(0));
  return true;
}

void InvitePointExchangeDialog::addOffer(ListView* list, const PointAward& award) {
  const bool usable = award.get_usable() == 1;
  Tile* row = add(list, Tile::create(), {0, 0, {}, {1012, 75}});
  ImageView* lit = addNineSlice(row, "game_queue_item_press.png", {0, 0, anchor::bottomLeft, {1012, 75}});
  addPicture(row, "gamedetail_rank_line.png", {506, 0, anchor::bottom, {944, 2}});
  addText(row, award.get_name(), 32, {40, 37.5, anchor::left});
  addAward(row, award, {422.5, 37.5}, 465);
  addText(row, sf(tr("invite_exchange_num_tips_lab"), award.get_point()), 30, {947, 37.5, anchor::right},
          usable ? within : colors::grey);
  addPicture(row, "horizroll_arrow_right_icon.png", {958, 37.5, anchor::left});
  row->setLook([lit](bool pressed) { lit->setVisible(pressed); });
  row->addClickEventListener([this, usable, &award](Widget*) {
    usable ? make<ExchangeTipsDilaog>(award)->ownedBy(this)->show() : PopToast(tr("invite_point_less_tips"));
  });
}

bool ExchangeTipsDilaog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {809, 448});
  addAward(panel, award_, {339, 339}, 371);
  addText(panel, sf(tr("invite_exchange_dialog_tips"), award_.get_point()), 30, {404.5, 234, anchor::bottom});
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("common_cancel"), {61, 82, anchor::bottomLeft}, [this] { dismiss(); }));
  addButton(panel, plainButton, tr("common_sure"), {458, 82, anchor::bottomLeft}, [this] { ExchangeAward(); });
  return true;
}

void ExchangeTipsDilaog::ExchangeAward() {
  exchange<ptc::ExchangeInviteReward>(this, "exchange", award_.get_id(), tr("exchanget_success_tips"));
}
