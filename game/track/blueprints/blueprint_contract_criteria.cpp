/*
 * Implements the conditions that a track blueprint can be tested against. Each class keeps its
 * condition in fields that Describe names for the data system, and BlueprintSatisfiesCriteria
 * compares them with the blueprint's lanes, experience or spawn points. ValueText gives the
 * condition as text, which ToString puts behind the name of the type. Small helpers shared by
 * several classes handle unset assets and the comparison of two criteria.
 */
#include "game/track/blueprints/blueprint_contract_criteria.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "engine/text/format.h"
#include "engine/text/text_hash.h"
#include "game/powers/powers_table.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

namespace {

std::string NameOrNone(const DataAsset* asset) { return asset ? asset->Name() : "(none)"; }
// The hash is taken from the asset's guid and not from its address. The caller chooses the number
// for an unset asset: -1 for tags, 0 for an exact template.
int HashOf(const DataAsset* asset, int ofNone) { return asset ? engine::TextHash(asset->Guid()) : ofNone; }

template <class Criteria, class T>
bool HaveSame(const Criteria& own, const BlueprintContractCriteria& other, T Criteria::*value) {
  // The cast gives null for a criteria of another class, so such a pair is unequal even if both
  // hold the same value.
  const auto* const same = dynamic_cast<const Criteria*>(&other);
  return same && same->*value == own.*value;
}

}  // namespace

// The concrete class supplies ValueText, so a new kind of criteria needs no change here.
std::string BlueprintContractCriteria::ToString() const { return PartTypeOf(*this).Type.Name + ": " + ValueText(); }

EnumNames<BlueprintBranchCount> NamesOf(BlueprintBranchCount) {
  using enum BlueprintBranchCount;
  static constexpr std::pair<std::string_view, BlueprintBranchCount> names[] = {
      {"None", None}, {"TwoBranch", TwoBranch}, {"ThreeBranch", ThreeBranch}};
  return names;
}
void BranchCountBlueprintContractCriteria::Describe(TypeBuilder<BranchCountBlueprintContractCriteria>& type) {
  type.Field("BranchCountValue", &BranchCountBlueprintContractCriteria::BranchCountValue_);
}
bool BranchCountBlueprintContractCriteria::BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const {
  // The enumerator's number itself is compared, so each one must keep the value of the rule count
  // it stands for.
  return blueprint.TrackLanes().ConnectionRulePerLaneIndexCount() == static_cast<int>(BranchCountValue_);
}
std::string BranchCountBlueprintContractCriteria::ValueText() const { return Format("{0}", BranchCountValue_); }

void HasExperienceTagBlueprintContractCriteria::Describe(TypeBuilder<HasExperienceTagBlueprintContractCriteria>& type) {
  type.Field("ExperienceTagValue", &HasExperienceTagBlueprintContractCriteria::ExperienceTagValue_);
}
// Asks for the tag in the blueprint's experience, not in its lanes.
bool HasExperienceTagBlueprintContractCriteria::BlueprintSatisfiesCriteria(
    const TrackBlueprintTemplate& blueprint) const {
  return blueprint.Experience().TagsContains(ExperienceTagValue_);
}
bool HasExperienceTagBlueprintContractCriteria::Equals(const BlueprintContractCriteria& other) const {
  return HaveSame(*this, other, &HasExperienceTagBlueprintContractCriteria::ExperienceTagValue_);
}
int HasExperienceTagBlueprintContractCriteria::GetHashCode() const { return HashOf(ExperienceTagValue_.Get(), -1); }
std::string HasExperienceTagBlueprintContractCriteria::ValueText() const {
  return NameOrNone(ExperienceTagValue_.Get());
}

