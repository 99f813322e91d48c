#pragma once

#include "core/Base.h"

/// The reasons for a report, of which the user ticks one. Lies in the middle of the large dialog.
class ReasonList : public ListView {
 public:
  static ReasonList* addTo(Node* panel);

  /// The first gets the focus.
  void addReason(const std::string& text);
  /// -1 while none is ticked.
  int getChosen() const { return chosen_; }

 private:
  int chosen_ = -1;
};
