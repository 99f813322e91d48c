#pragma once

namespace engine::media {

/// Loads the codecs' libraries on another thread, so that the first decoder doesn't hold up the one that makes it.
void preload();

}  // namespace engine::media