void DoesNotHaveExperienceTagBlueprintContractCriteria::Describe(
    TypeBuilder<DoesNotHaveExperienceTagBlueprintContractCriteria>& type) {
  type.Field("ExperienceTagValue", &DoesNotHaveExperienceTagBlueprintContractCriteria::ExperienceTagValue_);
}
// The exact opposite of the criteria above: for the same tag and blueprint, one of the two holds
// and the other does not.
bool DoesNotHaveExperienceTagBlueprintContractCriteria::BlueprintSatisfiesCriteria(
    const TrackBlueprintTemplate& blueprint) const {
  return !blueprint.Experience().TagsContains(ExperienceTagValue_);
}
bool DoesNotHaveExperienceTagBlueprintContractCriteria::Equals(const BlueprintContractCriteria& other) const {
  return HaveSame(*this, other, &DoesNotHaveExperienceTagBlueprintContractCriteria::ExperienceTagValue_);
}
// Gives the same hash as the criteria that demands this tag. Equal hashes are allowed for unequal
// objects, and Equals separates the two by class.
int DoesNotHaveExperienceTagBlueprintContractCriteria::GetHashCode() const {
  return HashOf(ExperienceTagValue_.Get(), -1);
}
std::string DoesNotHaveExperienceTagBlueprintContractCriteria::ValueText() const {
  return NameOrNone(ExperienceTagValue_.Get());
}

void ExperienceTagLogicalExpressionBlueprintContractCriteria::Describe(
    TypeBuilder<ExperienceTagLogicalExpressionBlueprintContractCriteria>& type) {
  type.Field("Expression", &ExperienceTagLogicalExpressionBlueprintContractCriteria::Expression_);
}
bool ExperienceTagLogicalExpressionBlueprintContractCriteria::BlueprintSatisfiesCriteria(
    const TrackBlueprintTemplate& blueprint) const {
  // Without an expression there is no condition, and every blueprint is accepted.
  return !Expression_ || Expression_->Evaluate(blueprint.Experience().TagBitfield());
}
bool ExperienceTagLogicalExpressionBlueprintContractCriteria::Equals(const BlueprintContractCriteria& other) const {
  const auto* const same = dynamic_cast<const ExperienceTagLogicalExpressionBlueprintContractCriteria*>(&other);
  // Settles all cases in which the expressions cannot be compared. Another class gives false, two
  // unset expressions give true, and one set against one unset gives false. Past this line both
  // pointers can be dereferenced.
  if (!same || !Expression_ || !same->Expression_) return same && !Expression_ && !same->Expression_;
  return Expression_->Equals(*same->Expression_);
}
std::string ExperienceTagLogicalExpressionBlueprintContractCriteria::ValueText() const {
  return Expression_ ? Expression_->ToString() : "";
}

void ExactBlueprintBlueprintContractCriteria::Describe(TypeBuilder<ExactBlueprintBlueprintContractCriteria>& type) {
  type.Field("ExactTemplate", &ExactBlueprintBlueprintContractCriteria::ExactTemplate_);
}
bool ExactBlueprintBlueprintContractCriteria::BlueprintSatisfiesCriteria(
    const TrackBlueprintTemplate& blueprint) const {
  // Compares addresses: the very same template is meant, and a copy with equal content does not
  // satisfy it.
  return ExactTemplate_.Get() == &blueprint;
}
// Only one template can satisfy this criteria, so its shape is known before any blueprint is
// tested. An unset template gives None.
TrackSegmentShape ExactBlueprintBlueprintContractCriteria::GetShape() const {
  return ExactTemplate_ ? ExactTemplate_->Experience().Shape() : TrackSegmentShape::None;
}
bool ExactBlueprintBlueprintContractCriteria::Equals(const BlueprintContractCriteria& other) const {
  return HaveSame(*this, other, &ExactBlueprintBlueprintContractCriteria::ExactTemplate_);
}
int ExactBlueprintBlueprintContractCriteria::GetHashCode() const { return HashOf(ExactTemplate_.Get(), 0); }
std::string ExactBlueprintBlueprintContractCriteria::ValueText() const { return NameOrNone(ExactTemplate_.Get()); }

