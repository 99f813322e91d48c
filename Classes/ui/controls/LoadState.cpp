/*
 * Tracks each request by its name as under way, arrived or failed, and derives from that which of
 * spinner, empty hint, failure and content is visible. begins, arrived and failed change these
 * records and then call showState, which decides the visibility in one place. A failure keeps the
 * function that asks again; retry runs all that are kept. The focus goes to the retry button after
 * a failure, and back to the content when the last outstanding request has arrived.
 */
#include "ui/controls/LoadState.h"

#include <algorithm>

#include "core/text/NorvaLanguage.h"
#include "ui/AnswerOrder.h"
#include "ui/WhenShown.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/ProcessWidget.h"

namespace {

/// What shows and has the focus on the same screen or dialog.
bool isFocusTaken(Widget* beside) {
  return std::ranges::any_of(findFocusedBeside(beside), AttributeVisible);
}

LoadState* findOn(Node* place) {
  const auto& children = place->getChildren();
  // A screen's own comes after the one of its frame.
  for (auto child = children.rbegin(); child != children.rend(); ++child)
    if (auto* state = dynamic_cast<LoadState*>(child->get())) return state;
  return nullptr;
}

}  // namespace

LoadState* LoadState::create() {
  return create(tr("list_empty_tips"));
}

// Looks on the node itself first, then one level down in its visible children, so that a second
// call finds the state the first one made. With a dialog, the search and the new state are in its
// content node.
LoadState* LoadState::of(Node* place) {
  if (const auto* dialog = dynamic_cast<Dialog*>(place); dialog && dialog->getContentNode())
    place = dialog->getContentNode();
  if (LoadState* state = findOn(place)) return state;
  for (const auto& child : place->getChildren())
    if (LoadState* state = child->isVisible() ? findOn(child.get()) : nullptr) return state;
  Size size = place->getContentSize();
  // A node without a size has no middle of its own, so the middle of the design size is taken.
  if (size.width <= 0 || size.height <= 0) size = Director::designSize;
  return add(place, create(), {size.width / 2, size.height / 2});
}

bool LoadState::init() {
  if (!Layout::init()) return false;
  spinner_ = add(this, ProcessWidget::create(ProcessWidget::PROCESS_SHADE), {0, 0, anchor::center});
  emptyHint_ = addLayout(this, {});
  if (!emptyText_.empty()) {
    const ImageView* picture = addPicture(emptyHint_, "image/list_empty_img.png", {0, 0});
    // The picture is centred on the origin, so its lower edge is at minus half its height: for one
    // 200 high the text begins at -105.
    addText(emptyHint_, emptyText_, 30, {0, -picture->getContentSize().height / 2 - 5, anchor::top});
  }
  failure_ = addLayout(this, {});
  failureText_ = addText(failure_, "", 32, {0, 30, anchor::bottom});
  retry_ = addButton(failure_, plainButton, tr("common_retry"), {0, 0, anchor::top, {288, 128}}, [this] { retry(); });
  // The widget that lost the focus is held as a plain pointer. Its alive flag is stored with it,
  // because returnFocus must not touch the widget once it is destroyed.
  retry_->setFocusChangedCallback([this](Widget* lost, Widget* gained) {
    if (gained != retry_) return;
    cameFrom_ = lost;
    cameFromAlive_ = lost ? lost->aliveFlag() : nullptr;
  });
  showState();
  return true;
}

void LoadState::showState() {
  // Failures are sorted by request name, and the first with a text is shown. One without a text
  // brings up no message, but still hides the content and the hint.
  const auto told = std::ranges::find_if(failures_, [](const auto& entry) { return !entry.second.text.empty(); });
  failure_->setVisible(told != failures_.end());
  spinner_->setVisible(!failure_->isVisible() && !spinning_.empty());
  emptyHint_->setVisible(empty_ && failures_.empty() && underWay_.empty());
  if (content_) content_->setVisible(failures_.empty() && !empty_);
  if (!failure_->isVisible()) return;
  constexpr float margin = 40, widest = 1000;
  const float room = getParent() ? getParent()->getContentSize().width : 0;
  // Leaves 40 on both sides, up to 1000: a parent 800 wide gives lines of 720. Without a parent or
  // a width it is 1000.
  failureText_->setMaxLineWidth(room > 0 ? std::min(room - 2 * margin, widest) : widest);
  failureText_->setString(told->second.text);
}

