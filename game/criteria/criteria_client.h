#pragma once
#include <memory>
#include <vector>

#include "engine/routines/task.h"
#include "game/criteria/criteria.h"

namespace Vantor::Criteria {

// One thing that a client wants counted in one run.
struct CriteriaRunValueTracker : Criterion {
  double InitialValue = 0;  // before the run
  double RunValue = 0;  // what the run has added
  double CurrentValue() const { return InitialValue + RunValue; }

  virtual ~CriteriaRunValueTracker() = default;
  virtual bool HasUpdates() const { return RunValue > 0; }
  virtual void UpdateRunValue(double change) { RunValue += change; }
  virtual void SetRunValue(double value) { RunValue = value; }
};

// One thing that a client wants to know of the account.
struct CriteriaStaticValueTracker : Criterion {
  std::int64_t TotalValue = 0, ValueChange = 0;  // of the latest event

  virtual ~CriteriaStaticValueTracker() = default;
  virtual std::int64_t CurrentValue() const = 0;
};

// Whoever has things counted: quests, statistics. An engine object; it is asked no more once it is gone.
class ICriteriaClient {
 public:
  using RunTrackers = std::vector<std::shared_ptr<CriteriaRunValueTracker>>;
  using StaticTrackers = std::vector<std::shared_ptr<CriteriaStaticValueTracker>>;

  virtual ~ICriteriaClient() = default;
  virtual RunTrackers GetRunValueTrackers() = 0;  // for the run that begins
  virtual Task<> OnRunTrackersUpdated(RunTrackers trackers) = 0;  // the same ones, once, when it has ended
  virtual StaticTrackers GetStaticTrackersForCriteria(CriteriaTrigger trigger) = 0;
  virtual Task<> OnStaticTrackersUpdate(StaticTrackers trackers) = 0;  // those of one event
};

}  // namespace Vantor::Criteria
