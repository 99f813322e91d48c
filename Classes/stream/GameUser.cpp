/*
 * Turns a seat's stored values into text for the user; a time below 0 or a contact that can't be
 * shown gives an empty string.
 */
#include "stream/GameUser.h"

#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"

namespace {

std::string durationText(const std::string& label, int seconds) {
  return seconds < 0 ? "" : tr(label) + playTimeText(seconds);
}

}  // namespace

std::string GameUser::getContact() const {
  // A value that is empty or "0" counts as not given, and the first usable match wins.
  for (const ptc::ContactEntity& contact : contacts)
    if (contact.get_params() == shownContact && !contact.get_value().empty() && contact.get_value() != "0")
      return contact.get_title() + tr("game_colon") + contact.get_value();
  return {};
}

std::string GameUser::getGameTime() const {
  return durationText("game_time_used", gameSeconds);
}

std::string GameUser::getNOOPTime() const {
  return durationText("game_noop_time", idleSeconds);
}
