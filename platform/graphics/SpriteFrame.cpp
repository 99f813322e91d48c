/*
 * Finds sprite frames by name, from sprite sheets, single frames or picture files. The cache keeps
 * the frames by name and, for each sheet, the names that came with it, so that removeSheet() can
 * drop them together. findPicture() chooses between this cache and the texture cache.
 */
#include "graphics/SpriteFrame.h"

#include "graphics/Missing.h"
#include "graphics/PictureLoading.h"
#include "graphics/SpriteSheet.h"
#include "storage/Files.h"

namespace engine {

SpriteFrame* SpriteFrame::create(Texture* texture) {
  return texture ? create(texture, Rect({}, texture->size())) : nullptr;
}

SpriteFrame* SpriteFrame::create(Texture* texture, Rect box) {
  return make<SpriteFrame>(texture, box);
}

SpriteFrameCache& SpriteFrameCache::getInstance() {
  static auto* instance = new SpriteFrameCache;
  return *instance;
}

bool SpriteFrameCache::addSheet(const std::string& plistPath, const std::string& picturePath) {
  const auto sheet = loadSpriteSheet(plistPath, picturePath);
  if (!sheet) return false;
  // Only after the new sheet has loaded, so a failed load leaves the old one in place. For a sheet
  // not added before this does nothing.
  removeSheet(plistPath);
  auto& names = sheets_[plistPath];
  for (const auto& [name, frame] : *sheet) {
    frames_[name] = frame;
    names.push_back(name);
  }
  return true;
}

void SpriteFrameCache::removeSheet(const std::string& plistPath) {
  const auto names = sheets_.extract(plistPath);
  if (names.empty()) return;
  for (const auto& name : names.mapped()) frames_.erase(name);
}

void SpriteFrameCache::addFrame(const std::string& name, SpriteFrame* frame) {
  if (frame) frames_[name] = frame;
}

SpriteFrame* SpriteFrameCache::find(const std::string& name) {
  if (const auto found = frames_.find(name); found != frames_.end()) return found->second.get();
  if (name.find('/') != std::string::npos) return nullptr;
  for (auto& [plistPath, names] : sheets_) {
    // A picture may also lie loose in a folder named after the sheet: for "ui/buttons.plist" and
    // "ok.png" this tries "ui/buttons/ok.png".
    const std::string path = plistPath.substr(0, plistPath.rfind('.')) + "/" + name;
    SpriteFrame* frame = files::exists(path) ? SpriteFrame::create(pictureLoading::load(path)) : nullptr;
    if (!frame) continue;
    // Listed with the sheet, so that removeSheet() drops this frame as well.
    names.push_back(name);
    frames_[name] = frame;
    return frame;
  }
  return nullptr;
}

void SpriteFrameCache::clear() {
  frames_.clear();
  sheets_.clear();
}

SpriteFrame* findPicture(const std::string& name, PictureSource source) {
  if (name.empty()) return nullptr;
  if (source == PictureSource::automatic) {
    // "ok.png" is looked up among the frames, "ui/ok.png" is loaded as a file.
    source = name.find('/') == std::string::npos ? PictureSource::frame : PictureSource::file;
  }
  if (source == PictureSource::file) return SpriteFrame::create(TextureCache::getInstance().load(name));
  SpriteFrame* frame = SpriteFrameCache::getInstance().find(name);
  if (!frame) logMissing(name, "in none of the sprite sheets");
  return frame;
}

}  // namespace engine
