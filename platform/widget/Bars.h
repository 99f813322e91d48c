#pragma once

#include "widget/ImageView.h"

namespace engine {

/// A picture that fills from the left.
class LoadingBar : public Widget {
 public:
  static LoadingBar* create(const std::string& picture = "", float percent = 0);
  bool init() override;
  void loadTexture(const std::string& name, PictureSource source = PictureSource::automatic);
  /// The filled part then keeps both its ends; else the picture is uncovered.
  void setNineSlice(bool enabled) { picture_.nineSlice = enabled; }
  void setCapInsets(const Rect& insets) { picture_.capInsets = insets; }
  void setPercent(float percent) { percent_ = std::clamp(percent, 0.f, 100.f); }
  float getPercent() const { return percent_; }
  Picture& picture() { return picture_; }
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 protected:
  std::optional<Size> naturalSize() const override { return picture_.naturalSize(); }
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  Picture picture_;
  float percent_ = 0;
};

/// A bar with a knob; shows a value, the user does not move it.
class Slider : public Widget {
 public:
  /// Any of the pictures may be missing.
  static Slider* create(const std::string& bar, const std::string& filledBar, const std::string& knob);
  bool init() override;
  void setPercent(float percent);
  float getPercent() const { return filled_->getPercent(); }

 protected:
  std::optional<Size> naturalSize() const override;
  void onSizeChanged() override;
  Widget* createCloneInstance() const override { return create("", "", ""); }
  void copyProperties(const Widget& from) override;

 private:
  RefPtr<ImageView> bar_;
  RefPtr<LoadingBar> filled_;
  RefPtr<ImageView> knob_;
};

}  // namespace engine
