/*
 * Describes what a stretch must satisfy, as a list of shared criteria plus a flag about
 * difficulty. A blueprint fits when it meets every criterion, while shape and powers are read out
 * of the particular criteria that carry them. Adding a criterion sorts the list again, because the
 * text and the hash both depend on its order. Code that fills the list directly has to call
 * SortCriteria itself, as CreateInstanceWithCriteria does.
 */
#include "game/track/blueprints/track_segment_blueprint_contract.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

void ITrackSegmentBlueprintContract::Describe(TypeBuilder<ITrackSegmentBlueprintContract>& type) {
  type.Field("AllowDifficultyCriteria", &ITrackSegmentBlueprintContract::AllowDifficultyCriteria_)
      .Field("BlueprintCriteria", &ITrackSegmentBlueprintContract::BlueprintCriteria_);
}

// The highest priority wins, and the first of equals, because only a strictly greater value
// replaces the current one. With priorities 0, 2 and 2 the second criterion decides. Starting at
// -1 lets priority 0 count but ignores negative ones.
TrackSegmentShape ITrackSegmentBlueprintContract::DetermineShape() const {
  auto shape = TrackSegmentShape::None;
  int priority = -1;
  for (const auto& criteria : BlueprintCriteria_) {
    if (criteria->GetShape() == TrackSegmentShape::None || criteria->GetShapePriority() <= priority) continue;
    shape = criteria->GetShape();
    priority = criteria->GetShapePriority();
  }
  if (shape == TrackSegmentShape::None) throw InvalidOperation("Criteria contained no source of shape");
  return shape;
}

bool ITrackSegmentBlueprintContract::BlueprintSatisfiesContract(const TrackBlueprintTemplate& blueprint) const {
  // Without criteria this is true for every blueprint.
  return std::ranges::all_of(BlueprintCriteria_,
                             [&](const auto& c) { return c->BlueprintSatisfiesCriteria(blueprint); });
}

ITrackSegmentBlueprintContract::CriteriaByType ITrackSegmentBlueprintContract::GetCriteriaByType() const {
  CriteriaByType sorted;
  // Each criterion goes into exactly one list, that of the first cast that succeeds, or Generic if
  // none does. Order within a list follows the contract.
  const auto listFor = [&](const BlueprintContractCriteria* criteria) -> Criteria& {
    if (dynamic_cast<const ExactBlueprintBlueprintContractCriteria*>(criteria)) return sorted.Exact;
    if (dynamic_cast<const BranchCountBlueprintContractCriteria*>(criteria)) return sorted.BranchCount;
    if (dynamic_cast<const HasExperienceTagBlueprintContractCriteria*>(criteria)) return sorted.HasExperienceTag;
    return sorted.Generic;
  };
  for (const auto& criteria : BlueprintCriteria_) listFor(criteria.get()).push_back(criteria);
  return sorted;
}

bool ITrackSegmentBlueprintContract::HasPowers() const {
  // Only the kind of criterion is tested, not its id. A power criterion with a negative id makes
  // this true although GetPowersForSegment adds nothing for it.
  return std::ranges::any_of(BlueprintCriteria_, [](const auto& criteria) {
    return dynamic_cast<const PowerBlueprintContractCriteria*>(criteria.get()) != nullptr;
  });
}

void ITrackSegmentBlueprintContract::GetPowersForSegment(std::vector<int>& powerIds) const {
  for (const auto& criteria : BlueprintCriteria_) {
    const auto* power = dynamic_cast<const PowerBlueprintContractCriteria*>(criteria.get());
    // Ids are appended to what the caller already has, and duplicates are kept. Negative values
    // are no power ids and are skipped.
    if (power && power->PowersHandleValue().PowerID >= 0) powerIds.push_back(power->PowersHandleValue().PowerID);
  }
}

void ITrackSegmentBlueprintContract::AddCriteriaToContract(std::shared_ptr<const BlueprintContractCriteria> criteria) {
  // A null criterion has no lasting effect, since SortCriteria removes it at once.
  BlueprintCriteria_.push_back(std::move(criteria));
  SortCriteria();
}

void ITrackSegmentBlueprintContract::AddExperienceTag(const Ref<Tag>& tag) {
  if (!tag) throw NullArgument("A contract cannot ask for a missing tag", "tag");
  AddCriteriaToContract(std::make_shared<HasExperienceTagBlueprintContractCriteria>(tag));
}

