#include "account/welcome/LoginTypeLayer.h"

#include "core/Global.h"
#include "core/Utils.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/controls/NorvaButton.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/PageIndicator.h"

namespace {

bool isPartnerLook() {
  return IsEnglishClient() || IsTibrexo();
}

}  // namespace

bool LoginTypeLayer::init() {
  if (!WelcomLayer::init()) return false;
  addPicture(this, "image/homepage_background.jpg", {0, 0, anchor::bottomLeft, Director::designSize});
  // Only the first run of a version has a guide.
  if (UserProfile::getPreVersionName() == Global::getVersionName() && !Global::getVersionName().empty()) return true;
  addPages();
  listenToKeys();
  return true;
}

void LoginTypeLayer::addPages() {
  constexpr Size size = Director::designSize;
  guide_ = add(this, PageView::create(), {0, 0, anchor::bottomLeft, size});
  std::vector<std::string> pictures{"image/welcome_page_1.jpg", "image/welcome_page_2.jpg", "image/welcome_page_3.jpg"};
  if (IsTibrexo())
    pictures = {"image/welcome_page_1.webp", "image/welcome_page_2.webp", "image/welcome_page_3.webp"};
  else if (IsEnglishClient())
    pictures = {"image/welcome_page_3.webp"};

  for (const std::string& picture : pictures) {
    Layout* page = addLayout(nullptr, {0, 0, anchor::bottomLeft, size});
    addPicture(page, picture, {0, 0, anchor::bottomLeft, size});
    if (picture == pictures.back()) {
      addButtons(page);
    } else {
      page->setTouchEnabled(true);
      page->addClickEventListener([this](Widget*) { PageRight(); });
    }
    guide_->addPage(page);
  }
  guide_->setCurrentPageIndex(0);

  if (IsEnglishClient()) return;
  PageIndicator* dots = PageIndicator::create(guide_, [this](PageView*) { pageViewEvent(); });
  add(this, dots, {(size.width - dots->getContentSize().width) / 2, 50});
}

void LoginTypeLayer::pageViewEvent() {
  if (guide_->getCurrentPageIndex() == 1) FocusManager::ChangeFocus(login_);
}

void LoginTypeLayer::addButtons(Widget* lastPage) {
  const bool small = isPartnerLook();
  const bool known = !UserProfile::getLoginToken().empty();
  const Color plain = IsEnglishClient() ? Color{92, 203, 97, 255} : Color::white;
  const auto button = [&](const std::string& title, Point place, std::function<void()> onClick) {
    auto* button = NorvaButton::create("welcom_scene_btn_normal.png", "welcom_scene_btn_select.png",
                                       "welcom_scene_btn_normal.png", PictureSource::frame, plain, Color::white);
    button->setTitleText(title);
    button->setTitleFontSize(small ? 36 : 52);
    // A key clicks what has the focus, also from another page.
    button->addClickEventListener(
        [this, onClick = std::move(onClick)](Widget*) { isLastPage() ? onClick() : PageRight(); });
    return add(lastPage, button, {place.x, place.y, anchor::bottomLeft});
  };

  if (known) {
    login_ = button(tr("welcom_now_enter"), small ? Point{960, 66} : Point{1208, 280},
                    [this] { UserLoginForLoginToken(true); });
  } else {
    button(tr("visitor_login"), small ? Point{660, 66} : Point{947, 280}, [this] { UserLoginForVisitor(true); });
    login_ =
        button(tr("welcom_login_or_register"), small ? Point{1012, 66} : Point{1450, 280}, [this] { openLoginPage(); });
  }
  FocusManager::ChangeFocus(login_);
}

bool LoginTypeLayer::isLastPage() const {
  return guide_->getCurrentPageIndex() + 1 == guide_->getPageCount();
}

void LoginTypeLayer::PageLeft() {
  guide_->scrollToPage(std::max(guide_->getCurrentPageIndex() - 1, 0));
}

void LoginTypeLayer::PageRight() {
  guide_->scrollToPage(std::min(guide_->getCurrentPageIndex() + 1, guide_->getPageCount() - 1));
}

// --- Keys

void LoginTypeLayer::listenToKeys() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event&) { keyPressed(key == KEY_LEFT_ARROW); };
  keys->onKeyReleased = [this](int key, Event&) { keyReleased(key == KEY_LEFT_ARROW, key == KEY_RIGHT_ARROW); };
  EventDispatcher::getInstance().addListener(keys, guide_);

  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) { keyPressed(key == BUTTON_DPAD_LEFT); };
  pads->onKeyUp = [this](Controller*, int key, Event&) {
    keyReleased(key == BUTTON_DPAD_LEFT, key == BUTTON_DPAD_RIGHT);
  };
  EventDispatcher::getInstance().addListener(pads, guide_);
}

void LoginTypeLayer::keyPressed(bool left) {
  if (left && isLastPage()) focusWhenPressed_ = FocusManager::GetFocusWidget();
}

void LoginTypeLayer::keyReleased(bool left, bool right) {
  // On the last page the key first moves the focus from button to button.
  if (left && (!isLastPage() || FocusManager::GetFocusWidget() == focusWhenPressed_)) PageLeft();
  if (right) PageRight();
}

void LoginTypeLayer::onExit() {
  WelcomLayer::onExit();
  FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
}
