/*
 * Runs java::Method calls against a real Java machine, to test texts, exceptions and threads under
 * the rules of JNI itself. SetUpTestSuite starts one machine for all tests and loads the probe
 * class, which calls back into the program's exports. The machine's complaints about JNI misuse
 * are collected, and TearDown fails the test that caused them, even if its results were right.
 */
#include <gtest/gtest.h>

#include <cstdio>
#include <mutex>
#include <thread>

#include "Android/JavaCall.h"
#include "core/Utils.h"
#include "java/JavaMachine.h"

// The machine handles its own faults, and never frees what it holds.
extern "C" const char* __asan_default_options() {
  return "handle_segv=0:detect_leaks=0";
}

/// How Java starts a library that is part of the program. Such a one must ask for 1.8.
extern "C" JNIEXPORT jint JNI_OnLoad_norva(JavaVM* machine, void* reserved) {
  return JNI_OnLoad(machine, reserved) == JNI_ERR ? JNI_ERR : JNI_VERSION_1_8;
}

namespace {

constexpr char probe[] = "probe/Probe";
// As constants these exist before the machine does, so they can hold names only; class and method
// have to be looked up later.
constexpr java::Method<std::string(std::string)> codePoints(probe, "codePoints");
constexpr java::Method<std::string()> greeting(probe, "greeting"), nothing(probe, "nothing"), refuse(probe, "refuse");
// The last argument is the result when the call fails.
constexpr java::Method<int(int, int)> divide(probe, "divide", -1);
constexpr java::Method<int()> threads(probe, "threads");
constexpr java::Method<void(bool)> callBack(probe, "callBack");

// The machine may complain from any thread.
std::mutex complaintsMutex;
std::string complaints;

// Takes the place of the machine's vfprintf and so returns the full length, even where the text is
// cut to 999 characters.
jint JNICALL hearComplaint(FILE*, const char* format, va_list arguments) {
  char text[1000];
  const int length = std::vsnprintf(text, sizeof text, format, arguments);
  std::fputs(text, stderr);
  std::lock_guard lock(complaintsMutex);
  complaints += text;
  return length;
}

class RealMachineTest : public testing::Test {
 protected:
  /// As in an app, the classes come from a loader of their own, which a native thread doesn't see.
  static void SetUpTestSuite() {
    JavaVMOption options[] = {{const_cast<char*>("vfprintf"), reinterpret_cast<void*>(hearComplaint)},
                              {const_cast<char*>("-Xcheck:jni"), nullptr}};
    // JNI_FALSE makes an unknown option an error; otherwise a machine without the check would
    // start unnoticed.
    JavaVMInitArgs arguments{JNI_VERSION_1_8, std::size(options), options, JNI_FALSE};
    // A process can create a Java machine only once, so this can't be done for each test.
    JavaVM* machine;
    JNIEnv* env;
    ASSERT_EQ(JNI_CreateJavaVM(&machine, reinterpret_cast<void**>(&env), &arguments), JNI_OK);
    // Its argument, the JNI call, has run by the time the check looks for an exception. The stack
    // trace is printed only on failure.
    const auto checked = [env](auto result) {
      CHECK(!env->ExceptionCheck()) << (env->ExceptionDescribe(), "");
      return result;
    };
    const jclass url = env->FindClass("java/net/URL"), loaders = env->FindClass("java/net/URLClassLoader");
    const jobject folder = checked(env->NewObject(url, env->GetMethodID(url, "<init>", "(Ljava/lang/String;)V"),
                                                  toJavaString(env, "file:" PROBE_CLASSES)));
    const jobject loader = checked(env->NewObject(loaders, env->GetMethodID(loaders, "<init>", "([Ljava/net/URL;)V"),
                                                  env->NewObjectArray(1, url, folder)));
    // loadClass wants dots in the name, where JNI's own lookup wants slashes.
    const auto loaded = static_cast<jclass>(checked(
        env->CallObjectMethod(loader, env->GetMethodID(loaders, "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;"),
                              toJavaString(env, "probe.Probe"))));
    env->CallStaticVoidMethod(loaded, env->GetStaticMethodID(loaded, "load", "()V"));
    // load() returns nothing to pass through, but an exception it left pending would spoil the
    // next JNI calls.
    checked(0);
  }

  void TearDown() override {
    std::lock_guard lock(complaintsMutex);
    // The exchange empties the text, so one test's complaints aren't blamed on the next.
    EXPECT_EQ(std::exchange(complaints, ""), "");
  }
};

TEST_F(RealMachineTest, TextsCrossUnharmed) {
  // The emoji is two chars in Java but must count as one code point, 1f600.
  EXPECT_EQ(codePoints("中文😀!"), "4e2d 6587 1f600 21 ");
  // The zero byte must not end the text, and the invalid byte FF becomes the replacement character
  // fffd.
  EXPECT_EQ(codePoints(std::string("a\0b\xFF", 4)), "61 0 62 fffd ");
  EXPECT_EQ(codePoints(""), "");
  EXPECT_EQ(greeting(), "中文😀!");
  EXPECT_EQ(nothing(), "");
}

TEST_F(RealMachineTest, JavaFindsTheExportsAndCallsThemFromItsThreads) {
  callBack(true);
  EXPECT_EQ(std::string(Utils::AndroidDeviceIdPartOf), "中文😀!");
  // The second call has to replace the text of the first with an empty one.
  callBack(false);
  EXPECT_EQ(std::string(Utils::AndroidDeviceIdPartOf), "");
}

TEST_F(RealMachineTest, WhatThrowsOrIsMissingGivesTheDefaultAndTheNextCallWorks) {
  // Dividing by zero throws in Java. The exception must be cleared, or the calls after it, down to
  // divide(6, 3), could not work.
  EXPECT_EQ(divide(1, 0), -1);
  EXPECT_EQ(refuse(), "");
  EXPECT_EQ(java::Method<int()>(probe, "absent", 100)(), 100);
  EXPECT_FALSE(java::Method<void()>("probe/Absent", "absent").exists());
  EXPECT_EQ(divide(6, 3), 2);
}

TEST_F(RealMachineTest, AWorkerIsAttachedUntilItEndsAndKeepsNoReferences) {
  const int before = threads();
  std::thread([&] {
    // A native thread has no Java frame whose return would free local references, so they would
    // pile up over 200 calls and the JNI check could complain.
    for (int i = 0; i < 200; ++i) ASSERT_EQ(codePoints("😀"), "1f600 ");
    // One more thread, not 200: the worker stays attached between calls, and it is gone again
    // after the join.
    EXPECT_EQ(threads(), before + 1);
  }).join();
  EXPECT_EQ(threads(), before);
}

}  // namespace
