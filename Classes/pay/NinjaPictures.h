#pragma once

#include "core/Base.h"

class AnyImageView;
struct Place;

enum NinjaBackgroundType { NINJA_BACKGROUND_FULL = 0, NINJA_BACKGROUND_200 = 1, NINJA_BACKGROUND_172 = 2 };

/// The ground of a ninja's card. A level that isn't 1 to 4 has the highest one's.
std::string GetNinjaBackground(int level, NinjaBackgroundType type);
/// Of a helper that attacks (0), defends (1) or does both (2); empty for any other.
std::string GetNinjaMateTypePic(int type);

/// The part of a ninja's picture that a small card shows, counted from the picture's top left corner.
AnyImageView* addNinjaPart(Node* card, const std::string& url, std::optional<Rect> part);
/// One star after the other, whatever the service says: those that their card has no room for lie closer together.
void addNinjaStars(Node* parent, const std::string& picture, int stars, Place place, Point step);
/// The flame's middle is at this place, and the figure right of it.
void addSoulCount(Node* card, int souls, Point at);
