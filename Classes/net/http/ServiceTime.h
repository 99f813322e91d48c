#pragma once

#include <cstdint>

/// Seconds since 1970 by the clock of the service. The device's may be off, and what others send isn't stamped by it.
int64_t serviceTime();
/// Learns it from the answer that has come over this easy handle. From any thread.
void noteServiceTime(void* curl);
