#include "input/layouts/LayoutDialogs.h"

#include "core/entries/Input.h"
#include "core/entries/Pay.h"
#include "core/events/Input.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "input/layouts/CustomVGCDialog.h"
#include "input/virtual/StoredLayouts.h"
#include "ui/dialog/DialogMessage.h"

using Purpose = CustomVGCDialog::Purpose;

void showForScreen(Dialog* dialog) {
  dialog->ownedBy(Director::getInstance().getRunningVirtualScene())->show();
}

void saveEditedLayout() {
  emit(events::VIRTUAL_GAME_CONTROLLER_SAVE);
  emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_NORMAL);
  emit(events::VIRTUAL_GAME_CONTROLLER_EXIT_AFTER_SAVE);
  announceSavedLayout();
}

Layout* LayoutListDialog::addList(float top, float height, std::function<void(const std::string&)> choose,
                                  std::function<void()> chooseNew) {
  constexpr Size row{957, 75};
  const auto buyMembership = [this] {
    dismiss();
    screens::showGameBuySVIP(false);
  };
  Layout* panel = addFrame(this, {1150, 785}, tr("soft_controller_management_list_name"));
  list_ =
      add(panel, make<LayoutList>(row, LayoutList::Listener{std::move(choose), std::move(chooseNew), buyMembership}),
          {92, top, anchor::topLeft, {row.width, height}});
  return panel;
}

void LayoutListDialog::makeWayFor(Dialog* other) {
  if (!other) return;
  setVisible(false);
  other->ownedBy(this)->setOnDismissListener([this](Dialog*) {
    setVisible(true);
    return true;
  });
}

// --- In a game

bool CustomVGCGameDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addList(
      634, 477, [this](const std::string& name) { select(name); }, [this] { askForName(false); });
  addButton(panel, plainButton, tr("soft_controller_management_delete"), {216, 94}, [this] { askToDelete(); });
  addButton(panel, plainButton, tr("soft_controller_management_rename"), {575, 94}, [this] { askForName(true); });
  addButton(panel, plainButton, tr("soft_controller_management_use"), {934, 94}, [this] {
    UserProfile::setCurrentVirtualGameControllerConfigName(list_->selected());
    dismiss();
  });
  setOnDismissListener([](Dialog*) {
    emit(events::VGC_MANAGEMENT_CHANGE_USE, nullptr);
    return true;
  });
  return true;
}

void CustomVGCGameDialog::onEnter() {
  Dialog::onEnter();
  select(list_->selected());
}

void CustomVGCGameDialog::select(const std::string& name) {
  list_->select(name);
  emit(events::VGC_MANAGEMENT_CHANGE_USE, &list_->selected());
  storedLayouts().postToWeb();
}

void CustomVGCGameDialog::askForName(bool rename) {
  auto* dialog = make<CustomVGCDialog>(
      rename ? Purpose::rename : Purpose::create, [this](const std::string& name) { select(name); }, list_->selected());
  makeWayFor(dialog);
  dialog->show();
}

void CustomVGCGameDialog::askToDelete() {
  makeWayFor(list_->askToDelete([this](const std::string& next) {
    if (!storedLayouts().getCurrentCustomConfig()) UserProfile::setCurrentVirtualGameControllerConfigName(next);
    select(next);
    emit(events::VGC_MANAGEMENT_CHANGE_USE, nullptr);
  }));
}

// --- Saving

bool CustomVGCSaveDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addList(
      624, 477, [this](const std::string& name) { askToOverwrite(name); }, [this] { askForName(); });
  addButton(panel, plainButton, tr("common_cancel"), {575, 94}, [this] { dismiss(); });
  return true;
}

void CustomVGCSaveDialog::askToOverwrite(const std::string& name) {
  const auto overwrite = [this, name] {
    if (screens::refusesPress()) return;
    UserProfile::setCurrentVirtualGameControllerConfigName(name);
    if (CustomConfig* old = storedLayouts().getCurrentCustomConfig()) old->text.clear();  // or a damaged one would stay
    dismiss();
    saveEditedLayout();
  };
  makeWayFor(askUser(aboveAll(this), sf(tr("soft_controller_management_cover_warning"), name),
                     {{tr("common_cancel")}, {tr("common_sure"), overwrite}}));
}

void CustomVGCSaveDialog::askForName() {
  showForScreen(make<CustomVGCDialog>(Purpose::saveAs, [](const std::string& name) {
    UserProfile::setCurrentVirtualGameControllerConfigName(name);
    saveEditedLayout();
  }));
  dismiss();
}
