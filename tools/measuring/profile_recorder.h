#pragma once
#include <fstream>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Tools {

// Writes what slow frames spent their time on, while it is enabled: a line a frame, the dearest parts first, and at the
// end the slowest again and what each part takes on average. A component counts by its class. Four fingers on the
// screen switch it off.
class RecordProfileToFileBehaviour final : public Component {
 public:
  static constexpr double SlowFrame = 1 / 50.0;  // seconds

  const std::string& GetCurrentSavePath() const { return fullPath_; }  // of the latest file; empty before there is one

  const std::string& Slowest() const { return slowest_.second; }  // the line of that frame; empty when none was slow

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
  std::pair<double, std::string> slowest_;  // seconds, and its line
};

// Over the whole screen, for so many real seconds.
void ShowNotice(std::string_view message, float seconds);

}  // namespace Vantor::Tools
