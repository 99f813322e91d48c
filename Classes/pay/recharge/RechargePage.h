#pragma once

#include "core/Base.h"

/// What a tab of the recharge screen shows.
class RechargePage : public Layout {
 public:
  /// The focus comes in from the tab.
  virtual void RegisterFirestFocuse() {}
  /// Where the focus goes from the page's left edge.
  virtual void setTab(Widget* /*tab*/) {}
};
