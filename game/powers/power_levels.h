#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "framework/effects/fx.h"

namespace Ostrel::Nembra::RunnerMode {

// The levels of a power, counted from 1, and the current one.
class PowerLevels {
 public:
  struct PowerLevelConfiguration {
    Ref<FX> FXAsset;  // template of the visual effect; null: that of the level before

    static void Describe(TypeBuilder<PowerLevelConfiguration>& type) {
      type.Field("FXAsset", &PowerLevelConfiguration::FXAsset);
    }
  };

  explicit PowerLevels(std::vector<PowerLevelConfiguration> levels) : levels_(std::move(levels)) {
    if (levels_.empty()) levels_.emplace_back();
  }
  int CurrentLevel() const { return currentLevel_; }
  int MaxLevel() const { return static_cast<int>(levels_.size()); }
  const PowerLevelConfiguration& CurrentLevelConfiguration() const { return levels_[currentLevel_ - 1]; }
  Ref<FX> CurrentFX() const {  // null if neither this level nor one before has an effect
    for (int level = currentLevel_; level > 0; --level) {
      if (levels_[level - 1].FXAsset) return levels_[level - 1].FXAsset;
    }
    return nullptr;
  }
  // Stays between 1 and MaxLevel. Returns whether the level has changed.
  bool IncreaseLevel(int levels) {
    const int before = std::exchange(currentLevel_, std::clamp(currentLevel_ + levels, 1, MaxLevel()));
    return currentLevel_ != before;
  }
  void Reset() { currentLevel_ = 1; }

 private:
  std::vector<PowerLevelConfiguration> levels_;
  int currentLevel_ = 1;
};

}  // namespace Ostrel::Nembra::RunnerMode
