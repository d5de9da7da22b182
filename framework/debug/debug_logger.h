#pragma once
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>

#include "engine/data/describe.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

enum class LogCategory {
  Default,
  Track,
  Runner,
  Rendering,
  Build,
  Input,
  Performance,
  Platform,
  BootSteps,
  CommandLine,
  Serialization
};
inline constexpr std::pair<std::string_view, LogCategory> LogCategoryNames[] = {
    {"Default", LogCategory::Default},
    {"Track", LogCategory::Track},
    {"Runner", LogCategory::Runner},
    {"Rendering", LogCategory::Rendering},
    {"Build", LogCategory::Build},
    {"Input", LogCategory::Input},
    {"Performance", LogCategory::Performance},
    {"Platform", LogCategory::Platform},
    {"BootSteps", LogCategory::BootSteps},
    {"CommandLine", LogCategory::CommandLine},
    {"Serialization", LogCategory::Serialization}};
constexpr std::span<const std::pair<std::string_view, LogCategory>> NamesOf(LogCategory) { return LogCategoryNames; }

// Logs what a system is doing, for developers, with its channel's name in front. Does nothing unless the build defines
// OSTREL_LOGGING; put costly preparations of a message behind `if constexpr (DebugLogger::On)`.
//   constexpr DebugLogger logger("TrackSystem");
//   logger.Log("planned {0} nodes", count);
template <bool on>
class ChannelLogger {
 public:
  static constexpr bool On = on;
  explicit constexpr ChannelLogger(std::string_view channel, LogType logLevel = LogType::Log) : Channel(channel) {
    SetLogLevel(logLevel);
  }
  const std::string_view Channel;

  // Hands out one logger for each channel, the same to all who ask; null where logging is off.
  struct LoggerContainer {
    static ChannelLogger* GetLoggerCustomChannel(std::string_view channel, LogType logLevel = LogType::Log) {
      if constexpr (!on) return nullptr;
      static auto& all = *new std::map<std::string, std::unique_ptr<ChannelLogger>>;
      const auto [place, isNew] = all.try_emplace(std::string(channel));
      if (isNew) place->second = std::make_unique<ChannelLogger>(place->first, logLevel);
      return place->second.get();
    }
    static ChannelLogger* GetLoggerForType(const TypeInfo& type, LogType logLevel = LogType::Log) {
      return GetLoggerCustomChannel(type.Name, logLevel);
    }
  };

  // For callers that prepare a message. The logger itself ignores it and writes everything.
  constexpr bool IsEnabled() const { return isEnabled_; }
  constexpr void SetIsEnabled(bool isEnabled) { isEnabled_ = isEnabled; }
  constexpr LogType LogLevel() const { return logLevel_; }
  constexpr void SetLogLevel(LogType logLevel) {  // Assert and Exception are no levels, and are ignored
    if (logLevel != LogType::Assert && logLevel != LogType::Exception) logLevel_ = logLevel;
  }

  template <class... A>
  void Log(std::string_view message, const A&... values) const {
    if constexpr (on) engine::Log(InChannel(message, values...));
  }
  template <class... A>
  void Log(LogCategory category, std::string_view message, const A&... values) const {
    if constexpr (on) engine::Log(Format("[{0}][{1}] {2}", Channel, category, Format(message, values...)));
  }
  template <class... A>
  void Warn(std::string_view message, const A&... values) const {
    if constexpr (on) LogWarning(InChannel(message, values...));
  }
  template <class... A>
  void Error(std::string_view message, const A&... values) const {
    if constexpr (on) LogError(InChannel(message, values...));
  }
  template <class... A>
  void LogIf(bool condition, std::string_view message, const A&... values) const {
    if (on && condition) Log(message, values...);
  }
  template <class... A>
  void WarnIf(bool condition, std::string_view message, const A&... values) const {
    if (on && condition) Warn(message, values...);
  }
  template <class... A>
  void ErrorIf(bool condition, std::string_view message, const A&... values) const {
    if (on && condition) Error(message, values...);
  }

 private:
  template <class... A>
  std::string InChannel(std::string_view message, const A&... values) const {
    return Format("[{0}] {1}", Channel, Format(message, values...));
  }

  bool isEnabled_ = true;
  LogType logLevel_ = LogType::Log;
};

#ifdef OSTREL_LOGGING
using DebugLogger = ChannelLogger<true>;
#else
using DebugLogger = ChannelLogger<false>;
#endif

}  // namespace Ostrel::Nembra::Utilities
