/*
 * Turns picture files into pixels and pixels into PNG files. load() takes the result that
 * loadAhead() has begun for its path, or else reads the file itself; both ways go through read()
 * to decode(), which checks the header before it decodes. A file that can't be read or decoded is
 * logged and gives null.
 */
#include "graphics/Image.h"

#include <algorithm>
#include <future>
#include <map>
#include <mutex>

#include "base/Workers.h"
#include "graphics/Missing.h"
#include "graphics/PictureCodec.h"
#include "storage/Files.h"

namespace engine {

namespace {

thread_local int decodedHere = 0;

RefPtr<Image> read(const std::string& path) {
  const auto bytes = files::read(path);
  if (bytes) return Image::decode(*bytes, path);
  logMissing(path, "no such picture");
  return nullptr;
}

std::mutex aheadMutex;
std::map<std::string, std::future<RefPtr<Image>>>& ahead() {
  static auto* images = new std::map<std::string, std::future<RefPtr<Image>>>;
  return *images;
}

}  // namespace

int Image::decodedByThisThread() {
  return decodedHere;
}

void Image::loadAhead(const std::string& path) {
  const auto image = std::make_shared<std::promise<RefPtr<Image>>>();
  const std::lock_guard lock(aheadMutex);
  ahead()[path] = image->get_future();
  runAside([image, path] { image->set_value(read(path)); });
}

RefPtr<Image> Image::load(const std::string& path) {
  std::unique_lock lock(aheadMutex);
  // Taking the entry out means that a later load() of this path reads the file anew. The lock is
  // released before get(), or one slow picture would hold up other threads at the mutex.
  auto begun = ahead().extract(path);
  lock.unlock();
  return begun ? begun.mapped().get() : read(path);
}

RefPtr<Image> Image::decode(std::string_view bytes, const std::string& nameForLog) {
  const std::string name = nameForLog.empty() ? "a picture from memory" : nameForLog;
  const auto header = readPictureHeader(bytes);
  if (!header) {
    logMissing(name, "neither PNG nor JPEG nor WebP");
  } else if (header->width < 1 || header->height < 1 || header->width > maxSide || header->height > maxSide) {
    logMissing(name, "has a size of " + std::to_string(header->width) + " x " + std::to_string(header->height));
  } else if (auto pixels = decodePicture(bytes, *header); pixels.empty()) {
    logMissing(name, "is damaged");
  } else {
    // Counts for the thread that decodes, so what loadAhead() had done elsewhere isn't charged to
    // the caller of load().
    ++decodedHere;
    return fromPixels(std::move(pixels), header->width, header->height);
  }
  return nullptr;
}

RefPtr<Image> Image::fromPixels(std::vector<uint8_t> pixels, int width, int height, Format format) {
  // The leading size_t keeps the product from overflowing an int. 2 x 3 pixels need exactly 24
  // bytes.
  if (width < 1 || height < 1 || pixels.size() != size_t{4} * width * height) return nullptr;
  return RefPtr<Image>::adopt(new Image(std::move(pixels), width, height, format));
}

RefPtr<Image> Image::converted(Format format) const {
  auto copy = fromPixels(pixels_, width_, height_, format);
  if (format != format_) {
    // The formats differ only in bytes 0 and 2 of a pixel, so one swap serves both directions.
    for (size_t i = 0; i < pixels_.size(); i += 4) std::swap(copy->pixels_[i], copy->pixels_[i + 2]);
  }
  return copy;
}

bool Image::savePng(const std::string& path, bool withAlpha) const {
  const std::string png = encodePng(*converted(Format::RGBA), withAlpha);
  return !png.empty() && files::write(path, png);
}

}  // namespace engine
