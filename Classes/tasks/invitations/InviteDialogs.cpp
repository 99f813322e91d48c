/*
 * Shows three dialogs of the invitation screen: what one invited player's tasks bring, the list of
 * awards that points buy, and the question asked before buying one. Each keeps its own const copy
 * of the server's data and builds its widgets in init, so new figures need a new dialog. Both
 * requests, to collect and to spend, go through exchange, which closes the dialog that sent them
 * and emits exchange_success_action. The award list does not spend by itself: a row opens the
 * question dialog, and that one sends the request.
 */
#include "tasks/invitations/InviteDialogs.h"

#include "Android/Toast.h"
#include "core/entries/Social.h"
#include "core/events/Pay.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/AllProtocols.h"
#include "ui/Spending.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

static constexpr Color within{49, 237, 77, 255};  // reach

// Sends a request that carries only an id. The caller names Request explicitly, as no argument
// gives it away; the type needs set_id and a nested response.
template <class Request>
static void exchange(Dialog* dialog, int id, const std::string& success) {
  Request request;
  request.set_id(id);
  // The dialog is dismissed before the event goes out, so listeners run when its closing has
  // already been asked for.
  const auto exchanged = [=](const typename Request::response&) {
    PopToast(success);
    dialog->dismiss();
    emit(events::exchange_success_action);
  };
  // The success event also goes out for a refusal with code 0, so a listener must not take it as
  // proof of an exchange. The dialog is not dismissed here, and other codes emit nothing.
  const auto refused = [](const ServerFailure& failure) {
    if (failure.code == 0) emit(events::exchange_success_action);
  };
  spend(dialog, request, exchanged, refused);
}

// --- One player's rewards

class InviteGetAwardUserDialogItem : public Layout {
 public:
  InviteGetAwardUserDialogItem(InviteTask task, ptc::InviteAward award)
      : task_(std::move(task)), award_(std::move(award)) {}
  bool init() override;

 private:
  const InviteTask task_;
  const ptc::InviteAward award_;
};

bool InviteGetAwardUserDialogItem::init() {
  if (!Layout::init()) return false;
  setContentSize(930, 106);
  addPicture(this, task_.icon, {0, 53, anchor::left});
  addText(this, award_.get_desc(), 30, {86, 53, anchor::left})->setOneLine(390);
  // Coins and points share one RichText, so the whole stays centred at 600 whether or not coins
  // come first.
  auto* reward = add(this, RichText::create(), {600, 53, anchor::center});
  if (award_.get_coin() > 0) {
    reward->append(RichText::text(sf("%d ", award_.get_coin()), 30));
    reward->append(RichText::picture("norva_yuncoin.png"));
  }
  reward->append(RichText::text(sf(tr("invite_and_point_lab"), countOf(award_.get_point())), 30));
  // Only a collectable task is green; collected and open ones are both grey and differ by their
  // words alone.
  const bool due = task_.state == InviteTask::collectable;
  addText(this,
          tr(due                                    ? "invite_no_get_award_lab"
             : task_.state == InviteTask::collected ? "invite_geted_award_lab"
                                                    : "invite_nopass_award_lab"),
          30, {929, 53, anchor::right}, due ? within : colors::grey);
  return true;
}

