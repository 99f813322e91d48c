#include "ui/picture/AnyImageView.h"

#include <algorithm>
#include <boost/algorithm/string/predicate.hpp>
#include <map>

#include "base/Workers.h"
#include "graphics/PictureCodec.h"
#include "net/NetImageCache.h"
#include "net/http/Address.h"
#include "ui/Build.h"
#include "ui/picture/ImageHosts.h"
#include "ui/picture/gif/CacheGif.h"

namespace {

constexpr float secondsBetweenTries = 10;

/// Leave to decode this file, or null; it is given back with its last copy. The others wait in their views, not in the
/// threads' queue: so what has scrolled past meanwhile is never decoded, a frame has few pictures to upload, and the
/// views of one file share what the first has made.
std::shared_ptr<void> takeTurn(const std::string& file) {
  constexpr size_t atOnce = 8;
  static auto* turns = new std::map<std::string, std::weak_ptr<void>>;
  std::erase_if(*turns, [](const auto& entry) { return entry.second.expired(); });
  if (turns->size() >= atOnce || turns->contains(file)) return nullptr;
  const auto turn = std::make_shared<char>();
  (*turns)[file] = turn;
  return turn;
}

bool isGif(const std::string& url) {
  return boost::iends_with(url, ".gif");
}

/// The headers tell, so this takes no memory for pixels; but it may read for long.
bool isTooLarge(const std::string& path, bool isSmall, bool isOwn) {
  // Several are decoded at once, and a small box has a gigabyte for everything.
  constexpr int64_t smallBytes = 4 << 20, smallPixels = 8 << 20, mostPixels = 16 << 20;
  if (isSmall && files::size(path) > smallBytes) return true;
  const std::string bytes = files::read(path).value_or("");
  if (const auto header = readPictureHeader(bytes))
    return std::max(header->width, header->height) > Image::maxSide ||
           (!isOwn && int64_t{header->width} * header->height > (isSmall ? smallPixels : mostPixels));
  return GIFMovieData::pixelsIn(bytes) > (isSmall ? smallPixels : GIFMovieData::maxPixels);
}

constexpr std::string_view process = "?x-oss-process=image";

std::string inWidth(const std::string& url, float width) {
  if (isGif(url) || !imageHosts::resizes(url) || url.find(process) != std::string::npos) return url;
  return url + std::string(process) + "/resize,w_" + std::to_string(static_cast<int>(width)) + "/format,webp";
}

}  // namespace

AnyImageView::~AnyImageView() {
  forget();
}

bool AnyImageView::init() {
  if (!ImageView::init()) return false;
  showDefault();
  return true;
}

void AnyImageView::onEnter() {
  ImageView::onEnter();
  scheduleUpdate();
}

void AnyImageView::showDefault() {
  if (showsDefault_ && !isSmall_) loadTexture("image/norva_default_image.png");
}

void AnyImageView::setImageURL(const std::string& url, Callback callback, bool keep) {
  if (url.empty() || (ownServersOnly_ && !imageHosts::ownServers().contains(serverOf(url)))) return;
  forget();
  isGif_ = isGif(url);
  nextUrl_ = addressOf(url);
  callback_ = std::move(callback);
  keep_ = keep;
  progress_ = Progress::underWay;
}

std::string AnyImageView::addressOf(const std::string& url) const {
  // A stranger's own wishes for the size could fill the memory.
  const std::string plain = ownServersOnly_ && imageHosts::resizes(url) ? url.substr(0, url.find('?')) : url;
  return showsDefault_ ? inWidth(plain, getContentSize().width) : plain;
}

void AnyImageView::reuse(const std::string& standIn, const std::string& url) {
  const std::string& latest = nextUrl_.empty() ? url_ : nextUrl_;
  if (!url.empty() && (addressOf(url) == latest || url == latest)) return;
  forget();
  stopGif();
  loadTexture(standIn);
  setImageURL(url);
}

void AnyImageView::forget() {
  if (!url_.empty()) NetImageCache::StopDownloadFile(std::exchange(url_, ""), reinterpret_cast<long>(this));
  nextUrl_.clear();
  file_ = nullptr;
  retryIn_ = pause_ = 0;
  progress_ = Progress::done;
  ++request_;
}

void AnyImageView::update(float seconds) {
  // Whoever gave the view another picture meanwhile sees that one.
  if (gif_ && behindGif_ != getSpriteFrame()) stopGif();
  if ((nextUrl_.empty() && !file_ && retryIn_ <= 0) || !isVisibleInTree()) return;
  if (retryIn_ > 0 && (retryIn_ -= seconds) <= 0) nextUrl_ = addressOf(url_);
  const RefPtr<AnyImageView> self(this);  // a callback may drop the view
  if (!nextUrl_.empty()) download();
  if (file_) decode();
}

// --- The file

