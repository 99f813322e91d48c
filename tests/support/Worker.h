#pragma once

#include <future>

#include "core/threads/WorkThread.h"

/// Until the background worker has done what is due.
inline void waitForWorker() {
  std::promise<void> done;
  WorkThread::post([&] { done.set_value(); });
  done.get_future().wait();
}
