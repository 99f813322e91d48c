#pragma once

#include "core/Base.h"

/// Does what a page in the web view asks for, on the main thread in its next pass, and gives the reply's text. `uri` is
/// the request's path and query. From any thread.
std::string answerPage(const std::string& uri);
