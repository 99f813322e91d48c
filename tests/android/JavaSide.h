/*
 * Runs the engine for a test and stands in for Java. A test registers methods with has(), and each
 * call of one becomes a line of text in a list that the test compares.
 */
#pragma once

#include <sstream>
#include <thread>

#include "base/MainThread.h"
#include "core/Base.h"
#include "java/JavaHost.h"
#include "testing/Driver.h"

/// An engine, and a Java side that has the methods that a test gives it and notes their calls.
struct JavaSide : Driver {
  explicit JavaSide(Renderer renderer = Renderer::none) : Driver(renderer) {}
  // The registered functions hold a pointer to this object, while the host outlives it.
  ~JavaSide() { JavaHost::getInstance().clear(); }

  void has(const std::string& owner, const std::string& method, const std::string& signature, jvalue result = {}) {
    JavaHost::getInstance().set(owner, method, signature, [this, result](const JavaHost::Call& call) {
      std::ostringstream line;
      line << call.method;
      const std::string types = call.signature;
      // Walks the arguments and the signature together, starting behind the bracket. A class name
      // fills many characters for one argument, so the position jumps to its semicolon: in
      // "(ZLjava/lang/String;I)V" from 2 to the one before I.
      for (size_t i = 0, at = 1; i < call.arguments.size(); ++i, ++at) {
        const jvalue& value = call.arguments[i];
        if (types[at] == 'Z') line << (value.z ? " true" : " false");
        if (types[at] == 'I') line << ' ' << value.i;
        if (types[at] == 'F') line << ' ' << value.f;
        if (types[at] == 'L') line << ' ' << call.text(i), at = types.find(';', at);
      }
      note(line.str());
      return result;
    });
  }

  std::vector<std::string> calls;
  // Belongs to the thread that made this object; other threads must ask the host for their own.
  JNIEnv* env = JavaHost::getInstance().env();

 private:
  /// Links call from threads of their own.
  void note(const std::string& line) {
    // Off the main thread the line is posted and noted later, so a test must run the engine before
    // it looks.
    if (std::this_thread::get_id() != thread_) return engine::postToMainThread([this, line] { note(line); });
    calls.push_back(line);
  }

  const std::thread::id thread_ = std::this_thread::get_id();
};
