/*
 * Turns the JSON of a layout into a ControllerLayout and back. The text holds places and sizes as
 * fractions of the screen, memory holds them in design points. parse() sends its fields through
 * one Reader, which goes on after a bad field but remembers it, so the result counts only once
 * isGood() has been asked at the end. write() starts from the blocks of the source text and
 * replaces just the settings and the items.
 */
#include "input/virtual/ControllerLayout.h"

#include <json/json.h>

#include <array>
#include <cstdio>
#include <cstdlib>
#include <span>

#include "protocol/Json.h"

namespace {

using Type = LayoutItem::Type;

// Fractions are multiplied by this on reading and divided by it on writing: an x of "0.25" is 480
// points.
constexpr engine::Size screen{1920, 1080};
// Put before picture names on reading and cut off again in toJson(), so both must use the same
// one.
const std::string folder = "vgc/";
// For items and editWidgets together: 150 and 51 are too many.
constexpr size_t mostItems = 200;
constexpr float farthest = 8;  // screens

// The order counts, too: write() groups the items by it.
constexpr std::pair<Type, const char*> typeNames[] = {{Type::button, "button"}, {Type::joystick, "joystick"},
                                                      {Type::dpad, "dpad"},     {Type::trigger, "trigger"},
                                                      {Type::image, "image"},   {Type::toggle, "switch"}};

// These roles are the JSON keys that item() reads as well as the keys of LayoutItem::pictures.
std::span<const char* const> picturesOf(Type type) {
  static constexpr std::array button{"normal", "press", "disable"};
  static constexpr std::array stick{"bg", "effect", "normal", "press", "disable"};
  static constexpr std::array dpad{"bg",         "normal",       "press",      "up_normal",
                                   "up_press",   "down_normal",  "down_press", "left_normal",
                                   "left_press", "right_normal", "right_press"};
  if (type == Type::joystick) return stick;
  if (type == Type::dpad) return dpad;
  return button;
}

/// Reads fields, and remembers whether all were as they must be.
class Reader {
 public:
  bool isGood() const { return good_; }
  // Once false it stays false, so callers needn't check after each field.
  void require(bool condition) { good_ = good_ && condition; }

  const Json::Value& field(const Json::Value& object, const char* key) {
    require(object.isObject());
    // Members of something that isn't an object read as null, because JsonCpp doesn't allow the
    // lookup on a string or number. A missing "vgc" thus fails the layout as soon as a field is
    // read from it.
    return object.isObject() ? object[key] : Json::Value::nullSingleton();
  }
  std::string text(const Json::Value& object, const char* key) {
    const Json::Value& value = field(object, key);
    // A missing text is empty and fine; a value of another type fails the layout.
    require(value.isNull() || value.isString());
    return value.isString() ? value.asString() : "";
  }
  /// A picture stays among the resources.
  std::string picture(const Json::Value& object, const char* key) {
    const std::string name = text(object, key);
    // Such a name only loses its picture; the layout stays good.
    return name.starts_with('/') || name.find("..") != std::string::npos ? "" : name;
  }
  /// Numbers stand in texts. One without a fallback is required.
  float number(const Json::Value& object, const char* key, float low, float high, std::optional<float> fallback = {}) {
    // The fallback is for a missing field only. One that is there must be a text, or the layout
    // fails.
    if (field(object, key).isNull() && fallback) return *fallback;
    const double value = std::strtod(text(object, key).c_str(), nullptr);
    // strtod also accepts "inf" and "nan", which must not get into the geometry. A text without a
    // number counts as 0.
    require(field(object, key).isString() && std::isfinite(value));
    // Values out of range are clamped, not refused: "-9" as an x becomes -8. After an earlier bad
    // field the result is 0, as the layout is dropped anyway.
    return good_ ? static_cast<float>(std::clamp<double>(value, low, high)) : 0;
  }
  bool flag(const Json::Value& object, const char* key) {
    const Json::Value& value = field(object, key);
    require(value.isNull() || value.isBool());
    return value.isBool() && value.asBool();
  }
  engine::Size size(const Json::Value& object) {
    return {number(object, "w", 0, farthest) * screen.width, number(object, "h", 0, farthest) * screen.height};
  }

  LayoutItem item(const Json::Value& json, Type type) {
    LayoutItem item;
    // Must be set before isEditable() is asked below.
    item.type = type;
    item.name = text(json, "name");
    for (const char* role : picturesOf(type)) {
      const std::string name = picture(json, role);
      // An empty name stays empty without the folder, since an empty path means that there is no
      // picture.
      item.pictures[role] = name.empty() ? "" : folder + name;
    }
    item.hidden = item.isEditable() && text(json, "hide") == "hide";
    item.mscale = number(json, "mscale", 0, farthest, 1);
    item.center = {number(json, "x", -farthest, farthest) * screen.width,
                   number(json, "y", -farthest, farthest) * screen.height};
    item.size = size(json);
    return item;
  }

