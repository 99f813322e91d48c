/*
 * Checks and reassigns the keys of one gamepad. The screen is always in one mode, and setMode()
 * keeps the visible parts, the test layer, the focus and the back key in step with it. Edits go
 * straight into the key table that keyMap() returns, so each way out of a repair either saves that
 * table or reads it back from its file. The table belongs to a fingerprint and not to a single
 * pad, which matters when one of two equal pads is disconnected.
 */
#include "input/gamepad/ControllerManagementAdvancedSettingsLayer.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/screen/NorvaScene.h"
#include "core/text/NorvaLanguage.h"
#include "input/PlainBackground.h"
#include "input/gamepad/JoystickManager.h"
#include "input/gamepad/KeyCodeMap.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/BigDialog.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

using Settings = ControllerManagementAdvancedSettingsLayer;

// The slot must hold a pad, since its fingerprint is used without a check. The pad is remembered
// here, so a later change of places does not switch the one being edited.
Settings::ControllerManagementAdvancedSettingsLayer(NorvaScene& screen, int slot)
    : screen_(screen), slot_(slot), pad_(JoystickManager::getInstance()->getJoystick(slot).controller) {}

Settings::~ControllerManagementAdvancedSettingsLayer() {
  // Leaving in the middle of a repair drops the unsaved edits, unless an equal pad's disconnection
  // closed the screen. The comparison relies on the order of Mode, with the repair modes after
  // keyCheck. The layer is null if init() did not get that far.
  if (layer_ && layer_->getMode() > Mode::keyCheck && !keepsEdits_) keyMap().setKeyCodeMapFromFile();
}

KeyCodeMap& Settings::keyMap() const {
  return KeyCodeMapManager::getInstance()->loadKeyCodeMap(pad_->getFingerprint());
}

bool Settings::init() {
  if (!Layer::init()) return false;
  addPlainBackground(this);
  addScreenTitle(this, sf(tr("controller_advanced_setting_title"), slot_ + 1), 42, colors::title, 1000);
  hints_ = addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});

  layer_ = add(this, ControllerTestLayer::create(pad_.get()), {});
  // The layer reports the end of a whole repair along with the outcome of saving, so nothing is
  // saved here; the screen returns to its menu either way.
  layer_->setOnRepaired([this](bool saved) {
    setMode(Mode::resting);
    tellUser(&screen_, saved ? sf(tr("controller_advanced_config_whole_config_whole_success"), slot_ + 1)
                             : tr("controller_advanced_config_save_failure"));
  });
  checking_ = add(this, Node::create(), {});
  addText(checking_, tr("controller_advanced_key_checking"), 36, {960, 130, anchor::bottom});
  addPicture(checking_, "vgc_xg/test_bottom.png", {960, 80, anchor::top})->setScale(1.1f);
  addButtons();
  listenToPads();
  setMode(Mode::resting);
  NorvaAnalytics(102);
  return true;
}

void Settings::addButtons() {
  menu_ = add(this, Node::create(), {});
  addPicture(menu_, "vgc_xg/controller_bg_shade.png", {960, 540, {}, {1323, 824}});
  check_ = addButton(menu_, plainButton, tr("controller_advanced_key_check"), {943, 640, anchor::bottomRight}, [this] {
    NorvaAnalytics(104);
    setMode(Mode::keyCheck);
  });
  addButton(menu_, plainButton, tr("controller_advanced_key_config"), {977, 640, anchor::bottomLeft},
            [this] { askHowToRepair(); });
  addButton(menu_, {"vgc_xg/restore_default_normal.png", "vgc_xg/restore_default_press.png", ""}, "", {960, 350},
            [this] { askToRestore(); })
      ->setName("restore");
  // A child of the layer and not of menu_, because it has to be visible during single key repair,
  // when the menu is hidden.
  finish_ =
      addButton(this, plainButton, tr("controller_advanced_config_custom_finish"), {960, 160}, [this] { save(); });
}

void Settings::listenToPads() {
  auto* pads = ControllerListener::create();
  pads->onDisconnected = [this](Controller* pad, Event&) {
    const Joystick* gone = JoystickManager::getInstance()->getJoystickByController(pad);
    // Pads that have no place do not concern this screen.
    if (!gone) return;
    if (pad == pad_.get() || pad->getFingerprint() != pad_->getFingerprint())  // two of a kind share a table
      KeyCodeMapManager::getInstance()->loadKeyCodeMap(pad->getFingerprint()).setKeyCodeMapFromFile();
    // An equal pad was lost while single keys were being edited. Its table is also the edited one,
    // so it was not reloaded above, and the destructor must leave it alone too. With two equal
    // pads in places 1 and 2 and the first being edited, losing the second closes the screen but
    // keeps the edits in memory.
    keepsEdits_ = pad != pad_.get() && layer_->getMode() == Mode::singleKeyRepair;
    PopToast(sf(tr("controller_advanced_disconnect"), gone->index + 1));
    Director::getInstance().removeScene(&screen_);
  };
  // Before the manager, which forgets the pad's place.
  EventDispatcher::getInstance().addListener(pads, -3);
  // The listener was added with a priority and not tied to a node, so it is removed by hand; its
  // callback uses this. The reference keeps it alive until then.
  lifetime().atEnd(
      [pads = RefPtr<ControllerListener>(pads)] { EventDispatcher::getInstance().removeListener(pads.get()); });
}

