#pragma once

#include "core/Base.h"

class TooltipWidget;

/// The tooltips that the status layer shows, in its lower right corner, which the screens leave free.
class TooltipManage {
 public:
  explicit TooltipManage(Node& layer) : layer_(layer) {}

  /// Null unless one of this name shows.
  TooltipWidget* GetTooltip(std::string_view name) const;
  TooltipWidget* AddTooltip(TooltipWidget* tooltip);
  void RemoveAllTooltip();

 private:
  Node& layer_;
  std::vector<TooltipWidget*> shown_;
};
