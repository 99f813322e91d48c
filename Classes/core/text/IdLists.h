#pragma once

// Ids with commas between them, as requests and settings hold them.

#include <string>
#include <vector>

std::string listOf(const std::vector<int>& ids);
/// What is no number counts as 0.
std::vector<int> idsIn(const std::string& list);