void LanesCountBlueprintContractCriteria::Describe(TypeBuilder<LanesCountBlueprintContractCriteria>& type) {
  using Criteria = LanesCountBlueprintContractCriteria;
  type.Field("MinimumStartingLanesCount", &Criteria::MinimumStartingLanesCount_)
      .Field("MaximumStartingLanesCount", &Criteria::MaximumStartingLanesCount_)
      .Field("MinimumEndingLanesCount", &Criteria::MinimumEndingLanesCount_)
      .Field("MaximumEndingLanesCount", &Criteria::MaximumEndingLanesCount_);
}
// Brings both ranges to at least one lane with minimum <= maximum. A range of 3 to 2 becomes 2 to
// 2, and 0 to 0 becomes 1 to 1. The pairs hold pointers, so the changes reach the fields.
void LanesCountBlueprintContractCriteria::ValidateMinMaxValues() {
  for (const auto& [minimum, maximum] : {std::pair(&MinimumStartingLanesCount_, &MaximumStartingLanesCount_),
                                         std::pair(&MinimumEndingLanesCount_, &MaximumEndingLanesCount_)}) {
    *maximum = std::max(*maximum, 1);
    *minimum = std::clamp(*minimum, 1, *maximum);
  }
}
// Repairs a copy and compares it with the original, so the content is reported but not changed. A
// starting range of 3 to 2 is reported with 2 to 2 as the valid one. The comparison uses
// ValueText, so that text must go on naming all four counts.
void LanesCountBlueprintContractCriteria::CheckContent(const Reader& reader) const {
  LanesCountBlueprintContractCriteria valid = *this;
  valid.ValidateMinMaxValues();
  if (valid.ValueText() != ValueText())
    reader.Complain("no stretch has so many lanes; valid would be " + valid.ValueText());
}
bool LanesCountBlueprintContractCriteria::BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const {
  // Both bounds are included: a range of 2 to 3 accepts two lanes and three lanes.
  const auto within = [](int count, int minimum, int maximum) { return minimum <= count && count <= maximum; };
  // Start and end are tested separately, and both must fit. A stretch that begins within its range
  // but ends outside the other one is refused.
  return within(blueprint.StartingLaneCount(), MinimumStartingLanesCount_, MaximumStartingLanesCount_) &&
         within(blueprint.EndingLaneCount(), MinimumEndingLanesCount_, MaximumEndingLanesCount_);
}
// The order of the counts matters: a start of 1 to 2 and one of 2 to 1 lead to different sums,
// 22136 and 22166 after two steps.
int LanesCountBlueprintContractCriteria::GetHashCode() const {
  // Unsigned, because the products can outgrow 32 bits. Unsigned numbers then wrap around, while
  // overflow of a signed int would be undefined.
  unsigned hash = 23;
  for (const int count :
       {MinimumStartingLanesCount_, MaximumStartingLanesCount_, MinimumEndingLanesCount_, MaximumEndingLanesCount_}) {
    hash = hash * 31 + static_cast<unsigned>(count);
  }
  return static_cast<int>(hash);
}
std::string LanesCountBlueprintContractCriteria::ValueText() const {
  return Format(
      "_MinimumStartingLanesCount={0} _MaximumStartingLanesCount={1} _MinimumEndingLanesCount={2} "
      "_MaximumEndingLanesCount={3}",
      MinimumStartingLanesCount_, MaximumStartingLanesCount_, MinimumEndingLanesCount_, MaximumEndingLanesCount_);
}

void LengthBlueprintContractCriteria::Describe(TypeBuilder<LengthBlueprintContractCriteria>& type) {
  type.Field("LengthValue", &LengthBlueprintContractCriteria::LengthValue_);
}
bool LengthBlueprintContractCriteria::BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const {
  // Lengths are floats, so an exact comparison could fail through rounding alone.
  return Approximately(blueprint.Experience().Length(), LengthValue_);
}
// Uses the same tolerance as the test of a blueprint, so lengths that differ only by rounding
// count as one condition.
bool LengthBlueprintContractCriteria::Equals(const BlueprintContractCriteria& other) const {
  const auto* const same = dynamic_cast<const LengthBlueprintContractCriteria*>(&other);
  return same && Approximately(same->LengthValue_, LengthValue_);
}
int LengthBlueprintContractCriteria::GetHashCode() const { return static_cast<int>(std::hash<float>()(LengthValue_)); }
std::string LengthBlueprintContractCriteria::ValueText() const { return Format("{0}", LengthValue_); }

