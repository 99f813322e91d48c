#pragma once

#include <string>

/// A short message in the platform's own way, which also decides how long it stays. From any thread.
void PopToast(const std::string& text);
