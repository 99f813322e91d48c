/*
 * Keeps a list of the tooltips added to the status layer, to find one by node name or take all
 * off.
 */
#include "lobby/status/TooltipManage.h"

#include "lobby/status/TooltipWidget.h"
#include "ui/Build.h"

TooltipWidget* TooltipManage::GetTooltip(std::string_view name) const {
  const auto found = std::ranges::find(shown_, name, &Node::getName);
  return found == shown_.end() ? nullptr : *found;
}

TooltipWidget* TooltipManage::AddTooltip(TooltipWidget* tooltip) {
  return shown_.emplace_back(add(&layer_, tooltip, {1870, 14, anchor::bottomRight}));
}

void TooltipManage::RemoveAllTooltip() {
  // The list is emptied first, so nothing that a removal sets off can find a tooltip through it.
  for (TooltipWidget* tooltip : std::exchange(shown_, {})) tooltip->removeFromParent();
}
