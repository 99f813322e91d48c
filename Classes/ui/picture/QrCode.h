#pragma once

#include "core/Base.h"

/// A QR code of the text, black on white with a quiet zone; null for a text that is too long. Any thread.
RefPtr<Image> makeQrCode(const std::string& text);
