#pragma once
#include <memory>
#include <string>

#include "game/names.h"
#include "game/runner/run/game_lifetime_analytics.h"

namespace Vantor {

namespace PerkChoice {
struct PerkSelection;
}
class RunSummaryData;
class RunnerGameLifetime;
struct PowerCollectedEventData;

// Tells analytics about one run: how it began, what the runner took and chose, how it ended.
class ReportsOfRun {
 public:
  explicit ReportsOfRun(const RunnerGameLifetime& run) : run_(run) {}

  GameLifetimeAnalytics& Counts() const { return *counts_; }  // guards tell it what happens to them

  void LogStart();  // once the runner has its powers
  void LogPickUp(const std::string& what, const std::string& value) const;
  void LogGift(const PowerCollectedEventData& gift) const;
  void LogPerkSelection(const PerkChoice::PerkSelection& selection) const;
  void OnLessonStepComplete(const std::string& lesson, int step);
  void LogFocus(bool focused) const;  // the window has got it, or lost it
  void LogEnd(const std::string& reason) const;  // an empty reason stands for the cause of death

 private:
  void LogDeathSummary(const std::string& cause, const RunSummaryData& summary) const;
  void ReportFirstEnds() const;

  const RunnerGameLifetime& run_;
  std::unique_ptr<GameLifetimeAnalytics> counts_ = std::make_unique<GameLifetimeAnalytics>();
  float distanceRunDuringTutorial_ = 0;  // metres
};

}  // namespace Vantor
