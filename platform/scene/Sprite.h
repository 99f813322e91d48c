#pragma once

#include "graphics/Picture.h"
#include "scene/Node.h"

namespace engine {

/// A picture, as large as it is until it gets another size.
class Sprite : public Node {
 public:
  /// A frame of the sheets, or a file when the name has a folder. A missing picture gives an empty sprite.
  static Sprite* create(const std::string& name, PictureSource source = PictureSource::automatic);
  static Sprite* create(SpriteFrame* frame);
  static Sprite* create() { return create(static_cast<SpriteFrame*>(nullptr)); }
  explicit Sprite(SpriteFrame* frame) { picture_.frame = frame; }
  bool init() override;

  /// Takes the picture's size unless it was given another one.
  void setSpriteFrame(SpriteFrame* frame);
  SpriteFrame* getSpriteFrame() const { return picture_.frame.get(); }
  /// Nine slices, caps and effect.
  Picture& picture() { return picture_; }

  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  Picture picture_;
};

/// Shows the left p percent of a sprite.
class ProgressSprite : public Node {
 public:
  static ProgressSprite* create(Sprite* sprite);
  explicit ProgressSprite(Sprite* sprite) : sprite_(sprite) {}
  bool init() override;
  void setPercentage(float percent);
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  RefPtr<Sprite> sprite_;
  float percent_ = 0;
};

/// Draws its children only where the stencil has alpha above the threshold, or only elsewhere. It has no size: stencil
/// and children lie around its position.
class ClippingNode : public Node {
 public:
  static ClippingNode* create(Node* stencil);
  explicit ClippingNode(Node* stencil);
  ~ClippingNode() override;
  Node* getStencil() const { return stencil_.get(); }
  void setAlphaThreshold(float threshold) { threshold_ = threshold; }
  void setInverted(bool inverted) { inverted_ = inverted; }
  void onEnter() override;
  void onExit() override;
  void visitChildren(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  RefPtr<Node> stencil_;
  float threshold_ = 0.5f;
  bool inverted_ = false;
};

/// Text from a picture of equal glyphs in a row.
class GlyphLabel : public Node {
 public:
  static GlyphLabel* create(const std::string& text, const std::string& picture, int glyphWidth, int glyphHeight,
                            char first = '0');
  GlyphLabel(SpriteFrame* glyphs, Size glyphSize, char first) : glyphs_(glyphs), glyphSize_(glyphSize), first_(first) {}
  bool init() override;
  void setString(const std::string& text);
  const std::string& getString() const { return text_; }
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  RefPtr<SpriteFrame> glyphs_;
  Size glyphSize_;
  char first_;
  std::string text_;
};

}  // namespace engine
