#pragma once
#include <fstream>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Tools {

// While enabled, writes for each slow frame which parts took how long, the most expensive first. The file ends with the
// slowest frame and the average of each part. Components are summed up by class. Four fingers on the screen end it.
class RecordProfileToFileBehaviour final : public Component {
 public:
  static constexpr double SlowFrame = 1 / 50.0;  // seconds

  const std::string& GetCurrentSavePath() const { return fullPath_; }  // latest file; empty before the first

  // The line of the slowest frame; empty while no frame was slow.
  const std::string& Slowest() const { return slowest_.second; }

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  using Costs = std::unordered_map<std::string_view, double>;  // seconds of each part
  static std::string LineOf(std::string_view title, double seconds, const Costs& costs, double share);

  std::string fullPath_;
  std::ofstream file_;
  Costs ofFrame_, ofAll_;
  double frameBegan_ = 0, processorThen_ = 0;
  int frames_ = 0;
  std::pair<double, std::string> slowest_;  // seconds and line of the slowest frame
};

// Shows a text over the whole screen, for so many seconds of real time.
void ShowNotice(std::string_view message, float seconds);

}  // namespace Vantor::Tools
