/*
 * Reads a GIF into memory, unpacks it with giflib and composes its frames one over the other.
 * Reading goes through the bytes twice: countPixels() adds up the sizes, and a file within the
 * limit is then unpacked whole. Afterwards onSetTime() picks the frame that is due and
 * onGetBitmap() composes forward to it. current_ is the frame wanted and composed_ the one the
 * picture shows; going back means starting again from frame 0.
 */
#include "ui/picture/gif/GIFMovie.h"

#include <gif_lib.h>

#include <algorithm>
#include <array>

#include "ui/picture/gif/FileData.h"

namespace {

// The decoder keeps a pointer to the data, which therefore has to live as long as anything is read
// through it.
GifFileType* open(FileData& data) {
  const auto read = [](GifFileType* gif, GifByteType* to, int count) {
    return static_cast<int>(static_cast<FileData*>(gif->UserData)->ReadData(to, count));
  };
  return DGifOpen(&data, read, nullptr);
}

/// Looks at the frames' sizes without unpacking any.
int64_t countPixels(GifFileType* gif) {
  // One more than the limit stands for any size that is too large, so read() refuses it by the
  // same comparison.
  constexpr int64_t tooMany = GIFMovieData::maxPixels + 1;
  if (std::max(gif->SWidth, gif->SHeight) > Image::maxSide) return tooMany;
  constexpr int64_t smallest = 64 * 64;  // each frame costs a texture, however few its pixels
  const int64_t screen = std::max(int64_t{gif->SWidth} * gif->SHeight, smallest);
  // Starts with the picture and its backup. A screen of 100 x 100 with three frames inside it
  // gives 2 * 10000 + 3 * 10000 = 50000; one of 32 x 32 counts as 4096 for each.
  int64_t pixels = 2 * screen;
  GifRecordType record;
  while (DGifGetRecordType(gif, &record) == GIF_OK && record != TERMINATE_RECORD_TYPE) {
    GifByteType* block = nullptr;
    int code = 0;
    if (record == IMAGE_DESC_RECORD_TYPE) {
      if (DGifGetImageDesc(gif) != GIF_OK) return 0;
      // A small frame still yields a picture of the whole screen, and a frame larger than the
      // screen is unpacked in its full size, so the larger of the two counts.
      pixels += std::max(screen, int64_t{gif->Image.Width} * gif->Image.Height);
      if (pixels >= tooMany) return tooMany;
      if (DGifGetCode(gif, &code, &block) != GIF_OK) return 0;
      // The compressed blocks are stepped over, not decoded; the next record can't be read before
      // they are passed.
      while (block && DGifGetCodeNext(gif, &block) == GIF_OK) {
      }
    } else if (record == EXTENSION_RECORD_TYPE) {
      if (DGifGetExtension(gif, &code, &block) != GIF_OK) return 0;
      while (block && DGifGetExtensionNext(gif, &block) == GIF_OK) {
      }
    }
  }
  return gif->ImageCount > 0 ? pixels : 0;
}

Rgba colorAt(const ColorMapObject& colors, int index) {
  const GifColorType& color = colors.Colors[index];
  return {color.Red, color.Green, color.Blue, 255};
}

/// The part of the frame's box that lies on the screen.
struct Box {
  int left, top, right, bottom;
  Box(const GifImageDesc& frame, const Bitmap& screen)
      : left(frame.Left),
        top(frame.Top),
        right(std::min(frame.Left + frame.Width, screen.width)),
        bottom(std::min(frame.Top + frame.Height, screen.height)) {}
};

}  // namespace

void GIFMovieData::Closer::operator()(GifFileType* gif) const {
  DGifCloseFile(gif, nullptr);
}

bool GIFMovieData::init(const std::string& path) {
  const auto bytes = files::read(path);
  return bytes && read(*bytes);
}

bool GIFMovie::init(std::FILE* stream) {
  if (!stream) return false;
  std::string bytes;
  char part[4096];
  while (const size_t count = std::fread(part, 1, sizeof(part), stream)) bytes.append(part, count);
  // The error state has to be asked for before the stream is closed.
  const bool isWhole = !std::ferror(stream);
  std::fclose(stream);
  const auto beginsWith = [&](const char* signature) { return bytes.starts_with(signature); };
  return isWhole && std::ranges::any_of(std::array{"GIFVER", "GIF87a", "GIF89a"}, beginsWith) && read(bytes);
}

