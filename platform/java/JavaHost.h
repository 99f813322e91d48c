#pragma once

#include <jni.h>

#include <functional>
#include <string>
#include <vector>

namespace engine {

/// Stands in for the Java virtual machine where there is none: a table of static methods by class, name and signature,
/// filled by the host and by tests. Any thread.
class JavaHost {
 public:
  struct Call {
    std::string className;  ///< with slashes
    std::string method;
    std::string signature;
    /// Texts are given as jstring; use text() on them.
    std::vector<jvalue> arguments;

    std::string text(size_t index) const;
  };
  /// Object results are made by newString() and the like, or null.
  using Method = std::function<jvalue(const Call&)>;

  static JavaHost& getInstance();

  void set(const std::string& className, const std::string& method, const std::string& signature, Method function);
  void remove(const std::string& className, const std::string& method);
  void clear();
  /// Hears every call, those of missing methods too.
  void setRecorder(std::function<void(const Call&)> recorder);

  static jvalue newString(const std::string& text);

  /// The environment of the calling thread, as the client's code uses it.
  JNIEnv* env();

 private:
  JavaHost();
  ~JavaHost() = delete;  // lives as long as the process: any thread may still call
  struct State;
  State* state_;
};

/// What a call into Java needs. False when the method is missing, which is normal and gives the caller's default.
struct JavaMethod {
  JNIEnv* env = nullptr;
  jclass classId = nullptr;
  jmethodID methodId = nullptr;
};
bool findJavaMethod(JavaMethod& method, const std::string& className, const std::string& name,
                    const std::string& signature);
std::string toString(JNIEnv* env, jstring text);

}  // namespace engine
