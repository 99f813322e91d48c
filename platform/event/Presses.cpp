/*
 * Keeps a list of the presses that are still down, from the event that starts one to the event
 * that ends it. begin() adds an entry and shares it with the caller. end() finds the entry again
 * by key, type, source and controller, marks it as ended and takes it out. heldFor() reads the
 * same list for one listener's place.
 */
#include "event/Presses.h"

#include <algorithm>

namespace engine {

static Presses::Press pressOf(const Event& event) {
  if (event.type == Event::Type::key)
    return {event.type, static_cast<const KeyEvent&>(event).key, event.source, nullptr, {}};
  // Whatever isn't a key event is taken for a controller's, so callers must pass one of these two
  // types.
  const auto& button = static_cast<const ControllerEvent&>(event);
  return {event.type, button.key, event.source, button.controller, {}};
}

bool Presses::isPress(const Event& event) {
  if (event.type == Event::Type::key) return static_cast<const KeyEvent&>(event).pressed;
  return event.type == Event::Type::controller &&
         static_cast<const ControllerEvent&>(event).kind == ControllerEvent::Kind::keyDown;
}

bool Presses::isRelease(const Event& event) {
  if (event.type == Event::Type::key) return !static_cast<const KeyEvent&>(event).pressed;
  return event.type == Event::Type::controller &&
         static_cast<const ControllerEvent&>(event).kind == ControllerEvent::Kind::keyUp;
}

bool Presses::Press::wasHeardBy(uint64_t place) const {
  return std::ranges::find(hearers, place) != hearers.end();
}

std::shared_ptr<Presses::Press> Presses::begin(const Event& event) {
  return presses_.emplace_back(std::make_shared<Press>(pressOf(event)));
}

std::shared_ptr<Presses::Press> Presses::end(const Event& event) {
  const Press wanted = pressOf(event);
  const auto found = std::ranges::find_if(presses_, [&](const auto& press) {
    return press->key == wanted.key && press->type == wanted.type && press->source == wanted.source &&
           press->controller == wanted.controller;
  });
  if (found == presses_.end()) return nullptr;
  // A copy, as erasing in end(Press&) destroys the list's own pointer.
  const auto press = *found;
  end(*press);
  return press;
}

// Whoever still shares the press learns from the flag that it is over.
void Presses::end(Press& press) {
  press.ended = true;
  std::erase_if(presses_, [&](const auto& other) { return other.get() == &press; });
}

std::set<int> Presses::heldFor(uint64_t place) const {
  std::set<int> keys;
  for (const auto& press : presses_)
    if (press->wasHeardBy(place)) keys.insert(press->key);
  return keys;
}

}  // namespace engine
