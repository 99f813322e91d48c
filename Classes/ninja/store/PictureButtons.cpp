/*
 * Makes buttons that start without a picture and get it when the download arrives. Each fetch is
 * bound to the lifetime of a node: the turn button uses itself, the lucky button its captions_,
 * which InitUI replaces for every record. The Button inside is made once in init, so its click
 * listener outlasts such a change.
 */
#include "ninja/store/PictureButtons.h"

#include "net/NetImageCache.h"
#include "ninja/store/NinjaStroeCoinLayout.h"

namespace {

/// Nothing happens without the picture, or once the owner has ended.
void fetch(Node* owner, const std::string& url, std::function<void(const std::string& file)> use) {
  if (url.empty()) return;
  NetImageCache::getInstance()->DownloadFile(owner->lifetime(), url, [use](int code, const std::string& file) {
    if (code != 0) return;
    if (!TextureCache::getInstance().load(file)) return void(files::remove(file));  // damaged: it comes anew
    use(file);
  });
}

}  // namespace

bool NinjaStoreTurnButton::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{2, 2});
  button_ = add(this, Button::create(), {0, 0, anchor::bottomLeft});
  fetch(this, normal_, [this](const std::string& file) {
    button_->loadTextureNormal(file);
    // Only the normal picture settles the size; the pressed one may come earlier, later or not at
    // all.
    setContentSize(button_->getContentSize());
  });
  fetch(this, pressed_, [this](const std::string& file) { button_->loadTexturePressed(file); });
  return true;
}

bool NinjaStoreDailyLuckyButton::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{2, 2});
  button_ = add(this, Button::create(), {0, 0, anchor::center});
  button_->addClickEventListener([this](Widget*) {
    // Looked up at the press, so clickFunc may be set after create; while it is empty, a press
    // does nothing.
    if (clickFunc) clickFunc();
  });
  // Comes after button_ is made, as the downloads started here write to it.
  InitUI();
  return true;
}

void NinjaStoreDailyLuckyButton::UpdateInfo(const ptc::NinjaStoreButton& info) {
  info_ = info;
  InitUI();
}

void NinjaStoreDailyLuckyButton::InitUI() {
  constexpr float room = 320;                    // to the next button
  // Null in the first call, which comes from init.
  if (captions_) captions_->removeFromParent();  // and with them the downloads for the last record
  captions_ = addLayout(this, {0, 0});
  fetch(captions_, info_.get_normal(), [this](const std::string& file) { button_->loadTextureNormal(file); });
  fetch(captions_, info_.get_focus(), [this](const std::string& file) { button_->loadTexturePressed(file); });

  if (info_.has_chargepoint_info()) {
    // Coins go first here, unlike in showGoldFirst: a price of 100 coins and 10 gold becomes
    // Reset(100, -1) and shows the coins.
    const ChargePoint& price = info_.get_chargepoint_info();
    add(captions_, NinjaStroeCoinLayout::create(), {0, 58, anchor::center})
        ->Reset(price.get_coin(), price.get_coin() > 0 ? -1 : price.get_gold(), price.get_origin_coin(),
                price.get_origin_gold());
  } else {
    addText(captions_, info_.get_desc_top(), 26, {0, 58})->setOneLine(room);
  }
  if (!info_.get_desc_bottom().empty()) addText(captions_, info_.get_desc_bottom(), 26, {0, -58})->setOneLine(room);
}
