#pragma once

#include <jni.h>

#include <chrono>
#include <memory>

// The Java side's view that hardware decoders draw on. There is one; Java delivers its surface anew each time that the
// view is shown.

/// The end of all waits for one picture. The main thread waits, and the system ends an app that doesn't answer for five
/// seconds.
using SurfaceWait = std::chrono::steady_clock::time_point;
/// From now on.
SurfaceWait surfaceWait();

/// Shows the view and waits until it is ready. False: there is none.
bool SetSurfaceVisiable(bool visible, SurfaceWait end = surfaceWait());
/// The surface, or null when none comes. The view hides when the last one that was given out is dropped.
std::shared_ptr<_jobject> CreateSurfaceAndroid(SurfaceWait end = surfaceWait());
/// From Java, on a thread of its own.
void setJavaSurface(JNIEnv* env, jobject surface);
