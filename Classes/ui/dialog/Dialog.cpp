#include "ui/dialog/Dialog.h"

#include <exception>

#include "core/NodeTools.h"
#include "core/OnScreenKeys.h"
#include "core/events/Stream.h"
#include "core/events/Ui.h"
#include "core/user/SignOut.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"
#include "ui/picture/SpriteBlur.h"

namespace {
/// What shows now. It lies still below the dialog, so one picture is enough.
void addBlurredScreen(Node* parent) {
  SpriteBlur* blurred = add(parent, SpriteBlur::create(), {960, 540, anchor::center, Director::designSize});
  Node2Image(Director::getInstance().getRunningScene(), false,
             [blurred = RefPtr<SpriteBlur>(blurred)](const RefPtr<Image>& screen) { blurred->setImage(screen); });
}
}  // namespace

Dialog::Dialog(Node* parent) : parent_(parent ? parent : Director::getInstance().getRunningScene()) {
  if (parent_) parentAlive_ = parent_->aliveFlag();
  if (parent_ == Director::getInstance().getRunningScene()) hangOn(loginRequests());
}

Dialog::~Dialog() {
  leaveOwner();
}

bool Dialog::init() {
  if (!Layer::init()) return false;
  holder_ = addLayout(this, {0, 0, anchor::bottomLeft, Director::designSize});
  listenToTouches();
  listenToKeys();
  listenToControllers();
  listenToMouse();
  listenToCombination();
  return true;
}

Node* Dialog::parentNode() const {
  return parentAlive_ && *parentAlive_ ? parent_ : nullptr;
}

Dialog* Dialog::ownedBy(Node* owner) {
  if (owner && owner != parentNode()) hangOn(owner->lifetime());
  return this;
}

void Dialog::hangOn(Lifetime& owner) {
  leaveOwner();
  ownerLifetime_ = &owner;
  ownerEntry_ = owner.atEnd([this] { ownerEnded(); });
}

/// A screen's own hints lie above what it loads later, too.
static constexpr int aboveScreen = 100, aboveAllElse = 1000;

Dialog* Dialog::setUrgent(bool urgent) {
  Node* root = Director::getInstance().getRunningScene();
  if (Node* place = parentNode(); urgent && place && place != root) {
    if (!ownerLifetime_) hangOn(place->lifetime());
    parent_ = root;
    parentAlive_ = root->aliveFlag();
  }
  setLocalZOrder(urgent ? aboveAllElse : 0);
  return this;
}

bool Dialog::isUrgent() const {
  return getLocalZOrder() == aboveAllElse;
}

void Dialog::leaveOwner() {
  if (Lifetime* lifetime = std::exchange(ownerLifetime_, nullptr)) lifetime->forget(ownerEntry_);
}

void Dialog::ownerEnded() {
  const RefPtr<Dialog> self(this);
  ownerLifetime_ = nullptr;
  parentAlive_.reset();
  showing_ = leaving_ = false;
  if (!getParent()) return;
  retain();
  autorelease();  // what ends the owner may be a function that the dialog holds
  removeFromParent();
  // Not now: the owner may be one of many nodes that are ending.
  postToMainThread([] { FocusManager::ChangeFocus(FocusManager::GetFocusWidget()); });
}

void Dialog::setContentNode(Node* node, Size size) {
  const RefPtr<Node> before = content_;  // it may be the same
  removeChild(before.get());
  content_ = node;
  if (node) add(this, node, {size.width / 2, size.height / 2, anchor::center});
}

Dialog* Dialog::setDismissOnBackKey(bool dismiss) {
  dismissOnBackKey_ = dismiss;
  return this;
}

Dialog* Dialog::setDismissOnTouchOutside(bool dismiss) {
  dismissOnTouchOutside_ = dismiss;
  return this;
}

Dialog* Dialog::setDismissOnAnyKey() {
  dismissOnAnyKey_ = true;
  return this;
}

Dialog* Dialog::setBackgroundType(BackgroundType type) {
  backgroundType_ = type;
  return this;
}

// --- Coming and going

void Dialog::show(Action* enter) {
  Node* parent = parentNode();
  if (!parent) {
    LOG(WARNING) << "No place for " << typeName(*this);
    return;
  }
  showing_ = true;
  leaving_ = false;
  if (TextField* typing = isUrgent() ? TextField::getAttached() : nullptr) typing->detachKeyboard();
  if (onShow_) onShow_(this);
  if (content_ && enter) content_->runAction(enter);
  addBackground();
  const bool isOnScreen = parent != Director::getInstance().getRunningScene();
  parent->addChild(this, std::max(getLocalZOrder(), isOnScreen ? aboveScreen : 0));
}

void Dialog::addBackground() {
  const Place whole{960, 540, anchor::center, Director::designSize};
  holder_->removeAllChildren();  // of the last time that it was shown
  switch (backgroundType_) {
    case BACKGROUND_NONE:
      break;
    case BACKGROUND_BLUR:
      addBlurredScreen(holder_.get());
      [[fallthrough]];
    case BACKGROUND_SHADE:
      addNineSlice(holder_.get(), "general_shade.png", whole);
      break;
    case BACKGROUND_IMAGE:
      if (backgroundImage_.empty()) backgroundImage_ = "image/homepage_background.jpg";
      addPicture(holder_.get(), backgroundImage_, whole);
      break;
  }
}

void Dialog::dismiss() {
  const RefPtr<Dialog> self(this);
  showing_ = false;
  leaving_ = dismissAction_ && content_;
  try {
    if (leaving_)
      content_->runAction(action::sequence({dismissAction_.get(), action::call([this] { dismissDialog(); })}));
    else
      dismissDialog();
  } catch (const std::exception& error) {
    removeFromParent();
    LOG(ERROR) << "Dialog Dismiss Exception......." << error.what();
  }
}

