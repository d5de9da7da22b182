/*
 * Treats a list of lighting configurations as one. Applying, matching and copying go through the
 * entries in turn, while blending has two ways. If both sources and this group hold the same
 * classes in the same order, FromLerp blends into the existing objects; otherwise Merged builds a
 * new list from clones. LerpTo uses the same path, with this group as the starting point.
 */
#include "game/track/themes/light/theme_lighting_config_group.h"

#include <algorithm>
#include <typeinfo>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using Config = std::unique_ptr<IThemeLightingConfig>;
using ConfigList = std::vector<Config>;

// typeid on the dereferenced pointers compares the actual classes. A null entry matches nothing,
// not even another null, so a group that contains one takes the Merged path.
bool SameKind(const Config& a, const Config& b) {
  const IThemeLightingConfig *const first = a.get(), *const second = b.get();
  return first && second && typeid(*first) == typeid(*second);
}

void Blend(IThemeLightingConfig& to, const IThemeLightingConfig& a, const IThemeLightingConfig& b, float t) {
  // A configuration that cannot interpolate takes on the target's values at once, whatever t is.
  if (auto* const blend = dynamic_cast<IInterpolatableLightingConfig*>(&to)) {
    blend->FromLerp(a, b, t);
  } else {
    to.CopyFrom(b);
  }
}

// One configuration of each class, those of the first group first. Copies them, so that the themes' own stay unchanged.
ConfigList Merged(const ConfigList& a, const ConfigList& b, float t) {
  const auto sameIn = [](const ConfigList& list, const Config& kind) -> const IThemeLightingConfig* {
    const auto found = std::ranges::find_if(list, [&](const Config& config) { return SameKind(config, kind); });
    return found == list.end() ? nullptr : found->get();
  };
  ConfigList merged;
  for (const ConfigList* list : {&a, &b}) {
    for (const Config& config : *list) {
      // Drops null entries and further entries of a class already merged. If a holds fog and b
      // holds fog and a compound, the result is a blended fog followed by an unchanged copy of the
      // compound.
      if (!config || sameIn(merged, config)) continue;
      const auto *const inA = sameIn(a, config), *const inB = sameIn(b, config);
      // The clone comes from b where possible, because a FromLerp may keep some fields of the
      // object it is called on, and those should be the target's.
      merged.push_back((inB ? inB : inA)->Clone());
      if (inA && inB) Blend(*merged.back(), *inA, *inB, t);
    }
  }
  return merged;
}

// Throws for any other class, whereas CopyFrom ignores a source that is not a group.
const ThemeLightingConfigGroup& GroupOf(const IThemeLightingConfig& config) {
  if (const auto* const group = dynamic_cast<const ThemeLightingConfigGroup*>(&config)) return *group;
  throw InvalidArgument("ThemeLightingConfigGroup can only lerp with another ThemeLightingConfigGroup");
}

}  // namespace

void ThemeLightingConfigGroup::Describe(TypeBuilder<ThemeLightingConfigGroup>& type) {
  type.Field("Configs", &ThemeLightingConfigGroup::Configs).Field("GroupName", &ThemeLightingConfigGroup::GroupName_);
}

void ThemeLightingConfigGroup::Apply() const {
  for (std::size_t i = 0; i < Configs.size(); ++i) {
    if (Configs[i]) {
      Configs[i]->Apply();
    } else {
      // A null entry is reported and passed over, so the remaining ones still take effect.
      LogWarning(Format("Inner config of {0} with index '{1}' is null, this is not allowed", GroupName_, i));
    }
  }
}

void ThemeLightingConfigGroup::MatchActiveScene() {
  for (const Config& config : Configs) {
    if (config) config->MatchActiveScene();
  }
}

void ThemeLightingConfigGroup::CopyFrom(const IThemeLightingConfig& other) {
  const auto* const group = dynamic_cast<const ThemeLightingConfigGroup*>(&other);
  // Copying from itself has to stop here, because clearing the list would destroy the entries
  // before they are cloned.
  if (!group || group == this) return;
  Configs.clear();
  // Null entries are kept, so that positions match those of the source.
  for (const Config& config : group->Configs) Configs.push_back(config ? config->Clone() : nullptr);
}

Config ThemeLightingConfigGroup::Clone() const {
  // The list of unique_ptrs rules out a plain copy, so CopyFrom clones entry by entry into an
  // empty group.
  auto clone = std::make_unique<ThemeLightingConfigGroup>();
  clone->CopyFrom(*this);
  return clone;
}

void ThemeLightingConfigGroup::FromLerp(const IThemeLightingConfig& from, const IThemeLightingConfig& to, float t) {
  // Both sources are checked before anything changes, so an exception leaves this group as it was.
  const ConfigList &a = GroupOf(from).Configs, &b = GroupOf(to).Configs;
  const bool alike = std::ranges::equal(a, b, SameKind) && std::ranges::equal(a, Configs, SameKind);
  if (!alike) {
    // Merged completes the new list before the old one is replaced, so a source may be this group
    // itself. Pointers obtained earlier from TryGet become invalid here, but survive the path
    // below.
    Configs = Merged(a, b, t);
    return;
  }
  // The comparison above has ensured equal lengths and no null entries, which these dereferences
  // rely on.
  for (std::size_t i = 0; i < Configs.size(); ++i) Blend(*Configs[i], *a[i], *b[i], t);
}

void ThemeLightingConfigGroup::LerpTo(const IThemeLightingConfig& other, float t, IThemeLightingConfig& output) const {
  // Called only for its exception; the returned group is not needed.
  GroupOf(other);
  auto* const group = dynamic_cast<ThemeLightingConfigGroup*>(&output);
  if (!group) throw InvalidArgument("ThemeLightingConfigGroup can only output to another group");
  group->FromLerp(*this, other, t);
}

}  // namespace Ostrel::Nembra::RunnerMode
