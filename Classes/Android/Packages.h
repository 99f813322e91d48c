#pragma once

#include <string>

#include "Android/JavaCall.h"

inline constexpr java::Method<void(std::string path)> installLocationApk(java::activity, "installLocationApk");

/// A whole archive with a manifest. Whose it is, the installer checks.
inline bool isAndroidPackage(const std::string& content) {
  return content.starts_with("PK\3\4") && content.rfind("PK\5\6") != std::string::npos &&
         content.find("AndroidManifest.xml") != std::string::npos;
}
