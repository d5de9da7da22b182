#pragma once
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/log/log.h"

// What callbacks of a test reported through Say, in order. LogWatch below keeps what is logged.
inline std::string said;
inline void Say(const std::string& text) { said += text + " "; }
inline std::string Said() { return std::exchange(said, ""); }

class LogWatch final : public engine::LogHandler {
 public:
  // Keeps warnings and errors, or all messages, until the test lets go of the watch.
  static std::shared_ptr<LogWatch> Start(bool all = false) {
    const auto watch = std::make_shared<LogWatch>();
    watch->All = all;
    engine::SetLogHandler(watch);
    return {watch.get(), [watch](LogWatch*) {
              if (const auto last = engine::SetLogHandler(nullptr); last != watch) engine::SetLogHandler(last);
            }};
  }
  void OnLog(engine::LogType type, const engine::Object*, std::string_view text) override {
    if (All || type != engine::LogType::Log) Lines.emplace_back(text);
  }
  void OnException(std::exception_ptr error, const engine::Object*, std::string_view where) override {
    try {
      std::rethrow_exception(error);
    } catch (const std::exception& e) {
      Lines.push_back(std::string(where) + ": " + e.what());
    }
  }
  std::string Last() {
    const std::string last = Lines.empty() ? "" : Lines.back();
    Lines.clear();
    return last;
  }
  bool All = false;
  std::vector<std::string> Lines;
};

struct Guard {  // reports the end of its scope
  std::string Text;
  ~Guard() { Say("~" + Text); }
};
