#pragma once
#include <vector>

#include "tools/console/console_command.h"
#include "tools/measuring/frame_statistics_file.h"

namespace Vantor::Tools {

// Measures some seconds of a run, compares them with the demands, and adds a line to FrameStatistics.csv in the data
// folder.
class CommandRecordFrameStatistics final : public ConsoleCommand {
 public:
  CommandRecordFrameStatistics() : ConsoleCommand("RecordFrameStatistics") {}
  ~CommandRecordFrameStatistics() override;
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

  Demands demands_;
  float secondsToRun_ = 0;
  std::vector<float> frames_;
  FrameStatisticsDefinition lastMeasurement_;
};

}  // namespace Vantor::Tools
