#pragma once

#include "core/Base.h"

/// A row of dots that tells which page is in view. Made when the pages are there; placed by its lower left corner.
class PageIndicator : public Layer {
 public:
  using OnTurned = std::function<void(PageView*)>;
  /// The function hears of each turn after the dots.
  static PageIndicator* create(PageView* pages, OnTurned onTurned = {}) {
    return make<PageIndicator>(pages, std::move(onTurned));
  }
  PageIndicator(PageView* pages, OnTurned onTurned) : pages_(pages), onTurned_(std::move(onTurned)) {}
  bool init() override;
  /// Called by the pages.
  void pageViewEvent(PageView* pages);

 private:
  void select(int page);

  PageView* const pages_;
  const OnTurned onTurned_;
  ImageView* selected_ = nullptr;
};
