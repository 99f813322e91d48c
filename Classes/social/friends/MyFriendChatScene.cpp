/*
 * Runs the friends screen, a column of six tabs whose pages are made when first shown and then
 * only hidden. Apart from the search, a tab's number is also its FriendList value, so makePage can
 * cast one to the other. The recent partners come from ChatLists through showRecent, while the
 * other grids fetch their own players. Relation changes kept in ChatLists are sent to the pages on
 * entering and forgotten on leaving.
 */
#include "social/friends/MyFriendChatScene.h"

#include "Android/Im.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "social/Players.h"
#include "social/friends/ChatFindFriendLayout.h"
#include "social/friends/ChatFriendGridView.h"
#include "ui/Build.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/tabs/TabColumn.h"

constexpr int recentTab = 0, searchTab = 4;  // the others have their lists' numbers

bool MyFriendChatScene::init() {
  if (!NorvaScene::init()) return false;
  column_ = addTabColumn(this,
                         {tr("last_chat_lab"), tr("my_friend_lab"), tr("my_flow_lab"), tr("my_fans_lab"),
                          tr("add_friend_lab"), tr("black_list_lab")},
                         [this](int tab, bool) { SelectRechargeType(tab); });
  addScreenTitle(this, tr("myfriend_scene_title"));
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  setBackEnable(true);
  // The first step back returns the focus to the tabs; the screen closes only when there is
  // nothing to take back.
  setOnBackFunc([this] {
    if (!column_->takeFocusBack()) Director::getInstance().popScene();
  });

  // The recent page is made even if another tab opens first, because showRecent writes to it
  // without a check, here and at each later change of the conversations.
  SelectRechargeType(recentTab);
  showRecent();
  const std::vector<int> partners = accountsOf(ChatLists::partners());
  askForStates(partners);
  askForRecords(partners);
  // A number without a tab opens the recent partners instead.
  column_->getTabs()->open(column_->getTabs()->getTab(firstTab_) ? firstTab_ : recentTab, true);
  on(this, events::update_chat_converstation_list, [this] {
    if (!ChatLists::ConverstationEntityList.empty()) showRecent();
  });
  NorvaAnalytics(160);
  return true;
}

Node* MyFriendChatScene::makePage(int tab) {
  Tabs* tabs = column_->getTabs();
  if (tab == searchTab) return ChatFindFriendLayout::create(tabs->getTab(tab));
  auto* grid = ChatFriendGridView::create(static_cast<FriendList>(tab));
  grid->setNeighbours(tabs->getTab(tab), nullptr);
  grid->setToAddFriendGridviewCallback([tabs] { tabs->open(searchTab, true); });
  return grid;
}

void MyFriendChatScene::SelectRechargeType(int tab) {
  if (!pages_[tab]) pages_[tab] = add(this, makePage(tab), {525, 112, anchor::bottomLeft});
  for (Node* page : pages_)
    if (page) page->setVisible(page == pages_[tab]);
  // Choosing the search clears what was found before, so it starts with the recommended players
  // again.
  if (tab == searchTab) static_cast<ChatFindFriendLayout*>(pages_[tab])->setData({});
}

void MyFriendChatScene::showRecent() {
  std::vector<ptc::userinfo> recent = ChatLists::partners(20);
  std::vector<int> unknown;
  // Taken by reference, so the better record replaces the one in the list that is shown. A record
  // without an avatar counts as unknown and is asked for.
  for (ptc::userinfo& user : recent) {
    user = bestRecordOf(user);
    if (user.get_avatar().empty()) unknown.push_back(user.get_id());
  }
  askForRecords(unknown);
  static_cast<FriendGrid*>(pages_[recentTab])->setData(std::move(recent));
}

void MyFriendChatScene::onEnter() {
  NorvaScene::onEnter();
  // Each ChatFriendGridView made so far hears this and loads anew if the change concerns its list.
  // Several changes lead to one load, as the grid schedules it under a single key.
  for (const ptc::NLSType11& change : ChatLists::_NlsType11) emit(events::user_relation_change_action, change);
  FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
  ImGetConverstation();
}

void MyFriendChatScene::onExit() {
  NorvaScene::onExit();
  // Otherwise the next entry would send the same changes out again.
  ChatLists::forgetRelationChange();
}
