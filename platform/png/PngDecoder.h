#pragma once

#include "graphics/PictureCodec.h"

namespace engine {

/// Like decodePicture. The general picture library gets grey files with a transparent colour wrong.
std::vector<uint8_t> decodePng(std::string_view bytes, const PictureHeader& header);

}  // namespace engine
