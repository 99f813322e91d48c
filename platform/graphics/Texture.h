#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "base/Geometry.h"
#include "base/Ref.h"
#include "graphics/GraphicsDevice.h"
#include "graphics/Image.h"

namespace engine {

/// Pixels ready to be drawn. The size is known at once, also without a renderer; the upload happens with the
/// first drawing. Main thread only.
class Texture : public Ref {
 public:
  static Texture* create(RefPtr<Image> image);
  static Texture* create(const uint8_t* rgba, int width, int height);
  /// An empty one that update() fills, for video.
  static Texture* create() { return make<Texture>(); }
  bool init() { return true; }
  ~Texture() override;

  int width() const { return width_; }
  int height() const { return height_; }
  Size size() const { return {static_cast<float>(width_), static_cast<float>(height_)}; }

  /// Replaces pixels and size.
  void update(const uint8_t* rgba, int width, int height);
  void update(RefPtr<Image> image);

  /// The device's name for it, uploaded if need be.
  GraphicsDevice::TextureId id(GraphicsDevice& device);

 private:
  RefPtr<Image> waiting_;  // what the device doesn't have yet
  int width_ = 0;
  int height_ = 0;
  GraphicsDevice* device_ = nullptr;
  std::weak_ptr<const bool> deviceAlive_;
  GraphicsDevice::TextureId id_ = 0;
};

/// Textures by path or any other key. Holds exactly one count of each. Files that nobody shows any more are dropped
/// when a screen closes, and whenever loadAsync() has brought much.
class TextureCache {
 public:
  static TextureCache& getInstance();

  /// Loads the file when it isn't there yet. Null, and one log line for each name, when that fails.
  Texture* load(const std::string& path);
  Texture* find(const std::string& key) const;
  /// Under a key of the caller's; the old texture of that key stays with those who show it.
  Texture* add(const std::string& key, RefPtr<Image> image);
  /// Decodes on a thread of the engine's, which asks there first whether it may; the callback comes on the main thread,
  /// with null after a failure.
  void loadAsync(const std::string& path, std::function<void(Texture*)> done, std::function<bool()> mayDecode = {});
  void remove(const std::string& key);
  /// Drops what nobody shows.
  void removeUnused();
  void clear();

 private:
  struct Entry {
    RefPtr<Texture> texture;
    bool isFile = false;
    bool isUnused() const { return texture->getReferenceCount() == 1; }
  };
  Texture* addFile(const std::string& path, RefPtr<Image> image);

  std::unordered_map<std::string, Entry> textures_;
  size_t loadedBytes_ = 0;  // of files by loadAsync(), since unused ones were dropped last
};

}  // namespace engine
