#pragma once

#include "ui/Build.h"
#include "ui/dialog/PopListDialog.h"

/// The choices of a form's field, which opens them. Its holder keeps it while it is closed.
class DropDownList : public PopListDialog {
 public:
  /// `place` is the box's on the screen, with its size.
  DropDownList(Node* parent, Widget* field, const Place& place)
      : PopListDialog(parent, place.size), field_(field), place_(place) {}
  bool init() override;

  /// A click on it closes the list.
  void addChoice(Widget* row, std::function<void()> onChosen);
  void addHeading(Widget* row) { rows_->pushBackItem(row); }

 private:
  Widget* const field_;
  const Place place_;
  ListView* rows_ = nullptr;
  bool hasChoice_ = false;
};
