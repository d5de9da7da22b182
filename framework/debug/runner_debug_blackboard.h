#pragma once
#include <string>
#include <string_view>

#include "engine/math/vector.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Tells developers what moved the runner in a frame, and why. While there is no board, the functions by which the
// runner's code writes on it do nothing.
class RunnerDebugBlackboard {
 public:
  RunnerDebugBlackboard() { current_ = this; }
  ~RunnerDebugBlackboard() { current_ = nullptr; }
  RunnerDebugBlackboard(const RunnerDebugBlackboard&) = delete;

  static void AddToTickLog(std::string_view logText) {
    if (current_) current_->misc_.append(logText) += '\n';
  }
  static void LogLogicResult(std::string_view resultText) {
    if (current_) current_->results_.append(current_->results_.empty() ? "" : " | ").append(resultText);
  }
  // newValue: the frame's way as it is after this step. Written down is how the step changed it.
  static void LogPositionDeltaChange(Vec3 newValue, std::string_view stepText) {
    if (current_) current_->AddPositionDelta(newValue, stepText);
  }

  std::string FlushLogs();  // the report of the frame, which ends with this call

 private:
  void AddPositionDelta(Vec3 newValue, std::string_view stepText);

  inline static constinit RunnerDebugBlackboard* current_ = nullptr;
  std::string misc_, results_, positions_;
  Vec3 previousDelta_{0};
};

}  // namespace Ostrel::Nembra::RunnerMode
