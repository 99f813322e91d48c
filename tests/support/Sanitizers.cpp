#include <sys/mman.h>

#include <cstdint>

#ifndef __has_feature
#define __has_feature(feature) 0
#endif

#if defined(__SANITIZE_THREAD__) || __has_feature(thread_sanitizer)
// Threads of the video decoders and of the software renderer use atomics that the sanitizer doesn't see; so does the
// C library's lock around the time zone, which every log entry reads.
extern "C" const char* __tsan_default_suppressions() {
  return "race:libavcodec.so\nrace:libavutil.so\nrace:libx264.so\nrace:libx265.so\nrace:swrast_dri.so\nrace:tzset_"
         "internal\n";
}
#endif

#if defined(__SANITIZE_ADDRESS__) || __has_feature(address_sanitizer)
// The HEVC encoder of the demo's game server keeps a little of each opening, the software renderer of each context,
// the desktop's message bus of the first window, the video library four bytes of each tunnel through a proxy.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libx265.so\nleak:swrast_dri.so\nleak:libEGL_mesa.so\nleak:libdbus-1.so\nleak:av_strndup\n";
}

// The sanitizer takes some threads' variables for a header that only older C libraries write, and crashes as it looks
// for leaks.
extern "C" const char* __lsan_default_options() {
  return "intercept_tls_get_addr=0";
}

// Memory that was given back comes in fresh pages again, which are slow; so is a long stack for each block.
extern "C" const char* __asan_default_options() {
  return "allocator_release_to_os_interval_ms=-1:malloc_context_size=12";
}

// The sanitizer maps fresh pages for every picture and video frame; small ones take a third of a test's time.
extern "C" void __sanitizer_malloc_hook(const volatile void* block, size_t bytes) {
  constexpr uintptr_t page = 4096, hugePage = 2 << 20;
  const uintptr_t start = reinterpret_cast<uintptr_t>(block) & ~(page - 1);
  if (bytes >= hugePage) madvise(reinterpret_cast<void*>(start), bytes, MADV_HUGEPAGE);
}
#endif
