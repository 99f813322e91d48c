/*
 * Loads pictures of several formats over the network, along with failing cases and one bitmap made
 * in memory. Each sample takes the next panel of a grid, so the order of the calls decides the
 * layout.
 */
#include "Page.h"
#include "ui/picture/AnyImageView.h"
#include "ui/picture/SpriteBlur.h"
#include "ui/picture/gif/Bitmap.h"

namespace {

const Page page("remote", "来自网络的图片", [](Layout* page) {
  int count = 0;
  const auto next = [&](const char* heading) {
    // Integer division picks the row: the fifth panel has count 4, so column 0, row 1, at 40, 50.
    // Eight panels fill the two rows.
    const auto column = static_cast<float>(count % 4), row = static_cast<float>(count / 4);
    ++count;
    return panel(page, heading, {40 + column * 465, 520 - row * 470, 445, 450});
  };
  const Place middle{222, 210, anchor::center, {400, 300}};
  const auto show = [&](const char* heading, const std::string& url, bool showsDefault = true) {
    add(next(heading), AnyImageView::create(showsDefault), middle)->setImageURL(url);
  };
  show("JPEG", urlOf("samples/photo.jpg"));
  show("WebP", urlOf("samples/photo.webp"));
  show("GIF", urlOf("samples/star.gif"));
  add(next("模糊"), SpriteBlur::create(), middle)->setImageURL(urlOf("samples/photo.png"));
  // Normally nothing listens on this local port, so the download fails without needing a network.
  show("下载失败", "http://127.0.0.1:1/photo.png");
  show("不是图片", urlOf("samples/bell.wav"));
  show("不是图片，也没有默认图", urlOf("samples/sheet.plist"), false);
  addPicture(next("位图：红、绿、蓝"), "", middle)
      ->setSpriteFrame(SpriteFrame::create(Texture::create(Bitmap::getDebugBitmap().toImage())));
});

}  // namespace
