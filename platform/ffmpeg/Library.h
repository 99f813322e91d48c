/*
 * Loads FFmpeg at run time instead of linking to it. The first call of ffmpeg() constructs the one
 * table, where each member's initialiser looks up the function of its own name through find(). A
 * library or function that is missing ends the program at that moment.
 */
#pragma once

#include <dlfcn.h>
#include <glog/logging.h>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

/// The functions in use. They are loaded with the first video or sound: with all that they bring along the libraries
/// would cost each start 60 ms and 15 MB.
struct FFmpeg {
  // libavcodec and libavutil need no entry here: dlsym also searches what a library depends on,
  // and libavformat brings both along.
  static void* find(const char* name) {
    // The major versions come from the headers, so that the layouts of the structs fit the
    // library: with 60 the name is libavformat.so.60.
    for (const char* file : {"libavformat.so." AV_STRINGIFY(LIBAVFORMAT_VERSION_MAJOR),
                             "libswresample.so." AV_STRINGIFY(LIBSWRESAMPLE_VERSION_MAJOR),
                             "libswscale.so." AV_STRINGIFY(LIBSWSCALE_VERSION_MAJOR)}) {
      // Opening a library again only raises its count. The handles are kept open, as the pointers
      // point into it.
      void* library = dlopen(file, RTLD_LAZY);
      CHECK(library) << dlerror();
      if (void* function = dlsym(library, name)) return function;
    }
    LOG(FATAL) << "FFmpeg has no " << name;
  }

// decltype doesn't evaluate &::name, so the linker sees no reference to the function.
#define FUNCTION(name) decltype(&::name) name = reinterpret_cast<decltype(&::name)>(find(#name))
  FUNCTION(av_dict_free);
  FUNCTION(av_dict_set);
  FUNCTION(av_find_best_stream);
  FUNCTION(av_frame_alloc);
  FUNCTION(av_frame_free);
  FUNCTION(av_frame_get_buffer);
  FUNCTION(av_frame_make_writable);
  FUNCTION(av_log_set_level);
  FUNCTION(av_new_packet);
  FUNCTION(av_packet_alloc);
  FUNCTION(av_packet_free);
  FUNCTION(av_packet_unref);
  FUNCTION(av_read_frame);
  FUNCTION(av_seek_frame);
  FUNCTION(av_strerror);
  FUNCTION(avcodec_alloc_context3);
  FUNCTION(avcodec_find_decoder);
  FUNCTION(avcodec_find_encoder_by_name);
  FUNCTION(avcodec_flush_buffers);
  FUNCTION(avcodec_free_context);
  FUNCTION(avcodec_open2);
  FUNCTION(avcodec_parameters_to_context);
  FUNCTION(avcodec_receive_frame);
  FUNCTION(avcodec_receive_packet);
  FUNCTION(avcodec_send_frame);
  FUNCTION(avcodec_send_packet);
  FUNCTION(avformat_alloc_context);
  FUNCTION(avformat_close_input);
  FUNCTION(avformat_find_stream_info);
  FUNCTION(avformat_open_input);
  FUNCTION(swr_alloc_set_opts2);
  FUNCTION(swr_convert);
  FUNCTION(swr_free);
  FUNCTION(swr_get_out_samples);
  FUNCTION(swr_init);
  FUNCTION(sws_freeContext);
  FUNCTION(sws_getCachedContext);
  FUNCTION(sws_scale);
#undef FUNCTION
};

/// From any thread.
inline const FFmpeg& ffmpeg() {
  // Threads that come during the first call wait until the table is filled.
  static const FFmpeg functions;
  return functions;
}
