/*
 * Turns a plist and its picture into sprite frames by name. The text is parsed into a tree, the
 * picture is loaded, and each frame's place is checked against the picture's size. Frames that lie
 * upright and uncut become boxes of one shared texture; a turned or cut one is copied into a
 * texture of its own. A bad frame is logged and skipped, while an unreadable plist or picture ends
 * the whole load.
 */
#include "graphics/SpriteSheet.h"

#include <boost/property_tree/xml_parser.hpp>
#include <charconv>
#include <sstream>

#include "graphics/Missing.h"
#include "storage/Files.h"

namespace engine {

namespace {
using Dictionary = boost::property_tree::ptree;

/// The XML parser follows nested elements with the stack of the process.
bool isNestedTooDeeply(const std::string& xml) {
  // Opening tags are counted against closing ones before any parsing. An element that closes
  // itself adds no level; the 101st level open at once is refused.
  int depth = 0;
  for (size_t at = 0; (at = xml.find('<', at)) != std::string::npos; ++at) {
    const char next = at + 1 < xml.size() ? xml[at + 1] : '\0';
    if (next == '/') {
      --depth;
    } else if (next != '!' && next != '?') {
      const size_t end = xml.find('>', at);
      if (end != std::string::npos && xml[end - 1] == '/') continue;
      if (++depth > 100) return true;
    }
  }
  return false;
}

/// In a plist a value follows its key as the next element.
const Dictionary* find(const Dictionary& dictionary, const std::string& key) {
  for (auto entry = dictionary.begin(); entry != dictionary.end(); ++entry) {
    if (entry->first != "key" || entry->second.data() != key) continue;
    return ++entry == dictionary.end() ? nullptr : &entry->second;
  }
  return nullptr;
}

/// The numbers of a text as "{{1,2},{3,4}}", or nothing unless there are `count` of a picture's size.
std::optional<std::vector<int>> numbers(const Dictionary& dictionary, std::initializer_list<const char*> keys,
                                        size_t count) {
  const Dictionary* entry = nullptr;
  // The first key that exists decides, even when its value then proves unusable.
  for (const char* key : keys) {
    if (!entry) entry = find(dictionary, key);
  }
  if (!entry) return std::nullopt;
  std::vector<int> values;
  const std::string& text = entry->data();
  const char* const end = text.data() + text.size();
  for (const char* at = text.data(); at < end;) {
    double value = 0;
    const auto [next, error] = std::from_chars(at, end, value);
    // Braces and commas are passed over one at a time, so "{{2,3},{10,20}}" yields 2, 3, 10 and
    // 20.
    if (error == std::errc::invalid_argument) {
      ++at;
      continue;
    }
    // Written as a negation so that NaN, which from_chars accepts, fails as well. The check comes
    // before the cast, which is undefined for values that an int can't hold; fractions are cut
    // towards zero, 2.5 to 2.
    if (!(std::abs(value) <= Image::maxSide)) return std::nullopt;
    values.push_back(static_cast<int>(value));
    at = next;
  }
  return values.size() == count ? std::optional(values) : std::nullopt;
}

bool isTrue(const Dictionary& dictionary, const char* key) {
  for (auto entry = dictionary.begin(); entry != dictionary.end(); ++entry) {
    // A plist's booleans are empty elements named true or false, so the name is compared and not
    // the text. A missing key counts as false.
    if (entry->first == "key" && entry->second.data() == key)
      return ++entry != dictionary.end() && entry->first == "true";
  }
  return false;
}

/// What a sheet says of one picture, in pixels.
struct Placement {
  int x, y, width, height;               // in the sheet, width and height as they are when upright
  bool rotated;                          // lies there turned clockwise
  int fullWidth, fullHeight, left, top;  // of the picture before its empty borders were cut

