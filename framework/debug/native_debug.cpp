/*
 * Writes text to Android's log or to standard error, and can route the game's own logging there.
 * The Log functions and the handler's callbacks all end in Write, which picks the platform. The
 * handler takes effect once AssignLogHandler has installed it.
 */
#include "framework/debug/native_debug.h"

#include <cstdio>

#ifdef __ANDROID__
#include <android/log.h>
#endif

namespace Ostrel::Nembra::Utilities {

namespace {

// The order matters: Write adds the value to ANDROID_LOG_DEBUG, whose successors are info, warning
// and error, and uses it as the index into Names.
enum class Level { Debug, Info, Warning, Error };

void Write(Level level, const char* text) {
#ifdef __ANDROID__
  __android_log_write(ANDROID_LOG_DEBUG + static_cast<int>(level), "Vantor", text);
#else
  static constexpr const char* Names[] = {"debug", "info", "warning", "error"};
  std::fprintf(stderr, "[%s] %s\n", Names[static_cast<int>(level)], text);
#endif
}

}  // namespace

void LogInfo(const char* text) { Write(Level::Info, text); }
void LogWarn(const char* text) { Write(Level::Warning, text); }
void LogErr(const char* text) { Write(Level::Error, text); }
void LogDebug(const char* text) { Write(Level::Debug, text); }

void NativeDebugLogHandler::AssignLogHandler() {
  Log("All that is logged from here on goes to the device's own log");
  // Taking the handler out first yields the usual one, which the new handler's constructor needs.
  const auto usual = SetLogHandler(nullptr);
  SetLogHandler(std::make_shared<NativeDebugLogHandler>(usual));
  Log("Should be handling logs with native log handler now");
}

void NativeDebugLogHandler::OnLog(LogType type, const Object*, std::string_view text) {
  // A string_view need not end in a null character, which the C functions require.
  const std::string line(text);
  switch (type) {
    case LogType::Error:
    case LogType::Exception: return LogErr(line.c_str());
    case LogType::Warning: return LogWarn(line.c_str());
    case LogType::Log: return LogInfo(line.c_str());
    case LogType::Assert: return;
  }
}

void NativeDebugLogHandler::OnException(std::exception_ptr error, const Object*, std::string_view where) {
  // Rethrowing a null exception_ptr is undefined behaviour.
  if (!error) return;
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    LogErr((std::string(e.what()) + "\n" + std::string(where)).c_str());
  } catch (...) {
    LogErr(("unknown error\n" + std::string(where)).c_str());
  }
}

}  // namespace Ostrel::Nembra::Utilities
