#include "graphics/PictureLoading.h"

#include <atomic>
#include <chrono>
#include <memory>
#include <mutex>
#include <set>

#include "base/Workers.h"
#include "graphics/PictureCodec.h"
#include "storage/Files.h"

namespace engine::pictureLoading {

namespace {

using namespace std::chrono_literals;
using Steady = std::chrono::steady_clock;

/// A frame takes such work as long as it is younger than this; after one that had no time for any, the first in any
/// case.
constexpr auto workTime = 6ms;

bool isLarge(int width, int height) {
  return int64_t{width} * height > 150'000;
}

/// Done by whoever comes first: one of the workers, or the main thread when it needs the picture.
class Decoding {
 public:
  Decoding(std::string path, std::string bytes) : path_(std::move(path)), bytes_(std::move(bytes)) {}

  bool isDone() const { return isDone_; }
  /// Waits for a worker that has begun.
  RefPtr<Image> image() {
    std::call_once(begun_, [this] {
      image_ = Image::decode(bytes_, path_);
      if (!image_) image_ = Image::fromPixels({0, 0, 0, 0}, 1, 1);
      isDone_ = true;
    });
    return image_;
  }

 private:
  const std::string path_, bytes_;
  std::once_flag begun_;
  RefPtr<Image> image_;
  std::atomic<bool> isDone_ = false;
};

/// Those that aren't uploaded yet. Null when the texture has its pixels.
auto& waiting() {
  static auto* textures = new std::unordered_map<const Texture*, std::shared_ptr<Decoding>>;
  return *textures;
}

struct Frame {
  Steady::time_point start = Steady::now();
  bool hasWorked = false;
  std::set<const Texture*> uploaded = {};
};
std::optional<Frame> frame;
bool hasRefused = false, isWorkOwed = false;

bool isLate = false;

}  // namespace

Texture* load(const std::string& path) {
  auto bytes = files::read(path);
  const auto header = bytes ? readPictureHeader(*bytes) : std::nullopt;
  if (!header || std::min(header->width, header->height) < 1 ||
      std::max(header->width, header->height) > Image::maxSide)
    return Texture::create(Image::load(path));  // which says what is wrong with it

  Texture* texture = Texture::create(nullptr, header->width, header->height);
  const auto decoding = std::make_shared<Decoding>(path, std::move(*bytes));
  waiting()[texture] = decoding;
  if (isLate) return texture;
  runAside([begun = std::weak_ptr(decoding)] {
    if (const auto wanted = begun.lock()) wanted->image();
  });
  return texture;
}

void decodeLate(bool late) {
  isLate = late;
}

bool areDecodedLate() {
  return isLate;
}

WindowFrame::WindowFrame() {
  frame = Frame();
  hasRefused = false;
}

WindowFrame::~WindowFrame() {
  isWorkOwed = hasRefused && !frame->hasWorked;
  frame.reset();
}

bool isDue(Texture* texture, GraphicsDevice& device) {
  if (frame && frame->uploaded.contains(texture)) return false;
  const auto found = waiting().find(texture);
  if (!frame || found == waiting().end() || !isLarge(texture->width(), texture->height())) return true;
  if (found->second && !found->second->isDone()) return false;
  if (!hasTime()) return false;
  texture->id(device);
  frame->uploaded.insert(texture);
  return false;
}

bool hasTime() {
  if (!frame) return true;
  const bool granted = std::exchange(isWorkOwed, false) || Steady::now() - frame->start < workTime;
  (granted ? frame->hasWorked : hasRefused) = true;
  return granted;
}

bool isWorkLeft() {
  return hasRefused;
}

void awaitUpload(const Texture* texture) {
  if (isLarge(texture->width(), texture->height())) waiting()[texture] = {};
}

RefPtr<Image> take(const Texture* texture) {
  auto entry = waiting().extract(texture);
  return entry && entry.mapped() ? entry.mapped()->image() : nullptr;
}

void forget(const Texture* texture) {
  waiting().erase(texture);
}

}  // namespace engine::pictureLoading
