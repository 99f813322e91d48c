#pragma once

#include "demo/State.h"

namespace demo {

/// The address of something that passes for an Android package. A desktop installs none.
inline std::string servePackage(State& state) {
  return state.serve("/app.apk", "application/vnd.android.package-archive", "PK\3\4 AndroidManifest.xml PK\5\6");
}

}  // namespace demo
