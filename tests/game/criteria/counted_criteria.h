/*
 * A criteria client for tests that asks for one run tracker per known trigger and adds up what the
 * trackers bring back. It registers itself on construction, so it has to exist before the run it
 * is to observe.
 */
#pragma once
#include <map>

#include "game/criteria/criteria_system.h"

namespace Vantor::Criteria {

// Remembers which criteria have been counted, and how much runs have brought of each.
struct CountedCriteria final : engine::Object, ICriteriaClient {
  CountedCriteria() { CriteriaSystem::RegisterClient(*this); }
  const std::string& Name() const override { return name; }

  RunTrackers GetRunValueTrackers() override {
    RunTrackers trackers;
    for (const auto& [word, criteria] : NamesOf(CriteriaTrigger())) {
      trackers.push_back(std::make_shared<CriteriaRunValueTracker>());
      trackers.back()->Criteria = criteria;
    }
    return trackers;
  }
  Task<> OnRunTrackersUpdated(RunTrackers trackers) override {
    // Triggers without updates get no entry, so the map's keys show what has really been counted.
    for (const auto& tracker : trackers)
      if (tracker->HasUpdates()) All[tracker->Criteria] += tracker->RunValue;
    co_return;
  }
  StaticTrackers GetStaticTrackersForCriteria(CriteriaTrigger criteria) override {
    // Notes that the trigger was asked for without touching a sum that is already there. An entry
    // of 0 can therefore mean asked for but not counted.
    All.try_emplace(criteria);
    return {};
  }
  Task<> OnStaticTrackersUpdate(StaticTrackers) override { co_return; }

  std::map<CriteriaTrigger, double> All;
  std::string name = "CountedCriteria";
};

}  // namespace Vantor::Criteria