void Dialog::dismissDialog() {
  const RefPtr<Dialog> self(this);
  leaving_ = false;
  if (content_) content_->stopAllActions();
  if (!parentNode()) return;
  // A copy: the listener may replace itself.
  if (const Listener listener = onDismiss_; listener && !listener(this)) return;
  // To the end of the frame: the function that dismisses a dialog is often one that the dialog holds.
  retain();
  autorelease();
  removeFromParent();
  FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
}

void Dialog::onEnter() {
  EventDispatcher::getInstance().endPresses(this);
  noteComing();
  Layer::onEnter();
  FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
  emit(events::GAMESCENE_STANDARD_MENU_VISIBLE, true);
  emit(events::DIALOG_ENTER_EVENT, this);
  emit(events::WEBVIEW_EXIT_BECAUSE_DIALOG);
  if (leaving_) dismiss();  // its screen was covered meanwhile, which ended the action
}

void Dialog::onExit() {
  emit(events::DIALOG_EXIT_EVENT, this);
  emit(events::GAMESCENE_STANDARD_MENU_VISIBLE, false);
  Layer::onExit();
  EventDispatcher::getInstance().endPresses(this);
  noteNewView();
}

// --- Input: all of it ends here, after the widgets inside

bool Dialog::isOutside(Point world) const {
  return !content_ || !content_->getBoundingBox().contains(convertToNodeSpace(world));
}

void Dialog::listenToTouches() {
  auto* touches = TouchListener::create();
  touches->swallowTouches = true;
  touches->onTouchBegan = [this](const Touch& touch, Event&) {
    touchBeganOutside_ = isOutside(touch.point) && !isViewNew();
    return true;
  };
  touches->onTouchEnded = [this](const Touch& touch, Event&) {
    if (std::exchange(touchBeganOutside_, false) && dismissOnTouchOutside_ && isOutside(touch.point)) dismiss();
  };
  EventDispatcher::getInstance().addListener(touches, this);
}

void Dialog::listenToKeys() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event& event) {
    if (keyListener_ && keyListener_->onKeyPressed) keyListener_->onKeyPressed(key, event);
    if (!isFromScreenKeyboard(event)) event.stop();  // those are meant for the game below
  };
  keys->onKeyReleased = [this](int key, Event& event) {
    if (keyListener_ && keyListener_->onKeyReleased) keyListener_->onKeyReleased(key, event);
    if (event.isStopped()) return;
    if (!isFromScreenKeyboard(event)) event.stop();
    if (dismissOnAnyKey_ || (dismissOnBackKey_ && key == KEY_BACK)) dismissByKey();
  };
  keys->onKeyCancelled = [this](int key, Event& event) {
    if (keyListener_ && keyListener_->onKeyCancelled) keyListener_->onKeyCancelled(key, event);
  };
  EventDispatcher::getInstance().addListener(keys, this);
}

void Dialog::listenToControllers() {
  auto* pads = ControllerListener::create();
  pads->onConnected = [this](Controller* pad, Event& event) {
    if (controllerListener_ && controllerListener_->onConnected) controllerListener_->onConnected(pad, event);
  };
  pads->onDisconnected = [this](Controller* pad, Event& event) {
    if (controllerListener_ && controllerListener_->onDisconnected) controllerListener_->onDisconnected(pad, event);
  };
  const auto forward = [this](auto ControllerListener::*function) {
    return [this, function](Controller* pad, int key, Event& event) {
      if (controllerListener_ && (controllerListener_.get()->*function))
        (controllerListener_.get()->*function)(pad, key, event);
      event.stop();
    };
  };
  pads->onKeyDown = forward(&ControllerListener::onKeyDown);
  pads->onKeyUp = [this, heard = forward(&ControllerListener::onKeyUp)](Controller* pad, int key, Event& event) {
    heard(pad, key, event);
    if (dismissOnAnyKey_) dismiss();
  };
  pads->onKeyCancelled = forward(&ControllerListener::onKeyCancelled);
  pads->onKeyRepeat = forward(&ControllerListener::onKeyRepeat);
  pads->onAxis = forward(&ControllerListener::onAxis);
  EventDispatcher::getInstance().addListener(pads, this);
}

void Dialog::listenToMouse() {
  auto* mouse = MouseListener::create();
  mouse->onMouseDown = mouse->onMouseUp = mouse->onMouseScroll = [](MouseEvent& event) { event.stop(); };
  EventDispatcher::getInstance().addListener(mouse, this);
}

void Dialog::listenToCombination() {
  auto* held = ControllerKeyButtonsWidget::create();
  held->SetKeyListener([this](const ControllerKeyButtons& buttons, bool pressed) {
    if (pressed || !dismissOnBackKey_ || !buttons.EqualKey(dismissKeys_)) return;
    // Not now: others may still be handling this key, and may close the dialog themselves.
    postToMainThread([self = RefPtr<Dialog>(this)] {
      if (self->getParent()) self->dismissByKey();
    });
  });
  addChild(held);
}

/// What ends the typing closes nothing else.
void Dialog::dismissByKey() {
  TextField* typing = TextField::getAttached();
  typing ? typing->detachKeyboard() : dismiss();
}

Dialog* findTopDialog(const Node* root) {
  if (!root) return nullptr;
  const std::vector<Node*>& children = root->childrenInDrawingOrder();
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    if (Dialog* above = findTopDialog(*child)) return above;
    if (auto* dialog = dynamic_cast<Dialog*>(*child)) return dialog;
  }
  return nullptr;
}
