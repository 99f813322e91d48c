/*
 * Builds the page of things that move: a star for each kind of action, three particle effects and
 * a row of animated scene files. Each part fills its own panel and sets its nodes going at once,
 * without a update function of its own. The static page at the end registers the whole when the
 * program starts.
 */
#include <numbers>

#include "Page.h"

namespace {

using namespace action;

/// Once around where the node stands.
class Circle : public Action {
 public:
  using Action::Action;
  void startWithTarget(Node* target) override {
    // Comes first, as it sets the target that update moves.
    Action::startWithTarget(target);
    // Taken at each start. A full turn ends where it began, so repeating it does not drift.
    centre_ = target->getPosition();
  }
  void update(float t) override {
    const float angle = t * 2 * std::numbers::pi_v<float>;
    // The start is the lowest point of the circle, not its middle: t = 0 gives no offset, t = 0.25
    // gives 35 right and 35 up, t = 0.5 gives 70 up.
    target_->setPosition(centre_ + Point{std::sin(angle), 1 - std::cos(angle)} * 35);
  }

 private:
  Point centre_;
};

// The second action has to undo a relative first one, or the node would wander further with each
// round.
Action* there(Action* one, Action* back) {
  return repeatForever(sequence({one, back}));
}

void actions(Layout* panel) {
  int place = 0;
  const auto star = [&](const std::string& name, Action* action, Point offset = {}) {
    // Nine to a row: place 8 stands at x = 115 + 1600 = 1715, place 9 starts the lower row at 115.
    const float x = 115 + 200.f * static_cast<float>(place % 9), y = place < 9 ? 350 : 130;
    ++place;
    // A child of the panel and not of the star, so the name stays still and upright while the star
    // moves.
    addText(panel, name, 24, {x, y - 80, anchor::center}, colors::grey);
    ImageView* picture = addPicture(panel, "sample_star.png", {x + offset.x, y + offset.y, {}, {80, 80}});
    picture->runAction(action);
    return picture;
  };
  // Starting 50 to the left, the star swings from -50 to 50 around the middle of its place.
  star("移到", there(moveBy(1, {100, 0}), moveBy(1, {-100, 0})), {-50, 0});
  star("缩放", there(scaleTo(1, 1.5f), scaleTo(1, 0.6f)));
  star("横向缩放", there(scaleTo(1, 0.2f, 1), scaleTo(1, 1, 1)));
  star("旋转", repeatForever(rotateBy(2, 360)));
  star("转到", there(rotateTo(0.5f, 45), rotateTo(0.5f, -45)));
  star("淡入淡出", there(fadeOut(1), fadeIn(1)));
  star("淡到一半", there(fadeTo(1, 128), fadeTo(1, 255)));
  star("并行", there(together({moveBy(1, {0, 40}), rotateBy(1, 180)}), together({moveBy(1, {0, -40}), fadeIn(0.2f)})));
  star("先快后慢", there(easeOut(moveBy(1, {100, 0}), 3), easeOut(moveBy(1, {-100, 0}), 3)), {-50, 0});
  star("等待", there(sequence({delay(0.7f), rotateBy(0.3f, 72)}), delay(0)));
  // Three turns of 120 degrees make a full one. Nothing repeats the sequence, so the star stays at
  // 1.3 times its size.
  star("重复三次", sequence({repeat(rotateBy(0.5f, 120), 3), scaleTo(0.3f, 1.3f)}));
  star("自己的动作", repeatForever(make<Circle>(2)), {0, -20});
  // The real action needs the text, and the text needs the star as its parent. A delay of nothing
  // fills in until both exist.
  ImageView* counting = star("调用函数", delay(0));
  Text* count = addText(counting, "0", 32, {40, 40, anchor::center}, Color::black);
  // The text itself holds the count, so the callback needs no counter of its own.
  const auto next = [count] { count->setString(std::to_string(std::atoi(count->getString().c_str()) + 1)); };
  counting->runAction(there(delay(0.5f), call(next)));
  // The star is gone after 3 + 1 = 4 seconds, while its name remains.
  star("移除自己", sequence({delay(3), fadeOut(1), removeSelf()}));
}

void particles(Layout* panel) {
  Particles::Style fountain;
  fountain.count = 200;
  fountain.life = {1.5f, 0.3f};
  fountain.angle = {90, 20};
  fountain.speed = {130, 30};
  fountain.startSize = {28, 8};
  fountain.endSize = Particles::Range{6, 0};
  fountain.startColor = {255, 200, 80, 255};
  // An alpha of 0 lets the sparks fade out instead of vanishing at once.
  fountain.endColor = {255, 60, 20, 0};
  fountain.additive = true;
  add(panel, Particles::create("sample_spark.png", fountain), {200, 110});

  Particles::Style swirl;
  swirl.count = 120;
  // Sparks move by angle and radius here. From about 130 in to about 10, at some 180 degrees a
  // second for 2 seconds, they make roughly one turn.
  swirl.radial = true;
  swirl.startRadius = {130, 20};
  swirl.endRadius = {10, 5};
  swirl.degreesPerSecond = {180, 30};
  swirl.startSize = {20, 6};
  swirl.life = {2, 0.3f};
  swirl.startColor = {79, 195, 247, 255};
  add(panel, Particles::create("sample_spark.png", swirl), {500, 220});

  // The button and the timer keep copies that run after this function has returned, so the panel
  // is captured by value.
  const auto burst = [panel] {
    Particles::Style style = Particles::explosion(150, {220, 80});
    style.startColor = colors::yellow;
    add(panel, Particles::create("sample_spark.png", style), {780, 240});
  };
  addButton(panel, sampleButton, "爆发", {780, 70, {}, {200, 72}}, burst);
  panel->schedule(
      "burst", [burst](float) { burst(); }, 1.2f, Node::forever, 0.7f);
}

void sceneFiles(Layout* panel) {
  const std::pair<const char*, const char*> files[] = {{"NorvaWelcomeLayer.csb", "欢迎"},
                                                       {"LoadingLayer.csb", "加载"},
                                                       {"ChatMessageSendingLayer.csb", "发送中"},
                                                       {"ChatMessageVoicePlayingLayer.csb", "播放语音"},
                                                       {"ChatMessageVoicePlaySelfLayer.csb", "播放自己的语音"}};
  float x = 100;
  for (const auto& [file, name] : files) {
    const SceneFile scene = SceneFile::load(file);
    // A file that does not load leaves no gap, since x moves on only after a scene was placed.
    if (!scene.node) continue;
    const Size size = scene.node->getContentSize();
    // Only ever shrinks: a scene of 800 by 600 gets 160 / 800 = 0.2, one of 100 by 80 stays at 1.
    scene.node->setScale(std::min(1.f, 160 / std::max(size.width, size.height)));
    add(panel, scene.node, {x, 220, anchor::center});
    scene.timeline->playAll(true);
    addText(panel, name, 24, {x, 80, anchor::center}, colors::grey);
    x += 175;
  }
}

const Page page("actions", "动作、粒子、动画文件", [](Layout* page) {
  actions(panel(page, "动作", {40, 480, 1840, 500}));
  particles(panel(page, "粒子", {40, 40, 900, 420}));
  sceneFiles(panel(page, "动画文件", {980, 40, 900, 420}));
});

}  // namespace
