/*
 * Reads, checks and answers questions about a designed stretch of road. The Describe methods tie
 * field names in the data to members, and OnLoad then drops placed pieces whose part or prefab is
 * missing, so later readers need not test for them. CheckContent reports unusable settings and
 * changes nothing in the template. The queries for pickups and styles return pointers into the
 * template's own lists, which must therefore stay unchanged while those pointers are in use. A
 * placement point with its own collider also acts on the spawned pickup, through a routine that
 * outlives the call.
 */
#include "game/track/blueprints/track_blueprint_template.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/physics/colliders.h"
#include "engine/text/text.h"
#include "framework/tags/tag.h"
#include "game/track/blueprints/track_blueprint_component_root.h"
#include "game/track/gifts/power_pickup.h"

namespace Ostrel::Nembra::RunnerMode {

void PickupPlacementPoint::Describe(TypeBuilder<PickupPlacementPoint>& type) {
  type.Field("Position", &PickupPlacementPoint::Position_)
      .Field("Rotation", &PickupPlacementPoint::Rotation_)
      .Field("PowerID", &PickupPlacementPoint::PowerID_);
}

std::string PickupPlacementPoint::ToString() const { return Format("PowerID={0}Position={1}", PowerID_, Position_); }

// Base brings in the position, rotation and power of the plain point, so only the extra field is
// named here.
void CustomColliderPickupPlacementPoint::Describe(TypeBuilder<CustomColliderPickupPlacementPoint>& type) {
  type.Base<PickupPlacementPoint>().Field("ColliderBounds", &CustomColliderPickupPlacementPoint::ColliderBounds_);
}

// Waits until the box is gone or switched off, then gives the pickup its sphere back. The
// parameters are taken by value because the routine goes on after its caller has returned. Both
// are tested again after the wait, as either object may have been destroyed in the meantime.
static Routine BringBackSphere(Ref<BoxCollider> box, Ref<SphereCollider> sphere) {
  co_await Until([&] { return !box || !box->Enabled(); });
  if (sphere) sphere->SetEnabled(true);
  if (box) Destroy(box.Get());
}

// A gift with a sphere has a box in its place until the box is switched off.
void CustomColliderPickupPlacementPoint::HandlePickupCreatedForPoint(PowerPickup& pickup) const {
  auto* box = pickup.Owner().FindInChildren<BoxCollider>();
  auto* const sphere = pickup.Owner().FindInChildren<SphereCollider>();
  if (!box && sphere) {
    sphere->SetEnabled(false);
    box = &sphere->Owner().Add<BoxCollider>();
    box->SetTrigger(true);
    box->SetCentre(sphere->Centre());
    pickup.StartRoutine(BringBackSphere(box, sphere));
  }
  // Dividing by the owner's scale cancels that scale, so the box measures ColliderBounds_ in
  // metres. A bound of 2 on an owner scaled to 0.5 needs a size of 4.
  if (box) box->SetSize(ColliderBounds_ / box->Owner().Scale());
}

void GutterOOBStyleInfo::Describe(TypeBuilder<GutterOOBStyleInfo>& type) {
  type.Field("Parts", &GutterOOBStyleInfo::Parts)
      .Field("Tags", &GutterOOBStyleInfo::Tags)
      .Field("IsDefault", &GutterOOBStyleInfo::IsDefault);
}

bool GutterOOBStyleInfo::ContainsMotifTag(const Ref<Tag>& motif) const {
  return std::ranges::any_of(Tags, [&](const Ref<Tag>& tag) { return Tag::TagEquals(tag, motif); });
}

// An empty list is not the same as null: it removes all parts of the layout.
void GutterOOBStyleInfo::UpdateParts(const std::vector<PartInitializationData>* parts) {
  if (parts) Parts = *parts;
}

std::string GutterOOBStyleInfo::ToString() const {
  std::vector<std::string> motifs;
  // A missing tag still takes its place as an empty name, so a null tag followed by sands reads
  // ",sands".
  for (const Ref<Tag>& tag : Tags) motifs.push_back(tag ? tag->Name() : "");
  return (motifs.empty() ? "no motifs set" : Join(motifs, ",")) + (IsDefault ? " | Default" : "");
}

void AdditionalArtInitializationData::Describe(TypeBuilder<AdditionalArtInitializationData>& type) {
  type.Field("Prefab", &AdditionalArtInitializationData::Prefab)
      .Field("Position", &AdditionalArtInitializationData::Position)
      .Field("Rotation", &AdditionalArtInitializationData::Rotation);
}

void TrackBlueprintTemplate::Describe(TypeBuilder<TrackBlueprintTemplate>& type) {
  using T = TrackBlueprintTemplate;
  // Pickups and PickupPlacementPoints are both named so that data with either list can be read;
  // Pickups() decides which one counts.
  type.Field("PrefabRoot", &T::PrefabRoot_)
      .Field("Experience", &T::Experience_)
      .Field("TrackLanes", &T::TrackLanes_)
      .Field("Parts", &T::Parts_)
      .Field("GutterOOBStyles", &T::GutterOOBStyles_)
      .Field("AddedArtPieces", &T::AddedArtPieces_)
      .Field("Pickups", &T::Pickups_)
      .Field("PickupPlacementPoints", &T::PickupPlacementPoints_)
      .Field("CoinStrings", &T::CoinStrings_)
      .Field("JumpPads", &T::JumpPads_)
      .Field("ExtensionData", &T::ExtensionData_)
      .Field("StartingLaneCount", &T::StartingLaneCount_)
      .Field("EndingLaneCount", &T::EndingLaneCount_)
      .Field("LeftLaneCount", &T::LeftLaneCount_)
      .Field("RightLaneCount", &T::RightLaneCount_)
      .Field("HasEndingLaneOverride", &T::HasEndingLaneOverride_)
      .Field("VoxelGridOriginXOffset", &T::VoxelGridOriginXOffset_);
}

void TrackBlueprintTemplate::CheckContent(const Reader& reader) const {
  // Written as a negated comparison, which also catches a length that is not a number, besides
  // zero and negative ones.
  if (!(Experience_.Length() > 0)) reader.Inside("Experience.Length").Complain("a stretch needs a length");
  if (Experience_.Shape() == TrackSegmentShape::None) reader.Inside("Experience.Shape").Complain("none is given");
  if (Experience_.IsJunction() && TrackLanes_.ConnectionRulePerLaneIndexCount() < 2) {
    reader.Inside("TrackLanes.ConnectRules").Complain("a fork needs two ways out or three");
  }
  const auto& styles = GutterOOBStyles_;
  for (std::size_t i = 0; i < styles.size(); ++i) {
    if (!styles[i].HasNoMotifTagsAndIsNotDefault()) continue;
    // The index becomes part of the path, so a complaint about the third layout points to
    // GutterOOBStyles.2.
    reader.Inside("GutterOOBStyles." + std::to_string(i))
        .Complain(
            "This gutter/oob style configuration is unusable. Please add a Motif Tag or set 'Is Default' to true.");
  }
  // A stretch without any layouts passes. The emptiness test is needed because
  // DoesNotHaveDefaultStyle is also true for an empty list.
  if (!styles.empty() && DoesNotHaveDefaultStyle()) {
    reader.Inside("GutterOOBStyles")
        .Complain(
            "No default gutter/OOB style found -- it is advised at least one gutter/OOB style is marked 'Is Default' "
            "so the blueprint can be styled by Themes using a Motif not listed below.");
  }
}

void TrackBlueprintTemplate::OnLoad() { LeaveOutMissingPieces(); }

// The remaining entries keep their order, which matters for Parts_ because it is the building
// order.
void TrackBlueprintTemplate::LeaveOutMissingPieces() {
  const auto isMissing = [](const PartInitializationData& placed) { return !placed.Part; };
  std::erase_if(Parts_, isMissing);
  for (GutterOOBStyleInfo& sides : GutterOOBStyles_) std::erase_if(sides.Parts, isMissing);
  std::erase_if(AddedArtPieces_, [](const AdditionalArtInitializationData& art) { return !art.Prefab; });
}

// Takes the prefix off once and only at the front: "SBLUEPRINT_Bridge" becomes "Bridge", while a
// name without it comes back unchanged.
std::string TrackBlueprintTemplate::WithoutPrefix(std::string name) {
  if (name.starts_with(NamePrefix)) name.erase(0, NamePrefix.size());
  return name;
}

std::vector<const PickupPlacementPoint*> TrackBlueprintTemplate::PickupPlacementPoints() const {
  std::vector<const PickupPlacementPoint*> points;
  for (const auto& place : Pickups_) {
    // The cast also accepts derived points such as those with a custom collider. Other kinds of
    // place are left out, and so is the older list.
    if (const auto* const point = dynamic_cast<const PickupPlacementPoint*>(place.get())) points.push_back(point);
  }
  return points;
}

std::vector<const IPickupPlacementPoint*> TrackBlueprintTemplate::Pickups() const {
  std::vector<const IPickupPlacementPoint*> points;
  // The older list counts only while Pickups_ is empty, so the second loop then adds nothing and
  // the two lists are never mixed.
  if (UsingLegacyPickups()) {
    for (const PickupPlacementPoint& point : PickupPlacementPoints_) points.push_back(&point);
  }
  for (const auto& point : Pickups_) points.push_back(point.get());
  return points;
}

TrackBlueprintComponentRootDefault* TrackBlueprintTemplate::TryAddDefaultComponentRoot(
    SceneObject& blueprintPrefabInstance) const {
  if (blueprintPrefabInstance.FindInChildren<ITrackBlueprintComponentRoot>(Which::All)) return nullptr;
  return &blueprintPrefabInstance.Add<TrackBlueprintComponentRootDefault>();
}

bool TrackBlueprintTemplate::HasPowerSpawnPointThatCanHost(int powerID) const {
  // A plain point with either random marker accepts every id, so one such point is enough for any
  // power. A point fixed to power 4 accepts 4 alone.
  return std::ranges::any_of(Pickups(), [=](const auto* point) { return point->AllowsPickupWithID(powerID); });
}

bool TrackBlueprintTemplate::IsCurvingInDirection(bool left) const {
  using Rule = RunnerMode::TrackLanes::ConnectToLaneRule;
  const int lane = TrackLanes_.GetLaneIndexForConnectToLaneRule(left ? Rule::LeftMostLane : Rule::RightMostLane);
  // A negative lane index counts as curving, and the test comes first so that IsLaneStraight is
  // not asked about it.
  return lane < 0 || !TrackLanes_.IsLaneStraight(lane);
}

bool TrackBlueprintTemplate::DoesNotHaveDefaultStyle() const {
  return std::ranges::none_of(GutterOOBStyles_, &GutterOOBStyleInfo::IsDefault);
}

void TrackBlueprintTemplate::GetAllGutterOOBStylesForMotif(const Ref<Tag>& motif,
                                                           std::vector<const GutterOOBStyleInfo*>& styles) const {
  // The caller's list may already hold entries, so success is judged by growth and not by
  // emptiness. With two entries before, no layout for the motif and one default, the list ends
  // with three.
  const std::size_t before = styles.size();
  for (const GutterOOBStyleInfo& style : GutterOOBStyles_) {
    if (style.ContainsMotifTag(motif)) styles.push_back(&style);
  }
  if (styles.size() > before) return;
  // Defaults are a fallback: they are added only when no layout names the motif. If there are none
  // either, the list stays as it was and the error is logged.
  for (const GutterOOBStyleInfo& style : GutterOOBStyles_) {
    if (style.IsDefault) styles.push_back(&style);
  }
  if (styles.size() > before) return;
  LogError(Name() + " does not have a gutter/out-of-bound layout for the motif " + (motif ? motif->Name() : "(none)") +
               "; Please create one or set one of the existing layouts to be a default for any motif by clicking the "
               "'Is Default' toggle in the template's inspector",
           this);
}

}  // namespace Ostrel::Nembra::RunnerMode
