/*
 * Keeps pixels in memory until a texture is first drawn, and shares textures by key. An image
 * waits in waiting_ until id() uploads it, lets it go and remembers the device's name for it; that
 * name is void once the device is gone. The cache gathers those who wait for the same path around
 * one decoding and answers them on the main thread.
 */
#include "graphics/Texture.h"

#include "base/MainThread.h"
#include "base/Workers.h"
#include "graphics/PictureLoading.h"

namespace engine {

// --- Texture

Texture* Texture::create(RefPtr<Image> image) {
  if (!image) return nullptr;
  Texture* texture = create();
  texture->update(std::move(image));
  return texture;
}

Texture* Texture::create(const uint8_t* rgba, int width, int height) {
  if (!rgba) {  // they come with update()
    Texture* texture = create();
    texture->width_ = width;
    texture->height_ = height;
    return texture;
  }
  const size_t bytes = size_t{4} * width * height;
  return create(Image::fromPixels({rgba, rgba + bytes}, width, height));
}

Texture::~Texture() {
  pictureLoading::forget(this);
  // device_ is a bare pointer that may outlast its device; deviceAlive_ tells whether it can still
  // be followed.
  if (id_ && !deviceAlive_.expired()) device_->destroyTexture(id_);
}

void Texture::update(const uint8_t* rgba, int width, int height) {
  if (id_ && !deviceAlive_.expired()) {
    device_->updateTexture(id_, width, height, rgba);
    // Older pixels that still wait would overwrite these at the next id().
    waiting_ = nullptr;
    width_ = width;
    height_ = height;
  } else {
    update(Image::fromPixels({rgba, rgba + size_t{4} * width * height}, width, height));
  }
}

void Texture::update(RefPtr<Image> image) {
  if (!image) return;
  width_ = image->width();
  height_ = image->height();
  waiting_ = std::move(image);
  // id() prefers a decoded picture to waiting_, so an older one must not turn up after this image.
  pictureLoading::forget(this);
  if (!id_) pictureLoading::awaitUpload(this);
}

GraphicsDevice::TextureId Texture::id(GraphicsDevice& device) {
  // A name from a device that is gone means nothing to the next one. With it cleared, a decoded
  // picture is asked for; if there is none and nothing waits, the result is 0.
  if (id_ && deviceAlive_.expired()) id_ = 0;
  if (RefPtr<Image> decoded = id_ ? nullptr : pictureLoading::take(this)) waiting_ = std::move(decoded);
  if (!waiting_) return id_;
  if (waiting_->format() != Image::Format::RGBA) waiting_ = waiting_->converted(Image::Format::RGBA);
  const uint8_t* pixels = waiting_->pixels().data();
  if (id_) {
    device.updateTexture(id_, width_, height_, pixels);
  } else {
    id_ = device.createTexture(waiting_->width(), waiting_->height(), pixels);
    device_ = &device;
    deviceAlive_ = device.aliveFlag();
  }
  waiting_ = nullptr;
  return id_;
}

// --- TextureCache

namespace {
/// Who waits for the pictures that are being decoded, by path.
using Waiters = std::unordered_map<std::string, std::vector<std::function<void(Texture*)>>>;
Waiters& waiters() {
  static auto* waiters = new Waiters;
  return *waiters;
}

// At four bytes a pixel, a picture of 2048 by 2048 counts 16 MiB, so the ninth of them starts a
// sweep.
constexpr size_t bytesBetweenSweeps = 128 << 20;
}  // namespace

TextureCache& TextureCache::getInstance() {
  static auto* instance = new TextureCache;
  return *instance;
}

Texture* TextureCache::load(const std::string& path) {
  if (Texture* texture = find(path)) return texture;
  Texture* texture = pictureLoading::load(path);
  if (texture) textures_[path] = {texture, true};
  return texture;
}

Texture* TextureCache::addFile(const std::string& path, RefPtr<Image> image) {
  Texture* texture = add(path, std::move(image));
  if (!texture) return nullptr;
  // add() has just written an entry with isFile false, which removeUnused() would keep.
  textures_[path].isFile = true;
  loadedBytes_ += size_t{4} * texture->width() * texture->height();
  if (loadedBytes_ > bytesBetweenSweeps) {
    loadedBytes_ = 0;
    // Later: whoever asked for a texture just now has not taken hold of it yet.
    postToMainThread([this] { removeUnused(); });
  }
  return texture;
}

Texture* TextureCache::find(const std::string& key) const {
  const auto found = textures_.find(key);
  return found == textures_.end() ? nullptr : found->second.texture.get();
}

Texture* TextureCache::add(const std::string& key, RefPtr<Image> image) {
  if (!image) return nullptr;
  auto texture = RefPtr<Texture>::adopt(new Texture);
  texture->update(std::move(image));
  return (textures_[key] = {std::move(texture)}).texture.get();
}

void TextureCache::loadAsync(const std::string& path, std::function<void(Texture*)> done,
                             std::function<bool()> mayDecode) {
  if (const RefPtr<Texture> known = find(path)) {
    // The task holds its own count, so the texture lives until done() has run even if the cache
    // drops it first.
    postToMainThread([known, done = std::move(done)] { done(known.get()); });
    return;
  }
  if (pictureLoading::areDecodedLate()) {
    postToMainThread([this, path, done = std::move(done)] { done(load(path)); });
    return;
  }
  auto& waiting = waiters()[path];
  waiting.push_back(std::move(done));
  // The first request for a path starts the decoding, and only its mayDecode is asked; those that
  // join share the result, null included.
  if (waiting.size() > 1) return;
  runAside([this, path, mayDecode = std::move(mayDecode)] {
    postToMainThread([this, path, image = !mayDecode || mayDecode() ? Image::load(path) : nullptr] {
      // Taken out before the calls, so that a callback may ask for the same path again without
      // changing the list being walked. After clear() there may be no list, and the picture is
      // dropped.
      const auto arrived = waiters().extract(path);
      if (!arrived) return;
      // load() may have brought the same path meanwhile; its texture is then used and the decoded
      // image is not.
      const RefPtr<Texture> texture(find(path) ? find(path) : addFile(path, image));
      for (const auto& done : arrived.mapped()) done(texture.get());
    });
  });
}

void TextureCache::remove(const std::string& key) {
  textures_.erase(key);
}

void TextureCache::removeUnused() {
  // A count of one is the cache's own. Textures from add() stay, whether anybody shows them or
  // not.
  std::erase_if(textures_, [](const auto& entry) { return entry.second.isFile && entry.second.isUnused(); });
}

void TextureCache::clear() {
  textures_.clear();
  // Callbacks that still wait for a decoding are dropped without being called.
  waiters().clear();
}

}  // namespace engine
