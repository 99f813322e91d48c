/*
 * Runs a screen with two tabs: an explanation in pictures and a list of players to invite. One
 * request, made on each entry, brings both, along with whether the user may invite and what that
 * right costs; showTab then decides what is visible. A click on a row slides a popup into it,
 * which leads to the profile or to invite(). That sends a chat message or, if the right is
 * missing, offers to sell it.
 */
#include "catalog/detail/together/GameLanPlayListScene.h"

#include "Android/Toast.h"
#include "catalog/detail/together/GameLanTipsLoopLayout.h"
#include "catalog/detail/together/LanPlayPopup.h"
#include "core/entries/Lobby.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "net/http/ServiceTime.h"
#include "pay/LowBalance.h"
#include "social/chat/ChatSender.h"
#include "ui/Spending.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/list/PagedGrid.h"
#include "ui/tabs/TabColumn.h"

// These follow the order of the titles given to addTabColumn.
static constexpr int explanationTab = 0, accountsTab = 1;

bool GameLanPlayListScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  column_ = addTabColumn(this, {tr("game_menu_room_operator_room"), tr("gameinfo_find_frind")},
                         [this](int, bool entered) { showTab(entered); });
  addScreenTitle(this, tr("game_lan_play_scene_title"));
  // Needs column_, whose tab becomes the list's neighbour, and must come before a tab is opened,
  // since showTab uses list_ and rows_.
  addList();
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  Tabs* tabs = column_->getTabs();
  tabs->setColors({35, 175, 55, 255}, Color::white);
  tabs->setOnEnter([this] { showTab(true); });
  tabs->open(explanationTab);
  column_->focusTab(explanationTab);
  whenOutdated(this, [this](std::function<void()> known) { getData(std::move(known)); });
  return true;
}

void GameLanPlayListScene::onEnter() {
  NorvaScene::onEnter();
  getData();
}

void GameLanPlayListScene::addList() {
  constexpr Point corner{489, 122};
  constexpr Size view{1401, 777};
  list_ = addLayout(this, {corner.x, corner.y});
  listFrame_ = addNineSlice(list_, "advset_item_bk.png", {0, 0, anchor::bottomLeft, view});
  // The headings hang on listFrame_ and vanish with it when nobody can be invited, while the empty
  // text belongs to rows_ and stays.
  addText(listFrame_, tr("game_lan_last_play_lab"), 36, {60, 820, anchor::left});
  addText(listFrame_, tr("game_lan_current_service_lab"), 36, {GameLanPlayListItem::regionX, 820, anchor::center});
  addText(listFrame_, tr("game_lan_user_status_lab"), 36, {GameLanPlayListItem::statusX, 820, anchor::center});

  const auto fill = [this](GameLanPlayListItem* row, const GameLanPlayListItem::Account& account, int index) {
    // A row can be filled again for another player. A popup left open in it would still invite the
    // one before.
    LanPlayPopup::removeFrom(row);
    row->setData(account, index + 1 == std::ssize(accounts_));
    row->addClickEventListener([this, row, id = account.get_id()](Widget*) {
      make<LanPlayPopup>([this, id] { invite(id); }, [id] { screens::openProfile(id); })->slideInto(row);
    });
  };
  rows_ =
      add(list_,
          PagedGrid::create({.view = view, .cell = {view.width, 123}}, gridItems<GameLanPlayListItem>(accounts_, fill)),
          {0, 0});
  rows_->setNeighbours(column_->getTabs()->getTab(accountsTab));
  rows_->setEmptyText(tr("pay_history_empty_tips"));
}

// `entered` tells that the user went into the tab; only then does the focus move to the list.
void GameLanPlayListScene::showTab(bool entered) {
  const bool showsAccounts = column_->getTabs()->getShown() == accountsTab;
  list_->setVisible(showsAccounts);
  if (explanation_) explanation_->setVisible(!showsAccounts);
  // The page counts as empty only on the explanation tab while there is no explanation. The list
  // has its own empty text.
  LoadState::of(this)->setEmpty(!showsAccounts && !explanation_);
  if (entered && showsAccounts) rows_->focusItem(0);
}

void GameLanPlayListScene::getData(std::function<void()> known) {
  ptc::GetLanGameAccountList request;
  request.set_gameid(game_);
  askServer(
      this, request,
      [this, known](const ptc::GetLanGameAccountList::response& reply) {
        const auto& data = reply.get_data();
        // Built once; later replies leave the pictures as they are.
        if (!explanation_ && !data.get_explain().empty())
          explanation_ = add(this, GameLanTipsLoopLayout::create(data.get_explain()), {500, 136});
        accounts_ = data.get_account_list();
        rightToInvite_ = data.get_chargepoint_info();
        mayInvite_ = data.get_is_online() == 1;

        std::vector<int> ids;
        for (const auto& account : accounts_) ids.push_back(account.get_id());
        if (!ids.empty()) screens::queryAccountStatus(ids);
        column_->getTabs()->getTab(accountsTab)->setVisible(!ids.empty());
        listFrame_->setVisible(!ids.empty());
        rows_->reload();
        // Runs after the reload, and with false, so that a reply arriving late does not pull the
        // focus away.
        showTab(false);
        // Comes last, so that whoever waits finds the new list and rights in place.
        if (known) known();
      },
      FAILURE_ON_PAGE);
}

void GameLanPlayListScene::invite(int account) {
  ifMayWriteTo(this, account, [this, account] {
    if (!mayInvite_) return offerRightToInvite();  // of no use to who can't write to them
    ptc::ChatMessageEntity message = textMessage(sf(tr("gameinfo_invite_lan_tips"), gameName_));
    // The time comes from the service, not from the device's clock.
    message.set_timestamp(serviceTime());
    sendMessage(account, message);
    PopToast(tr("gameinfo_send_invite_tips"));
  });
}

void GameLanPlayListScene::offerRightToInvite() {
  // A negative price means that the right is not for sale; a price of 0 is still offered.
  if (rightToInvite_.get_gold() < 0) return PopToast(tr("gameshop_notbuy"));
  DialogMessage* question = DialogMessage::create(this);
  closeInDoubt(question);
  question->setMessage(sf(tr("gameinfo_invite_buy_save_tips"), rightToInvite_.get_name(), rightToInvite_.get_gold()));
  // The purchase may be answered when the question is already gone, so its pointer is used only
  // while the flag holds.
  const auto answered = [this, question, stillAsked = question->aliveFlag()](const Purchase& purchase) {
    if (*stillAsked) question->dismiss();
    // Set here at once, so the next invitation works without another request.
    if (purchase.succeeded()) mayInvite_ = true;
    if (purchase.refusal() == Refusal::other) getData();  // another device may have bought it
  };
  question->setButton(tr("common_cancel"));
  const auto buy = [this, answered] {
    screens::BuyChargePointUtils(plainSaleOf(rightToInvite_, SoldAt::balance), this, Currency::gold, answered);
  };
  question->setButton(tr("gameinfo_buy_lab"), buy, true);
  question->show();
}
