#pragma once
#include <memory>
#include <string>

#include "game/names.h"
#include "game/runner/run/game_lifetime_analytics.h"

namespace Vantor {

namespace PerkChoice {
struct PerkSelection;
}
class PreparedRun;
class RunSummaryData;
struct PowerCollectedEventData;

// Reports of one run to analytics: its start, collected gifts, chosen perks and its end.
class ReportsOfRun {
 public:
  explicit ReportsOfRun(const PreparedRun& run) : run_(run) {}

  GameLifetimeAnalytics& Counts() const { return *counts_; }  // counters that guards update

  void RunsStartAnalyticsEvents();  // called once the runner has his powers
  void LogPickUp(const std::string& what, const std::string& value) const;
  void LogGift(const PowerCollectedEventData& gift) const;
  void LogPerkSelection(const PerkChoice::PerkSelection& selection) const;
  void OnLessonStepComplete(const std::string& lesson, int step);
  void SendAppFocusEvent(bool focused) const;  // called when the window gets or loses the focus
  void LogEndRunAnalytics(const std::string& reason) const;  // an empty reason stands for the cause of death

  // More reports of the end. The game does not send them yet.
  void HandleCombatRunEndEvent() const;
  void HandleHazardRundEndEvent() const;

 private:
  void LogDeathSummary(const std::string& cause, const RunSummaryData& summary) const;
  void ReportFirstEnds() const;

  const PreparedRun& run_;
  std::unique_ptr<GameLifetimeAnalytics> counts_ = std::make_unique<GameLifetimeAnalytics>();
  float distanceRunDuringTutorial_ = 0;  // metres
};

}  // namespace Vantor
