#pragma once

#include <unistd.h>

#include <fstream>

/// The memory that this process has in use.
inline double residentMegabytes() {
  long pages = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> pages >> resident;
  return static_cast<double>(resident * sysconf(_SC_PAGESIZE)) / 1e6;
}
