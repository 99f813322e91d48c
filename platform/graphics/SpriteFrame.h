#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "base/Geometry.h"
#include "base/Ref.h"
#include "graphics/Texture.h"

namespace engine {

/// A rectangle of a texture as a picture of its own.
class SpriteFrame : public Ref {
 public:
  static SpriteFrame* create(Texture* texture);
  /// `box` in pixels of the texture, from its top left corner.
  static SpriteFrame* create(Texture* texture, Rect box);
  SpriteFrame(Texture* texture, Rect box) : texture_(texture), box_(box) {}
  bool init() { return texture_ != nullptr; }

  Texture* getTexture() const { return texture_.get(); }
  const Rect& getBox() const { return box_; }
  Size getSize() const { return box_.size(); }

 private:
  RefPtr<Texture> texture_;
  Rect box_;
};

/// The frames of all sprite sheets that are loaded, by name.
class SpriteFrameCache {
 public:
  static SpriteFrameCache& getInstance();

  /// A sheet is a plist of frames and a picture: the given one, or the one that the plist names.
  /// Large frames may lie apart, in a folder named like the plist; each is loaded when it is first asked for.
  bool addSheet(const std::string& plistPath, const std::string& picturePath = "");
  void removeSheet(const std::string& plistPath);
  void addFrame(const std::string& name, SpriteFrame* frame);
  void removeFrame(const std::string& name) { frames_.erase(name); }
  SpriteFrame* find(const std::string& name);  ///< or null
  void clear();

 private:
  std::unordered_map<std::string, RefPtr<SpriteFrame>> frames_;
  std::unordered_map<std::string, std::vector<std::string>> sheets_;
};

/// Where a picture's name is looked up. `automatic` takes a name without a folder as a frame of the sheets and any
/// other as a file; the same name may exist as both.
enum class PictureSource { automatic = -1, file = 0, frame = 1 };

/// The picture of this name; null, and one log line for each name, when there is none.
SpriteFrame* findPicture(const std::string& name, PictureSource source = PictureSource::automatic);

}  // namespace engine
