/*
 * Draws textured quads with OpenGL ES 3, into the window or into targets, from one shader program.
 * start() must succeed before anything else; it sets the state that later calls rely on, such as
 * the bound index buffer and the blending. beginTarget() chooses where to draw and how design
 * points map to pixels, and setScissor(), stencil() and drawQuads() work on that target until the
 * next one. Colours are premultiplied by alpha throughout: uploads convert to it, the shader and
 * blending expect it, and readTarget() converts back. Mipmaps are made late, when a texture is
 * first drawn small enough to need them.
 */
#include "gles/GlesDevice.h"

#include <GLES3/gl3.h>
#include <glog/logging.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <tuple>
#include <unordered_map>

#include "graphics/PictureLoading.h"

namespace engine {

namespace {

// Vertices carry plain colours, so they are multiplied by their alpha here to match the textures.
constexpr const char* vertexShader = R"(#version 300 es
uniform vec4 place;  // scale and offset from design points to the target
in vec2 position;
in vec2 uv;
in vec4 color;
out vec2 pixelUv;
out vec4 pixelColor;
void main() {
  gl_Position = vec4(position * place.xy + place.zw, 0.0, 1.0);
  pixelUv = uv;
  pixelColor = vec4(color.rgb * color.a, color.a);
}
)";

// The bias of -1 reads one mipmap level finer than usual, on which isShrunkToLessThanHalf()
// relies. With `covering` 0 the alpha written is 0, and the blending then keeps all that lies
// below and adds to it. A threshold of -1 discards nothing.
constexpr const char* pixelShader = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
uniform float gray;       // 1: without colour
uniform float covering;   // 0: adds to what lies below
uniform float threshold;  // shapes of a stencil need more alpha than this
in highp vec2 pixelUv;
in vec4 pixelColor;
out vec4 result;
void main() {
  vec4 color = texture(picture, pixelUv, -1.0) * pixelColor;
  if (color.a <= threshold) discard;
  float luma = dot(color.rgb, vec3(0.299, 0.587, 0.114));
  result = vec4(mix(color.rgb, vec3(luma), gray), color.a * covering);
}
)";

// Errors aren't looked at here: a shader that didn't compile makes the linking in start() fail.
GLuint compile(GLenum kind, const char* source) {
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  return shader;
}

/// Colours times their alpha: then no border of a picture gets the colour of invisible pixels. Red and blue share one
/// product and there is no branch, so that the compiler takes several pixels at once.
void premultiply(std::span<uint32_t> pixels) {
  // The shifts below expect red in the lowest byte and alpha in the highest.
  static_assert(std::endian::native == std::endian::little);
  // Divides two products by 255 with rounding, one in each half of the number. 200 * 128 = 25600
  // becomes 25728, then 25828, and shifted by 8 gives 100. The largest, 255 * 255, reaches 65407
  // and so doesn't spill into its neighbour.
  const auto over255 = [](uint32_t pair) {
    pair += 0x00800080;
    return (pair + (pair >> 8 & 0x00ff00ff)) >> 8 & 0x00ff00ff;
  };
  for (uint32_t& pixel : pixels) {
    const uint32_t alpha = pixel >> 24;
    pixel = over255((pixel & 0x00ff00ff) * alpha) | over255((pixel >> 8 & 0xff) * alpha) << 8 | alpha << 24;
  }
}

bool isOpaque(const uint8_t* rgba, size_t count) {
  // A bit survives only if every pixel has it, so the top byte stays 255 only when all alphas are
  // 255. No pixels count as opaque.
  uint32_t all = ~0u;
  for (size_t i = 0; i < count; ++i) {
    uint32_t pixel;
    // The bytes may not be aligned for a uint32_t.
    std::memcpy(&pixel, rgba + 4 * i, 4);
    all &= pixel;
  }
  return all >> 24 == 255;
}

