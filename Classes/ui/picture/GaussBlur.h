#pragma once

#include "core/Base.h"

/// A copy blurred by a Gaussian of this standard deviation in pixels, opaque RGBA. Takes long; any thread.
RefPtr<Image> GaussBlur(const Image& image, float radius);