  bool isPlain() const { return !rotated && fullWidth == width && fullHeight == height; }
};

std::optional<Placement> readPlacement(const Dictionary& frame, const Image& sheet) {
  const auto box = numbers(frame, {"frame", "textureRect"}, 4);
  if (!box) return std::nullopt;
  Placement place{
      (*box)[0], (*box)[1], (*box)[2], (*box)[3], isTrue(frame, "rotated") || isTrue(frame, "textureRotated"),
      (*box)[2], (*box)[3], 0,         0};
  // A turned picture takes up its height in columns and its width in rows: one of 30 by 50 covers
  // 50 by 30 in the sheet. unpack() relies on this check to read inside the pixels.
  const int right = place.x + (place.rotated ? place.height : place.width);
  const int bottom = place.y + (place.rotated ? place.width : place.height);
  if (place.x < 0 || place.y < 0 || place.width < 1 || place.height < 1 || right > sheet.width() ||
      bottom > sheet.height()) {
    return std::nullopt;
  }
  const auto full = numbers(frame, {"sourceSize", "spriteSourceSize"}, 2);
  if (full && (*full)[0] >= place.width && (*full)[1] >= place.height) {
    const auto offset = numbers(frame, {"offset", "spriteOffset"}, 2).value_or(std::vector{0, 0});
    place.fullWidth = (*full)[0];
    place.fullHeight = (*full)[1];
    const int emptyColumns = place.fullWidth - place.width, emptyRows = place.fullHeight - place.height;
    // The offset is measured between the two middles with y upwards, while rows count downwards,
    // hence the minus. For 60 by 60 cut from 100 by 80 with an offset of 5,3, left is 20 + 5 = 25
    // and top is 10 - 3 = 7. The clamp keeps the copy in unpack() within the full picture.
    place.left = std::clamp(emptyColumns / 2 + offset[0], 0, emptyColumns);
    place.top = std::clamp(emptyRows / 2 - offset[1], 0, emptyRows);
  }
  return place;
}

/// The picture as it was before it was packed.
RefPtr<Image> unpack(const Image& sheet, const Placement& place) {
  // All zero at first, so the borders that are not copied stay transparent.
  std::vector<uint8_t> pixels(size_t{4} * place.fullWidth * place.fullHeight);
  for (int y = 0; y < place.height; ++y) {
    for (int x = 0; x < place.width; ++x) {
      // Turned clockwise, the upright top row stands in the rightmost column and runs downwards:
      // with a height of 50, row 0 is read from column place.x + 49.
      const int column = place.x + (place.rotated ? place.height - 1 - y : x), row = place.y + (place.rotated ? x : y);
      const auto from = sheet.pixels().begin() + (static_cast<ptrdiff_t>(row) * sheet.width() + column) * 4;
      std::copy(from, from + 4,
                pixels.begin() + (static_cast<ptrdiff_t>(place.top + y) * place.fullWidth + place.left + x) * 4);
    }
  }
  return Image::fromPixels(std::move(pixels), place.fullWidth, place.fullHeight);
}

std::string pictureOf(const Dictionary& plist, const std::string& plistPath) {
  const Dictionary* metadata = find(plist, "metadata");
  const Dictionary* name = metadata ? find(*metadata, "textureFileName") : nullptr;
  // Without folders: a sheet from outside names nothing but its neighbour.
  if (!name || name->data().empty() || name->data().find('/') != std::string::npos) return {};
  std::string file = name->data();
  if (file.find('.') == std::string::npos) file += ".png";
  // "ui/icons.plist" with the name "icons" gives "ui/icons.png". Without a slash, npos + 1 wraps
  // to 0 and no folder is put in front.
  return plistPath.substr(0, plistPath.rfind('/') + 1) + file;
}
}  // namespace

std::optional<std::map<std::string, RefPtr<SpriteFrame>>> loadSpriteSheet(const std::string& plistPath,
                                                                          const std::string& picturePath) {
  const auto bytes = files::read(plistPath);
  if (!bytes || isNestedTooDeeply(*bytes)) {
    logMissing(plistPath, bytes ? "is no sprite sheet" : "no such sprite sheet");
    return std::nullopt;
  }
  Dictionary document;
  try {
    std::istringstream stream(*bytes);
    boost::property_tree::read_xml(stream, document, boost::property_tree::xml_parser::trim_whitespace);
  } catch (const boost::property_tree::xml_parser_error& error) {
    logMissing(plistPath, error.message());
    return std::nullopt;
  }
  const auto plist = document.get_child_optional("plist.dict");
  // Points into document, which therefore has to outlive the loop below.
  const Dictionary* frames = plist ? find(*plist, "frames") : nullptr;
  const RefPtr<Image> picture =
      frames ? Image::load(picturePath.empty() ? pictureOf(*plist, plistPath) : picturePath) : nullptr;
  if (!picture) {
    logMissing(plistPath, frames ? "its picture is missing" : "has no frames");
    return std::nullopt;
  }

  std::map<std::string, RefPtr<SpriteFrame>> sheet;
  const RefPtr<Texture> texture = Texture::create(picture);
  int64_t unpackedPixels = 0;
  for (auto entry = frames->begin(); entry != frames->end(); ++entry) {
    if (entry->first != "key") continue;
    const std::string name = entry->second.data();
    // Key and value are consumed in one round; a last key without a value has to stop here, before
    // the loop steps past the end.
    if (++entry == frames->end()) break;
    const auto place = readPlacement(entry->second, *picture);
    // Counted before unpack() allocates, since a tiny frame may claim a huge full size. The sum
    // never falls, so once it is past the limit all later frames are left out, plain ones too.
    if (place && !place->isPlain()) unpackedPixels += int64_t{place->fullWidth} * place->fullHeight;
    if (!place || unpackedPixels > int64_t{Image::maxSide} * Image::maxSide) {
      logMissing(name, "has no valid place in " + plistPath);
    } else if (place->isPlain()) {
      const Rect box(place->x, place->y, place->width, place->height);
      sheet[name] = SpriteFrame::create(texture.get(), box);
    } else {
      sheet[name] = SpriteFrame::create(Texture::create(unpack(*picture, *place)));
    }
  }
  return sheet;
}

}  // namespace engine
