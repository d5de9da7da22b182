/*
 * Lists the types of this folder for the engine, each under a text name, in one specialisation of
 * RegisterFolder.
 */
#include "engine/data/register.h"
#include "game/runner/body/body_forgiveness_map.h"
#include "game/runner/body/condition_fx.h"
#include "game/runner/body/hazard_fx.h"
#include "game/runner/body/load_info.h"
#include "game/runner/body/move_sounds.h"
#include "game/runner/body/only_in_the_air.h"
#include "game/runner/body/runner_body_effect_overrides.h"
#include "game/runner/body/runner_body_spring.h"
#include "game/runner/body/runner_pawn_animation_events.h"
#include "game/runner/body/runner_pawn_fx_pack.h"
#include "game/runner/body/worn_on_body.h"

// The folder's path is the template argument, so it must match the text with which this
// specialisation is asked for.
template <>
void engine::RegisterFolder<"game/runner/body">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<BodyForgivenessMap>("BodyForgivenessMap");
  Register<BodyForgivenessPart>("BodyForgivenessPart");
  Register<Vantor::ConditionFX>("ConditionFX");
  Register<Vantor::HazardFX>("HazardFX");
  Register<Vantor::LoadInfo>("LoadInfo");
  Register<Vantor::MoveSounds>("MoveSounds");
  Register<Vantor::OnlyInTheAir>("OnlyInTheAir");
  Register<Vantor::RunnerBodyEffectOverrides>("RunnerBodyEffectOverrides");
  Register<RunnerBodySpring>("RunnerBodySpring");
  Register<RunnerPawnAnimationEvents>("RunnerPawnAnimationEvents");
  // The names carry no namespace, though the types come from two. Types of Vantor are qualified
  // here because the using directive covers only the other one.
  Register<Vantor::RunnerPawnBodyWrapper>("RunnerPawnBodyWrapper");
  Register<Vantor::RunnerPawnFXPack>("RunnerPawnFXPack");
  Register<Vantor::WornOnBody>("WornOnBody");
}
