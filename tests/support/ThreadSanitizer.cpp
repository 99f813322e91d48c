#ifdef __SANITIZE_THREAD__
// Threads of the video decoders and of the software renderer use atomics that the sanitizer doesn't see; so does the
// C library's lock around the time zone, which every log entry reads.
extern "C" const char* __tsan_default_suppressions() {
  return "race:libavcodec.so\nrace:libavutil.so\nrace:swrast_dri.so\nrace:tzset_internal\n";
}
#endif
