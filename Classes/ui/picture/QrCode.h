#pragma once

#include "core/Base.h"

/// A QR code of the text, black on white with a quiet zone; null for a text that is too long. Any thread.
/// The symbol has the given version, or a larger one up to 10 if the text needs that.
RefPtr<Image> makeQrCode(const std::string& text, int version = 10);
/// Shows it in the view, which keeps its picture if the text is too long.
void showQrCode(ImageView* view, const std::string& text, int version = 10);
