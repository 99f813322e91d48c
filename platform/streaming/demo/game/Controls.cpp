#include "streaming/demo/game/Controls.h"

#include <algorithm>
#include <cctype>
#include <utility>

namespace DiriziDara::demo {
namespace {

struct Binding {
  Control control;
  std::array<int, 2> keys;  // virtual ones
  uint32_t padButton;
  Vec direction = {};
};
constexpr Binding kBindings[] = {
    {kLeft, {0x25, 'A'}, 0x0004, {-1, 0}}, {kUp, {0x26, 'W'}, 0x0001, {0, -1}}, {kDown, {0x28, 'S'}, 0x0002, {0, 1}},
    {kRight, {0x27, 'D'}, 0x0008, {1, 0}}, {kFire, {' ', 'J'}, 0x1000},         {kShield, {'K', 'K'}, 0x2000},
    {kBoost, {'L', 0x10}, 0x4000},
};
constexpr int kBackspace = 8;
constexpr float kDeadZone = 0.2f;
constexpr size_t kTypedShown = 24;

Vec onField(Vec place) {
  return {std::clamp(place.real(), 0.f, kFieldWidth), std::clamp(place.imag(), 0.f, kFieldHeight)};
}

}  // namespace

bool Controls::take(const GameRequest& request) {
  const auto readIfInput = [this](const auto& input) {
    constexpr bool isInput = requires(Controls & controls) {
      controls.read(input);
    };
    if constexpr (isInput) read(input);
    return isInput;
  };
  if (!std::visit(readIfInput, request)) return false;
  pressed_ |= held().held;
  return true;
}

void Controls::read(const game::Key& key) {
  if (key.action != InputDev::kPress) {
    keys_.erase(key.key);
    return;
  }
  keys_.insert(key.key);
  if (key.key == kBackspace && !typed_.empty()) typed_.pop_back();
  if ((key.key >= '0' && key.key <= '9') || (key.key >= 'A' && key.key <= 'Z'))
    read(game::Text{std::string(1, static_cast<char>(key.key))});
}

void Controls::read(const game::Text& text) {
  typed_ += text.text;
  if (typed_.size() > kTypedShown) typed_.erase(0, typed_.size() - kTypedShown);
}

void Controls::read(const game::GamePad& pad) {
  if (pad.slot >= 0 && pad.slot < std::ssize(pads_)) pads_[pad.slot] = pad.state;
}

// A click is a shot and holds nothing: in some games the client sends no release.
void Controls::read(const game::MouseClick& click) {
  if (click.action == InputDev::kPress) pressed_.set(click.button == InputDev::kLeft ? kFire : kShield);
}

void Controls::read(const game::MousePos& way) {
  const Vec before = std::exchange(way_, Vec(way.x, way.y)).value_or(Vec(way.x, way.y));
  cursor_ = onField(cursor_.value_or(Vec(kFieldWidth, kFieldHeight) / 2.f) + *way_ - before);
}

void Controls::read(const game::CursorPos& to) {
  cursor_ = onField({to.x * kFieldWidth / picture_.real(), to.y * kFieldHeight / picture_.imag()});
}

void Controls::read(const game::TouchMove& move) {
  if (!move.touches.empty()) finger_ = onField(Vec(move.touches.front().x, kFieldHeight - move.touches.front().y));
}

Intent Controls::held() const {
  uint32_t buttons = 0;
  Intent intent;
  for (const auto& pad : pads_) {
    buttons |= pad.buttons;
    if (const Vec stick = Vec(pad.leftX, -pad.leftY) / 32767.f; std::abs(stick) > kDeadZone) intent.steer += stick;
    if (pad.rightTrigger > 100) intent.held.set(kFire);
    if (pad.leftTrigger > 100) intent.held.set(kShield);
  }
  const Vec sticks = intent.steer;
  for (const Binding& binding : kBindings) {
    const bool down =
        (buttons & binding.padButton) || keys_.contains(binding.keys[0]) || keys_.contains(binding.keys[1]);
    if (down) intent.steer += binding.direction;
    if (down || (sticks * std::conj(binding.direction)).real() > 0.4f) intent.held.set(binding.control);
  }
  intent.steer /= std::max(1.f, std::abs(intent.steer));
  return intent;
}

Intent Controls::nextFrame() {
  Intent intent = held();
  intent.held |= std::exchange(pressed_, {});
  intent.goal = std::exchange(finger_, std::nullopt);
  return intent;
}

}  // namespace DiriziDara::demo
