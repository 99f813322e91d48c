#pragma once

#include "ui/Build.h"

/// A small bubble with a hint; it lies above what it explains, or below.
class TipsLayout : public Layout {
 public:
  static TipsLayout* create(const std::string& text, bool below = false) { return make<TipsLayout>(text, below); }
  explicit TipsLayout(std::string text, bool below = false) : text_(std::move(text)), below_(below) {}
  bool init() override;
  void SetStr(const std::string& text);

 private:
  const std::string text_;
  const bool below_;
  ImageView* background_ = nullptr;
  Text* label_ = nullptr;
};