int64_t GIFMovieData::pixelsIn(const std::string& bytes) {
  // Declared before the decoder, so that it is destroyed after it.
  FileData data;
  data.SetData(bytes);
  const std::unique_ptr<GifFileType, Closer> gif(open(data));
  return gif ? countPixels(gif.get()) : 0;
}

bool GIFMovieData::read(const std::string& bytes) {
  gif_.reset();
  // The sizes are checked before DGifSlurp(), which takes memory for the pixels of all frames.
  const int64_t pixels = pixelsIn(bytes);
  if (pixels < 1 || pixels > maxPixels) return false;
  // The bytes are read from the start again. This local may end with the method, because after
  // DGifSlurp() nothing more is read from it.
  FileData data;
  data.SetData(bytes);
  gif_.reset(open(data));
  if (gif_ && DGifSlurp(gif_.get()) != GIF_OK) gif_.reset();
  return gif_ != nullptr;
}

int GIFMovieData::frameCount() const {
  return gif_ ? gif_->ImageCount : 0;
}

// Expects an index of an existing frame. The first control block decides the delay, the last one
// of four bytes the disposal and the transparent colour.
GIFMovieData::Control GIFMovieData::controlOf(int index) const {
  constexpr int shortest = 50;
  std::optional<int> delay;
  Control control{};
  const SavedImage& frame = gif_->SavedImages[index];
  for (int i = 0; i < frame.ExtensionBlockCount; ++i) {
    const ExtensionBlock& block = frame.ExtensionBlocks[i];
    if (block.Function != GRAPHICS_EXT_FUNC_CODE) continue;
    // The delay is stored in hundredths of a second, low byte first: 44 and 1 make 300, which is
    // 3000 milliseconds. A stored 2 makes 20 and is raised to 50 below.
    if (!delay) delay = block.ByteCount >= 4 ? (block.Bytes[1] + 256 * block.Bytes[2]) * 10 : 0;
    if (block.ByteCount != 4) continue;
    // Bits 2 to 4 hold the disposal and bit 0 tells whether there is a transparent colour: a byte
    // of 9 means disposal 2 with one.
    control.disposal = block.Bytes[0] >> 2 & 7;
    control.transparent = block.Bytes[0] & 1 ? block.Bytes[3] : -1;
  }
  control.delay = std::max(shortest, delay.value_or(0));
  return control;
}

// --- Time

bool GIFMovieData::onGetInfo(Info& info) {
  if (!gif_) return false;
  for (int i = 0; i < frameCount(); ++i) info.duration += controlOf(i).delay;
  info.width = gif_->SWidth;
  info.height = gif_->SHeight;
  return true;
}

bool GIFMovieData::onSetTime(unsigned milliseconds) {
  if (!gif_) return false;
  unsigned end = 0;
  // The last frame isn't measured; it takes whatever time is left. With delays of 100 and 50, time
  // 100 is still frame 0 and 101 is frame 1.
  for (current_ = 0; current_ < frameCount() - 1; ++current_) {
    end += controlOf(current_).delay;
    if (end >= milliseconds) break;
  }
  return current_ != composed_;
}

GifFrame GIFMovieData::getGifFrameByIndex(int index) {
  if (index < 0 || index >= frameCount()) return {};
  // Borrows current_ for the frame asked for and puts it back, so that the playing time isn't
  // disturbed.
  const int due = std::exchange(current_, index);
  const bool composed = onGetBitmap(picture_);
  current_ = due;
  // The picture now shows the frame asked for, so bitmap() has to compose the one that is due
  // again.
  dirty_ = true;
  return composed ? GifFrame{&picture_, controlOf(index).delay, index} : GifFrame{};
}

Texture* GIFMovieData::GetTexture(int index) {
  if (frameCount() == 0) return nullptr;
  const GifFrame frame = getGifFrameByIndex(std::clamp(index, 0, frameCount() - 1));
  return frame.bitmap ? Texture::create(frame.bitmap->toImage()) : nullptr;
}

