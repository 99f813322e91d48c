/*
 * Has large pictures decoded on workers and spreads their uploads over the window's frames;
 * smaller ones are loaded at once. load() returns a texture that has its size and leaves a future
 * in waiting(). isDue() uploads the texture once that future is ready and hasTime() agrees, and
 * take() hands out the pixels. This state has no lock, so workers run only the decoding and leave
 * the rest to one thread.
 */
#include "graphics/LargePictures.h"

#include <chrono>
#include <future>
#include <set>

#include "base/Workers.h"
#include "graphics/PictureCodec.h"
#include "storage/Files.h"

namespace engine::largePictures {

namespace {

using namespace std::chrono_literals;
using Steady = std::chrono::steady_clock;

/// A frame takes such work as long as it is younger than this; after one that had no time for any, the first in any
/// case.
constexpr auto workTime = 6ms;

bool isLarge(int width, int height) {
  // Multiplied in 64 bits because the sides come straight from a file's header. 400 x 375 is
  // exactly 150,000 and not large yet.
  return int64_t{width} * height > 150'000;
}

/// Those that aren't uploaded yet. Without a future the texture has its pixels.
auto& waiting() {
  static auto* textures = new std::unordered_map<const Texture*, std::future<RefPtr<Image>>>;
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
  const auto bytes = files::read(path);
  const auto header = bytes ? readPictureHeader(*bytes) : std::nullopt;
  if (!header || !isLarge(header->width, header->height) || std::max(header->width, header->height) > Image::maxSide)
    return Texture::create(Image::load(path));

  Texture* texture = Texture::create(nullptr, header->width, header->height);
  const auto decode = [path, bytes] {
    const RefPtr<Image> image = Image::decode(*bytes, path);
    // A damaged picture becomes one transparent pixel, so take() still has an image to give.
    return image ? image : Image::fromPixels({0, 0, 0, 0}, 1, 1);
  };
  if (isLate) {
    waiting()[texture] = std::async(std::launch::deferred, decode);
  } else {
    const auto pixels = std::make_shared<std::packaged_task<RefPtr<Image>()>>(decode);
    waiting()[texture] = pixels->get_future();
    runAside([pixels] { (*pixels)(); });
  }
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
  // Must read the frame before the reset below.
  isWorkOwed = hasRefused && !frame->hasWorked;
  frame.reset();
}

bool isDue(Texture* texture, GraphicsDevice& device) {
  if (frame && frame->uploaded.contains(texture)) return false;
  const auto found = waiting().find(texture);
  if (!frame || found == waiting().end()) return true;
  // An empty future, left by awaitUpload(), must not be waited on: its pixels are there already.
  if (found->second.valid() && found->second.wait_for(0s) != std::future_status::ready) return false;
  if (!hasTime()) return false;
  texture->id(device);
  frame->uploaded.insert(texture);
  return false;
}

bool hasTime() {
  if (!frame) return true;
  // At 4 ms work is granted, at 7 ms refused. If a frame only refused, the next one's first call
  // is granted even at 9 ms, and the exchange uses that debt up.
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
  return entry && entry.mapped().valid() ? entry.mapped().get() : nullptr;
}

void forget(const Texture* texture) {
  // The key is a bare address, so an entry left behind could be taken for a later texture's.
  waiting().erase(texture);
}

}  // namespace engine::largePictures
