#pragma once

#include "social/TickRow.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

/// A reason for a report.
class ReasonRow : public TickRow {
 protected:
  explicit ReasonRow(std::string text) : TickRow(std::move(text), colors::grey, {49, 237, 75, 255}) {}
};

/// The reasons for a report, of which the user ticks one. Lies in the middle of the large dialog.
template <class Row>
class ReasonList : public ListView {
 public:
  static ReasonList* addTo(Node* panel) {
    ReasonList* list = add(panel, make<ReasonList>(), {574.5, 527, anchor::top, {640, 331}});
    list->setScrollBarEnabled(false);
    return list;
  }

  /// The first gets the focus.
  void addReasons(const auto& reasons) {
    for (const auto& reason : reasons) {
      Row* row = add(this, make<Row>(reason), {});
      row->addClickEventListener([this, row](Widget*) {
        if (chosen_) chosen_->setItemSelect(false);
        (chosen_ = row)->setItemSelect(true);
      });
    }
    if (!reasons.empty()) FocusManager::ChangeFocus(getItem(0));
  }

  /// Null while none is ticked.
  const Row* getChosen() const { return chosen_; }

 private:
  Row* chosen_ = nullptr;
};
