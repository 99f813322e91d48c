#pragma once

#include "ui/Build.h"

/// Slides over the right end of a list's row with what can be done there. Up, down, back and a touch beside it close
/// it. A row has one at most.
class RowPopup : public Layout {
 public:
  /// Null when the row has none.
  static RowPopup* in(const Widget* row);
  /// For a row that passes to another entry: the focus doesn't return to it.
  static void removeFrom(Widget* row);

  bool init() override;
  void onEnter() override;
  void slideInto(Widget* row);

 protected:
  /// From left to right. The first has the focus, unless `focused_` is given another.
  Button* addChoice(const std::string& title, float width, OnClick onClick);
  /// The focus returns to the row.
  void close();

  Button* focused_ = nullptr;

 private:
  ImageView* ground_ = nullptr;
  Button* last_ = nullptr;
};
