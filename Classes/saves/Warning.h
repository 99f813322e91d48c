#pragma once

#include "ui/Build.h"

/// A grey line behind a small sign.
inline void addWarning(Node* parent, const std::string& text, const Place& place) {
  auto* line = add(parent, RichText::create(), place);
  line->append(RichText::picture("image/recharge_phonecard_tipsicon.png"));
  line->append(RichText::text(" " + text, 30, colors::grey));
}
