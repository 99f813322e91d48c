/*
 * Draws comments that cross a view from right to left, and lets the Java side's calls make, place,
 * steer and remove such views. createBiliViewWidget hangs a view on the running scene under a name
 * made from its id, and the other calls find it again by that name. Each frame update() moves the
 * view's time on and place() gives each comment its spot, so pausing, seeking and hiding only
 * change fields and take effect at the next update.
 */
#include "desktop/FlyingComments.h"

#include <json/json.h>

#include "core/Base.h"
#include "java/JavaHost.h"

namespace {

constexpr float flightSeconds = 8, laneHeight = 52, fontSize = 36;
constexpr int lanes = 8;

/// Where a comment is follows from the view's time alone, so that seeking needs nothing else.
class FlyingComments : public Layout {
 public:
  bool init() override {
    if (!Layout::init()) return false;
    setClippingEnabled(true);
    scheduleUpdate();
    return true;
  }

  void setScript(const std::string& script) {
    // Own comments go as well. The labels are children, so both lists are emptied together and no
    // comment keeps a pointer to a removed label.
    removeAllChildren();
    comments_.clear();
    Json::Value lines;
    const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    if (!reader->parse(script.data(), script.data() + script.size(), &lines, nullptr) || !lines.isArray()) return;
    for (const Json::Value& line : lines)
      if (line.isObject() && line["time"].isNumeric() && line["text"].isString())
        comments_.push_back({line["time"].asFloat(), line["text"].asString()});
  }

  void addOwn(const std::string& text) { comments_.push_back({time, text, {92, 203, 97, 255}}); }

  void update(float seconds) override {
    // Only the time stops in a pause; comments are still placed, so a seek shows even then.
    if (!paused) time += seconds;
    setVisible(shown && visible);
    for (size_t index = 0; index < comments_.size(); ++index) place(comments_[index], index % lanes);
  }

  float time = 0;
  bool paused = false;
  bool shown = true, visible = true;  // Java has two switches

 private:
  struct Comment {
    float time;
    std::string text;
    Color color = Color::white;
    Text* label = nullptr;  // while it flies
  };

  void place(Comment& comment, int lane) {
    const float way = (time - comment.time) / flightSeconds;
    // Forgetting the label along with its removal lets a later seek back make a new one.
    if (way < 0 || way > 1) return removeChild(std::exchange(comment.label, nullptr));
    if (!comment.label) {
      addChild(comment.label = Text::create(comment.text, fontSize));
      comment.label->setAnchorPoint(0, 1);
      comment.label->setTextColor(comment.color);
      comment.label->enableShadow({0, 0, 0, 255}, {2, -2});
    }
    const Size size = getContentSize();
    // At way 0 the label's left edge is at the view's right, at way 1 the whole label is beyond
    // the left. With a width of 1000 and a label of 200, x goes from 1000 through 400 to -200, so
    // long comments fly faster.
    comment.label->setPosition(size.width - way * (size.width + comment.label->getContentSize().width),
                               size.height - 12 - laneHeight * lane);
  }

  std::vector<Comment> comments_;
};

/// Java is told places in pixels of the window.
Rect inDesignSpace(const Rect& box) {
  // A bare node of the design's size shows where the design lies in the window. If that is 960
  // pixels for a width of 1920, scale is 2. Java counts y downwards and the scene upwards, hence
  // the subtraction.
  Node* screen = Node::create();
  screen->setContentSize(Director::designSize);
  const Rect window = screen->getWindowBoundingBox();
  const float scale = Director::designSize.width / window.width;
  return {(box.x - window.x) * scale, (window.top() - box.top()) * scale, box.width * scale, box.height * scale};
}

}  // namespace

void installFlyingComments() {
  using Call = JavaHost::Call;
  JavaHost& java = JavaHost::getInstance();
  const std::string helper = "app/activity/DanmakuViewHelper";
  // The root holds the views, by name.
  const auto nameOf = [](int id) { return "NORVA_FLYING_COMMENTS_" + std::to_string(id); };
  const auto viewOf = [nameOf](const Call& call) {
    const Node* root = Director::getInstance().getRunningScene();
    // Null for an id that was removed or belongs to another scene. The cast relies on no other
    // node having such a name.
    return static_cast<FlyingComments*>(root ? root->getChildByName(nameOf(call.arguments.at(0).i)) : nullptr);
  };
  const auto offer = [&](const char* method, const char* signature, void (*act)(FlyingComments&, const Call&)) {
    java.set(helper, method, signature, [viewOf, act](const Call& call) {
      // Holds the view through the call, as removeFromParent() may drop the last other reference.
      if (const RefPtr<FlyingComments> view = viewOf(call)) act(*view, call);
      return JavaHost::none();
    });
  };

  java.set(helper, "createBiliViewWidget", "()I", [nameOf](const Call&) {
    static int lastId = 0;
    Node* root = Director::getInstance().getRunningScene();
    if (root) root->addChild(make<FlyingComments>(), 0, nameOf(++lastId));
    return JavaHost::number(root ? lastId : -1);
  });
  java.set(helper, "isPaused", "(I)Z", [viewOf](const Call& call) {
    const FlyingComments* view = viewOf(call);
    return JavaHost::flag(view && view->paused);
  });
  offer("removeBiliViewWidget", "(I)V", [](FlyingComments& view, const Call&) { view.removeFromParent(); });
  offer("setBiliViewRect", "(IIIII)V", [](FlyingComments& view, const Call& call) {
    const auto at = [&call](int index) { return static_cast<float>(call.arguments.at(index).i); };
    const Rect box = inDesignSpace({at(1), at(2), at(3), at(4)});
    view.setPosition(box.x, box.y);
    view.setContentSize(box.size());
  });
  offer("setBiliViewVisible", "(IZ)V",
        [](FlyingComments& view, const Call& call) { view.visible = call.arguments.at(1).z; });
  offer("setDanmakuXmlConfig", "(ILjava/lang/String;)V",
        [](FlyingComments& view, const Call& call) { view.setScript(call.text(1)); });
  offer("AddNewDanmaku", "(ILjava/lang/String;)V",
        [](FlyingComments& view, const Call& call) { view.addOwn(call.text(1)); });
  offer("pauseBiliView", "(I)V", [](FlyingComments& view, const Call&) { view.paused = true; });
  offer("resumeBiliView", "(I)V", [](FlyingComments& view, const Call&) { view.paused = false; });
  offer("hide", "(I)V", [](FlyingComments& view, const Call&) { view.shown = false; });
  offer("show", "(I)V", [](FlyingComments& view, const Call&) { view.shown = true; });
  // Whole seconds, taken as they are.
  offer("seekTo", "(II)V", [](FlyingComments& view, const Call& call) { view.time = call.arguments.at(1).i; });
}
