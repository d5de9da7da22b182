#pragma once
#include <optional>
#include <vector>

#include "tools/console/console_command.h"
#include "tools/measuring/frame_statistics_file.h"

namespace Vantor::Tools {

// Measures some seconds of a run, judges them, and adds a line to FrameStatistics.csv in the data folder.
class CommandRecordFrameStatistics final : public ConsoleCommand {
 public:
  CommandRecordFrameStatistics() : ConsoleCommand("RecordFrameStatistics") {}
  std::string GetHelp() const override;
  void Update() override;

  bool ShouldRecord() const { return secondsToRun_ > 0; }  // also while it waits for a run

  struct Demands {
    float Seconds = 20, MinMedianFPS = 55, MinAverageFPS = 50;
  };
  // The figures of these frames, each in seconds.
  static FrameStatisticsDefinition Judge(std::vector<float> frames, const Demands& demands);

 private:
  std::vector<std::string> Arguments() const override;
  void Run(std::string_view arguments) override;
  void Finish();
  void LeavePerksToPlayer();

  Demands demands_;
  float secondsToRun_ = 0;
  std::vector<float> frames_;
  std::optional<bool> perksWereDrawn_;  // before it began: nobody may be there to choose
};

}  // namespace Vantor::Tools
