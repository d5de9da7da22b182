#pragma once
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "framework/objects/try_find.h"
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

// Data of other features in an experience, such as its own guards or the density of its coins.
class IExperienceExtension : public engine::Part {};

// Replaces the curvature of the theme's world during the experience.
struct ExperienceCurveExtension final : IExperienceExtension, TrackCurve {
  static void Describe(TypeBuilder<ExperienceCurveExtension>& type) { type.Base<TrackCurve>(); }
};

struct ExperienceSettings {
  Ref<SegmentTheme> Theme;  // a loaded theme; null: SegmentThemeAddressable names one
  std::string SegmentThemeAddressable;  // address of the theme
  bool IsThemeGeneric = false;  // keeps the theme of the experience before
  bool AllowPowers = false;  // powers may lie on its stretches
  float MinimumLength = 32;  // metres
  bool SpecifyMaximumLength = false;  // false: there is no longest length, whatever MaximumLength says
  float MaximumLength = std::numeric_limits<float>::max();  // metres
  WeightedList<PowersTableEntryHandleWeightedListElement> Powers;  // empty: the powers of the track configuration
  JunctionSettings Junctions;

  static void Describe(TypeBuilder<ExperienceSettings>& type);
};

// Some hundred metres of road with a common theme, their stretches and their powers. Experiences from data files are
// assets, held by ShareAsset; a run makes copies with other themes.
class IExperience {
 public:
  virtual ~IExperience() = default;
  virtual const std::string& Name() const = 0;
  virtual void SetName(std::string name) = 0;
  virtual const ExperienceSettings& Settings() const = 0;
  virtual ExperienceSettings& Settings() = 0;  // all roads share an asset, so a run changes only copies
  // The asset that this experience is or was copied from; TrackContext counts copies as that asset. Null for
  // experiences that the road adds by itself, such as junctions.
  virtual Ref<const BaseExperience> Source() const = 0;
  bool GeneratedAtRuntime() const { return generatedAtRuntime_; }  // added by the road itself, as for junctions
  void SetGeneratedAtRuntime(bool is) { generatedAtRuntime_ = is; }

  // Appends the contracts for the next stretches, at least one, in building order.
  virtual void SelectBlueprintContractByDifficulty(
      const Ref<Tag>& difficulty, IRandomNumberGenerator& random,
      std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>>& selected) const = 0;
  virtual std::shared_ptr<IExperience> CreateCopyWithTheme(std::string themeAddressable,
                                                           Ref<SegmentTheme> theme) const = 0;

  Ref<RunnerMode::SegmentTheme> SegmentTheme() const { return Settings().Theme; }
  Ref<RunnerMode::SegmentTheme> SelectSegmentTheme() const;  // throws InvalidOperation if it has none
  const std::string& SegmentThemeAddressable() const { return Settings().SegmentThemeAddressable; }
  bool IsThemeGeneric() const { return Settings().IsThemeGeneric; }
  bool AllowPowers() const { return Settings().AllowPowers; }
  // Sensible lengths in metres; the largest number stands for any length.
  virtual float MinimumLength() const { return Settings().MinimumLength; }
  virtual float MaximumLength() const {
    return Settings().SpecifyMaximumLength ? Settings().MaximumLength : std::numeric_limits<float>::max();
  }
  virtual bool HasFixedLength() const { return false; }  // whether its content alone says how long it is
  virtual bool CanBeInterrupted() const { return false; }  // not used: the nodes of a sequence say it
  const WeightedList<PowersTableEntryHandleWeightedListElement>& Powers() const { return Settings().Powers; }

  template <class T>
  const T* TryGetExtension() const {  // null if the experience has none
    return TryFind<const T>(AllExtensions());
  }

 protected:
  virtual const std::vector<std::unique_ptr<IExperienceExtension>>& AllExtensions() const = 0;

 private:
  bool generatedAtRuntime_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
