#ifdef __SANITIZE_THREAD__
// Threads of the video decoders and of the software renderer use atomics that the sanitizer doesn't see.
extern "C" const char* __tsan_default_suppressions() {
  return "race:libavcodec.so\nrace:libavutil.so\nrace:swrast_dri.so\n";
}
#endif
