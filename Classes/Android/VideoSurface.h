#pragma once

#include <jni.h>

#include <memory>

// The Java side's view that hardware decoders draw on. There is one; Java delivers its surface anew each time that the
// view is shown.

/// Shows the view and waits until it is ready, at most a few seconds. False: there is none.
bool SetSurfaceVisiable(bool visible);
/// The surface, or null when none comes. The view hides when the last one that was given out is dropped.
std::shared_ptr<_jobject> CreateSurfaceAndroid();
/// From Java, on a thread of its own.
void setJavaSurface(JNIEnv* env, jobject surface);
