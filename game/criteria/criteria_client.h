#pragma once
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

#include "engine/routines/task.h"
#include "engine/text/numbers.h"
#include "game/criteria/criteria.h"

namespace Vantor::Criteria {

// A criterion that a client wants counted during one run.
struct CriteriaRunValueTracker : Criterion {
  double InitialValue = 0;  // value before the run
  double RunValue = 0;  // counted in this run
  double CurrentValue() const { return InitialValue + RunValue; }
  // What is sent after the run. Fractions may add up to a little too little: ten steps of 0.2 m to 1.9999999 m.
  std::int64_t WholeRunValue() const { return ToInt64(RunValue + 0.001); }

  virtual ~CriteriaRunValueTracker() = default;
  virtual bool HasUpdates() const { return RunValue > 0; }
  virtual void UpdateRunValue(double change) { RunValue += change; }
  virtual void SetRunValue(double value) { RunValue = value; }
  // For a forecast: changes of the copy raise no events.
  virtual std::shared_ptr<CriteriaRunValueTracker> Copy() const {
    return std::make_shared<CriteriaRunValueTracker>(*this);
  }
};

// A criterion that a client wants counted for the account.
struct CriteriaStaticValueTracker : Criterion {
  std::int64_t TotalValue = 0, ValueChange = 0;  // total, and change by the latest event
  std::string Request;  // id of the request that caused the event; empty if unknown

  virtual ~CriteriaStaticValueTracker() = default;
  virtual std::int64_t CurrentValue() const = 0;
};

// A feature that has criteria counted, such as quests and statistics. Must be an engine object: destroyed clients are
// skipped.
class ICriteriaClient {
 public:
  using RunTrackers = std::vector<std::shared_ptr<CriteriaRunValueTracker>>;
  using StaticTrackers = std::vector<std::shared_ptr<CriteriaStaticValueTracker>>;

  virtual ~ICriteriaClient() = default;
  virtual RunTrackers GetRunValueTrackers() = 0;  // called when a run starts
  // Called once after the run, with the trackers from GetRunValueTrackers.
  virtual Task<> OnRunTrackersUpdated(RunTrackers trackers) = 0;
  // Adds the requests that OnRunTrackersUpdated would send, under the same ids: see UnfinishedRun.
  virtual void PrepareRequests(const RunTrackers& /*trackers*/, nlohmann::ordered_json& /*requests*/) {}
  virtual StaticTrackers GetStaticTrackersForCriteria(CriteriaTrigger trigger) = 0;
  virtual Task<> OnStaticTrackersUpdate(StaticTrackers trackers) = 0;  // the trackers affected by one event
  // Adds the requests that OnStaticTrackersUpdate would send, under the same ids.
  virtual void PrepareStaticRequests(const StaticTrackers& /*trackers*/, nlohmann::ordered_json& /*requests*/) {}
};

}  // namespace Vantor::Criteria
