/*
 * Sends each read and write of display size and quality either to the settings of one game's
 * premium mode or to the general ones, depending on whether a game id was given.
 */
#include "core/user/StreamChoices.h"

#include "core/user/Membership.h"
#include "core/user/UserProfile.h"

int StreamChoices::displaySize() const {
  return premiumGame_ ? UserProfile::GetFluxerDisplaySize(*premiumGame_) : UserProfile::getDisplaySize();
}

int StreamChoices::quality() const {
  return premiumGame_ ? UserProfile::GetFluxerVideoQuality(*premiumGame_) : UserProfile::getVideoQuality();
}

void StreamChoices::setDisplaySize(int size) const {
  premiumGame_ ? UserProfile::SetFluxerDisplaySize(*premiumGame_, size) : UserProfile::setDisplaySize(size);
}

void StreamChoices::setQuality(int quality) const {
  premiumGame_ ? UserProfile::SetFluxerVideoQuality(*premiumGame_, quality) : UserProfile::setVideoQuality(quality);
}

// Sizes other than 720P pass without a membership; it is asked for last, when no premium game
// covers the size.
bool StreamChoices::coversDisplaySize(int size) const {
  return size != UserProfile::DISPLAY_720P || premiumGame_ || isMember(Membership::vip);
}

bool StreamChoices::coversQuality(int quality) const {
  return quality != UserProfile::QUALITY_HIGH || premiumGame_ || isMember(Membership::svip);
}