void AnyImageView::download() {
  url_ = std::exchange(nextUrl_, "");
  NetImageCache::getInstance()->DownloadFile(
      url_, reinterpret_cast<long>(this), [this](int code, const std::string& path) { arrived(code, path); }, nullptr,
      keep_, ownServersOnly_ ? imageHosts::ownServers() : std::set<std::string>());
  wasKept_ = file_ != nullptr;
}

void AnyImageView::arrived(int code, const std::string& path) {
  progress_ = code == 0 ? Progress::underWay : Progress::failed;
  if (code == 0)
    file_ = hold(path);
  else
    retryIn_ = secondsBetweenTries;
  if (const Callback callback = callback_) callback(code, path);
}

AnyImageView::File AnyImageView::hold(const std::string& path) {
  if (path.find("ImageCacheTemp") == std::string::npos) return std::make_shared<std::string>(path);
  static auto* temporary = new std::map<std::string, std::weak_ptr<const std::string>>;
  std::erase_if(*temporary, [](const auto& entry) { return entry.second.expired(); });
  File file = (*temporary)[path].lock();
  if (file) return file;
  file = File(new std::string(path), [](const std::string* path) {
    files::remove(*path);
    delete path;
  });
  (*temporary)[path] = file;
  postToMainThread([file] {});  // others who waited for the same download are called in this pass
  return file;
}

// --- The picture

template <class... Arguments>
std::function<void(Arguments...)> AnyImageView::ifStillWanted(std::function<void(Arguments...)> function) {
  return [this, alive = aliveFlag(), request = request_, function = std::move(function)](Arguments... arguments) {
    if (*alive && request == request_) function(arguments...);
  };
}

void AnyImageView::decode() {
  if (isGif_) {
    if (CacheGifData* player = CacheGifData::create(*file_, {})) return showGif(player, std::exchange(file_, nullptr));
  } else if (Texture* texture = TextureCache::getInstance().find(*file_)) {
    return showStill(texture, std::exchange(file_, nullptr));
  }

  const auto turn = takeTurn(*file_);
  if (!turn) return;
  const File file = std::exchange(file_, nullptr);
  if (!files::exists(*file)) {  // the cache was cleared before its turn came
    nextUrl_ = url_;
    return;
  }
  const auto tooLarge = std::make_shared<bool>();
  const auto mayDecode = [file, tooLarge, isSmall = isSmall_, isOwn = isOwn_] {
    *tooLarge = isTooLarge(*file, isSmall, isOwn);
    return !*tooLarge;
  };
  const auto isRefused = [this, tooLarge] {
    if (!*tooLarge) return false;
    progress_ = Progress::failed;  // it stays in the cache, so that nobody fetches it again
    showDefault();
    return true;
  };
  if (!isGif_) {
    const std::function show = [this, file, turn, isRefused](Texture* texture) {
      if (!isRefused()) showStill(texture, file);
    };
    return TextureCache::getInstance().loadAsync(*file, ifStillWanted(show), mayDecode);
  }
  const std::function show = [this, file, turn, isRefused](const std::vector<GifPicture>& pictures) {
    if (!isRefused()) showGif(CacheGifData::create(*file, pictures), file);
  };
  runAside([file, mayDecode, show = ifStillWanted(show)] {
    postToMainThread([show, pictures = mayDecode() ? decodeGif(*file) : std::vector<GifPicture>()] { show(pictures); });
  });
}

void AnyImageView::showStill(Texture* texture, const File& file) {
  stopGif();
  progress_ = texture ? Progress::done : Progress::failed;
  if (texture) return setSpriteFrame(SpriteFrame::create(texture));
  dropDamaged(file);
  if (progress_ == Progress::failed) showDefault();
}

void AnyImageView::dropDamaged(const File& file) {
  // A host may process pictures no more. A stranger's isn't fetched whole: it may be too large even for the host.
  const size_t size = wasKept_ ? url_.size() : ownServersOnly_ ? std::string::npos : url_.find(process);
  constexpr float firstPause = 60;
  if (!files::remove(*file) || size == std::string::npos) {
    retryIn_ = pause_ = std::max(firstPause, 2 * pause_);
    return;
  }
  nextUrl_ = url_.substr(0, size);
  progress_ = Progress::underWay;
}

void AnyImageView::showGif(CacheGifData* player, const File& file) {
  if (!player) return showStill(nullptr, file);
  stopGif();
  progress_ = Progress::done;
  loadTexture("transparency_img.png");
  behindGif_ = getSpriteFrame();
  gif_ = player;
  addChild(player);
  onSizeChanged();
}

void AnyImageView::stopGif() {
  if (gif_) gif_->removeFromParent();
  gif_ = nullptr;
}

void AnyImageView::onSizeChanged() {
  ImageView::onSizeChanged();
  if (!gif_) return;
  const Size size = getContentSize();
  gif_->setContentSize(size);
  gif_->setPosition(size.width / 2, size.height / 2);
}
