#pragma once

#include "core/Base.h"

class NorvaScene;

inline constexpr char plainGround[] = "plain ground";  ///< the name of that child

/// The plain ground with a picture on it, if one is named; the title, the usual hints and the way back.
void addInfoFrame(NorvaScene* screen, const std::string& title, const std::string& picture = "");