Texture* GIFMovieData::StaticGetTexture(const std::string& path, int index) {
  GIFMovieData movie;
  return movie.init(path) ? movie.GetTexture(index) : nullptr;
}

// --- Pictures

bool GIFMovieData::onGetBitmap(Bitmap& bitmap) {
  if (frameCount() == 0 || gif_->SWidth <= 0 || gif_->SHeight <= 0) return false;
  const int target = std::clamp(current_, 0, frameCount() - 1);
  // Frames build on earlier ones, so an earlier target, or a bitmap without pixels, begins anew.
  if (target < composed_ || !bitmap.isValid()) composed_ = -1;
  if (composed_ < 0) {
    // Both get the same size, because compose() swaps their pixels.
    for (Bitmap* screen : {&bitmap, &backup_}) {
      screen->width = gif_->SWidth;
      screen->height = gif_->SHeight;
      screen->allocateBitmap();
    }
  }
  // Goes through each frame in between: from 2 to 5 it composes 3, 4 and 5, and only 5 counts as
  // shown.
  while (composed_ < target) {
    ++composed_;
    compose(bitmap, composed_, composed_ == target);
  }
  return true;
}

void GIFMovieData::compose(Bitmap& bitmap, int index, bool isShown) {
  const Control control = controlOf(index);
  if (index == 0) {
    const ColorMapObject* colors = gif_->SColorMap;
    // The background colour is used when the first frame has no transparent colour and the index
    // lies in the table; otherwise the screen starts fully transparent.
    const bool hasBackground = control.transparent < 0 && colors && gif_->SBackGroundColor < colors->ColorCount;
    background_ = hasBackground ? colorAt(*colors, gif_->SBackGroundColor) : Rgba{};
    bitmap.eraseColor(background_);
    backup_.eraseColor(background_);
  } else {
    // What the previous frame asked for on leaving is done first, so that the backup below holds
    // the screen without it.
    const int disposal = controlOf(index - 1).disposal;
    if (disposal == DISPOSE_PREVIOUS) bitmap.swap(backup_);
    if (disposal == DISPOSE_BACKGROUND) clear(bitmap, index - 1);
  }
  if (control.disposal == DISPOSE_PREVIOUS) backup_ = bitmap;
  const bool leavesTrace = control.disposal != DISPOSE_PREVIOUS && control.disposal != DISPOSE_BACKGROUND;
  // A skipped frame that would be undone before the next one needs no drawing.
  if (isShown || leavesTrace) draw(bitmap, index, control.transparent);
}

void GIFMovieData::clear(Bitmap& bitmap, int index) const {
  const Box box(gif_->SavedImages[index].ImageDesc, bitmap);
  // A frame beyond the right edge gives a left greater than right, and filling that reversed range
  // would run out of bounds.
  for (int y = box.top; y < box.bottom; ++y)
    if (box.left < box.right) std::fill(bitmap.getAddr(box.left, y), bitmap.getAddr(box.right, y), background_);
}

void GIFMovieData::draw(Bitmap& bitmap, int index, int transparent) const {
  const SavedImage& frame = gif_->SavedImages[index];
  const ColorMapObject* colors = frame.ImageDesc.ColorMap ? frame.ImageDesc.ColorMap : gif_->SColorMap;
  // Without a full colour table the frame isn't drawn and the screen stays as it was.
  if (!colors || colors->ColorCount != 1 << colors->BitsPerPixel) return;
  const Box box(frame.ImageDesc, bitmap);
  for (int y = box.top; y < box.bottom; ++y) {
    // Rows are as wide as the frame, even where the screen cuts it off.
    const GifByteType* row = frame.RasterBits + static_cast<size_t>(y - box.top) * frame.ImageDesc.Width;
    for (int x = box.left; x < box.right; ++x) {
      const int color = row[x - box.left];
      // Without a transparent colour the value is -1, which no pixel equals. Indices beyond the
      // table leave the pixel alone.
      if (color != transparent && color < colors->ColorCount) *bitmap.getAddr(x, y) = colorAt(*colors, color);
    }
  }
}
