/*
 * Reads a JSON scene into a tree of nodes and a timeline of keyed properties. load() parses the
 * file, makes the root with its timeline and lets SceneReader go down the "nodes" and "children"
 * lists, which creates each node, sets its look and collects its tracks. The root then advances
 * the timeline from its own update while it is on stage. A file that is absent or malformed is
 * logged and gives an empty result, not half a tree.
 */
#include <json/json.h>

#include <cmath>
#include <cstdlib>

#include "graphics/Missing.h"
#include "scene/Layer.h"
#include "scene/Sprite.h"
#include "scene/Timeline.h"
#include "storage/Files.h"
#include "widget/Text.h"

namespace engine {

/// The top node of a scene file, which keeps its timeline going.
class SceneRoot : public Node {
 public:
  explicit SceneRoot(RefPtr<Timeline> timeline) : timeline_(std::move(timeline)) {}
  void onEnter() override {
    Node::onEnter();
    scheduleUpdate();
  }
  void update(float seconds) override {
    const RefPtr<Timeline> timeline = timeline_;  // its callback may remove this node
    timeline->advance(seconds);
  }

 private:
  const RefPtr<Timeline> timeline_;
};

/// Builds nodes and tracks. Throws a Json::Exception where the file isn't what it should be.
class SceneReader {
 public:
  explicit SceneReader(Timeline& timeline) : timeline_(timeline) {}

  void readNodes(const Json::Value& nodes, Node* parent) {
    // A missing list reads as null and has no entries, which is also what ends the recursion.
    for (const Json::Value& entry : nodes) {
      Node* node = create(entry);
      parent->addChild(node);
      node->setPosition(point(entry["position"], {}));
      // Without an entry the anchor stays as create() left it, such as the centre for a box.
      node->setAnchorPoint(point(entry["anchor"], node->getAnchorPoint()));
      const Point scale = point(entry["scale"], {1, 1});
      node->setScale(scale.x, scale.y);
      node->setRotation(entry.get("rotation", 0).asFloat());
      // Limited before the cast, which would turn 300 into 44.
      node->setOpacity(static_cast<uint8_t>(std::clamp(entry.get("opacity", 255).asInt(), 0, 255)));
      node->setVisible(entry.get("visible", true).asBool());
      if (entry.isMember("color")) node->setColor(color(entry["color"].asString()));
      node->setCascadeOpacityEnabled(true);
      readKeys(entry["keys"], node);
      readNodes(entry["children"], node);
    }
  }

  /// One number stands for both.
  static Point point(const Json::Value& value, Point otherwise) {
    if (value.isNull()) return otherwise;
    if (!value.isArray()) return {value.asFloat(), value.asFloat()};
    // A missing second number reads as null and gives 0: [5] is (5, 0), while a plain 5 is (5, 5).
    return {value[0].asFloat(), value[1].asFloat()};
  }

 private:
  // The first match of picture, text and box decides; an entry with none of them becomes a plain
  // node that groups its children.
  static Node* create(const Json::Value& entry) {
    if (entry.isMember("picture")) {
      Sprite* sprite = Sprite::create(entry["picture"].asString());
      const Point size = point(entry["size"], {});
      // The picture keeps its own size unless both measures are above 0.
      if (size.x > 0 && size.y > 0) sprite->setContentSize(size.x, size.y);
      return sprite;
    }
    if (entry.isMember("text")) return Text::create(entry["text"].asString(), entry.get("fontSize", 20).asFloat());
    if (entry.isMember("box")) {
      const Point size = point(entry["box"], {});
      Node* box = SolidBox::create(Color::white, {size.x, size.y});
      box->setAnchorPoint(0.5f, 0.5f);
      return box;
    }
    return Node::create();
  }

  static Color color(const std::string& text) {
    // Skips one leading # if there is one: #ff8000 gives 255, 128, 0. Text without hex digits
    // gives 0, which is black.
    const auto value = std::strtoul(text.substr(text.starts_with('#')).c_str(), nullptr, 16);
    return {static_cast<uint8_t>(value >> 16), static_cast<uint8_t>(value >> 8), static_cast<uint8_t>(value), 255};
  }

  void readKeys(const Json::Value& properties, Node* node) {
    using enum Timeline::Property;
    constexpr std::pair<const char*, Timeline::Property> names[] = {
        {"position", position}, {"scale", scale}, {"rotation", rotation}, {"opacity", opacity}, {"visible", visible}};
    for (const auto& [name, property] : names) {
      Timeline::Track track{node, property, {}};
      for (const Json::Value& key : properties[name]) {
        const float x = key[1].asFloat();
        // A key is [frame, x] or [frame, x, y]; without y, x serves for both, so [10, 2] scales
        // evenly by 2 at frame 10.
        track.keys.push_back({key[0].asFloat(), {x, key.size() > 2 ? key[2].asFloat() : x}});
      }
      // The file may list keys in any order; those on the same frame keep the order of the file.
      std::ranges::stable_sort(track.keys, {}, &Timeline::Key::frame);
      // A property without keys gets no track.
      if (!track.keys.empty()) timeline_.tracks_.push_back(std::move(track));
    }
  }

  Timeline& timeline_;
};

SceneFile SceneFile::load(const std::string& path) {
  const auto bytes = files::read(path);
  if (!bytes) {
    logMissing(path, "no such scene");
    return {};
  }
  try {
    Json::Value scene;
    std::string errors;
    const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    // A syntax error takes the same way out as a wrong type further down, through the catch below.
    if (!reader->parse(bytes->data(), bytes->data() + bytes->size(), &scene, &errors)) throw Json::RuntimeError(errors);
    const auto timeline = RefPtr<Timeline>::adopt(new Timeline);
    // A rate below 1, also 0 or a negative one, becomes 1.
    timeline->framesPerSecond_ = std::max(1.f, scene.get("framesPerSecond", 60).asFloat());
    timeline->lastFrame_ = scene["frames"].asInt();
    Node* root = make<SceneRoot>(timeline);
    const Point size = SceneReader::point(scene["size"], {});
    root->setContentSize(size.x, size.y);
    root->setCascadeOpacityEnabled(true);
    SceneReader(*timeline).readNodes(scene["nodes"], root);
    timeline->apply();
    // The root holds a reference to the timeline, so it lives on after the local one goes.
    return {root, timeline.get()};
  } catch (const Json::Exception& error) {
    logMissing(path, error.what());
    return {};
  }
}

}  // namespace engine
