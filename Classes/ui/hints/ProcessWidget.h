#pragma once

#include "core/Base.h"

/// Shows that something goes on, and how far it is.
class ProcessWidget : public Layout {
 public:
  enum ProcessType { PROCESS_STRIP_HORIZONTAL = 0, PROCESS_SHADE = 1 };

  /// Null for any other kind.
  static ProcessWidget* create(int type);
  /// 0 is empty, 1 full.
  virtual void setPercent(float fraction) = 0;
};

/// A bar with a light at its end.
class StripHorizontalProcessWidget : public ProcessWidget {
 public:
  bool init() override;
  void setPercent(float fraction) override;

 protected:
  void onSizeChanged() override;

 private:
  ImageView* background_ = nullptr;
  ImageView* process_ = nullptr;
  ImageView* light_ = nullptr;
  float fraction_ = 0;
};

/// The loading animation.
class NorvaShadeProcessWidget : public ProcessWidget {
 public:
  bool init() override;
  void setPercent(float) override {}
};
