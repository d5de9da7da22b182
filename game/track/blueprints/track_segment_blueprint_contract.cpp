#include "game/track/blueprints/track_segment_blueprint_contract.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

void ITrackSegmentBlueprintContract::Describe(TypeBuilder<ITrackSegmentBlueprintContract>& type) {
  type.Field("AllowDifficultyCriteria", &ITrackSegmentBlueprintContract::AllowDifficultyCriteria_)
      .Field("BlueprintCriteria", &ITrackSegmentBlueprintContract::BlueprintCriteria_);
}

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
  return std::ranges::all_of(BlueprintCriteria_,
                             [&](const auto& c) { return c->BlueprintSatisfiesCriteria(blueprint); });
}

bool ITrackSegmentBlueprintContract::HasPowers() const {
  return std::ranges::any_of(BlueprintCriteria_, [](const auto& criteria) {
    return dynamic_cast<const PowerBlueprintContractCriteria*>(criteria.get()) != nullptr;
  });
}

void ITrackSegmentBlueprintContract::GetPowersForSegment(std::vector<int>& powerIds) const {
  for (const auto& criteria : BlueprintCriteria_) {
    const auto* power = dynamic_cast<const PowerBlueprintContractCriteria*>(criteria.get());
    if (power && power->PowersHandleValue().PowerID >= 0) powerIds.push_back(power->PowersHandleValue().PowerID);
  }
}

std::shared_ptr<RuntimeTrackSegmentBlueprintContract> ITrackSegmentBlueprintContract::DeepCopy() const {
  return std::make_shared<RuntimeTrackSegmentBlueprintContract>(Name(), AllowDifficultyCriteria_, BlueprintCriteria_);
}

std::string ITrackSegmentBlueprintContract::ToString() const {
  std::string text;
  for (const auto& criteria : BlueprintCriteria_) text += criteria->ToString() + " ";
  return text + "_AllowDifficultyCriteria=" + (AllowDifficultyCriteria_ ? "True" : "False");
}

// Equal contracts must give equal texts, whatever order their criteria were added in.
void ITrackSegmentBlueprintContract::SortCriteria() {
  std::erase(BlueprintCriteria_, nullptr);
  std::ranges::stable_sort(BlueprintCriteria_, {}, [](const auto& criteria) { return criteria->ToString(); });
}

void TrackSegmentBlueprintContract::CheckContent(const Reader& reader) const {
  const Reader inside = reader.Inside("BlueprintCriteria");
  if (BlueprintCriteria().empty()) return inside.Complain("Criteria must be not empty");
  try {
    DetermineShape();
  } catch (const InvalidOperation&) {
    inside.Complain("Criteria must specify a shape.");
  }
  for (const auto& criteria : BlueprintCriteria()) criteria->CheckContent(inside);
}

std::shared_ptr<RuntimeTrackSegmentBlueprintContract> RuntimeTrackSegmentBlueprintContract::Exactly(
    const Ref<TrackBlueprintTemplate>& stretch) {
  return std::make_shared<RuntimeTrackSegmentBlueprintContract>(
      stretch ? stretch->Name() : "", false,
      Criteria{std::make_shared<ExactBlueprintBlueprintContractCriteria>(stretch)});
}

void RuntimeTrackSegmentBlueprintContract::AddCriteriaToContract(
    std::shared_ptr<const BlueprintContractCriteria> criteria) {
  BlueprintCriteria_.push_back(std::move(criteria));
  SortCriteria();
}

void RuntimeTrackSegmentBlueprintContract::AddExperienceTag(const Ref<Tag>& tag) {
  if (!tag) throw NullArgument("A contract cannot ask for a missing tag", "tag");
  AddCriteriaToContract(std::make_shared<HasExperienceTagBlueprintContractCriteria>(tag));
}

}  // namespace Ostrel::Nembra::RunnerMode
