#pragma once

#include "scene/Node.h"

namespace engine {

/// A full-screen node that lies by its lower left corner whatever its anchor.
class Layer : public Node {
 public:
  static Layer* create() { return make<Layer>(); }
  bool init() override;
};

/// A box of one colour, placed by its anchor like other nodes; (0, 0) unless set. Its tint and opacity are the
/// colour's.
class SolidBox : public Node {
 public:
  static SolidBox* create(Color color, Size size);
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;
};

class Line : public Node {
 public:
  static Line* create(Point from, Point to, float width, Color color);
  Line(Point from, Point to, float width) : from_(from), to_(to), width_(width) {}
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  Point from_, to_;
  float width_;
};

/// Holds layers in the order added and exactly one of them, at first the first, on stage. Switching runs onExit and
/// onEnter; a hidden layer keeps its state and its timers rest.
class LayerSwitcher : public Layer {
 public:
  static LayerSwitcher* create() { return make<LayerSwitcher>(); }
  void addLayer(Node* layer);
  void switchTo(int index);
  int getCurrentIndex() const { return current_; }

 private:
  std::vector<RefPtr<Node>> layers_;
  int current_ = -1;
};

}  // namespace engine
