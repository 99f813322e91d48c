/*
 * Shows a blurred picture that covers its box. An address, a file and an image all lead to blur(),
 * which loads and blurs aside and hands the result to the main thread, where show() makes the
 * texture. The counter `latest_` lets only the newest blur through.
 */
#include "ui/picture/SpriteBlur.h"

#include <algorithm>
#include <cmath>

#include "base/Workers.h"
#include "net/NetImageCache.h"
#include "ui/Build.h"
#include "ui/picture/GaussBlur.h"
#include "ui/picture/ImageHosts.h"

bool SpriteBlur::init() {
  if (!Layout::init()) return false;
  setAnchorPoint(anchor::center);
  setClippingEnabled(true);
  picture_ = addPicture(this, "", {0, 0, anchor::center});
  picture_->setContentAdaptation(false);
  return true;
}

void SpriteBlur::setImageURL(const std::string& url) {
  if (url.empty()) return;
  // If the earlier download arrived late, it would take a newer number in blur() and replace the
  // new picture.
  if (!url_.empty()) NetImageCache::StopDownloadFile(url_, reinterpret_cast<long>(&lifetime()));
  url_ = imageHosts::isOnMain(url) ? url + "@200w_90Q_1x.webp" : url;
  NetImageCache::getInstance()->DownloadFile(lifetime(), url_, [this](int code, const std::string& path) {
    if (code == 0) setFile(path);
  });
}

void SpriteBlur::setFile(const std::string& path) {
  blur([path] { return Image::load(path); });
}

void SpriteBlur::setImage(const RefPtr<Image>& image) {
  if (image) blur([copy = image->converted(Image::Format::RGBA)] { return copy; });
}

void SpriteBlur::blur(std::function<RefPtr<Image>()> load) {
  runAside([this, load = std::move(load), alive = aliveFlag(), number = ++latest_] {
    const RefPtr<Image> image = load();
    if (!image) return;
    postToMainThread([this, alive, number, blurred = GaussBlur(*image, 8)] {
      // `alive` must be tested first, as `latest_` belongs to a view that may be gone by now.
      if (*alive && number == latest_) show(blurred);
    });
  });
}

void SpriteBlur::show(const RefPtr<Image>& blurred) {
  const Size box = getContentSize();
  const Size size = coverSize({static_cast<float>(blurred->width()), static_cast<float>(blurred->height())}, box);
  // A box that has no size yet ends here, and nothing is shown.
  if (size.width <= 0 || size.height <= 0) return;
  picture_->setContentSize(size);
  picture_->setPosition(box.width / 2, box.height / 2);
  picture_->setSpriteFrame(SpriteFrame::create(Texture::create(blurred)));
}

// The side that would fall short fills the box, and the other sticks out. A picture of 200 x 99
// has the aspect 200 / 100 = 2 and a box of 300 x 299 has 1, so the height becomes 299 and the
// width 598. The added 1 and the lower bound keep the divisions from meeting 0.
Size SpriteBlur::coverSize(Size picture, Size box) {
  const float aspect = std::max(0.001f, picture.width / (picture.height + 1));
  if (aspect < box.width / (box.height + 1)) {
    const float width = std::trunc(box.width);
    return {width, std::trunc(width / aspect)};
  }
  const float height = std::trunc(box.height);
  return {std::trunc(aspect * height), height};
}
