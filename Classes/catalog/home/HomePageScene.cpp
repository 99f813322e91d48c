/*
 * Sets up the first screen after the login, starts what runs beside all screens, and shows the
 * adverts that are due. init builds the page, calls startBesideScreens and clears the static
 * advert flag; the onEnter that follows then asks for the adverts. The reply goes through
 * queueAdverts into a list of dialogs, and each dismissal takes one out and calls showNextAdvert
 * for the next. registerHomePage has to run before other code can open the page through
 * openHomePage, which keeps a single home page in the scene stack.
 */
#include "catalog/home/HomePageScene.h"

#include <cstdlib>

#include "Android/Device.h"
#include "catalog/home/HomePageLayer.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/entries/Catalog.h"
#include "core/entries/Input.h"
#include "core/entries/Lobby.h"
#include "core/entries/Social.h"
#include "core/entries/Tasks.h"
#include "core/events/Catalog.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "core/screen/ChatIntake.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "pay/recharge/GooglePlay.h"
#include "protocol/WebProtocol5.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol9.h"
#include "streaming/Library.h"
#include "ui/Keys.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/focus/PressRules.h"

namespace {

// --- What lies above all screens

template <class Create>
void addOverlay(const std::string& name, const Create& create, int order = 0) {
  // The name serves as the key: a second home page under the same running scene finds the child
  // there and adds nothing. Without a running scene nothing is added either.
  Node* root = Director::getInstance().getRunningScene();
  if (root && !root->getChildByName(name)) root->addChild(create(), order, name);
}

/// Not above what fills the screen with a picture of its own.
bool offersVR(const NorvaVirtualScene* screen) {
  const ScreenKind kind = kindOf(screen);
  return UserProfile::getVRMode() == UserProfile::VR_OFF && kind != ScreenKind::game && kind != ScreenKind::video &&
         kind != ScreenKind::webPage;
}

// At first only the VR mode decides whether it can be seen. From then on offersVR judges again
// whenever a screen enters or the mode changes, so the button also goes away over games, videos
// and web pages.
Node* createVRButton() {
  ImageView* button = addPicture(nullptr, "enter_vr.png", {960, 1015, anchor::center});
  button->setTouchEnabled(true);
  button->setVisible(UserProfile::getVRMode() == UserProfile::VR_OFF);
  button->addClickEventListener([](Widget*) { askWhetherToEnterVR(aboveAll()); });
  on(button, events::UserProfile_EventCuscomName, [button](std::string_view key) {
    if (key == UserProfile::CustomVRMode)
      button->setVisible(offersVR(Director::getInstance().getRunningVirtualScene()));
  });
  on(button, events::GLOBAL_SCENE_ONENTER, [button](NorvaScene* screen) { button->setVisible(offersVR(screen)); });
  return button;
}

// --- What runs beside all screens

void prepareGooglePay() {
  // Billing is set up only after a reply with code 0, as it needs the key from that reply.
  ptc::send(loginRequests(), ptc::GetGooglePayPem(),
            [](int, const std::string&, const ptc::GetGooglePayPem::response* reply) {
              if (reply && reply->get_ret() == 0) setUpGooglePlay(reply->get_pem().get_pem());
            });
}

// Runs for each new home page, so each part has its own guard against doubling: the phone helper
// stops with the page, the overlays are found by name, and chat and billing are marked in
// loginRequests.
void startBesideScreens(Node* firstScreen) {
  screens::startPhoneHelper();
  firstScreen->lifetime().atEnd([] { screens::stopPhoneHelper(); });
  addOverlay("ACCOUNTSTATUSLAYER", screens::createAccountStatus);
  addOverlay("CHATNEWMESSAGELAYER", screens::createChatNotice, 1);  // also above dialogs: a tap on it would close them
  addOverlay("norva-client-enter-vr-button", createVRButton);

  const std::string started = "chat and billing";
  // While the name stays taken, a later home page neither logs in to the chat nor asks for the
  // billing key again.
  if (loginRequests().isTaken(started)) return;
  loginRequests().take(started);
  if (!NotSuportChat()) loginToChat();
  prepareGooglePay();
}

// --- Adverts

std::string shownKey(const ptc::HomePageAd& advert) {
  // The account is part of the key, so each account has its own record: account 7 and advert 3
  // give "7_homepage_ad_show_3".
  return sf("%d_homepage_ad_show_%d", MyUser::getAccountID(), advert.get_id());
}

// Text without a number counts as 0 in atoll. If 1000 was stored and the space is 600, the advert
// is due from a time of 1600 on, and not at 1599.
bool isDue(const ptc::HomePageAd& advert) {
  const int64_t last = std::atoll(UserProfile::getStrByKey(shownKey(advert)).c_str());
  return advert.get_time() - last >= advert.get_time_space();
}

}  // namespace

bool HomePageScene::init() {
  setBackgroundLogo(false);
  if (!NorvaScene::init()) return false;
  stackMode = reuse;
  setBackEnable(true);
  UserProfile::setFirestRunApp(Global::getVersionCode());
  UserProfile::setPreVersionName(Global::getVersionName());
  // Tried again with each new home page until a reply with code 0 has been noted.
  if (!UserProfile::getReportHardInfoSuccess()) ReportHardInfo();
  setOnBackFunc([this] { askWhetherToExit(this); });
  onKey(this, BUTTON_SELECT, [this] { askWhetherToExit(this); });
  addChild(HomePageLayer::create(tabNumber));
  NorvaAnalytics(48);
  startBesideScreens(this);
  // The flag is static and outlives the page, so it is cleared for the new page's first onEnter to
  // ask again.
  s_LoadAdvertListFinish = false;
  return true;
}

