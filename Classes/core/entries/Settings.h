#pragma once

// What others ask of settings, help and diagnostics.

#include "core/Screens.h"

namespace screens {

inline Entry<void()> showHideMenu("showHideMenu");
/// Takes the place of the screen on show.
inline Entry<void()> replaceWithCheckUpdate("replaceWithCheckUpdate");
/// `AdvancedSetScene`
inline Entry<void()> openAdvancedSettings("openAdvancedSettings", ScreenEntry::clicked);
/// `AdviseScene`
inline Entry<void()> openFeedback("openFeedback", ScreenEntry::clicked);
/// `AboutUSScene`
inline Entry<void()> openAbout("openAbout", ScreenEntry::clicked);
/// `AgreementScene`
inline Entry<void()> openAgreement("openAgreement", ScreenEntry::clicked);
/// `AwardRuleScene`
inline Entry<void(const std::string& url)> openAwardRules("openAwardRules", ScreenEntry::clicked);
/// `FAQScene`; the parameters are a numbered action's JSON, or empty.
inline Entry<void(const std::string& parameters)> openFAQ("openFAQ", ScreenEntry::clicked);
/// `CheckUpdateScene`
inline Entry<void()> openCheckUpdate("openCheckUpdate", ScreenEntry::clicked);
/// `DownLoadApkScene`
inline Entry<void(const std::string& url, const std::string& description)> openApkDownload("openApkDownload",
                                                                                           ScreenEntry::clicked);
/// `FluxerTestScene`: can this device decode the Fluxer mode's stream?
inline Entry<void()> openFluxerTest("openFluxerTest", ScreenEntry::clicked);

}  // namespace screens
