#pragma once
#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {

// The same difficulty along the whole road.
class DefaultDifficultySequence final : public IDifficultySequence {
 public:
  explicit DefaultDifficultySequence(Ref<Tag> defaultDifficultyTag) : DefaultDifficultyTag_(defaultDifficultyTag) {}
  const std::string& Name() const override { return name_; }
  Ref<Tag> SelectDifficulty(float) const override { return DefaultDifficultyTag_; }
  float GetRelativeDifficulty(float) const override { return 0; }
  std::vector<Ref<Tag>> AllDifficulties() const override { return {DefaultDifficultyTag_}; }

 private:
  std::string name_ = "Default Difficulty Sequence";
  Ref<Tag> DefaultDifficultyTag_;
};

// The difficulty rises by steps.
class LinearDifficultySequence final : public DataAsset, public IDifficultySequence {
 public:
  struct Entry {
    float StartingDistance = 0;  // metres from the start of the road
    Ref<Tag> DifficultyTag;  // counts from StartingDistance on

    static void Describe(TypeBuilder<Entry>& type);
  };

  static void Describe(TypeBuilder<LinearDifficultySequence>& type);
  void CheckContent(const Reader& reader) const;

  const std::string& Name() const override { return DataAsset::Name(); }
  Ref<Tag> SelectDifficulty(float distanceFromStart) const override;
  float GetRelativeDifficulty(float distanceFromStart) const override;
  std::vector<Ref<Tag>> AllDifficulties() const override;
  const std::vector<Entry>& Entries() const { return Entries_; }
  int GetDifficultyIndex(float distanceFromStart) const;  // 0 before the first entry
  void Add(float distanceFromStart, Ref<Tag> difficultyTag);  // keeps the entries sorted
  void Clear() { Entries_.clear(); }

 private:
  std::vector<Entry> Entries_;  // sorted by StartingDistance
};

}  // namespace Ostrel::Nembra::RunnerMode
