/*
 * Lists the privileges and shows the web page of the chosen one. init() builds the views and
 * requests the list; showPages() fills it, picks the entry to start with and loads its page. After
 * that a click loads a page at once, and the focus does so after a short delay. The spinner of a
 * loading page is held in endWait_ and has to be ended before the scene leaves.
 */
#include "pay/vip/VipPrerogativeScene.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/text/NorvaLanguage.h"
#include "pay/vip/BuyVipDialog.h"
#include "pay/vip/VipPremissionModule.h"
#include "ui/Keys.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

namespace {

// The delayed load is scheduled, looked up and cancelled by this name.
const std::string autoClick = "AutoClick";

class VipPrerogativeListItem : public Tile {
 public:
  explicit VipPrerogativeListItem(std::string picture) : picture_(std::move(picture)) {}

  bool init() override {
    if (!Tile::init()) return false;
    constexpr Size size{370, 145};
    setContentSize(size);
    add(this, AnyImageView::create(), {0, 0, anchor::bottomLeft, size})->setImageURL(picture_);
    setLook([frame = addPrivilegeFrame(this, size)](bool pressed) { frame->setVisible(pressed); });
    return true;
  }

 private:
  const std::string picture_;
};

}  // namespace

bool VipPrerogativeScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  NorvaAnalytics(20);
  addPicture(this, "image/buyvip_scene_bk.webp", {0, 0, anchor::bottomLeft, Director::designSize});
  addWebView();
  addScreenTitle(this, tr("vip_prerogative_scene_title"));
  add(this, LoadState::create(), {1208, 587});
  list_ = add(this, ListView::create(), {90, 122, anchor::bottomLeft, {370, 818}});
  list_->setItemsMargin(10);
  buy_ = addButton(this, {"vippreogative_scene_buy_vip_normal.png", "vippreogative_scene_buy_vip_select.png", ""}, "",
                   {1208, 100, anchor::bottom}, [] {
                     make<BuyVipDialog>(nullptr)->show();
                     Director::getInstance().popScene();
                   });
  // The page is scrolled from the buy button, which is why a click on an entry moves the focus
  // there.
  onFocusedKey(buy_, keys::up, [this] { web_->pageUp(); });
  onFocusedKey(buy_, keys::down, [this] { web_->pageDown(); });
  addHintBar(this, {BUTTON_A, BUTTON_B});
  if (hasMembershipScreens()) getPromissionPics();
  return true;
}

void VipPrerogativeScene::addWebView() {
  web_ = add(this, WebView::create(), {538, 240, anchor::bottomLeft, {1340, 695}});
  web_->setOnShouldStartLoading([this](WebView*, const std::string&) {
    constexpr float patience = 10;  // the list can be used without the page
    // One page can start several loads, and only the first opens a wait. A scene that is not
    // running opens none, since its onExit() may already be over and would not end it.
    if (!endWait_ && isRunning()) endWait_ = serverRequest::wait(this, nullptr, patience);
    return true;
  });
  web_->setOnDidFinishLoading([this](WebView*, const std::string&) { stopWaiting(); });
  web_->setOnDidFailLoading([this](WebView*, const std::string&) { stopWaiting(); });
}

void VipPrerogativeScene::stopWaiting() {
  // The field is emptied before the call, so the wait ends once even if a page finishes and the
  // scene exits right after.
  if (const auto end = std::exchange(endWait_, nullptr)) end();
}

void VipPrerogativeScene::onEnter() {
  NorvaScene::onEnter();
  leaveIfNoMemberships();
}

void VipPrerogativeScene::onExit() {
  stopWaiting();
  NorvaScene::onExit();
}

void VipPrerogativeScene::getPromissionPics() {
  ptc::GetVipPermissionList request;
  request.set_ver(Global::getVersionCode());
  askServer(
      this, request, [this](const ptc::GetVipPermissionList::response& reply) { showPages(reply.get_content()); },
      FAILURE_ON_PAGE);
}

void VipPrerogativeScene::showPages(const std::vector<Page>& pages) {
  LoadState::of(this)->setEmpty(pages.empty());
  if (pages.empty()) return FocusManager::ChangeFocus(buy_);
  int first = 0;
  for (const Page& page : pages) {
    // The count before the item is added is the index it will get: 2 for the third page. It also
    // indexes `pages`, so the list must be empty at the start. Without a match the first entry is
    // taken.
    if (page.get_page_info_id() == privilege_) first = list_->getItemCount();
    addItem(page);
  }
  FocusManager::ChangeFocus(list_->getItem(first));
  // The change of focus may have started the timer through the item's callback. The page is loaded
  // directly below, so the timer is dropped, and this has to come after the focus change.
  unschedule(autoClick);
  web_->loadURL(pages[first].get_html_url());
  // An item and its margin take 145 + 10. Five items need 5 * 145 + 4 * 10 = 765 of the 818 units,
  // so indices up to 4 are in view without scrolling.
  if (first > 4) list_->scrollToItem(first, 0.2f);
}

void VipPrerogativeScene::addItem(const Page& page) {
  Widget* item = add(list_, make<VipPrerogativeListItem>(page.get_img_url()), {});
  item->addClickEventListener([this, url = page.get_html_url()](Widget*) {
    // Otherwise a pending timer could replace the clicked page with the one focused last.
    unschedule(autoClick);
    FocusManager::ChangeFocus(buy_);
    web_->loadURL(url);
  });
  item->setFocusChangedCallback([this, item, url = page.get_html_url()](Widget*, Widget* gained) {
    // The callback also reports the loss of the focus, hence the comparison. In touch mode pages
    // change by click only.
    if (gained != item || FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH) return;
    focusedUrl_ = url;
    // A running timer is not restarted, it just finds a newer URL. With the focus on one entry at
    // 0 s and on the next at 0.5 s, the second one's page loads at 0.8 s.
    if (!isScheduled(autoClick)) scheduleOnce(autoClick, 0.8f, [this](float) { AutoClick(); });
  });
}

void VipPrerogativeScene::AutoClick() {
  if (web_->getURL() != focusedUrl_) web_->loadURL(focusedUrl_);  // the focus also returns after each spinner
}