std::shared_ptr<RuntimeTrackSegmentBlueprintContract> ITrackSegmentBlueprintContract::DeepCopy() const {
  return std::make_shared<RuntimeTrackSegmentBlueprintContract>(Name(), AllowDifficultyCriteria_, BlueprintCriteria_);
}

// The flag and the criteria each appear twice, first readable and then as numbers. An empty
// contract without the flag gives "_AllowDifficultyCriteria=False 0".
std::string ITrackSegmentBlueprintContract::ToString() const {
  std::string text;
  for (const auto& criteria : BlueprintCriteria_) text += criteria->ToString() + " ";
  text += AllowDifficultyCriteria_ ? "_AllowDifficultyCriteria=True " : "_AllowDifficultyCriteria=False ";
  for (const auto& criteria : BlueprintCriteria_) text += std::to_string(criteria->GetHashCode()) + " ";
  return text + (AllowDifficultyCriteria_ ? "1" : "0");
}

// Order does not matter here, and the difficulty flag is not compared.
bool ITrackSegmentBlueprintContract::HasSameCriteriaAs(const ITrackSegmentBlueprintContract& other) const {
  return BlueprintCriteria_.size() == other.BlueprintCriteria_.size() &&
         std::ranges::all_of(BlueprintCriteria_, [&](const auto& own) {
           return std::ranges::any_of(other.BlueprintCriteria_, [&](const auto& one) { return own->Equals(*one); });
         });
}

int ITrackSegmentBlueprintContract::GetListHashCode(const Criteria& criteria) {
  // Unsigned arithmetic wraps on overflow, where signed overflow would be undefined. An empty list
  // gives 19, and a single criterion with hash 2 gives 19 * 31 + 2 = 591.
  unsigned hash = 19;
  for (const auto& one : criteria) hash = hash * 31 + static_cast<unsigned>(one->GetHashCode());
  return static_cast<int>(hash);
}
int ITrackSegmentBlueprintContract::GetHashCode() const {
  // The flag flips the lowest bit after the multiplication: an empty list gives 19 * 397 = 7543
  // without it and 7542 with it.
  return static_cast<int>(static_cast<unsigned>(GetListHashCode(BlueprintCriteria_)) * 397) ^ AllowDifficultyCriteria_;
}

// Equal contracts must give equal texts, whatever order their criteria were added in.
void ITrackSegmentBlueprintContract::SortCriteria() {
  // Nulls must go first, because the sort calls ToString on every entry. Criteria with equal texts
  // keep their relative order.
  std::erase(BlueprintCriteria_, nullptr);
  std::ranges::stable_sort(BlueprintCriteria_, {}, [](const auto& criteria) { return criteria->ToString(); });
}

Owned<TrackSegmentBlueprintContract> TrackSegmentBlueprintContract::CreateInstanceWithCriteria(Criteria criteria) {
  Owned<TrackSegmentBlueprintContract> contract = Make<TrackSegmentBlueprintContract>();
  contract->BlueprintCriteria_ = std::move(criteria);
  contract->SortCriteria();
  return contract;
}
// The contract starts without criteria, so DetermineShape throws until one with a shape has been
// added.
Owned<TrackSegmentBlueprintContract> TrackSegmentBlueprintContract::CreateContract(bool allowDifficultyCriteria) {
  Owned<TrackSegmentBlueprintContract> contract = Make<TrackSegmentBlueprintContract>();
  contract->AllowDifficultyCriteria_ = allowDifficultyCriteria;
  return contract;
}

void TrackSegmentBlueprintContract::CheckContent(const Reader& reader) const {
  const Reader inside = reader.Inside("BlueprintCriteria");
  // Stops here so that an empty list is not also reported as lacking a shape.
  if (BlueprintCriteria().empty()) return inside.Complain("Criteria must be not empty");
  try {
    // Called only to see whether it throws; the shape itself is not used.
    DetermineShape();
  } catch (const InvalidOperation&) {
    inside.Complain("Criteria must specify a shape.");
  }
  for (const auto& criteria : BlueprintCriteria()) criteria->CheckContent(inside);
}

std::shared_ptr<RuntimeTrackSegmentBlueprintContract> RuntimeTrackSegmentBlueprintContract::Exactly(
    const Ref<TrackBlueprintTemplate>& stretch) {
  // A null stretch gives an empty name, and the criterion is still made, with the null reference.
  return std::make_shared<RuntimeTrackSegmentBlueprintContract>(
      stretch ? stretch->Name() : "", false,
      Criteria{std::make_shared<ExactBlueprintBlueprintContractCriteria>(stretch)});
}

}  // namespace Ostrel::Nembra::RunnerMode
