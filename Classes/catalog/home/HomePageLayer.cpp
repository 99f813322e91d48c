/*
 * Builds the home page: a header with balances, avatar, network state and unread messages, and
 * below it the tabs that the service describes. onEnter and the events keep the header current,
 * while updateTabWidget asks for the content and showContent rebuilds the tabs from it. Content
 * can name times after which a tab or module appears or goes. showContent collects these, and
 * update asks for the content again when the first is over. The timer and the times belong to the
 * same reply, so they are reset together.
 */
#include "catalog/home/HomePageLayer.h"

#include <cmath>

#include "Android/Device.h"
#include "Android/Im.h"
#include "catalog/home/HomepageReddot.h"
#include "catalog/home/HomepageTabPage.h"
#include "catalog/home/HomepageTabWidget.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/events/Catalog.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "core/events/Ui.h"
#include "core/screen/ChatIntake.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/IdLists.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "net/http/ServiceTime.h"
#include "protocol/WebProtocol6.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/hints/NumberBadge.h"
#include "ui/player/Avatar.h"

namespace {

constexpr float headerY = 1000;
constexpr Size touchSize{80, 120};
constexpr Size balanceSize{189, 46};
constexpr Color amountColor{247, 222, 34, 255};
const ButtonLook goldLook{"homepage_kcoin_normal.png", "homepage_kcoin_select.png", "homepage_kcoin_normal.png"};

std::string GetNetResImage() {
  switch (Global::getNetworkState()) {
    case Global::NETWORK_WIRED:
      return "netstate_wired.png";
    case Global::NETWORK_WIFI:
      return "netstate_wifi.png";
    case Global::NETWORK_MOBILE:
      return "netstate_phone.png";
    default:
      return "netstate_none.png";
  }
}

/// The picture has room for an amount of this width.
Size balanceSizeFor(const Text* amount) {
  // The width of 189 suits amounts up to 100; one of 130 gives 219.
  return {balanceSize.width + std::max(0.f, amount->getContentSize().width - 100), balanceSize.height};
}

void openRecharge() {
  ptc::ReportBannerClick click;
  click.set_banner_item_id(-100);
  sendReport(click);
  screens::openRecharge();
}
void openAccount() {
  GoAnyWhere(21, "");
}

}  // namespace

