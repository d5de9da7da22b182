/*
 * Gives the enums and fields of a runner's body their text names. The two NamesOf functions pair
 * each listed enumerator with its text, and the Describe functions do the same for the fields of
 * the wrapper and of its two nested types. The texts are separate from the C++ names, so renaming
 * a member leaves its text as it was.
 */
#include "game/runner/body/runner_pawn_body_wrapper.h"

#include "game/runner/body/runner_pawn_animation_events.h"

namespace Ostrel::Nembra::RunnerMode {

// The parameter has no name because only its type matters: it picks the overload. The function
// stands in the namespace of the enum, where argument-dependent lookup finds it for callers in
// Vantor.
EnumNames<RunnerPawnFXType> NamesOf(RunnerPawnFXType) {
  using enum RunnerPawnFXType;
  // Static, so the table is built once and outlives the call.
  static constexpr std::pair<std::string_view, RunnerPawnFXType> names[] = {
      {"LeftFootstep", LeftFootstep},
      {"RightFootstep", RightFootstep},
      {"Jump", Jump},
      {"Slide", Slide},
      {"Land", Land},
      {"PartialDamage", PartialDamage},
      {"LaneChangeLeft", LaneChangeLeft},
      {"LaneChangeRight", LaneChangeRight},
      {"LaneChangeImpactLeft", LaneChangeImpactLeft},
      {"LaneChangeImpactRight", LaneChangeImpactRight},
      {"AirLaneChangeImpactLeft", AirLaneChangeImpactLeft},
      {"AirLaneChangeImpactRight", AirLaneChangeImpactRight}};
  return names;
}

EnumNames<ForgivenessPartId> NamesOf(ForgivenessPartId) {
  using enum ForgivenessPartId;
  // An enumerator added to ForgivenessPartId gets no text until it is listed here; the compiler
  // doesn't ask for it.
  static constexpr std::pair<std::string_view, ForgivenessPartId> names[] = {{"Head", Head},
                                                                             {"LeftShoulder", LeftShoulder},
                                                                             {"RightShoulder", RightShoulder},
                                                                             {"LeftFeet", LeftFeet},
                                                                             {"RightFeet", RightFeet}};
  return names;
}

}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor {

void RunnerPawnBodyWrapper::PawnFXTypeToTransform::Describe(TypeBuilder<PawnFXTypeToTransform>& type) {
  // The nested types describe themselves, apart from the wrapper, so a new member of theirs
  // belongs in their own Describe.
  type.Field("PawnFXType", &PawnFXTypeToTransform::PawnFXType).Field("Transform", &PawnFXTypeToTransform::Transform);
}
void RunnerPawnBodyWrapper::ForgivenessPartDataOverride::Describe(TypeBuilder<ForgivenessPartDataOverride>& type) {
  type.Field("PartId", &ForgivenessPartDataOverride::PartId)
      .Field("Position", &ForgivenessPartDataOverride::Position)
      .Field("Size", &ForgivenessPartDataOverride::Size);
}
void RunnerPawnBodyWrapper::Describe(TypeBuilder<RunnerPawnBodyWrapper>& type) {
  using Self = RunnerPawnBodyWrapper;
  type.Field("Body", &Self::Body)
      .Field("Renderer", &Self::Renderer)
      .Field("BaseMaterial", &Self::BaseMaterial)
      .Field("AnimatorWrapper", &Self::AnimatorWrapper)
      .Field("AnimationEvents", &Self::AnimationEvents)
      .Field("BackpackTarget", &Self::BackpackTarget)
      .Field("FXAttachRoot", &Self::FXAttachRoot)
      .Field("FXTypeToTransformMap", &Self::FXTypeToTransformMap)
      .Field("ForgivenessPartDataOverrides", &Self::ForgivenessPartDataOverrides);
}

}  // namespace Vantor
