#pragma once
#include <string>

#include "engine/log/log.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Placeholder for a list of the files that are read. No build collects these: the calls only log a warning.
struct FileReadMetricsTool {
  static bool IsEnabled() { return false; }
  static void StartCollectingMetrics() { Refuse("StartCollectingMetrics"); }
  static void StopCollectingMetrics() { Refuse("StopCollectingMetrics"); }
  static void ClearCompletedMetrics() { Refuse("ClearCompletedMetrics"); }
  static void LogMetrics(bool /*clear*/, bool /*asTable*/) { Refuse("LogMetrics"); }

 private:
  static void Refuse(const char* operation) {
    LogWarning(std::string(operation) + " needs a development build with the engine's profiler");
  }
};

}  // namespace Ostrel::Nembra::GameCore
