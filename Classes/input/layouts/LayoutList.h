#pragma once

#include "core/Base.h"

class Dialog;

/// The stored layouts, one of them ticked, and a row for a new one while there is room. Choosing is for members.
class LayoutList : public ListView {
 public:
  struct Listener {
    std::function<void(const std::string& name)> choose;
    std::function<void()> chooseNew;
    std::function<void()> buyMembership;  ///< empty where there is no way to
  };

  LayoutList(Size rowSize, Listener listener) : rowSize_(rowSize), listener_(std::move(listener)) {}
  bool init() override;
  void onEnter() override;

  /// Shows the store as it is now, with this layout ticked.
  void select(const std::string& name);
  const std::string& selected() const { return selected_; }

  /// Deletes the ticked layout if the user agrees; `deleted` gets its neighbour. Null when it is the only one.
  Dialog* askToDelete(std::function<void(const std::string& next)> deleted);
  /// Otherwise the user is invited to become one.
  bool checkMembership();

 private:
  /// And what follows it.
  void showSelected();

  const Size rowSize_;
  const Listener listener_;
  std::vector<std::string> names_;
  std::string selected_;
};
