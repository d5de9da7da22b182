#pragma once
#include <functional>

#include "game/criteria/criteria_client.h"
#include "game/quests/quest_properties.h"

namespace Vantor::Quests {

// A quest during one run. It stands there as it was when the run began, whatever comes from the backend meanwhile.
struct QuestCriteriaRunValueTracker final : Criteria::CriteriaRunValueTracker {
  explicit QuestCriteriaRunValueTracker(const Achievement& quest) : Quest(quest) {
    static_cast<Criteria::Criterion&>(*this) = CriterionOf(quest);
    InitialValue = static_cast<double>(quest.Count);
  }

  Achievement Quest;
  bool IsCompleted = false;
  std::function<void(const QuestCriteriaRunValueTracker&)> OnCompleted;  // once

  bool HasUpdates() const override { return RunValue > 0 && (IsCompleted || !SingleRun); }
  void UpdateRunValue(double change) override { SetRunValue(RunValue + change); }
  void SetRunValue(double value) override {
    if (IsCompleted) return;
    RunValue = value;
    const double reached = SingleRun ? RunValue : CurrentValue();
    IsCompleted = reached >= static_cast<double>(Quest.MaxCount);
    if (IsCompleted && OnCompleted) OnCompleted(*this);
  }
};

// One that counts what happens to the account.
struct QuestCriteriaStaticValueTracker final : Criteria::CriteriaStaticValueTracker {
  explicit QuestCriteriaStaticValueTracker(const Achievement& quest) : Quest(quest) {
    static_cast<Criteria::Criterion&>(*this) = CriterionOf(quest);
  }
  Achievement Quest;
  std::int64_t CurrentValue() const override { return Quest.Count; }
};

}  // namespace Vantor::Quests