/// Into the bound texture. Strip by strip: fresh memory for a whole copy takes longer than all the rest.
void writePixels(int x, int y, int width, int height, const uint8_t* rgba) {
  // About 65536 pixels at a time: a width of 1000 gives 65 rows. Wider than that it is still one
  // row.
  const int stripRows = std::max(1, (1 << 16) / std::max(width, 1));
  std::vector<uint32_t> strip;
  for (int row = 0; row < height; row += stripRows) {
    const int rows = std::min(stripRows, height - row);
    const size_t count = static_cast<size_t>(width) * rows;
    const uint8_t* first = rgba + size_t{4} * width * row;
    const void* pixels = first;
    // Opaque pixels are the same after premultiplying and go out straight from the caller's
    // memory.
    if (!isOpaque(first, count)) {
      strip.resize(count);
      pixels = std::memcpy(strip.data(), first, 4 * count);
      premultiply(strip);
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y + row, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  }
}

/// The driver compiles a shader of its own for the first mipmaps of such sides, which takes several frames' time.
bool isIcon(int width, int height) {
  return std::max(width, height) <= 256 &&
         (std::has_single_bit(unsigned(width)) || std::has_single_bit(unsigned(height)));
}

/// A copy of a picture that gets smaller and smaller.
class Shrinking {
 public:
  Shrinking(int width, int height, const uint8_t* rgba)
      : width_(width), height_(height), pixels_(static_cast<size_t>(width) * height) {
    std::memcpy(pixels_.data(), rgba, 4 * pixels_.size());
    // Before any averaging, so that invisible pixels don't colour their neighbours.
    premultiply(pixels_);
  }

  int longerSide() const { return std::max(width_, height_); }

  /// Each pixel becomes the mean of four.
  void halve() {
    auto* bytes = reinterpret_cast<uint8_t*>(pixels_.data());
    // Taken from the old size, before it is halved. Where a side is only one pixel long the offset
    // is 0, and the same pixel counts twice.
    const int row = 4 * width_, right = width_ > 1 ? 4 : 0, below = height_ > 1 ? row : 0;
    width_ = std::max(width_ / 2, 1);
    height_ = std::max(height_ / 2, 1);
    // Works in place, as writing never gets ahead of reading. In an odd size the last column or
    // row is left out: a width of 5 becomes 2 and reads columns 0 to 3.
    for (int y = 0; y < height_; ++y) {
      for (int x = 0; x < 4 * width_; ++x) {
        // Byte x belongs to pixel x / 4 and starts from the old pixel at twice that place: x = 5
        // reads byte 9, the green of pixel 2.
        const uint8_t* from = bytes + 2 * y * row + x / 4 * 8 + x % 4;
        // Adding 2 rounds the mean: 10, 11, 11 and 12 give 46 / 4 = 11.
        bytes[4 * width_ * y + x] =
            static_cast<uint8_t>((from[0] + from[right] + from[below] + from[below + right] + 2) / 4);
      }
    }
  }

  /// Into the bound texture.
  void upload(int level) const {
    glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels_.data());
  }

 private:
  int width_, height_;
  std::vector<uint32_t> pixels_;
};

/// Into the bound texture.
void writeMipmaps(int width, int height, const uint8_t* rgba) {
  Shrinking picture(width, height, rgba);
  for (int level = 1; picture.longerSide() > 1; ++level) {
    picture.halve();
    picture.upload(level);
  }
}

class GlesDevice : public GraphicsDevice {
 public:
  GlesDevice(Size designSize, std::function<Size()> windowPixels, std::function<void()> swapBuffers)
      : designSize_(designSize), windowPixels_(std::move(windowPixels)), swapBuffers_(std::move(swapBuffers)) {}

