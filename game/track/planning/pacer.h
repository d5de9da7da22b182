#pragma once
#include <memory>
#include <vector>

#include "game/track/planning/track_system_game_state_provider.h"

namespace Ostrel::Nembra::RunnerMode {

struct PacerConfig {
  float SecondsPerCycle = 5;
};

// The stress that the runner should feel now, from 0 to 1, as a wave over the time of the run.
class Pacer {
 public:
  Pacer(PacerConfig config, const IRunStatsProvider& runStatsProvider)
      : config_(config), runStatsProvider_(runStatsProvider) {}

  float GetTargetStressLevel() const;
  // Lets developers set a fixed level.
  void SetOverrideStressLevel(float stressLevel) { overrideStressLevel_ = stressLevel; }
  void SetUseOverrideStressLevel(bool useStressLevel) { useOverrideStressLevel_ = useStressLevel; }

 private:
  PacerConfig config_;
  const IRunStatsProvider& runStatsProvider_;
  bool useOverrideStressLevel_ = false;
  float overrideStressLevel_ = 0;
};

class IStressSource {
 public:
  virtual ~IStressSource() = default;
  virtual float EstimateCurrentStress() const = 0;
};

class PacerStressSource final : public IStressSource {
 public:
  explicit PacerStressSource(const Pacer& pacer) : pacer_(pacer) {}
  float EstimateCurrentStress() const override { return pacer_.GetTargetStressLevel(); }

 private:
  const Pacer& pacer_;
};

// Adds up the estimates of its sources.
class StressEvaluator {
 public:
  void AddStressSource(std::unique_ptr<IStressSource> source) { sources_.push_back(std::move(source)); }
  float EstimateCurrentStress() const;
  void Reset() { sources_.clear(); }

 private:
  std::vector<std::unique_ptr<IStressSource>> sources_;
};

}  // namespace Ostrel::Nembra::RunnerMode
