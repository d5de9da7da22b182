/*
 * Builds one copy of a stretch under a root object, gives its pieces their styles and takes it
 * down again. Initialize comes first, since the pieces are created on the root. ApplyTheme
 * follows, adds the pieces beside the road and lets each visible piece's template choose styles,
 * which come back through SetStyle and StyleDivider. Only then can looks be ordered, because that
 * step needs the theme. Styles are found by the address of a piece, so they are valid only as long
 * as the pieces live.
 */
#include "game/track/blueprints/track_blueprint_instance.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/track/blueprints/track_blueprint_component_root.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/beside_the_road.h"
#include "game/track/gifts/power_pickup.h"
#include "game/track/obstacles/ethereal/ethereal_surface.h"
#include "game/track/parts/ground_part_template.h"
#include "game/track/parts/part_instance.h"
#include "game/track/parts/surface_part_template.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

// ---- its life ----

void TrackBlueprintInstance::Initialize(Vec3 position) {
  blueprintRoot_ = &world->Create(Template->Name() + " Blueprint Root");
  blueprintRoot_->SetPosition(position);
  const auto add = [this](const PartInitializationData& placed) {
    partInstances_.push_back(placed.Part->CreatePartInstance(placed, *blueprintRoot_));
  };
  for (const PartInitializationData& placed : Template->Parts()) {
    const auto* const floor = dynamic_cast<const SurfacePartTemplate*>(placed.Part.Get());
    // With the debug switch on, a floor is replaced by the pieces that LayInCells makes of it; all
    // other parts are added as they are.
    if (floor && SurfacePartTemplate::DebugNoLargeVariants) {
      std::ranges::for_each(floor->LayInCells(placed), add);
    } else {
      add(placed);
    }
  }
  for (const auto& [art, place, turn] : Template->AddedArtPieces()) {
    Instantiate(*art, blueprintRoot_.Get()).SetLocalPose(place, turn);
  }
  // Copied before the early return below, so that stretches without a prefab get their jump pads
  // too.
  jumpPads_ = Template->JumpPads();
  if (!Template->PrefabRoot()) return;
  SceneObject& placedByHand = Instantiate(*Template->PrefabRoot(), blueprintRoot_.Get());
  for (RunnerMode::Part* part : placedByHand.FindAllInChildren<RunnerMode::Part>()) {
    // A part may give no instance and is then left out, so the list holds no null from here.
    if (auto instance = part->CreatePartInstance(*blueprintRoot_)) partInstances_.push_back(std::move(instance));
  }
}

void TrackBlueprintInstance::SetPositionAndRotation(Vec3 position, Quat rotation) {
  blueprintRoot_->SetPosition(position);
  blueprintRoot_->SetRotation(rotation);
}

void TrackBlueprintInstance::Activate() { blueprintRoot_->SetActive(true); }

void TrackBlueprintInstance::DeActivate() { blueprintRoot_->SetActive(false); }

Ref<TrackSegment> TrackBlueprintInstance::GetOrCreateTrackSegment() {
  // The segment sits on the root, so there is none before Initialize or after DeInitialize. Later
  // calls find the one that the first call added.
  if (!blueprintRoot_) return nullptr;
  TrackSegment* const segment = blueprintRoot_->Find<TrackSegment>();
  return segment ? segment : &blueprintRoot_->Add<TrackSegment>();
}

// Takes the copy apart from the outside in: coins and gifts first, then the styles, whose keys
// point at pieces, then the objects, and the pieces last.
void TrackBlueprintInstance::DeInitialize() {
  Orchestrator = nullptr;
  TrackExperience = nullptr;
  DestroyCoinStrings();
  for (const Ref<PowerPickup>& pickup : pickups_) {
    if (pickup) pickup->Clear();
  }
  pickups_.clear();
  gifts_.clear();
  styles_.clear();
  dividerStyles_.clear();
  if (blueprintRoot_) {
    // Has to run before Destroy, while the components and their objects still exist.
    for (auto* root : blueprintRoot_->FindAllInChildren<ITrackBlueprintComponentRoot>(Which::All)) root->PreDestroy();
  }
  Destroy(blueprintRoot_.Get());
  blueprintRoot_ = nullptr;
  partInstances_.clear();
}

// ---- its theme ----