bool HomePageLayer::init() {
  if (!Layer::init()) return false;
  addHintBar(this, {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
  addHeader();
  tabBox_ = addLayout(this, {0, 0, anchor::bottomLeft, Director::designSize});
  UpdateRightUserInfoLayout();
  scheduleUpdate(1);
  listenToEvents();
  return true;
}

// --- Header

void HomePageLayer::addHeader() {
  addPicture(this, "norva_logo.png", {90, headerY, anchor::left});
  addBalances();
  // The x of 0 is provisional here and below: UpdateRightUserInfoLayout places these parts, since
  // it depends on how wide the balances are.
  avatarArea_ = addTouchArea(this, {0, headerY, anchor::center, touchSize}, openAccount);
  avatar_ = add(this, Avatar::create(48), {0, headerY, anchor::center});
  separator_ = addPicture(this, "homepage_sperate.png", {0, headerY, anchor::left});
  network_ = addPicture(this, GetNetResImage(), {0, headerY, anchor::left});
  messages_ = addPicture(this, "homepage_unreadmsg.png", {0, headerY, anchor::left});
  unread_ = add(this, NumberBadge::create(), {0, headerY + 10, anchor::bottomLeft});
  messageArea_ = addTouchArea(this, {0, headerY, anchor::center, touchSize}, [] { screens::showChat(); });
}

void HomePageLayer::addBalances() {
  // Only the strip of 15 from x 125 stretches, so both ends of the picture keep their shape as the
  // amount grows.
  const Rect stretched(125, 0, 15, balanceSize.height);
  const float middle = balanceSize.height / 2;
  balances_ = addLayout(this, {1827, headerY, anchor::right, balanceSize});
  goldBox_ = addButton(balances_, goldLook, "", {0, middle, anchor::right, balanceSize}, openRecharge);
  goldBox_->setCapInsets(stretched);
  gold_ = addText(goldBox_, "", 26, {34, middle, anchor::left}, amountColor);
  addPicture(goldBox_, "norva_kcoin.png", {-16, middle, anchor::left});
  coinBox_ = addNineSlice(balances_, "homepage_coin.png", {0, middle, anchor::right, balanceSize}, stretched);
  addPicture(coinBox_, "norva_yuncoin.png", {0, middle, anchor::center});
  coins_ = addText(balances_, "", 26, {46, middle, anchor::left}, amountColor);
  // Up from a page lie its tabs, even where the balance is nearer.
  FocusManager::getInstance()->RegisteFocusFilter(goldBox_, [this](Widget* from, Widget*) {
    // False leaves the focus on its way to the balance, as when it comes from outside the page or
    // there are no tabs yet. True says that it has been moved here.
    if (!tabs_ || !ContainChild(tabs_->shownPage(), from)) return false;
    FocusManager::ChangeFocus(tabs_->getTab(tabs_->getCurrentIndex()));
    return true;
  });
}

void HomePageLayer::UpdateRightUserInfoLayout() {
  gold_->setString(std::to_string(MyUser::getGold()));
  coins_->setString(std::to_string(MyUser::getCoin()));
  goldBox_->setContentSize(balanceSizeFor(gold_));
  coinBox_->setContentSize(balanceSizeFor(coins_));
  const float goldWidth = goldBox_->getContentSize().width;
  // With two short amounts this is 189 + 28 + 189 = 406. The gold then ends at 406 and the coins
  // at 406 - 189 - 13 = 204. The box hangs by its right edge, so more width pushes everything to
  // the left.
  const float width = std::trunc(goldWidth + 28 + coinBox_->getContentSize().width);
  balances_->setContentSize(Size{width, balanceSize.height});
  goldBox_->setPositionX(width);
  coinBox_->setPositionX(width - goldWidth - 13);

  // All that lies left of the balances moves by the same width, which keeps the gaps. At 406 the
  // avatar stands at 1370 and the messages at 1172.
  avatarArea_->setPositionX(1776 - width);
  avatar_->setPositionX(1776 - width);
  separator_->setPositionX(1724 - width);
  network_->setPositionX(1651 - width);
  messages_->setPositionX(1578 - width);
  unread_->setPositionX(1598 - width);
  // The area is placed by its centre but the picture by its left edge, hence half the picture's
  // width.
  messageArea_->setPositionX(1578 - width + messages_->getContentSize().width / 2);
}

void HomePageLayer::showNetworkState() {
  network_->loadTexture(GetNetResImage());
}

void HomePageLayer::countUnread() {
  const int64_t unread = ChatLists::unreadCount();
  std::vector<int> unknown;
  for (const ptc::userinfo& user : ChatLists::ConverstationEntityList)
    if (user.get_avatar().empty()) unknown.push_back(user.get_id());
  unread_->show(unread, 99);
  // A user without an avatar counts as not yet known. All of them are asked for in one request.
  if (!unknown.empty()) {
    LOG(INFO) << "GET USERINFO  " << listOf(unknown);
    getUserSInfo(listOf(unknown));
  }
  LOG(INFO) << "UNREAD MESSAGE NUM==>" << unread;
  emit(events::HOMEPAGE_TAB_REDDOT_UPDATE);
}

// --- What happens elsewhere

void HomePageLayer::onEnter() {
  setNetWorkStatus();
  Layer::onEnter();
  avatar_->showOwn();
  UpdateRightUserInfoLayout();
  showNetworkState();
  HomepageUpdateReddot();
  ChatLists::announceFrom(serviceTime());
  ImGetConverstation();
  // The first time, and when they didn't come.
  const bool lacksTabs = tabBox_->getChildren().empty();
  // The exchange stands first so that it runs in any case. Behind lacksTabs it would be skipped
  // when tabs are missing, and the flag would cause a second load at the next entrance.
  if (std::exchange(homeTabsOutdated, false) || lacksTabs) updateTabWidget();
}

void HomePageLayer::listenToEvents() {
  on(this, events::NetworkStateFlag, [this] { showNetworkState(); });
  on(this, events::MyUser_EventCuscomName, [this] {
    avatar_->showOwn();
    UpdateRightUserInfoLayout();
    if (MyUser::getAccountID() < 0) countUnread();
  });
  on(this, events::update_chat_converstation_list, [this] { countUnread(); });
  on(this, events::update_chat_message_list, [this] {
    // Only the number is renewed here; unlike countUnread, this asks for no users.
    unread_->show(ChatLists::unreadCount(), 99);
    emit(events::HOMEPAGE_TAB_REDDOT_UPDATE);
  });
  on(this, events::DIALOG_EXIT_EVENT, [](Dialog* dialog) {
    // The user may have changed the conversations in there, so they are fetched again once it
    // closes.
    if (screens::isChat(dialog)) ImGetConverstation();
  });
  on(this, events::update_red_point, [] { HomepageUpdateReddot(); });
  on(this, events::HOMEPAGESCENE_UPDATE_INDEX_CONTENT, [this] {
    // This load does what the flag asks for, so the next entrance needn't repeat it.
    homeTabsOutdated = false;
    updateTabWidget();
    HomepageUpdateReddot();
  });
}

// --- Tabs

void HomePageLayer::updateTabWidget() {
  ptc::homepage_content request;
  request.set_pid(Global::getChannelName());
  request.set_ver(Global::getVersionCode());
  // Each request gets its own check, so of several under way only the reply to the latest is
  // shown.
  const auto show = [this, isNewest = serverRequest::newestOnPage(this, "content")](
                        int, const std::string&, const ptc::homepage_content::response* reply) {
    if (reply && reply->get_ret() == 0 && isNewest()) showContent(*reply);
  };
  PerformHttpRequestInDialogWaiting(request, show, FAILURE_RETRY_ON_PAGE, this);
}

void HomePageLayer::showContent(const ptc::homepage_content::response& reply) {
  LoadState* state = LoadState::of(this);
  if (reply.get_content().get_tabpage().empty()) {  // what is there stays
    // Returns before the tabs, the timer and the times are touched.
    state->failed("tabs", tr("list_empty_tips"), [this] { updateTabWidget(); });
    return;
  }
  state->arrived("tabs");
  // The times count from the arrival of the content, so the clock starts again with each new set.
  contentTimer.restart();
  pendingTimes.clear();
  const auto await = [this](const auto& record) {
    if (record.has_show_after()) pendingTimes.insert(record.get_show_after());
    if (record.has_hide_after()) pendingTimes.insert(record.get_hide_after());
  };
  for (const auto& tab : reply.get_content().get_tabpage()) {
    await(tab);
    for (const auto& module : tab.get_module()) await(module);
  }
  // Times that have passed already are worth one more try. A service that keeps sending them would load the page again
  // and again.
  constexpr int pause = 60;
  // For times of -5, 0 and 90 the first two go and 60 is added, so the next load comes after 60.
  // If that reply has passed times again, no 60 is added and only its later times count. A reply
  // without passed times allows the extra try once more.
  const bool anyHasPassed = std::erase_if(pendingTimes, [](int time) { return time <= 0; }) > 0;
  if (anyHasPassed && !hadPassedTimes_) pendingTimes.insert(pause);
  hadPassedTimes_ = anyHasPassed;

  // The user may be reading there.
  HomepageTabPage::Place place;
  // Has to be read before the old tabs are removed below. The id is kept and not the index, as the
  // new content may order its tabs differently.
  if (tabs_) firstTab_ = tabs_->getCurrentId();
  if (tabs_ && tabs_->shownPage()) place = tabs_->shownPage()->getPlace();
  tabBox_->removeAllChildren();
  tabs_ = add(tabBox_, HomepageTabWidget::create(reply), {0, 92, anchor::bottomLeft, {1920, 831}});
  // A tab asked for counts once. If the new content lacks it, the index is negative and the
  // service's default opens.
  const int asked = tabs_->indexOf(std::exchange(firstTab_, -1));
  tabs_->setCurrentIndex(asked >= 0 ? asked : tabs_->indexOf(reply.get_content().get_default_select_id()), false);
  // It shows once the waiting dialog has gone; a screen above keeps its own focus.
  Widget* focused = asked >= 0 && tabs_->shownPage() ? tabs_->shownPage()->goTo(place) : nullptr;
  if (!focused) focused = tabs_->getTab(tabs_->getCurrentIndex());
  // If the user is on the gold balance, which outlives the rebuild, the focus stays there.
  if (focused) focused->setFocused(!goldBox_->isFocused());
  HomepageUpdateReddot();
}

void HomePageLayer::update(float) {
  // The first of the times is the earliest, so it alone needs comparing.
  if (pendingTimes.empty() || contentTimer.elapsed() <= *pendingTimes.begin()) return;
  contentTimer.restart();
  // With no times left, the following updates don't ask again while the request is under way;
  // showContent brings the new ones.
  pendingTimes.clear();
  updateTabWidget();
}
