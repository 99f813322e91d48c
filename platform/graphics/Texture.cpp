#include "graphics/Texture.h"

#include <deque>
#include <mutex>
#include <thread>

#include "base/MainThread.h"

namespace engine {

// --- Texture

Texture* Texture::create(RefPtr<Image> image) {
  if (!image) return nullptr;
  Texture* texture = create();
  texture->update(std::move(image));
  return texture;
}

Texture* Texture::create(const uint8_t* rgba, int width, int height) {
  const size_t bytes = size_t{4} * width * height;
  return create(Image::fromPixels({rgba, rgba + bytes}, width, height));
}

Texture::~Texture() {
  if (id_ && !deviceAlive_.expired()) device_->destroyTexture(id_);
}

void Texture::update(const uint8_t* rgba, int width, int height) {
  if (id_ && !deviceAlive_.expired()) {
    device_->updateTexture(id_, width, height, rgba);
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
}

GraphicsDevice::TextureId Texture::id(GraphicsDevice& device) {
  if (id_ && deviceAlive_.expired()) id_ = 0;
  if (!waiting_) return id_;
  if (waiting_->format() != Image::Format::RGBA) waiting_ = waiting_->converted(Image::Format::RGBA);
  const uint8_t* pixels = waiting_->pixels().data();
  if (id_) {
    device.updateTexture(id_, width_, height_, pixels);
  } else {
    id_ = device.createTexture(width_, height_, pixels);
    device_ = &device;
    deviceAlive_ = device.aliveFlag();
  }
  waiting_ = nullptr;
  return id_;
}

// --- Loading aside

namespace {
/// Decodes pictures one after the other on a thread that lives as long as there are some.
class PictureLoader {
 public:
  static PictureLoader& getInstance() {
    static auto* instance = new PictureLoader;  // its thread may outlast main()
    return *instance;
  }

  void load(const std::string& path, std::function<void(RefPtr<Image>)> done) {
    std::lock_guard lock(mutex_);
    jobs_.push_back({path, std::move(done)});
    if (std::exchange(running_, true)) return;
    std::thread([this] { run(); }).detach();
  }

 private:
  struct Job {
    std::string path;
    std::function<void(RefPtr<Image>)> done;
  };

  void run() {
    while (true) {
      Job job;
      {
        std::lock_guard lock(mutex_);
        if (jobs_.empty()) {
          running_ = false;
          return;
        }
        job = std::move(jobs_.front());
        jobs_.pop_front();
      }
      auto image = Image::load(job.path);
      postToMainThread([done = std::move(job.done), image = std::move(image)] { done(image); });
    }
  }

  std::mutex mutex_;
  std::deque<Job> jobs_;
  bool running_ = false;
};

constexpr size_t bytesBetweenSweeps = 128 << 20;
}  // namespace

// --- TextureCache

TextureCache& TextureCache::getInstance() {
  static auto* instance = new TextureCache;
  return *instance;
}

Texture* TextureCache::load(const std::string& path) {
  if (Texture* texture = find(path)) return texture;
  return addFile(path, Image::load(path));
}

Texture* TextureCache::addFile(const std::string& path, RefPtr<Image> image) {
  Texture* texture = add(path, std::move(image));
  if (!texture) return nullptr;
  textures_[path].isFile = true;
  loadedBytes_ += size_t{4} * texture->width() * texture->height();
  if (loadedBytes_ > bytesBetweenSweeps) {
    loadedBytes_ = 0;
    // Later: whoever asked for a texture just now has not taken hold of it yet.
    postToMainThread([this] {
      std::erase_if(textures_, [](const auto& entry) { return entry.second.isFile && entry.second.isUnused(); });
    });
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

void TextureCache::loadAsync(const std::string& path, std::function<void(Texture*)> done) {
  if (find(path)) {
    postToMainThread([this, path, done = std::move(done)] { done(load(path)); });
    return;
  }
  PictureLoader::getInstance().load(path, [this, path, done = std::move(done)](RefPtr<Image> image) {
    Texture* texture = find(path);
    done(texture ? texture : addFile(path, std::move(image)));
  });
}

void TextureCache::remove(const std::string& key) {
  textures_.erase(key);
}

void TextureCache::remove(const Texture* texture) {
  std::erase_if(textures_, [texture](const auto& entry) { return entry.second.texture == texture; });
}

void TextureCache::removeUnused() {
  std::erase_if(textures_, [](const auto& entry) { return entry.second.isUnused(); });
}

void TextureCache::clear() {
  textures_.clear();
}

}  // namespace engine