void TrackBlueprintInstance::ApplyTheme(const Ref<SegmentTheme>& theme, IRandomNumberGenerator& rng) {
  theme_ = theme;
  // Appended before the loop below, so that gutters and scenery are themed along with the
  // template's own pieces. Each call appends another set.
  for (const PartInitializationData& placed : BesideTheRoad(*Template, *theme, rng)) {
    partInstances_.push_back(placed.Part->CreatePartInstance(placed, *blueprintRoot_));
  }
  auto sign = SignPostTags.begin();
  for (const auto& part : partInstances_) {
    if (IsHidden(*part)) continue;
    const auto* const own = part->InitData.GetPartSpecificInitDataAs<SignPostPartInitializationData>();
    if (!own) {
      part->Template().ApplyTheme(*part, *this, *theme, true, part->Template().TagCollection().TagBitfield());
      continue;
    }
    // The n-th sign of a fork shows where the n-th way leads.
    const bool isChosen = sign != SignPostTags.end();
    // The iterator moves on only at signs. With 2 tags and 3 signs, the first two signs take the
    // tags in order and the third falls back to its own SpecificStyleTag. A null tag in the list
    // still uses up its turn, and that sign gets no extra tag.
    const Ref<Tag> shown = isChosen ? *sign++ : own->SpecificStyleTag;
    TagCollectionAsset tags(part->Tags());
    if (shown) tags.AddTag(shown);
    part->Template().ApplyTheme(*part, *this, *theme, true, tags.TagBitfield());
  }
  for (const JumpPadPlacementData& pad : jumpPads_) pad.ApplyTheme(*this, *theme, true, Template->Name());
}

// Reads theme_, so it may be called only after ApplyTheme has set it. Hidden ceilings stay in
// partInstances_ but get neither a style nor an order for a look, which is why both loops have to
// ask here.
bool TrackBlueprintInstance::IsHidden(const PartInstance& part) const {
  return !theme_->ShowCeilings() && dynamic_cast<const CeilingPartTemplate*>(&part.Template());
}

bool TrackBlueprintInstance::HasEtherealPart() const {
  return std::ranges::any_of(
      partInstances_, [](const auto& part) { return dynamic_cast<const EtherealPartTemplate*>(&part->Template()); });
}

void TrackBlueprintInstance::EnqueueLookInstanceOrdering(TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                                         LookInstantiationOrders& orders,
                                                         TrackSegmentVoxelGridBuilder& voxels) {
  for (const auto& part : partInstances_) {
    if (!IsHidden(*part)) part->EnqueueLookInstanceOrdering(node, rng, orders, voxels);
  }
  for (JumpPadPlacementData& pad : jumpPads_) pad.EnqueueLookInstanceOrdering(node, rng, orders);
}

void TrackBlueprintInstance::SetStyle(const ICanBeStyled& part, std::shared_ptr<Style::IStyleSpecification> style) {
  styles_[&part] = std::move(style);
}

Style::IStyleSpecification& TrackBlueprintInstance::GetStyle(const ICanBeStyled& part) const {
  // An empty map is reported separately, since it points to a theme that was never applied rather
  // than to a theme that lacks a fitting style.
  if (styles_.empty()) {
    throw InvalidOperation(
        Format("No styles set in TrackBlueprintTemplate {0}. Was a theme ever applied from PartTemplate.ApplyTheme()?",
               Template->Name()));
  }
  const auto style = styles_.find(&part);
  if (style != styles_.end()) return *style->second;
  std::vector<std::string> names;
  for (const Ref<Tag>& tag : part.Tags()) names.push_back(tag->Name());
  // The message lists the part's tags and the theme, which together tell what style the theme's
  // data would have to offer.
  throw InvalidArgument(
      Format("Can't find style with tags: {0} from part {1}. Check Left Side Styles or Right Side Styles after "
             "searching for 't:segmentTheme {2}' in the project view",
             Join(names, ", "), part.Name(), theme_ ? theme_->Name() : std::string()),
      "canBeStyled");
}

void TrackBlueprintInstance::StyleDivider(const ICanBeStyled& part, Ref<Style> style) { dividerStyles_[&part] = style; }

Ref<Style> TrackBlueprintInstance::GetDividerStyle(const ICanBeStyled& part) const {
  const auto style = dividerStyles_.find(&part);
  // Throws instead of returning null, so callers that are not sure ask HasDividerStyle first.
  if (style == dividerStyles_.end()) {
    throw InvalidArgument("Provided part is not a member of this group!", "canBeStyled");
  }
  return style->second;
}

}  // namespace Ostrel::Nembra::RunnerMode
