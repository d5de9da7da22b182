#pragma once
#include <memory>
#include <string>
#include <vector>

#include "framework/random/random_number_generator.h"
#include "framework/tags/tag.h"
#include "game/powers/powers_table_entry_handle.h"
#include "game/track/lanes/track_curve.h"
#include "game/track/planning/junction_settings.h"

namespace Ostrel::Nembra::RunnerMode {

class BaseExperience;
class ITrackSegmentBlueprintContract;
class SegmentTheme;

// Assets last as long as the game runs, so a shared pointer to one owns nothing.
template <class T>
std::shared_ptr<T> ShareAsset(T* asset) {
  return {std::shared_ptr<void>(), asset};
}

// What other features write into an experience: its own guards, how dense its coins are.
class IExperienceExtension : public engine::Part {};

// The world bends otherwise while one runs through the experience than its theme says.
struct ExperienceCurveExtension final : IExperienceExtension, TrackCurve {
  static void Describe(TypeBuilder<ExperienceCurveExtension>& type) { type.Base<TrackCurve>(); }
};

struct ExperienceSettings {
  Ref<SegmentTheme> Theme;  // one that is loaded; null where the next line names it
  std::string SegmentThemeAddressable;  // the land, as the address of its theme
  bool IsThemeGeneric = false;  // takes the land of what came before
  bool AllowPowers = false;  // gifts may lie on its stretches
  WeightedList<PowersTableEntryHandleWeightedListElement> Powers;  // empty: those of the configuration
  JunctionSettings Junctions;

  static void Describe(TypeBuilder<ExperienceSettings>& type);
};

// Some hundred metres of road that belong together: their land, their stretches, their gifts. Authored ones are assets,
// held by ShareAsset; a run makes copies with other themes.
class IExperience {
 public:
  virtual ~IExperience() = default;
  virtual const std::string& Name() const = 0;
  virtual const ExperienceSettings& Settings() const = 0;
  // The authored one that this is, or was made from: by it, copies count as the same. Null for what the road itself
  // makes, such as junctions.
  virtual Ref<const BaseExperience> Source() const = 0;
  virtual bool GeneratedAtRuntime() const { return false; }  // made by the road itself

  // Appends the contracts to build, in their order: at least one.
  virtual void SelectBlueprintContractByDifficulty(
      const Ref<Tag>& difficulty, IRandomNumberGenerator& random,
      std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>>& selected) const = 0;
  virtual std::shared_ptr<IExperience> CreateCopyWithTheme(std::string themeAddressable,
                                                           Ref<SegmentTheme> theme) const = 0;

  Ref<RunnerMode::SegmentTheme> SegmentTheme() const { return Settings().Theme; }
  const std::string& SegmentThemeAddressable() const { return Settings().SegmentThemeAddressable; }
  bool IsThemeGeneric() const { return Settings().IsThemeGeneric; }
  bool AllowPowers() const { return Settings().AllowPowers; }
  const WeightedList<PowersTableEntryHandleWeightedListElement>& Powers() const { return Settings().Powers; }

  template <class T>
  const T* TryGetExtension() const {  // null when it has none
    for (const auto& extension : AllExtensions()) {
      if (const T* found = dynamic_cast<const T*>(extension.get())) return found;
    }
    return nullptr;
  }

 protected:
  virtual const std::vector<std::unique_ptr<IExperienceExtension>>& AllExtensions() const = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
