// Stand-in: copies of stretches are empty roots yet, without pieces, looks, gifts and coins.
#include "game/track/track_blueprint_instance.h"

#include "engine/errors/errors.h"
#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "game/track/track_segment.h"

namespace Ostrel::Nembra::RunnerMode {

// Has to run before SetPositionAndRotation, which uses the root without a check.
void TrackBlueprintInstance::Initialize(Vec3 position) {
  blueprintRoot_ = &world->Create(Template->Name() + " Blueprint Root");
  blueprintRoot_->SetPosition(position);
}

void TrackBlueprintInstance::SetPositionAndRotation(Vec3 position, Quat rotation) {
  blueprintRoot_->SetPosition(position);
  blueprintRoot_->SetRotation(rotation);
}

// Returns null while there is no root, so before Initialize and after DeInitialize. The first call
// adds the segment to the root, and later calls find that same one.
Ref<TrackSegment> TrackBlueprintInstance::GetOrCreateTrackSegment() {
  if (!blueprintRoot_) return nullptr;
  TrackSegment* const segment = blueprintRoot_->Find<TrackSegment>();
  return segment ? segment : &blueprintRoot_->Add<TrackSegment>();
}

void TrackBlueprintInstance::DeInitialize() {
  Orchestrator = nullptr;
  TrackExperience = nullptr;
  styles_.clear();
  dividerStyles_.clear();
  Destroy(blueprintRoot_.Get());
  // Without this reset, GetOrCreateTrackSegment would go on to search a destroyed root.
  blueprintRoot_ = nullptr;
}

void TrackBlueprintInstance::SetStyle(const ICanBeStyled& part, std::shared_ptr<Style::IStyleSpecification> style) {
  // The key is the part's address, so GetStyle needs the very same object and not an equal one. A
  // second call for a part replaces its style.
  styles_[&part] = std::move(style);
}

Style::IStyleSpecification& TrackBlueprintInstance::GetStyle(const ICanBeStyled& part) const {
  // An empty map means that no style was set since the last DeInitialize, which gets a message of
  // its own. A part that is missing from a filled map counts as a wrong argument.
  if (styles_.empty()) {
    throw InvalidOperation(
        Format("No styles set in TrackBlueprintTemplate {0}. Was a theme ever applied from PartTemplate.ApplyTheme()?",
               Template->Name()));
  }
  const auto style = styles_.find(&part);
  if (style == styles_.end()) throw InvalidArgument("Can't find style for part " + part.Name(), "canBeStyled");
  return *style->second;
}

// Divider styles have their own map, so one part can have both kinds.
void TrackBlueprintInstance::StyleDivider(const ICanBeStyled& part, Ref<Style> style) { dividerStyles_[&part] = style; }

Ref<Style> TrackBlueprintInstance::GetDividerStyle(const ICanBeStyled& part) const {
  const auto style = dividerStyles_.find(&part);
  if (style == dividerStyles_.end()) {
    throw InvalidArgument("Provided part is not a member of this group!", "canBeStyled");
  }
  return style->second;
}

void TrackBlueprintInstance::CreatePowers(const ITrackSegmentBlueprintContract&, IRandomNumberGenerator&) {}

void TrackBlueprintInstance::ApplyTheme(const Ref<SegmentTheme>&, IRandomNumberGenerator&) {}

}  // namespace Ostrel::Nembra::RunnerMode