void LoadState::setEmpty(bool empty) {
  empty_ = empty;
  showState();
}

void LoadState::standFor(Node* content) {
  content_ = content;
  showState();
}

void LoadState::startAnew() {
  there_.clear();
  failures_.clear();
  empty_ = false;
  showState();
}

std::function<bool()> LoadState::newest(const std::string& request) {
  return newestAnswer(lifetime(), request);
}

void LoadState::begins(const std::string& request, bool showsSpinner) {
  failures_.erase(request);
  // A refresh of something that is there is not recorded as under way, so neither the spinner nor
  // a change of the hint disturbs what shows.
  const bool stays = hasContent_ ? hasContent_() : there_.contains(request);
  if (!stays) underWay_.insert(request);
  if (!stays && showsSpinner) spinning_.insert(request);
  showState();
}

void LoadState::arrived(const std::string& request) {
  there_.insert(request);
  underWay_.erase(request);
  spinning_.erase(request);
  failures_.erase(request);
  showState();
  // With several requests the focus waits for the last one, and hadFocus_ is cleared so that it is
  // given back once.
  if (hadFocus_ && failures_.empty() && underWay_.empty()) {
    hadFocus_ = false;
    // Not before the waiting dialog has gone and the list is built.
    scheduleOnce("focus", 0.05f, [this](float) { returnFocus(); });
  }
}

bool LoadState::failed(const std::string& request, const std::string& text, std::function<void()> retry) {
  underWay_.erase(request);
  spinning_.erase(request);
  const bool stays = hasContent_ ? hasContent_() : there_.contains(request);
  if (stays)
    failures_.erase(request);
  else
    failures_[request] = {text, std::move(retry)};
  showState();
  // Called for a failed refresh too, although that leaves no entry in failures_.
  if (onFailure_) onFailure_();
  if (failure_->isVisible()) {
    comeToFront();
    whenShown(this, "focus", [this] { offerFocus(); });
  }
  return !stays;
}

/// The button would lie below lists that were added later.
void LoadState::comeToFront() {
  // The parent may hold the last reference, and removeChild would then destroy this node before it
  // is added again.
  const RefPtr<LoadState> self(this);
  Node* parent = getParent();
  if (!parent || parent->getChildren().back().get() == this) return;
  parent->removeChild(this, false);
  parent->addChild(this);
}

void LoadState::retry() {
  const RefPtr<LoadState> self(this);
  // Must be read before showState, which hides the button.
  hadFocus_ = retry_->isFocused();
  // The entries are taken out first, because the functions may call begins or failed and so change
  // failures_ during the loop.
  const auto failures = std::exchange(failures_, {});
  showState();
  for (const auto& [request, failure] : failures) failure.retry();
}

/// The list would have taken it from nobody.
void LoadState::offerFocus() {
  if (AttributeVisible(retry_) && !isFocusTaken(retry_)) FocusManager::ChangeFocus(retry_);
}

// Tries in turn what the list itself does, the widget nearest to the retry button, and the one
// that had the focus before it. It stops as soon as something visible has the focus, so a choice
// made by the user meanwhile is kept.
void LoadState::returnFocus() {
  if (!getParent() || isFocusTaken(retry_)) return;
  if (takeFocus_) takeFocus_();
  if (isFocusTaken(retry_)) return;
  const Point middle = retry_->getWorldBoundingBox().center();
  const auto widgets = FindAllWidgets(getParent(), false);
  const auto nearest = std::ranges::min_element(
      widgets, {}, [&](const Widget* widget) { return GetFactorWithPoint(middle.x, middle.y, widget); });
  if (nearest != widgets.end()) return FocusManager::ChangeFocus(*nearest);
  if (cameFromAlive_ && *cameFromAlive_ && cameFrom_->isRunning() && AttributeVisible(cameFrom_))
    FocusManager::ChangeFocus(cameFrom_);
}
