#pragma once

#include <jni.h>

#include <string>

// The way into Java: to the app's machine once it has loaded us, else to `JavaHost`. Any thread.

namespace engine {

/// For JNI_OnLoad. Threads that Java didn't start see only the system's classes, so all are loaded as `appClass` was.
bool useJavaMachine(JavaVM* machine, const char* appClass);

/// Attaches the calling thread, for as long as it runs. Null when the machine refuses it.
JNIEnv* javaEnv();

/// What a call into Java needs. The class is a local reference, which the caller drops.
struct JavaMethod {
  JNIEnv* env = nullptr;
  jclass classId = nullptr;
  jmethodID methodId = nullptr;
};
/// False when the method is missing, which is normal and gives the caller's default.
bool findJavaMethod(JavaMethod& method, const std::string& className, const std::string& name,
                    const std::string& signature);

/// True when the last call threw. That is logged and cleared: no other call is allowed before.
bool caughtJavaException(JNIEnv* env, const std::string& during);

// Texts cross as UTF-16: what JNI calls UTF-8 has neither emoji nor zeros.
/// Null is the empty text.
std::string toString(JNIEnv* env, jstring text);
jstring toJavaString(JNIEnv* env, const std::string& text);

}  // namespace engine
