#pragma once
#include <functional>

#include "game/criteria/criteria_client.h"
#include "game/quests/quest_properties.h"

namespace Vantor::Quests {

// Counts a quest during one run. The copy of the quest stays as it was at the start of the run, even if the backend
// sends updates.
struct QuestCriteriaRunValueTracker final : Criteria::CriteriaRunValueTracker {
  explicit QuestCriteriaRunValueTracker(const Achievement& quest) : Quest(quest) {
    static_cast<Criteria::Criterion&>(*this) = CriterionOf(quest);
    InitialValue = static_cast<double>(quest.Count);
  }

  Achievement Quest;
  bool IsCompleted = false;
  std::function<void(const QuestCriteriaRunValueTracker&)> OnCompleted;  // called once

  bool HasUpdates() const override { return RunValue > 0 && (IsCompleted || !SingleRun); }
  void UpdateRunValue(double change) override { SetRunValue(RunValue + change); }
  std::shared_ptr<CriteriaRunValueTracker> Copy() const override {
    const auto copy = std::make_shared<QuestCriteriaRunValueTracker>(*this);
    copy->OnCompleted = nullptr;
    return copy;
  }
  void SetRunValue(double value) override {
    if (IsCompleted) return;
    RunValue = value;
    IsCompleted = WholeRunValue() + (SingleRun ? 0 : Quest.Count) >= Quest.MaxCount;
    if (IsCompleted && OnCompleted) OnCompleted(*this);
  }
};

// Counts events of the account for a quest.
struct QuestCriteriaStaticValueTracker final : Criteria::CriteriaStaticValueTracker {
  explicit QuestCriteriaStaticValueTracker(const Achievement& quest) : Quest(quest) {
    static_cast<Criteria::Criterion&>(*this) = CriterionOf(quest);
  }
  Achievement Quest;
  std::int64_t CurrentValue() const override { return Quest.Count; }
};

}  // namespace Vantor::Quests
