#pragma once

#include <cstddef>

/// A mobile operator whose prepaid cards buy gold.
struct CardOperator {
  int cardType;
  size_t numberLength, secretLength;
  const char *title, *wrongLength;  ///< keys of texts
  const char *tabIcon, *shownTabIcon, *tileLogo, *formLogo;
};

inline constexpr CardOperator cardOperators[] = {
    {13, 17, 18, "recharge_cmcc_tab_lab", "cmcc_card_tips", "cmcc_normal_icon.png", "cmcc_select-icon.png",
     "phonecard_chinamobile_icon.png", "image/chinamobile_white_icon.png"},
    {14, 15, 19, "recharge_unicom_tab_lab", "unicom_card_tips", "unicom_normal_icon.png", "unicom_select_icon.png",
     "phonecard_chinaunicom.png", "image/chinaunicom_white_icon.png"},
    {15, 19, 18, "recharge_telecom_tab_lab", "telecom_card_tips", "telecom_normal_icon.png", "telecom_select_icon.png",
     "phonecard_chinatelecom.png", "image/chinatelcom_white_icon.png"},
};

/// A type that isn't known looks like the first.
constexpr const CardOperator& operatorOf(int cardType) {
  for (const CardOperator& known : cardOperators)
    if (known.cardType == cardType) return known;
  return cardOperators[0];
}

/// Of a type that isn't known any lengths do.
constexpr bool hasCardLengths(int cardType, size_t number, size_t secret) {
  const CardOperator& known = operatorOf(cardType);
  return known.cardType != cardType || (number == known.numberLength && secret == known.secretLength);
}
