/*
 * Lets the user rearrange the on-screen controller in place. Events start and end the mode and
 * bring back the default or stored layout. In between, frame_ reports the fingers, which become
 * move, scale and drop on selected_. Touched widgets just enter themselves in touched_; update
 * picks one of them once a frame. The selection changes through select(), which keeps the widget
 * states, the frame and the bin in step.
 */
#include "input/editor/ControllerEditor.h"

#include "core/KeyTables.h"
#include "core/events/Input.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "input/editor/FirstEnterVGCDialog.h"
#include "input/editor/FuncationalControl.h"
#include "input/editor/PencilMenuDialog.h"
#include "input/virtual/GameControllerButtons.h"
#include "input/virtual/GameControllerJoystick.h"
#include "input/virtual/StoredLayouts.h"
#include "ui/Keys.h"
#include "ui/dialog/DialogMessage.h"

using namespace GameControllerDef;
using Type = LayoutItem::Type;

namespace {
// Both limits are exclusive: a size factor of exactly 0.5 or 2 is refused.
constexpr float smallest = 0.5f, largest = 2;
constexpr float opacityAfterReset = 70;  // unless the default layout has one

/// Null for any other widget.
GameControllerJoystick* asLeftStick(GameControlWidgetState* widget) {
  // The type is tested before the cast, which would be invalid for another kind of widget.
  return widget->is(Type::joystick, "l") ? static_cast<GameControllerJoystick*>(widget) : nullptr;
}
}  // namespace

bool ControllerEditor::init() {
  if (!Node::init()) return false;
  // Stays hidden until begin(), which also takes visibility as the sign of whether editing is
  // under way.
  setVisible(false);
  if (controller_.entrance() == Entrance::game)
    addNineSlice(this, "general_shade.png", {960, 540, anchor::center, Director::designSize});
  frame_ = make<FuncationalControl>(FuncationalControl::Listener{
      .firstTouchDown = [this] { choosing_ = true; },
      .move = [this](Point center) { move(center); },
      .scale = [this](float step) { scale(step); },
      .deselect = [this] { select(nullptr); },
      .lastTouchUp = [this] { drop(); },
  });
  addChild(frame_);
  addButtons();
  for (GameControlWidgetState* widget : controller_.editableWidgets())
    widget->setOnSelect([this](GameControlWidgetState* touched) { touched_.push_back(touched); });
  listenToEvents();
  return true;
}

void ControllerEditor::addButtons() {
  for (const LayoutItem& item : buttonItems_) {
    // The cast requires that each item handed to the constructor describes a button.
    auto* button = static_cast<GameControllerButton*>(GameControlWidgetState::create(item));
    button->configure({.opacityPercent = 70});
    button->setListener([this](OBJECT object, EVENT event, float) {
      if (object == PENCIL && event == PRESS) openMenu();
    });
    addChild(button);
    buttons_.push_back(button);
  }
}

void ControllerEditor::listenToEvents() {
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT, [this] { begin(); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_NORMAL, [this] { end(); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_DEFAULT, [this] { resetToDefault(); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_PREVIOUS, [this] { resetToStored(); });
  onKey(this, keys::back, [this] { askToCancel(); });
  onKey(this, KEY_MENU, [this] { openMenu(); });
}

std::string ControllerEditor::layoutName() const {
  // The service's list may have brought one of this name since: it isn't the one that was edited.
  return isNew_ && storedLayouts().isDownloaded() ? storedLayouts().nameOfNew(layoutName_) : layoutName_;
}

void ControllerEditor::begin() {
  // The event may come again during editing. The name and isNew_ must then stay those of the
  // layout the edits began with, even if another has come into use.
  if (!isVisible()) {
    layoutName_ = storedLayouts().getCurrentConfigName();
    isNew_ = !storedLayouts().getCurrentCustomConfig();
  }
  setVisible(true);
  scheduleUpdate();
  frame_->setListening(true);
  controller_.setRestState(WAITING);
  select(nullptr);
  // The introduction shows once; the flag is cleared as soon as the dialog is up.
  if (!UserProfile::isFirstEnterVirtualGameControllerCustom()) return;
  make<FirstEnterVGCDialog>(controller_.entrance())->ownedBy(this)->show();
  UserProfile::setFirstEnterVirtualGameControllerCustom(false);
}

void ControllerEditor::end() {
  // Comes first, so that the selected widget goes from EDITING back to WAITING like the others
  // before all are set to PLAY.
  select(nullptr);
  touched_.clear();
  controller_.setRestState(PLAY);
  frame_->setListening(false);
  unscheduleUpdate();
  setVisible(false);
}

void ControllerEditor::openMenu() {
  make<PencilMenuDialog>(*this)->ownedBy(this)->show();
}

void ControllerEditor::askToCancel(std::function<void()> agreed) {
  // The order counts: `agreed` still finds the edits in place, then the stored layout comes back,
  // and then the mode ends.
  const auto cancel = [this, agreed] {
    if (agreed) agreed();
    emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_PREVIOUS);
    emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_NORMAL);
    if (controller_.entrance() == Entrance::editorScreen) emit(events::VIRTUAL_GAME_CONTROLLER_EXIT);
  };
  askUser(aboveAll(this), tr("virtual_controller_cancel_warning"),
          {{tr("common_cancel")}, {tr("common_sure"), cancel, true}});
}

// --- The selected widget

