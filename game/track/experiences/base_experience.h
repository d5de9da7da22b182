#pragma once
#include "engine/data/data_asset.h"
#include "engine/errors/errors.h"
#include "game/track/experiences/experience.h"

namespace Ostrel::Nembra::RunnerMode {

// An experience from a data file.
class BaseExperience : public DataAsset, public IExperience {
 public:
  static void Describe(TypeBuilder<BaseExperience>& type);
  void CheckContent(const Reader& reader) const;

  // All contracts that can be selected at a difficulty; the content check looks for a stretch for each.
  virtual std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> PossibleContracts(
      const Ref<Tag>& difficulty) const = 0;

  const std::string& Name() const override { return DataAsset::Name(); }
  void SetName(std::string name) override { DataAsset::SetName(std::move(name)); }
  const ExperienceSettings& Settings() const override { return Settings_; }
  ExperienceSettings& Settings() override { return Settings_; }
  Ref<const BaseExperience> Source() const override { return this; }
  const std::vector<std::unique_ptr<IExperienceExtension>>& AllExtensions() const override { return Extensions_; }

 protected:
  ExperienceSettings Settings_;
  std::vector<std::unique_ptr<IExperienceExtension>> Extensions_;
};

// Those of the collections that serve the difficulty, or the first one if none does. Throws InvalidOperation if the
// list is empty.
template <class Collection>
std::vector<const Collection*> CollectionsFor(const std::vector<Collection>& all, const Ref<Tag>& difficulty) {
  if (all.empty()) {
    throw InvalidOperation("Experience has no contracts to select from. Please add contracts to the experience!");
  }
  std::vector<const Collection*> serving;
  for (const Collection& collection : all) {
    if (collection.Difficulty == difficulty || Tag::TagEquals(collection.Difficulty, difficulty)) {
      serving.push_back(&collection);
    }
  }
  if (serving.empty()) serving.push_back(&all.front());
  return serving;
}

// Experiences with their lengths in metres. Nothing in a run reads it.
struct ExperienceByDistanceCollection {
  struct Entry {
    Ref<BaseExperience> Experience;
    float Length = 0;

    static void Describe(TypeBuilder<Entry>& type) {
      type.Field("Experience", &Entry::Experience).Field("Length", &Entry::Length);
    }
  };
  static void Describe(TypeBuilder<ExperienceByDistanceCollection>& type) {
    type.Field("Experiences", &ExperienceByDistanceCollection::Experiences);
  }
  int Count() const { return static_cast<int>(Experiences.size()); }
  const Entry& LastEntry() const { return Experiences.back(); }
  void AddExperience(Ref<BaseExperience> experience, float length) { Experiences.push_back({experience, length}); }

  std::vector<Entry> Experiences;
};

}  // namespace Ostrel::Nembra::RunnerMode
