#include "pay/NinjaPictures.h"

#include "core/text/NorvaLanguage.h"

std::string GetNinjaBackground(int level, NinjaBackgroundType type) {
  const char* size = type == NINJA_BACKGROUND_FULL ? "" : type == NINJA_BACKGROUND_200 ? "_200" : "_172";
  return sf("image/ninja_background_level_%d%s.png", level >= 1 && level <= 4 ? level : 5, size);
}

std::string GetNinjaMateTypePic(int type) {
  constexpr const char* pictures[] = {"ninja_helper_attack_icon.png", "ninja_helper_defense_icon.png",
                                      "ninaj_helper_balance_icon.png"};
  return type >= 0 && type <= 2 ? pictures[type] : "";
}