/// Where widgets overlap, the selected one stays so.
void ControllerEditor::update(float) {
  // If a finger lands where A and B overlap, touched_ holds both. With B selected nothing changes;
  // with C selected the first one reported is taken. A touch on no widget leaves the selection as
  // it is.
  if (choosing_ && !touched_.empty() && std::ranges::find(touched_, selected_) == touched_.end())
    select(touched_.front());
  choosing_ = false;
  touched_.clear();
}

void ControllerEditor::select(GameControlWidgetState* widget) {
  // A widget that was dropped in the bin is HIDDEN by now and must stay so; that is why just
  // EDITING is turned back.
  if (selected_ && selected_->getState() == EDITING) selected_->setState(WAITING);
  selected_ = widget;
  showBin(false);
  if (!widget) return frame_->setVisible(false);
  widget->setState(EDITING);
  frame_->frame(*widget);
}

void ControllerEditor::move(Point center) {
  if (!selected_) return;
  // A movable left stick may not leave its zone. Beyond it, the stick is set against the border:
  // one 200 wide gets its centre 100 left of leftZoneWidth, and the height still follows the
  // finger.
  if (const auto* left = asLeftStick(selected_); left && left->isMovable() && !left->checkOnMovable(center))
    center.x = leftZoneWidth - left->getContentSize().width / 2;
  selected_->setPosition(center);
  frame_->frame(*selected_);
  showBin(true);
}

void ControllerEditor::scale(float step) {
  if (!selected_) return;
  const float factor = selected_->getSizeFactor() * step;
  const auto* left = asLeftStick(selected_);
  // A step that goes too far is refused, not cut down: 1.9 times 1.1 would be 2.09, so the factor
  // stays 1.9. The left stick must also pass its zone check at the new size.
  if (factor > smallest && factor < largest && (!left || left->checkOnMovable(left->getContentSize() * step)))
    selected_->resize(step);
  frame_->frame(*selected_);
  showBin(true);
}

void ControllerEditor::drop() {
  // The bin shows after a move or a scaling, so merely touching a widget that lies there doesn't
  // hide it. HIDDEN has to be set before select(nullptr), which would otherwise make the widget
  // WAITING again.
  if (binShows_ && isAboveBin()) {
    selected_->setState(HIDDEN);
    select(nullptr);
  }
  showBin(false);
}

/// The bin takes the pencil's place.
void ControllerEditor::showBin(bool show) {
  binShows_ = show;
  for (GameControllerButton* button : buttons_) {
    const bool isBin = button->getName() == "rubbish";
    button->setVisible(show ? isBin : button->getName() == "pencil");
    button->setLit(isBin && isAboveBin());
  }
}

bool ControllerEditor::isAboveBin() const {
  if (!selected_ || buttons_.empty()) return false;
  const Rect box = selected_->getBoundingBox();
  // Measuring from the first button relies on the pencil and the bin sharing one place and size.
  const Point bin = buttons_.front()->getPosition();
  // The point of the widget's box that is closest to the bin's centre. For a box from 100 to 300
  // across and 50 to 150 up, and a bin at (340, 180), it is (300, 150), a distance of 50: a hit if
  // the bin is at least 100 high.
  const Point nearest{std::clamp(bin.x, box.x, box.right()), std::clamp(bin.y, box.y, box.top())};
  return (nearest - bin).length() <= buttons_.front()->getContentSize().height / 2;
}

// --- Bringing back

GameControlWidgetState* ControllerEditor::findHidden(const std::string& name) const {
  for (GameControlWidgetState* widget : controller_.editableWidgets())
    if (widget->getState() == HIDDEN && widget->getName() == name) return widget;
  return nullptr;
}

bool ControllerEditor::hasHidden() const {
  return std::ranges::any_of(controller_.editableWidgets(), [](auto* widget) { return widget->getState() == HIDDEN; });
}

void ControllerEditor::restore(const std::string& name) {
  GameControlWidgetState* widget = findHidden(name);
  if (!widget) return;
  const auto standard = ControllerLayout::parse(getDefaultVGCConfig());
  // The default layout gives the usual size. A widget it doesn't have, or a default that can't be
  // parsed, leaves the widget's own item to give it.
  const LayoutItem* usual = standard ? standard->find(widget->item().type, name) : nullptr;
  widget->put({.center = {960, 540}, .size = (usual ? *usual : widget->item()).size}, WAITING);
  WidgetControlParameter settings = controller_.settings();
  if (asLeftStick(widget)) settings.isMovable = false;  // it lies outside the left zone now
  controller_.setSettings(settings);
  select(widget);
}

void ControllerEditor::resetToDefault() {
  auto layout = ControllerLayout::parse(getDefaultVGCConfig());
  // A default that can't be parsed changes nothing, and the edits stay.
  if (!layout) return;
  if (!layout->hasOpacity) layout->settings.opacityPercent = opacityAfterReset;
  layout->settings.isMovable = false;
  for (LayoutItem& item : layout->items) item.hidden = false;
  // Deselected before the widgets are arranged, or the frame would stay around the old place.
  select(nullptr);
  controller_.arrange(*layout);
  emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_OPACITY, layout->settings.opacityPercent);
}

void ControllerEditor::resetToStored() {
  auto layout = currentLayout();
  if (!layout) return;
  // Unlike the default, the stored layout keeps its hidden widgets hidden, and isMovable is
  // switched off just when the left stick is among them.
  if (const LayoutItem* left = layout->find(Type::joystick, "l"); left && left->hidden)
    layout->settings.isMovable = false;
  select(nullptr);
  controller_.arrange(*layout);
  emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_OPACITY, layout->settings.opacityPercent);
}