bool InviteGetAwardUserDialog::init() {
  if (!Dialog::init()) return false;
  closeInDoubt(this);
  Layout* panel = addFrame(this, {1149, 786}, account_.get_nickname());
  // Four rows of 106 take 424 of the 426 in height, so the list can do without a scroll bar.
  auto* list = add(panel, ListView::create(), {574.5, 243, anchor::bottom, {930, 426}});
  list->setScrollBarEnabled(false);
  const auto tasks = tasksOf(account_);
  // The order must be that of tasksOf: phone, level, membership, game. The loop pairs tasks[i]
  // with awards[i], so a change in one place alone would put a reward beside the wrong task.
  const std::array awards{reward_.get_bind_mobile(), reward_.get_level(), reward_.get_vip(), reward_.get_buy_game()};
  for (size_t i = 0; i < tasks.size(); ++i) list->pushBackItem(make<InviteGetAwardUserDialogItem>(tasks[i], awards[i]));
  addText(panel, tr("invite_get_user_award_dialog_bottom_tips"), 30, {574.5, 200}, colors::grey);

  // With something to collect, the profile button moves from the middle, 574.5 of 1149, left to
  // 354.5 and makes room for a second button, which then takes the focus in its place.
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

// Sends get_id, not the get_account_id that opens the profile. The request names no single task,
// so one button serves the whole player.
void InviteGetAwardUserDialog::ExchangeAward() {
  exchange<ptc::GetInviteReward>(this, account_.get_id(), tr("get_award_success_tips"));
}

// --- Spending points

static void addAward(Node* parent, const PointAward& award, Point picture, float textX) {
  const AwardLook look = lookOf(award);
  addPicture(parent, look.picture, {picture.x, picture.y});
  addText(parent, look.text, 30, {textX, picture.y, anchor::left});
}

class InvitePointExchangeDialogItem : public Tile {
 public:
  explicit InvitePointExchangeDialogItem(PointAward award) : award_(std::move(award)) {}
  bool init() override;

 private:
  const PointAward award_;
};

bool InvitePointExchangeDialogItem::init() {
  if (!Tile::init()) return false;
  setContentSize(1012, 75);
  ImageView* lit = addNineSlice(this, "game_queue_item_press.png", {0, 0, anchor::bottomLeft, {1012, 75}});
  addPicture(this, "gamedetail_rank_line.png", {506, 0, anchor::bottom, {944, 2}});
  addText(this, award_.get_name(), 32, {40, 37.5, anchor::left})->setOneLine(340);
  addAward(this, award_, {422.5, 37.5}, 465);
  // An award out of reach is only greyed here: its row can still be pressed, and addOffer answers
  // with a toast.
  addText(this, sf(tr("invite_exchange_num_tips_lab"), countOf(award_.get_point())), 30, {947, 37.5, anchor::right},
          award_.get_usable() == 1 ? within : colors::grey);
  addPicture(this, "horizroll_arrow_right_icon.png", {958, 37.5, anchor::left});
  setLook([lit](bool pressed) { lit->setVisible(pressed); });
  return true;
}

bool InvitePointExchangeDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1149, 786}, tr("invite_exchange_point_dialog_title"));
  addText(panel, sf(tr("invite_can_use_point_lab"), countOf(own_.get_usable_point())), 36,
          {69, 594, anchor::bottomLeft});
  addText(panel, sf(tr("invite_get_count_lab"), countOf(own_.get_got_point())), 36, {1081, 594, anchor::bottomRight});
  addNineSlice(panel, "advset_item_bk.png", {574.5, 114, anchor::bottom, {1012, 453}});
  auto* list = add(panel, ListView::create(), {574.5, 114, anchor::bottom, {1012, 453}});
  for (const PointAward& award : own_.get_exchange()) addOffer(list, award);
  if (own_.get_exchange().empty()) addText(panel, tr("list_empty_tips"), 30, {574.5, 340}, colors::grey);
  addText(panel, tr("invite_exchange_dialog_bottom_tips"), 30, {574.5, 57, anchor::bottom}, colors::grey);
  FocusManager::ChangeFocus(list->getItem(0));
  return true;
}

// The click handler keeps a reference to the award and reads it at the press, so callers must pass
// one that lives as long as the row, such as an element of own_.
void InvitePointExchangeDialog::addOffer(ListView* list, const PointAward& award) {
  Widget* row = add(list, make<InvitePointExchangeDialogItem>(award), {});
  row->addClickEventListener([this, &award](Widget*) {
    if (award.get_usable() != 1) return PopToast(tr("invite_point_less_tips"));
    make<ExchangeTipsDilaog>(award)->ownedBy(this)->show();
  });
}

bool ExchangeTipsDilaog::init() {
  if (!Dialog::init()) return false;
  closeInDoubt(this);
  Layout* panel = addFrame(this, {809, 448});
  addAward(panel, award_, {339, 339}, 371);
  addText(panel, sf(tr("invite_exchange_dialog_tips"), countOf(award_.get_point())), 30, {404.5, 234, anchor::bottom});
  // Cancel takes the focus, so a hasty second press does not spend points.
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("common_cancel"), {61, 82, anchor::bottomLeft}, [this] { dismiss(); }));
  addButton(panel, plainButton, tr("common_sure"), {458, 82, anchor::bottomLeft}, [this] { ExchangeAward(); });
  return true;
}

// Only the award's id is sent; the price shown in the dialog is not part of the request.
void ExchangeTipsDilaog::ExchangeAward() {
  exchange<ptc::ExchangeInviteReward>(this, award_.get_id(), tr("exchanget_success_tips"));
}
