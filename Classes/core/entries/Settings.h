#pragma once

// What others ask of settings, help and diagnostics.

#include "core/Screens.h"

namespace screens {

inline Entry<void()> showHideMenu("showHideMenu");
/// Takes the place of the screen on show.
inline Entry<void()> replaceWithCheckUpdate("replaceWithCheckUpdate");
/// `AdvancedSetScene`
inline Entry<void()> openAdvancedSettings("openAdvancedSettings");
/// `AdviseScene`
inline Entry<void()> openFeedback("openFeedback");
/// `AgreementScene`
inline Entry<void()> openAgreement("openAgreement");
/// `AwardRuleScene`
inline Entry<void(const std::string& url)> openAwardRules("openAwardRules");
/// `FAQScene`; the parameters are a numbered action's JSON, or empty.
inline Entry<void(const std::string& parameters)> openFAQ("openFAQ");
/// `FluxerTestScene`: can this device decode the Fluxer mode's stream?
inline Entry<void()> openFluxerTest("openFluxerTest");

}  // namespace screens
