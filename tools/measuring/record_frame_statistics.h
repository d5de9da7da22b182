#pragma once
#include <optional>
#include <vector>

#include "tools/console/console_command.h"
#include "tools/measuring/frame_statistics_file.h"

namespace Vantor::Tools {

// Measures some seconds of a run, compares them with the demands, and adds a line to FrameStatistics.csv in the data
// folder.
class CommandRecordFrameStatistics final : public ConsoleCommand {
 public:
  CommandRecordFrameStatistics() : ConsoleCommand("RecordFrameStatistics") {}
  std::string GetHelp() const override;
  void Update() override;

  bool ShouldRecord() const { return secondsToRun_ > 0; }  // true also while waiting for a run

  struct Demands {
    float Seconds = 20, MinMedianFPS = 55, MinAverageFPS = 50;
  };
  const FrameStatisticsDefinition& LastMeasurement() const { return lastMeasurement_; }  // empty before the first
  // Statistics and the verdict for frames of these lengths in seconds.
  static FrameStatisticsDefinition Judge(std::vector<float> frames, const Demands& demands);

 private:
  std::vector<std::string> Arguments() const override;
  void Run(std::string_view arguments) override;
  void Finish();
  void LeavePerksToPlayer();

  Demands demands_;
  float secondsToRun_ = 0;
  std::vector<float> frames_;
  FrameStatisticsDefinition lastMeasurement_;
  // NoPerkChoicesMode before the recording, which draws perks at random: a choice would stop the run.
  std::optional<bool> perksWereDrawn_;
};

}  // namespace Vantor::Tools