void PowerBlueprintContractCriteria::Describe(TypeBuilder<PowerBlueprintContractCriteria>& type) {
  type.Field("PowersHandleValue", &PowerBlueprintContractCriteria::PowersHandleValue_);
}
bool PowerBlueprintContractCriteria::BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const {
  // The blueprint itself decides which of its spawn points can host the power; only the id is
  // passed on.
  return blueprint.HasPowerSpawnPointThatCanHost(PowersHandleValue_.PowerID);
}
bool PowerBlueprintContractCriteria::Equals(const BlueprintContractCriteria& other) const {
  return HaveSame(*this, other, &PowerBlueprintContractCriteria::PowersHandleValue_);
}
std::string PowerBlueprintContractCriteria::ValueText() const {
  const int id = PowersHandleValue_.PowerID;
  const PowersTableEntry* const power = PowersTable::Find(id);
  // An id that the table does not know is written as a number, so the text still shows what was
  // asked for.
  return power ? power->Name : std::to_string(id);
}

void ShapeBlueprintContractCriteria::Describe(TypeBuilder<ShapeBlueprintContractCriteria>& type) {
  type.Field("ShapeValue", &ShapeBlueprintContractCriteria::ShapeValue_);
}
bool ShapeBlueprintContractCriteria::BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const {
  return blueprint.Experience().Shape() == ShapeValue_;
}
std::string ShapeBlueprintContractCriteria::ValueText() const { return Format("{0}", ShapeValue_); }

EnumNames<TurnDirection> NamesOf(TurnDirection) {
  using enum TurnDirection;
  static constexpr std::pair<std::string_view, TurnDirection> names[] = {{"Left", Left}, {"Right", Right}};
  return names;
}
void TurnDirectionBlueprintContractCriteria::Describe(TypeBuilder<TurnDirectionBlueprintContractCriteria>& type) {
  type.Field("TurnDirection", &TurnDirectionBlueprintContractCriteria::TurnDirection_);
}
// Judges the turn by where the track points at its end: a negative x is left, a positive one
// right. With x = -0.7 only Left is satisfied. An end that points straight ahead, with x = 0,
// satisfies neither.
bool TurnDirectionBlueprintContractCriteria::BlueprintSatisfiesCriteria(const TrackBlueprintTemplate& blueprint) const {
  const float sideways = blueprint.TrackLanes().EndingNodeForward.x;
  return TurnDirection_ == RunnerMode::TurnDirection::Left ? sideways < 0 : sideways > 0;
}
std::string TurnDirectionBlueprintContractCriteria::ValueText() const { return Format("{0}", TurnDirection_); }

EnumNames<BlueprintBranchShape> NamesOf(BlueprintBranchShape) {
  using enum BlueprintBranchShape;
  static constexpr std::pair<std::string_view, BlueprintBranchShape> names[] = {
      {"BothCurving", BothCurving}, {"LeftStraight", LeftStraight}, {"RightStraight", RightStraight}};
  return names;
}
void TwoWayJunctionShapeBlueprintContractCriteria::Describe(
    TypeBuilder<TwoWayJunctionShapeBlueprintContractCriteria>& type) {
  type.Field("BranchShapeValue", &TwoWayJunctionShapeBlueprintContractCriteria::BranchShapeValue_);
}
bool TwoWayJunctionShapeBlueprintContractCriteria::BlueprintSatisfiesCriteria(
    const TrackBlueprintTemplate& blueprint) const {
  // The argument chooses the side: true asks about the left branch, false about the right one.
  const bool leftCurves = blueprint.IsCurvingInDirection(true), rightCurves = blueprint.IsCurvingInDirection(false);
  switch (BranchShapeValue_) {
    case BlueprintBranchShape::BothCurving: return leftCurves && rightCurves;
    // Only the named side is tested. If neither branch curves, the blueprint satisfies
    // LeftStraight as well as RightStraight; if both curve, it satisfies only BothCurving.
    case BlueprintBranchShape::LeftStraight: return !leftCurves;
    case BlueprintBranchShape::RightStraight: return !rightCurves;
  }
  // Reached only with a value outside the three enumerators, which accepts no blueprint.
  return false;
}
std::string TwoWayJunctionShapeBlueprintContractCriteria::ValueText() const { return Format("{0}", BranchShapeValue_); }

}  // namespace Ostrel::Nembra::RunnerMode
