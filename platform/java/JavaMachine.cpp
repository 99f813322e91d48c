/*
 * Gives callers a JNIEnv and does the routine work around a call: finding class and method,
 * clearing exceptions, converting texts. One global pointer decides the way: while it is null
 * everything goes to JavaHost, and once useJavaMachine() has set it, to the real machine. A caller
 * uses findJavaMethod(), makes the call with what that filled in, then asks caughtJavaException()
 * before any other call. Threads are attached on first use and detached when they end.
 */
#include "java/JavaMachine.h"

#include <glog/logging.h>

#include <algorithm>
#include <atomic>

#include "base/Unicode.h"
#include "java/JavaHost.h"

namespace engine {

namespace {

struct Machine {
  JavaVM* vm;
  // A global reference, since a local one would end with the native call that made it and be
  // useless to other threads.
  jobject loader;
  jmethodID loadClass;
  jmethodID describe;
};
// Set only once the structure is complete, and not changed after that, so readers need no lock.
std::atomic<const Machine*> g_machine{nullptr};

/// A thread that ends while it is attached takes the app with it.
struct Attachment {
  JavaVM* vm = nullptr;
  ~Attachment() {
    // Set only for threads that javaEnv() attached. Those that Java started are left attached.
    if (vm) vm->DetachCurrentThread();
  }
};

// Clears without a log line, for failures that are expected, and tells whether there was one.
bool dropException(JNIEnv* env) {
  if (!env->ExceptionCheck()) return false;
  env->ExceptionClear();
  return true;
}

/// The environment comes by a `void**`, but by a `JNIEnv**` in Android's own header.
template <class Env>
jint attach(JavaVM* vm, jint (JavaVM::*asDaemon)(Env**, void*), void*& env) {
  // The type is deduced from the member function, so the cast fits whichever header is in use.
  return (vm->*asDaemon)(reinterpret_cast<Env**>(&env), nullptr);
}

jclass findClass(JNIEnv* env, std::string name) {
  const Machine* machine = g_machine;
  if (!machine) return env->FindClass(name.c_str());
  // loadClass() wants dots: "app/activity/Util" becomes "app.activity.Util". FindClass above takes
  // the slashes as they are.
  std::ranges::replace(name, '/', '.');
  const jstring text = toJavaString(env, name);
  const jobject found = env->CallObjectMethod(machine->loader, machine->loadClass, text);
  const bool missing = dropException(env);
  env->DeleteLocalRef(text);
  return missing ? nullptr : static_cast<jclass>(found);
}

// The exception must be cleared before, since this calls Java itself. Should its toString() throw
// as well, the answer is "?".
std::string describe(JNIEnv* env, jthrowable thrown) {
  const Machine* machine = g_machine;
  if (!machine) return toString(env, reinterpret_cast<jstring>(thrown));  // the stand-in throws texts
  const auto text = static_cast<jstring>(env->CallObjectMethod(thrown, machine->describe));
  if (dropException(env)) return "?";
  std::string description = toString(env, text);
  env->DeleteLocalRef(text);
  return description;
}

}  // namespace

bool useJavaMachine(JavaVM* vm, const char* appClass) {
  JNIEnv* env = nullptr;
  if (vm->GetEnv(reinterpret_cast<void**>(&env), JNI_VERSION_1_6) != JNI_OK) return false;
  const jclass known = env->FindClass(appClass);
  if (dropException(env)) {
    LOG(ERROR) << "The Java side has no class " << appClass;
    return false;
  }
  const auto methodOf = [env](const char* owner, const char* name, const char* signature) {
    return env->GetMethodID(env->FindClass(owner), name, signature);
  };
  const jobject loader =
      env->CallObjectMethod(known, methodOf("java/lang/Class", "getClassLoader", "()Ljava/lang/ClassLoader;"));
  if (dropException(env) || !loader) return false;
  // Never freed: any thread may call until the process ends.
  g_machine = new Machine{vm, env->NewGlobalRef(loader),
                          methodOf("java/lang/ClassLoader", "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;"),
                          methodOf("java/lang/Object", "toString", "()Ljava/lang/String;")};
  return true;
}

JNIEnv* javaEnv() {
  const Machine* machine = g_machine;
  if (!machine) return JavaHost::getInstance().env();
  void* env = nullptr;
  if (machine->vm->GetEnv(&env, JNI_VERSION_1_6) == JNI_EDETACHED) {
    thread_local Attachment attachment;
    // As a daemon: our workers must not keep the machine from ending.
    if (attach(machine->vm, &JavaVM::AttachCurrentThreadAsDaemon, env) != JNI_OK) {
      LOG(ERROR) << "The Java machine refuses this thread";
      return nullptr;
    }
    // Only after success: a refused thread must not be detached when it ends.
    attachment.vm = machine->vm;
  }
  return static_cast<JNIEnv*>(env);
}

bool findJavaMethod(JavaMethod& method, const std::string& className, const std::string& name,
                    const std::string& signature) {
  // Resets all three members, so nothing from an earlier lookup remains. If only the method is
  // missing, the class stays set and is still the caller's to drop.
  method = {javaEnv()};
  if (method.env) method.classId = findClass(method.env, className);
  if (!method.classId) return false;
  method.methodId = method.env->GetStaticMethodID(method.classId, name.c_str(), signature.c_str());
  // The exception has to be cleared in any case, so that test comes first.
  return !dropException(method.env) && method.methodId;
}

bool caughtJavaException(JNIEnv* env, const std::string& during) {
  if (!env->ExceptionCheck()) return false;
  const jthrowable thrown = env->ExceptionOccurred();
  // Before describe(), which calls into Java. The local reference keeps the exception object after
  // the clearing.
  env->ExceptionClear();
  LOG(ERROR) << "Java threw in " << during << ": " << describe(env, thrown);
  env->DeleteLocalRef(thrown);
  return true;
}

std::string toString(JNIEnv* env, jstring text) {
  if (!text) return "";
  // Sized first, because GetStringRegion copies into memory of the caller.
  std::u16string units(env->GetStringLength(text), u'\0');
  env->GetStringRegion(text, 0, static_cast<jsize>(units.size()), reinterpret_cast<jchar*>(units.data()));
  return caughtJavaException(env, "reading a text") ? "" : utf16ToUtf8(units);
}

jstring toJavaString(JNIEnv* env, const std::string& text) {
  const std::u16string units = utf8ToUtf16(text);
  const jstring made = env->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
  // The caller gets null when the text can't be made, with the exception already logged and
  // cleared.
  return caughtJavaException(env, "making a text") ? nullptr : made;
}

}  // namespace engine
