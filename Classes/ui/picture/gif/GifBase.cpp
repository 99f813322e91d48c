/*
 * Makes or finds a frame's texture under the name that the player gives it; the name therefore has
 * to be set before createTexture() is called.
 */
#include "ui/picture/gif/GifBase.h"

Texture* GifBase::createTexture(const Bitmap* bitmap, int index, bool useCache) {
  TextureCache& cache = TextureCache::getInstance();
  const std::string key = getGifFrameName(index);
  if (Texture* known = useCache ? cache.find(key) : nullptr) return known;
  return bitmap && bitmap->isValid() && index != -1 ? cache.add(key, bitmap->toImage()) : nullptr;
}

bool GifBase::takeName(const std::string& path) {
  if (path.size() <= 3) return false;
  name_ = files::fullPath(path);
  return !name_.empty();
}
