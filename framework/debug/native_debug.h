#pragma once
#include <memory>
#include <string>

#include "engine/log/log.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// The device's own log, which also works when the game's does not. On a desktop it is the standard error stream.
void LogInfo(const char* text);
void LogWarn(const char* text);
void LogErr(const char* text);
void LogDebug(const char* text);

class NativeDebug {
 public:
  static void Log(const std::string& text) { LogInfo(text.c_str()); }
  static void LogWarning(const std::string& text) { LogWarn(text.c_str()); }
  static void LogError(const std::string& text) { LogErr(text.c_str()); }
  static void LogDebug(const std::string& text) { Utilities::LogDebug(text.c_str()); }
};

// Sends everything that the game logs to the device's log instead of the default one.
class NativeDebugLogHandler final : public LogHandler {
 public:
  explicit NativeDebugLogHandler(std::shared_ptr<LogHandler> previous) : previous_(std::move(previous)) {}
  static void AssignLogHandler();

  void OnLog(LogType type, const Object* context, std::string_view text) override;
  void OnException(std::exception_ptr error, const Object* context, std::string_view where) override;

 private:
  std::shared_ptr<LogHandler> previous_;  // kept alive so that the caller can install it again
};

}  // namespace Ostrel::Nembra::Utilities