  // Needs a current context. False, and a line in the log, when the program can't be linked.
  bool start() {
    program_ = glCreateProgram();
    const GLuint shaders[] = {compile(GL_VERTEX_SHADER, vertexShader), compile(GL_FRAGMENT_SHADER, pixelShader)};
    for (GLuint shader : shaders) glAttachShader(program_, shader);
    // Fixed numbers for drawQuads(); they take effect only with the linking that follows.
    glBindAttribLocation(program_, 0, "position");
    glBindAttribLocation(program_, 1, "uv");
    glBindAttribLocation(program_, 2, "color");
    glLinkProgram(program_);
    // The program holds on to them, so this only gives up our own names.
    for (GLuint shader : shaders) glDeleteShader(shader);
    GLint linked = 0;
    glGetProgramiv(program_, GL_LINK_STATUS, &linked);
    if (!linked) {
      // This text stays when there is no context and the driver writes nothing.
      char log[512] = "no OpenGL ES 3 context";
      glGetProgramInfoLog(program_, sizeof(log), nullptr, log);
      LOG(ERROR) << "The window can't be drawn to: " << log;
      return false;
    }
    glReleaseShaderCompiler();  // it holds megabytes, and there is no other shader
    glUseProgram(program_);
    place_ = glGetUniformLocation(program_, "place");
    gray_ = glGetUniformLocation(program_, "gray");
    covering_ = glGetUniformLocation(program_, "covering");
    threshold_ = glGetUniformLocation(program_, "threshold");
    // Uniforms begin at 0, which would mean additive drawing and discarding invisible pixels.
    // These values match Effect::normal in effect_.
    glUniform1f(covering_, 1);
    glUniform1f(threshold_, -1);

    for (GLuint attribute : {0, 1, 2}) glEnableVertexAttribArray(attribute);
    std::vector<uint16_t> indices;
    // Two triangles for each quad: its corners 4 to 7 give 4, 5, 6, 4, 6, 7. The indices have 16
    // bits, so maxVertices must not exceed 65536.
    for (size_t first = 0; first < maxVertices; first += 4) {
      for (size_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(static_cast<uint16_t>(first + corner));
    }
    glGenBuffers(1, &indices_);
    // Stays bound, as drawQuads() reads its indices from here.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(indices[0])), indices.data(),
                 GL_STATIC_DRAW);

    // Before the first createTexture(): with a limit of 0, upload() would halve forever.
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &longestSide_);
    glEnable(GL_BLEND);
    // The blending for premultiplied colours: the source is added as it is.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    constexpr uint8_t white[] = {255, 255, 255, 255};
    white_ = createTexture(1, 1, white);
    beginTarget(0, Color::black);
    return true;
  }

  // The context must still be current. After a failed start() the names are 0, which OpenGL
  // ignores.
  ~GlesDevice() override {
    while (!targets_.empty()) GlesDevice::destroyTarget(targets_.begin()->first);
    glDeleteTextures(1, &white_);
    glDeleteBuffers(1, &indices_);
    glDeleteProgram(program_);
  }

  // --- Textures

  TextureId createTexture(int width, int height, const uint8_t* rgba) override {
    GLuint texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The default filter reads mipmaps, and without them the texture would be incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    upload(width, height, rgba);
    // Made here on the processor, so that drawQuads() only has to switch the filter.
    if (isIcon(width, height)) writeMipmaps(width, height, rgba);
    withoutMipmaps_[texture] = {static_cast<float>(width), static_cast<float>(height)};
    return texture;
  }

  void updateTexture(TextureId texture, int width, int height, const uint8_t* rgba) override {
    bindToChange(texture);
    upload(width, height, rgba);
  }

  void updateTexturePart(TextureId texture, int x, int y, int width, int height, const uint8_t* rgba) override {
    bindToChange(texture);
    writePixels(x, y, width, height, rgba);
  }

  void destroyTexture(TextureId texture) override {
    // The driver gives names out again: a size left behind would be taken for that of another
    // texture.
    withoutMipmaps_.erase(texture);
    glDeleteTextures(1, &texture);
  }

  // --- Targets

  TargetId createTarget(int width, int height) override {
    Target target{0, 0, 0, width, height};
    glGenFramebuffers(1, &target.framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
    glGenTextures(1, &target.texture);
    glBindTexture(GL_TEXTURE_2D, target.texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.texture, 0);
    glGenRenderbuffers(1, &target.stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, target.stencil);
    // The stencil that stencil() needs comes in one format with the depth; it has eight bits.
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, target.stencil);
    // A target may be made in the middle of drawing, which then goes on where it was.
    glBindFramebuffer(GL_FRAMEBUFFER, current_ ? targets_.at(current_).framebuffer : 0);
    // Numbers start at 1, as 0 stands for the window.
    targets_[++lastTarget_] = target;
    return lastTarget_;
  }

  void destroyTarget(TargetId id) override {
    const auto found = targets_.find(id);
    if (found == targets_.end()) return;
    glDeleteFramebuffers(1, &found->second.framebuffer);
    glDeleteTextures(1, &found->second.texture);
    glDeleteRenderbuffers(1, &found->second.stencil);
    targets_.erase(found);
    // Deleting the bound framebuffer makes OpenGL fall back to the window's, and current_ follows.
    if (current_ == id) current_ = 0;
  }

  TextureId targetTexture(TargetId target) override { return targets_.at(target).texture; }

  void beginTarget(TargetId id, Color clearColor) override {
    // Comes first because setScissor() below reads it.
    current_ = id;
    glBindFramebuffer(GL_FRAMEBUFFER, id ? targets_.at(id).framebuffer : 0);
    const Size pixels = sizeOf(id);
    // The whole design fits in, with bars at two sides: 1280x720 in a window of 1920x1200 gets the
    // scale 1.5 and the origin (0, 60).
    scale_ = std::min(pixels.width / designSize_.width, pixels.height / designSize_.height);
    // Whole pixels, so that what stands on whole pixels of the design does so in the window.
    origin_ = {std::floor((pixels.width - designSize_.width * scale_) / 2),
               std::floor((pixels.height - designSize_.height * scale_) / 2)};
    // A target's first row is its top one, as in every texture; a window's is the lowest.
    const float up = id ? -1 : 1;
    glViewport(0, 0, static_cast<GLsizei>(pixels.width), static_cast<GLsizei>(pixels.height));
    // Maps pixels to the range from -1 to 1. In that window x = 1280 gives 1280 * 2 * 1.5 / 1920 -
    // 1 = 1.
    glUniform4f(place_, 2 * scale_ / pixels.width, up * 2 * scale_ / pixels.height, 2 * origin_.x / pixels.width - 1,
                up * (2 * origin_.y / pixels.height - 1));

    // glClear obeys the scissor and the stencil mask, which the last drawing may have left narrow
    // or at 0. The bars are cleared too; afterwards setScissor(nullptr) keeps drawing out of them.
    glScissor(0, 0, static_cast<GLsizei>(pixels.width), static_cast<GLsizei>(pixels.height));
    glStencilMask(0xff);
    // The clear colour must be premultiplied like the rest.
    const auto part = [&](uint8_t channel) { return static_cast<float>(channel * clearColor.a) / (255.f * 255.f); };
    glClearColor(part(clearColor.r), part(clearColor.g), part(clearColor.b), static_cast<float>(clearColor.a) / 255.f);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glDisable(GL_STENCIL_TEST);
    insideBits_ = 0;
    setScissor(nullptr);
  }

  RefPtr<Image> readTarget(TargetId id) override {
    const Size size = sizeOf(id);
    const int width = static_cast<int>(size.width), height = static_cast<int>(size.height);
    std::vector<uint8_t> pixels(size_t{4} * width * height);
    glBindFramebuffer(GL_FRAMEBUFFER, id ? targets_.at(id).framebuffer : 0);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, current_ ? targets_.at(current_).framebuffer : 0);
    // The window's rows come from the bottom up; they are swapped in pairs, and a middle one
    // stays.
    if (!id) {
      const size_t row = size_t{4} * width;
      for (int y = 0; y < height / 2; ++y) {
        std::swap_ranges(pixels.begin() + y * row, pixels.begin() + (y + 1) * row,
                         pixels.begin() + (height - 1 - y) * row);
      }
    }
    for (size_t i = 0; i < pixels.size(); i += 4) {
      const unsigned alpha = pixels[i + 3];
      // Full alpha changes nothing, and an alpha of 0 can't be divided by.
      if (alpha == 0 || alpha == 255) continue;
      for (size_t channel = i; channel < i + 3; ++channel) {
        // A 200 at alpha 128 was stored as 100 and comes back as 199. Additive drawing can leave a
        // colour above its alpha, hence the limit of 255.
        pixels[channel] = static_cast<uint8_t>(std::min(255u, (pixels[channel] * 255 + alpha / 2) / alpha));
      }
    }
    return Image::fromPixels(std::move(pixels), width, height);
  }

  float pixelsPerPoint() const override { return scale_; }

  // --- Drawing

  void setScissor(const Rect* box) override {
    const Rect area = box ? *box : Rect({}, designSize_);
    // Rounds the edges, not the sizes, so that neighbouring boxes meet: at scale 1.5 boxes from 0
    // to 1 and 1 to 2 become the pixels 0 to 2 and 2 to 3.
    const auto left = std::lround(origin_.x + area.x * scale_), right = std::lround(origin_.x + area.right() * scale_);
    auto bottom = std::lround(origin_.y + area.y * scale_), top = std::lround(origin_.y + area.top() * scale_);
    if (current_) {
      const long height = targets_.at(current_).height;
      // Targets are drawn upside down: in a height of 100 the rows 10 to 30 become 70 to 90.
      std::tie(bottom, top) = std::pair(height - top, height - bottom);
    }
    // A negative size would be an error, and the old scissor would stay.
    glScissor(static_cast<GLint>(left), static_cast<GLint>(bottom), static_cast<GLsizei>(std::max(0l, right - left)),
              static_cast<GLsizei>(std::max(0l, top - bottom)));
  }

  /// Each level has a bit of the stencil. Pixels are drawn where the bits of all levels stand as those levels ask.
  void stencil(StencilStep step, int level, float alphaThreshold) override {
    // Level 3 has the bit 4, and the levels below it 3. Level 0 stands for no stencil and has no
    // bit. Eight bits of stencil hold the levels 1 to 8.
    const unsigned bit = level ? 1u << (level - 1) : 0, below = bit ? bit - 1 : 0;
    const bool shape = step == StencilStep::drawShape;
    if (shape) {
      glEnable(GL_STENCIL_TEST);
      // Restricts both the clearing and the drawing to this level's bit; the shapes of lower
      // levels stay.
      glStencilMask(bit);
      glClear(GL_STENCIL_BUFFER_BIT);
      // Forgets what this and deeper levels asked for, as their shapes no longer count.
      insideBits_ &= below;
      // Only the lower bits are compared, so a shape is cut to those around it. The reference also
      // holds what GL_REPLACE writes: this level's bit.
      glStencilFunc(GL_EQUAL, static_cast<GLint>(insideBits_ | bit), below);
      glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    } else {
      if (level == 0) glDisable(GL_STENCIL_TEST);
      // Without this the bit stays 0 in insideBits_, and drawing goes where the shape is not.
      if (step == StencilStep::drawInside) insideBits_ |= bit;
      // Bits of deeper levels are masked out, so it doesn't matter what they still hold.
      glStencilFunc(GL_EQUAL, static_cast<GLint>(insideBits_), bit | below);
      glStencilMask(0);
    }
    const GLboolean visible = !shape;
    // A shape goes into the stencil alone and isn't seen.
    glColorMask(visible, visible, visible, visible);
    glUniform1f(threshold_, shape ? alphaThreshold : -1);
  }

  void drawQuads(TextureId texture, Effect effect, std::span<const Vertex> vertices) override {
    glBindTexture(GL_TEXTURE_2D, texture ? texture : white_);
    // Mipmaps wait for the first draw that needs them. Without time now, the texture is drawn
    // without them and the next draw asks again. Once made, the entry goes, so this happens once.
    if (const auto found = withoutMipmaps_.find(texture); found != withoutMipmaps_.end() &&
                                                          isShrunkToLessThanHalf(found->second, vertices) &&
                                                          pictureLoading::hasTime()) {
      // Icons got theirs in createTexture().
      if (!isIcon(found->second.width, found->second.height)) glGenerateMipmap(GL_TEXTURE_2D);
      withoutMipmaps_.erase(found);
      glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    }
    // Quads often share an effect, so uniforms are set only when it changes.
    if (effect != effect_) {
      effect_ = effect;
      glUniform1f(gray_, effect == Effect::gray ? 1 : 0);
      glUniform1f(covering_, effect == Effect::additive ? 0 : 1);
    }
    // Straight from memory: the driver gathers many small batches better than a buffer for each.
    const Vertex* first = vertices.data();
    // These are addresses in our memory, which works only while no GL_ARRAY_BUFFER is bound. The
    // vertices must stay until glDrawElements returns.
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &first->position);
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), &first->uv);
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), &first->color);
    // Four vertices take six indices: 8 give 12. The null is an offset into the bound index
    // buffer. `vertices` must not be longer than maxVertices.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(vertices.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
  }

  void present() override { swapBuffers_(); }

 private:
  struct Target {
    GLuint framebuffer;
    GLuint texture;
    GLuint stencil;
    int width;
    int height;
  };

  /// What changes gets no mipmaps.
  void bindToChange(TextureId texture) {
    withoutMipmaps_.erase(texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    // Levels made before would still show the old picture, so they are no longer read.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  }

  /// Only then does the shader read mipmaps.
  bool isShrunkToLessThanHalf(Size texture, std::span<const Vertex> quads) const {
    for (size_t i = 0; i + 3 < quads.size(); i += 4) {
      // The two corners next to the first one, and so the two sides of the quad.
      for (const Vertex& neighbour : {quads[i + 1], quads[i + 3]}) {
        const Point uv = neighbour.uv - quads[i].uv, side = neighbour.position - quads[i].position;
        // Compares a side in texels with its length in pixels: 400 texels over 150 points at scale
        // 1 are more than 300.
        if (std::hypot(uv.x * texture.width, uv.y * texture.height) > 2 * scale_ * std::hypot(side.x, side.y))
          return true;
      }
    }
    return false;
  }

  /// To the bound texture. One that is too large for the device is drawn from fewer pixels.
  void upload(int width, int height, const uint8_t* rgba) const {
    if (std::max(width, height) > longestSide_) {
      Shrinking picture(width, height, rgba);
      while (picture.longerSide() > longestSide_) picture.halve();
      return picture.upload(0);
    }
    const bool asItIs = isOpaque(rgba, static_cast<size_t>(width) * height);
    // Null only reserves the memory, which writePixels() then fills with premultiplied strips.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, asItIs ? rgba : nullptr);
    if (!asItIs) writePixels(0, 0, width, height, rgba);
  }

  Size sizeOf(TargetId id) const {
    if (!id) {
      // Asked anew each time, so a resized window counts from the next beginTarget() on.
      const Size window = windowPixels_();
      return {std::max(window.width, 1.f), std::max(window.height, 1.f)};  // a minimised one may have none
    }
    const Target& target = targets_.at(id);
    return {static_cast<float>(target.width), static_cast<float>(target.height)};
  }

  const Size designSize_;
  const std::function<Size()> windowPixels_;
  const std::function<void()> swapBuffers_;
  std::unordered_map<TextureId, Size> withoutMipmaps_;  // so far: most pictures never need their time and memory
  std::unordered_map<TargetId, Target> targets_;
  TargetId lastTarget_ = 0;
  TargetId current_ = 0;
  float scale_ = 1;
  Point origin_;
  unsigned insideBits_ = 0;
  Effect effect_ = Effect::normal;
  GLuint program_ = 0, white_ = 0, indices_ = 0;
  GLint place_ = 0, gray_ = 0, covering_ = 0, threshold_ = 0;
  GLint longestSide_ = 0;
};

}  // namespace

// Call it with the window's context current. Null when start() fails.
std::unique_ptr<GraphicsDevice> createGlesDevice(Size designSize, std::function<Size()> windowPixels,
                                                 std::function<void()> swapBuffers) {
  auto device = std::make_unique<GlesDevice>(designSize, std::move(windowPixels), std::move(swapBuffers));
  if (!device->start()) return nullptr;
  return device;
}

}  // namespace engine