 private:
  bool good_ = true;
};

/// Touch mode leaves no stick to tap twice, and older layouts have no button for that.
LayoutItem rightStickButton() {
  // Filled as item() would do it: paths with the folder, fractions turned into points.
  return {.type = Type::button,
          .name = "rs",
          .pictures = {{"normal", "vgc/button_rs_normal.png"},
                       {"press", "vgc/button_rs_press.png"},
                       {"disable", "vgc/button_rs_disable.png"}},
          .mscale = 1.12f,
          .center = {0.6060f * screen.width, 0.1980f * screen.height},
          .size = {0.1015f * screen.width, 0.1773f * screen.height}};
}

std::string decimal(float value, int places = 4) {
  // Enough for the largest float: a sign, 39 digits, the point and four places.
  char text[64];
  std::snprintf(text, sizeof text, "%.*f", places, static_cast<double>(value));
  return text;
}

Json::Value toJson(const LayoutItem& item, const char* type) {
  Json::Value json;
  json["type"] = type;
  json["name"] = item.name;
  // The min keeps an empty path empty; substr() throws when it starts beyond the end.
  for (const auto& [role, path] : item.pictures) json[role] = path.substr(std::min(folder.size(), path.size()));
  json["hide"] = item.hidden ? "hide" : "normal";
  json["mscale"] = decimal(item.mscale);
  json["x"] = decimal(item.center.x / screen.width);
  json["y"] = decimal(item.center.y / screen.height);
  json["w"] = decimal(item.size.width / screen.width);
  json["h"] = decimal(item.size.height / screen.height);
  return json;
}

}  // namespace

std::string LayoutItem::picture(const std::string& role) const {
  const auto found = pictures.find(role);
  return found == pictures.end() ? "" : found->second;
}

std::optional<ControllerLayout> ControllerLayout::parse(const std::string& text) {
  Json::Value json;
  if (!ptc::parseJson(text, json)) return std::nullopt;
  Reader read;
  ControllerLayout layout;
  layout.source_ = text;

  const Json::Value& vgc = read.field(json, "vgc");
  layout.background = read.picture(vgc, "bg");
  layout.size = read.size(vgc);
  // Noted separately, because a missing opacity reads as 100 below.
  layout.hasOpacity = !read.field(vgc, "opacityPercent").isNull();
  layout.settings.opacityPercent = read.number(vgc, "opacityPercent", 0, 100, 100);
  layout.settings.isMovable = read.flag(vgc, "isMovable");
  layout.settings.isTouchMode = read.flag(vgc, "isTouchMode");
  const Json::Value& sensitivity = read.field(vgc, "sensitivity");
  // A JSON number, unlike the other numbers, which stand in texts. When it is missing, the default
  // of 1.5 stays; a 3 becomes 2.
  read.require(sensitivity.isNull() || sensitivity.isDouble());
  if (sensitivity.isDouble())
    layout.settings.sensitivity = static_cast<float>(std::clamp(sensitivity.asDouble(), 1., 2.));

  const Json::Value &editWidgets = read.field(json, "editWidgets"), &items = read.field(json, "items");
  read.require(items.isArray() && (editWidgets.isNull() || editWidgets.isArray()));
  // Checked before the loops, which need arrays and a bounded count.
  if (!read.isGood() || items.size() + editWidgets.size() > mostItems) return std::nullopt;
  for (const Json::Value& widget : editWidgets) layout.editWidgets.push_back(read.item(widget, Type::button));
  // A layout without items stays empty: it gets no extra button either.
  bool hasRightStickButton = items.empty();
  for (const Json::Value& item : items) {
    hasRightStickButton |= read.text(item, "name") == "rs";
    // An item of an unknown type is skipped and doesn't fail the layout.
    for (const auto& [type, name] : typeNames)
      if (read.text(item, "type") == name) layout.items.push_back(read.item(item, type));
  }
  if (!hasRightStickButton) layout.items.push_back(rightStickButton());
  // Asked again for the fields of the widgets and items read since the first check.
  if (!read.isGood()) return std::nullopt;
  return layout;
}

std::string ControllerLayout::write() const {
  Json::Value source, json;
  ptc::parseJson(source_, source);
  // Changes to background, size or editWidgets aren't saved, as these blocks come from the source
  // text. A block that is missing there is written as null, which parse() accepts for editWidgets.
  for (const char* block : {"editWidgets", "tip", "vgc"}) json[block] = source[block];
  Json::Value& vgc = json["vgc"];
  // Written as text, since Reader::number() refuses a JSON number.
  vgc["opacityPercent"] = decimal(settings.opacityPercent, 1);
  vgc["isMovable"] = settings.isMovable;
  vgc["isTouchMode"] = settings.isTouchMode;
  vgc["sensitivity"] = settings.sensitivity;
  json["items"] = Json::arrayValue;
  // Buttons come first, then joysticks, then dpads, each group in its present order. Triggers,
  // images and switches are left out.
  for (const auto& [type, name] : typeNames)
    for (const LayoutItem& item : items)
      if (item.type == type && item.isEditable()) json["items"].append(toJson(item, name));
  return ptc::writeJson(json);
}

const LayoutItem* ControllerLayout::find(LayoutItem::Type type, const std::string& name) const {
  // The first match wins. The pointer is good until the items change.
  for (const LayoutItem& item : items)
    if (item.type == type && item.name == name) return &item;
  return nullptr;
}