void Settings::setMode(Mode mode) {
  // The focus is taken away before the parts change their visibility, so it does not stay on a
  // button that is being hidden. It returns below, once the menu is visible again.
  FocusManager::ChangeFocus(nullptr);
  menu_->setVisible(mode == Mode::resting);
  checking_->setVisible(mode == Mode::keyCheck);
  finish_->setVisible(mode == Mode::singleKeyRepair);
  hints_->setVisible(mode == Mode::resting || mode == Mode::singleKeyRepair);
  layer_->setMode(mode);

  // While all keys are checked or asked for, B is one of them.
  if (mode == Mode::keyCheck)
    screen_.setJoystickBackKey(BUTTON_LEFT_SHOULDER, BUTTON_SELECT);
  else
    screen_.setJoystickBackKey(mode == Mode::allKeyRepair ? std::set<int>() : std::set<int>{BUTTON_B});

  if (mode == Mode::resting) FocusManager::ChangeFocus(check_);
  if (mode == Mode::keyCheck) PopToast(tr("controller_advanced_key_checking_tip"));
  if (mode == Mode::allKeyRepair) PopToast(tr("controller_advanced_config_whole_tip"));
}

// What going back means depends on the mode: a check simply ends, a repair asks what to do with
// its edits, and the menu leaves the screen.
void Settings::back() {
  switch (layer_->getMode()) {
    case Mode::keyCheck:
      return setMode(Mode::resting);
    case Mode::allKeyRepair:
      return askToRestart();
    case Mode::singleKeyRepair:
      return askToSave();
    default:
      Director::getInstance().popScene();
  }
}

void Settings::askHowToRepair() {
  class SelectRepairDialog : public BigDialog {
   public:
    explicit SelectRepairDialog(Node* parent) : BigDialog(parent) { setAddDefaultButton(false); }
  };
  auto* dialog = make<SelectRepairDialog>(&screen_);
  dialog->setTitle(tr("controller_advanced_select_repair_type"));
  Layout* panel = dialog->getContainer();
  // Makes the handler for one of the two pictures. The dialog is closed before the mode changes,
  // so the new mode begins with the question gone.
  const auto choose = [=, this](int action, Mode mode) {
    return [=, this] {
      NorvaAnalytics(action);
      dialog->dismiss();
      setMode(mode);
    };
  };
  addButton(panel, {"image/single_key_repair_normal.png", "image/single_key_repair_select.png", ""}, "",
            {170, 246, anchor::bottomLeft}, choose(106, Mode::singleKeyRepair))
      ->setName("single keys");
  Button* all = addButton(panel, {"image/all_key_repair_normal.png", "image/all_key_repair_select.png", ""}, "",
                          {612, 246, anchor::bottomLeft}, choose(105, Mode::allKeyRepair));
  all->setName("all keys");
  addPicture(all, "image/key_repair_recommended.png", {310, 280});
  addText(panel, tr("controller_advanced_single_key_repair_tip"), 30, {354, 213, anchor::top}, colors::grey);
  addText(panel, tr("controller_advanced_all_key_repair_tip"), 30, {796, 213, anchor::top}, colors::grey);
  // The recommended choice has the focus at first.
  FocusManager::ChangeFocus(all);
  dialog->show();
}

void Settings::askToRestore() {
  const auto restore = [this] {
    NorvaAnalytics(107);
    // The defaults are written to the file right away, as the menu has no finish button to do it
    // later.
    keyMap().setDefault();
    saveAndTell("controller_advanced_config_custom_default_success");
  };
  askUser(&screen_, tr("controller_advanced_config_custom_default_warning"),
          {{tr("common_cancel")}, {tr("common_sure"), restore}});
}

void Settings::askToRestart() {
  DialogMessage* question =
      askUser(&screen_, tr("controller_advanced_config_whole_warning"),
              {{tr("controller_advanced_config_whole_restart_title"), [this] { dropEdits(Mode::allKeyRepair); }},
               {tr("common_sure"), [this] { dropEdits(Mode::resting); }}});
  // The repair has to be either restarted or given up, so the question cannot be passed over; both
  // answers drop the edits made so far.
  question->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
}

void Settings::askToSave() {
  const auto abandon = [this] {
    NorvaAnalytics(109);
    dropEdits(Mode::resting);
  };
  askUser(&screen_, tr("controller_advanced_config_custom_warning"),
          {{tr("controller_advanced_config_custom_abandon"), abandon},
           {tr("controller_advanced_config_custom_save"), [this] { save(); }}});
}

void Settings::save() {
  NorvaAnalytics(108);
  // If saving fails, the mode stays and the edits with it, so the user can try again.
  if (saveAndTell("controller_advanced_config_custom_success")) setMode(Mode::resting);
}

// Expects the key of the success text, not the text itself; the failure text is the same for all
// callers.
bool Settings::saveAndTell(const char* success) {
  const bool saved = keyMap().save();
  PopToast(tr(saved ? success : "controller_advanced_config_save_failure"));
  return saved;
}

void Settings::dropEdits(Mode next) {
  // Read back before the mode changes, so a restarted repair begins with the saved table.
  keyMap().setKeyCodeMapFromFile();
  setMode(next);
}
