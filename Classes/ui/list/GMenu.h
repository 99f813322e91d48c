#pragma once

#include "core/Base.h"

class GMenu;

/// An entry of a menu. It may open a menu of its own beside it.
class GMenuItem : public Layout {
 public:
  enum MenuItemState {
    MENU_ITEM_NORMAL = 0,
    MENU_ITEM_FOCUSED = 1,
    MENU_ITEM_OPEN = 2,  ///< the focus is in its sub-menu
  };

  bool init() override;

  /// Whether the focus alone runs the action.
  virtual bool getAutoClicked() = 0;
  /// The action. True closes the menu.
  virtual bool OnClicked() = 0;

  /// Goes when the focus moves to another item.
  void setSubMenu(GMenu* menu);
  GMenu* getSubMenu() const;
  void removeSubMenu();

  void setMenuItemState(MenuItemState state);
  void setOnMenuItemStateChangedFunc(std::function<void(MenuItemState)> function) { onState_ = std::move(function); }
  const std::function<void(MenuItemState)>& getOnMenuItemStateChangedFunc() const { return onState_; }

 private:
  std::function<void(MenuItemState)> onState_;
};

/// A menu that keys walk: up and down go round, left leads back to the item that opened it.
///
///   GMenu* menu = GMenu::create(nullptr);
///   menu->BeginAdd();
///   menu->AddMenuItem(...);
///   menu->EndAdd();
class GMenu : public ListView {
 public:
  /// Null for the top menu.
  static GMenu* create(GMenuItem* parentItem) { return make<GMenu>(parentItem); }
  explicit GMenu(GMenuItem* parentItem) : parentItem_(parentItem) {}
  bool init() override;
  void onEnter() override;

  void BeginAdd() {}
  void AddMenuItem(GMenuItem* item);
  void EndAdd();
  bool ContainItem(const Widget* item) const { return getIndex(item) >= 0; }

  /// Closes the menu in place of its removal.
  void setOnDismissFunc(std::function<void()> function) { onDismiss_ = std::move(function); }
  const std::function<void()>& getOnDismissFunc() const { return onDismiss_; }

 private:
  void focusMoved(Widget* gained);
  void clicked(GMenuItem* item);
  void close();

  GMenuItem* const parentItem_;
  std::function<void()> onDismiss_;
};
