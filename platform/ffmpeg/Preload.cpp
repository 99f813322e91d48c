/*
 * Makes the first call of ffmpeg() on a worker, filling its table.
 */
#include "ffmpeg/Preload.h"

#include "base/Workers.h"
#include "ffmpeg/Library.h"

void engine::media::preload() {
  runAside([] { ffmpeg(); });
}