HomePageScene::~HomePageScene() {
  DiriziDara::GoogleAnalytics::Instance().Fini();
  s_LoadAdvertListFinish = false;
}

void HomePageScene::onEnter() {
  NorvaScene::onEnter();
  GetAdvertList();
}

// --- What follows from the login

void HomePageScene::ReportHardInfo() {
  ptc::reportHardInfo report;
  report.set_type("hwinfo");
  report.set_cpucores(GetCPUCoreNumber());
  report.set_model(UrlEncode(GetDeviceModel()));
  report.set_product(UrlEncode(GetDeviceProduct()));
  report.set_display(UrlEncode(GetDisPlay()));
  report.set_hardware(UrlEncode(GetHardWare()));
  report.set_manu(UrlEncode(GetManu()));
  report.set_avcdec(UrlEncode(GetAvcDec()));
  report.set_ua(UrlEncode(GetUA()));
  report.set_camera(Utils::ISPHONE);
  ptc::send(lifetime(), report, [](int, const std::string&, const ptc::reportHardInfo::response* reply) {
    // Without a reply the stored state stays as it was.
    if (reply) UserProfile::SetReportHardInfoSuccess(reply->get_ret() == 0);
  });
}

// --- Adverts: one after the other, each after a pause of its own

void HomePageScene::GetAdvertList() {
  // onEnter comes here with every return to the page; the flag keeps the adverts from being shown
  // anew each time.
  if (s_LoadAdvertListFinish) return;
  const auto show = [this](int, const std::string&, const ptc::GetHomePageSceneAd::response* reply) {
    // Set before the reply is looked at, so a failed request counts as well and is not repeated on
    // the next return.
    s_LoadAdvertListFinish = true;
    if (reply && reply->get_ret() == 0) queueAdverts(reply->get_content());
  };
  PerformHttpRequestInDialogWaiting(ptc::GetHomePageSceneAd(), show, FAILURE_SILENT, this);
}

void HomePageScene::queueAdverts(const std::vector<ptc::HomePageAd>& adverts) {
  advertDialogs.clear();
  for (const ptc::HomePageAd& advert : adverts) {
    if (!isDue(advert)) continue;
    Dialog* dialog = screens::createAdvert(advert);
    // Noted only when the dialog shows, so an advert still waiting in the list stays due. The time
    // is the advert's own, not the device's clock, as isDue compares it with the same source.
    dialog->setOnShowListener([key = shownKey(advert), time = advert.get_time()](Dialog*) {
      UserProfile::SaveKeyValueStr(key, std::to_string(time));
      return true;
    });
    dialog->setOnDismissListener([this, alive = aliveFlag()](Dialog* dismissed) {
      // A dialog can be dismissed after the page is gone; then neither the list nor the scheduler
      // may be touched.
      if (!*alive) return true;
      // Looked up by identity, so the right one goes even if it is no longer at the front.
      std::erase_if(advertDialogs, [=](const RefPtr<Dialog>& queued) { return queued.get() == dismissed; });
      showNextAdvert();
      return true;
    });
    advertDialogs.emplace_back(dialog);
  }
  showNextAdvert();
}

/// Over this page alone: the advert before may have led to another, or that came before the first.
void HomePageScene::showNextAdvert() {
  scheduleOnce("advert", 0, [this](float) {
    // The one on show stays at the front until it is dismissed, so a further call meanwhile does
    // nothing.
    if (advertDialogs.empty() || advertDialogs.front()->isShowing()) return;
    advertDialogs.front()->show();
    noteUnaskedDialog();
  });
}

// --- From outside

static void openHomePage(int tab = -1) {
  emit(events::DIALOG_CLICK_ACTION);  // to an open chat, which sees no new screen in it
  Director& director = Director::getInstance();
  auto* home = findScreen<HomePageScene>();
  // A copy from before the change: the loop below alters the stack itself, and a page that is
  // newly opened must not be among those it removes.
  const auto before = director.getSceneStack();
  if (!home)
    openScreen<HomePageScene>(tab);
  else if (home != before.back())
    director.pushScene(home);
  // No way leads back to the others, but a game goes on.
  for (const auto& screen : before)
    if (screen != home && kindOf(screen.get()) != ScreenKind::game) director.removeScene(screen.get());
  // A new page got the tab through its constructor; only one that existed before needs the event.
  if (!home) return;
  // A page that is covered hears of it only when it shows.
  if (tab >= 0) postToMainThread([tab] { emit(events::TO_HOME_TAB_ACTION, tab); });
}

// Actions 20 and 64 both end in openHomePage and differ only in the parameter that carries the
// tab.
void registerHomePage() {
  screens::openHome = [] { openHomePage(); };
  screens::startBesideScreens = startBesideScreens;
  clientActions().add<ptc::homepage_scene_action_param>({20, "home page", {takes::number("tab_id")}},
                                                        [](const auto& home) { openHomePage(home.get_tab_id()); });
  clientActions().add<ActionParams>({64, "home page's tab", {takes::number("banner_tab_id").notFromPages()}},
                                    [](const auto& tab) { openHomePage(tab.get_banner_tab_id()); });
}
