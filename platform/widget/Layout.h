#pragma once

#include <optional>

#include "graphics/Picture.h"
#include "widget/Widget.h"

namespace engine {

/// A box that holds other nodes where they put themselves. May have a colour or a picture behind them.
class Layout : public Widget {
 public:
  static Layout* create() { return make<Layout>(); }
  bool init() override;

  /// With an opacity of its own.
  void setBackgroundColor(Color color) { backgroundColor_ = color; }
  void clearBackgroundColor() { backgroundColor_.reset(); }
  /// An empty name takes the picture away.
  void setBackgroundImage(const std::string& name, PictureSource source = PictureSource::automatic);
  void setBackgroundNineSlice(bool enabled) { background_.nineSlice = enabled; }

  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 protected:
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  std::optional<Color> backgroundColor_;
  Picture background_;
};

}  // namespace engine
