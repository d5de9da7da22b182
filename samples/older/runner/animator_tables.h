/*
 * Gives the animator states and parameters of two runners names that the compiler can check. Each
 * state table registers its states by path while it is constructed and keeps a reference to each,
 * so code writes States().RunLoop where it would otherwise need the text. The two runners have
 * separate state tables but share their parameters, and both take their layers from
 * CHAR_RunnerPawn_Base.
 */
#pragma once
#include "game/animator_tables.h"

// The moves of two former runners; today's runners have those of CHAR_RunnerPawn_Base. Developers see them with
//   ./play --show samples/older/runner/body
namespace Ostrel::Nembra::RunnerMode {

// Has only static functions as its interface, so no object of it is needed: States, Parameters and
// Layers lead to the tables.
struct CHAR_CustomRunnerPawn {
  // The members are references set by Add, so a copied table would still refer to the states of
  // the first one. Take the table by reference from States().
  struct StateTable final : AnimatorStateTable {
    // The base class is constructed before the members below, so it is ready when the first Add
    // runs.
    StateTable() : AnimatorStateTable("samples/older/runner/fewer_moves") {}
    using State = AnimatorControllerState;

    // A path names the layer, then the group if there is one, then the state. The compiler checks
    // the member's name but not this text, so a typing error shows only when the program runs.
    const State& Idle = Add("BaseLayer.Idle");
    const State& Fall = Add("BaseLayer.Fall");
    const State& FastFall = Add("BaseLayer.FastFall");
    // A rejected lane change is filed under what the runner is doing, not under LaneChange: in the
    // air directly on the layer, otherwise in Slide or Run.
    const State& LaneChangeRejectAirLeft = Add("BaseLayer.LaneChangeRejectAirLeft");
    const State& LaneChangeRejectAirRight = Add("BaseLayer.LaneChangeRejectAirRight");
    const State& SlideBegin = Add("BaseLayer.Slide.SlideBegin");
    const State& SlideLoop = Add("BaseLayer.Slide.SlideLoop");
    // The end of a fast fall belongs to Slide, while the end of an ordinary fall, FallEnd, belongs
    // to Run.
    const State& FastFallEnd = Add("BaseLayer.Slide.FastFallEnd");
    const State& LaneChangeRejectSlideLeft = Add("BaseLayer.Slide.LaneChangeRejectSlideLeft");
    const State& LaneChangeRejectSlideRight = Add("BaseLayer.Slide.LaneChangeRejectSlideRight");
    const State& JumpStart = Add("BaseLayer.Jump.JumpStart");
    const State& JumpLoop = Add("BaseLayer.Jump.JumpLoop");
    const State& RunLoop = Add("BaseLayer.Run.RunLoop");
    // Filed under Run, although the other two parts of the slide are in Slide; a path built from
    // the state's name alone would miss it.
    const State& SlideEnd = Add("BaseLayer.Run.SlideEnd");
    const State& FallEnd = Add("BaseLayer.Run.FallEnd");
    const State& LaneChangeRejectRunLeft = Add("BaseLayer.Run.LaneChangeRejectRunLeft");
    const State& LaneChangeRejectRunRight = Add("BaseLayer.Run.LaneChangeRejectRunRight");
    // Lane changes that succeed have a group of their own, with a left and a right state each for
    // air, run and slide.
    const State& LaneChangeAirRight = Add("BaseLayer.LaneChange.LaneChangeAirRight");
    const State& LaneChangeAirLeft = Add("BaseLayer.LaneChange.LaneChangeAirLeft");
    const State& LaneChangeRunLeft = Add("BaseLayer.LaneChange.LaneChangeRunLeft");
    const State& LaneChangeRunRight = Add("BaseLayer.LaneChange.LaneChangeRunRight");
    const State& LaneChangeSlideLeft = Add("BaseLayer.LaneChange.LaneChangeSlideLeft");
    const State& LaneChangeSlideRight = Add("BaseLayer.LaneChange.LaneChangeSlideRight");
    const State& WallSplat = Add("BaseLayer.StunStates.WallSplat");
    const State& SlideImpact = Add("BaseLayer.StunStates.SlideImpact");
    const State& MidairWallImpact = Add("BaseLayer.StunStates.MidairWallImpact");
    const State& MidairForwardImpact = Add("BaseLayer.StunStates.MidairForwardImpact");
    const State& WaterGapSwimming = Add("BaseLayer.StunStates.WaterGapSwimming");
    const State& SpikeGapOuch = Add("BaseLayer.StunStates.SpikeGapOuch");
    const State& StumbleAndTrip = Add("BaseLayer.StunStates.StumbleAndTrip");
    // The impact has three states: MidairWallImpact above, this loop, and the end that follows in
    // the list.
    const State& MidairWallImpactLoop = Add("BaseLayer.StunStates.MidairWallImpactLoop");
    const State& MidairWallImpactEnd = Add("BaseLayer.StunStates.MidairWallImpactEnd");
    const State& AirDeathForwardLoop = Add("BaseLayer.StunStates.AirDeathForwardLoop");
    const State& AirDeathForwardEnd = Add("BaseLayer.StunStates.AirDeathForwardEnd");
    // Head and shoulder have states for both run and air; feet have one for run alone.
    const State& ForgiveRunFeet = Add("BaseLayer.Forgive.ForgiveRunFeet");
    const State& ForgiveRunHead = Add("BaseLayer.Forgive.ForgiveRunHead");
    const State& ForgiveAirHead = Add("BaseLayer.Forgive.ForgiveAirHead");
    const State& ForgiveRunShoulderLeft = Add("BaseLayer.Forgive.ForgiveRunShoulderLeft");
    const State& ForgiveRunShoulderRight = Add("BaseLayer.Forgive.ForgiveRunShoulderRight");
    const State& ForgiveAirShoulderLeft = Add("BaseLayer.Forgive.ForgiveAirShoulderLeft");
    const State& ForgiveAirShoulderRight = Add("BaseLayer.Forgive.ForgiveAirShoulderRight");
    // The only state here on this layer. The layer is part of the path, so it can't be mistaken
    // for UpperBodyInactive.
    const State& FullBodyInactive = Add("FullBodyOverrideLayer.FullBodyInactive");
    // Another state than StumbleAndTrip, which is on the base layer; this one is on the layer of
    // the upper body.
    const State& Stumble = Add("UpperBodyLayer.Stumble");
    const State& UpperBodyInactive = Add("UpperBodyLayer.UpperBodyInactive");
  };
  static const StateTable& States();

  struct ParameterTable {
    // Each parameter is constructed with its own name as text, so member and text have to be
    // renamed together.
    AnimatorControllerParameterInt STATE_TRANSITION{"STATE_TRANSITION"};
    AnimatorControllerParameterInt LaneChangeAirRejectTransitionState{"LaneChangeAirRejectTransitionState"};
    AnimatorControllerParameterInt AirForgivenessState{"AirForgivenessState"};

    // The list is written by hand, so a new parameter must be added here too. The pointers lead
    // into this table and are valid only as long as it is; the one from Parameters() lasts until
    // the program ends.
    std::vector<const AnimatorControllerParameterInt*> AllIntParameters() const {
      return {&STATE_TRANSITION, &LaneChangeAirRejectTransitionState, &AirForgivenessState};
    }
  };
  static const ParameterTable& Parameters();
  // Passes on the base runner's layers, so a change to them reaches this runner as well.
  static const CHAR_RunnerPawn_Base::LayerTable& Layers() { return CHAR_RunnerPawn_Base::Layers(); }
};

// The moves of CHAR_CustomRunnerPawn, a high jump and attacks.
struct CHAR_RunnerPawn {
  // Repeats each state of the shorter table and adds five: JumpStartHigh, FrontAttack,
  // LaneChangeAttackLeft, LaneChangeAttackRight and WhipAttack. The two types are unrelated in
  // C++, so a state meant for both runners must be added twice.
  struct StateTable final : AnimatorStateTable {
    // Names another set of moves than the shorter table does, so equal paths in the two tables are
    // looked up separately.
    StateTable() : AnimatorStateTable("samples/older/runner/moves") {}
    using State = AnimatorControllerState;

    const State& Idle = Add("BaseLayer.Idle");
    const State& Fall = Add("BaseLayer.Fall");
    const State& FastFall = Add("BaseLayer.FastFall");
    const State& LaneChangeRejectAirLeft = Add("BaseLayer.LaneChangeRejectAirLeft");
    const State& LaneChangeRejectAirRight = Add("BaseLayer.LaneChangeRejectAirRight");
    const State& SlideBegin = Add("BaseLayer.Slide.SlideBegin");
    const State& SlideLoop = Add("BaseLayer.Slide.SlideLoop");
    const State& FastFallEnd = Add("BaseLayer.Slide.FastFallEnd");
    const State& LaneChangeRejectSlideLeft = Add("BaseLayer.Slide.LaneChangeRejectSlideLeft");
    const State& LaneChangeRejectSlideRight = Add("BaseLayer.Slide.LaneChangeRejectSlideRight");
    const State& JumpStart = Add("BaseLayer.Jump.JumpStart");
    const State& JumpLoop = Add("BaseLayer.Jump.JumpLoop");
    // Stands beside JumpStart in the same group; there is no separate loop for the high jump.
    const State& JumpStartHigh = Add("BaseLayer.Jump.JumpStartHigh");
    const State& RunLoop = Add("BaseLayer.Run.RunLoop");
    const State& SlideEnd = Add("BaseLayer.Run.SlideEnd");
    const State& FallEnd = Add("BaseLayer.Run.FallEnd");
    const State& LaneChangeRejectRunLeft = Add("BaseLayer.Run.LaneChangeRejectRunLeft");
    const State& LaneChangeRejectRunRight = Add("BaseLayer.Run.LaneChangeRejectRunRight");
    // This state and the next three, the attacks, are all in Run; there are none for air or slide.
    const State& FrontAttack = Add("BaseLayer.Run.FrontAttack");
    const State& LaneChangeAttackLeft = Add("BaseLayer.Run.LaneChangeAttackLeft");
    const State& LaneChangeAttackRight = Add("BaseLayer.Run.LaneChangeAttackRight");
    const State& WhipAttack = Add("BaseLayer.Run.WhipAttack");
    const State& LaneChangeAirRight = Add("BaseLayer.LaneChange.LaneChangeAirRight");
    const State& LaneChangeAirLeft = Add("BaseLayer.LaneChange.LaneChangeAirLeft");
    const State& LaneChangeRunLeft = Add("BaseLayer.LaneChange.LaneChangeRunLeft");
    const State& LaneChangeRunRight = Add("BaseLayer.LaneChange.LaneChangeRunRight");
    const State& LaneChangeSlideLeft = Add("BaseLayer.LaneChange.LaneChangeSlideLeft");
    const State& LaneChangeSlideRight = Add("BaseLayer.LaneChange.LaneChangeSlideRight");
    const State& WallSplat = Add("BaseLayer.StunStates.WallSplat");
    const State& SlideImpact = Add("BaseLayer.StunStates.SlideImpact");
    const State& MidairWallImpact = Add("BaseLayer.StunStates.MidairWallImpact");
    const State& MidairForwardImpact = Add("BaseLayer.StunStates.MidairForwardImpact");
    const State& WaterGapSwimming = Add("BaseLayer.StunStates.WaterGapSwimming");
    const State& SpikeGapOuch = Add("BaseLayer.StunStates.SpikeGapOuch");
    const State& StumbleAndTrip = Add("BaseLayer.StunStates.StumbleAndTrip");
    const State& MidairWallImpactLoop = Add("BaseLayer.StunStates.MidairWallImpactLoop");
    const State& MidairWallImpactEnd = Add("BaseLayer.StunStates.MidairWallImpactEnd");
    const State& AirDeathForwardLoop = Add("BaseLayer.StunStates.AirDeathForwardLoop");
    const State& AirDeathForwardEnd = Add("BaseLayer.StunStates.AirDeathForwardEnd");
    const State& ForgiveRunFeet = Add("BaseLayer.Forgive.ForgiveRunFeet");
    const State& ForgiveRunHead = Add("BaseLayer.Forgive.ForgiveRunHead");
    const State& ForgiveAirHead = Add("BaseLayer.Forgive.ForgiveAirHead");
    const State& ForgiveRunShoulderLeft = Add("BaseLayer.Forgive.ForgiveRunShoulderLeft");
    const State& ForgiveRunShoulderRight = Add("BaseLayer.Forgive.ForgiveRunShoulderRight");
    const State& ForgiveAirShoulderLeft = Add("BaseLayer.Forgive.ForgiveAirShoulderLeft");
    const State& ForgiveAirShoulderRight = Add("BaseLayer.Forgive.ForgiveAirShoulderRight");
    const State& FullBodyInactive = Add("FullBodyOverrideLayer.FullBodyInactive");
    const State& Stumble = Add("UpperBodyLayer.Stumble");
    const State& UpperBodyInactive = Add("UpperBodyLayer.UpperBodyInactive");
  };
  static const StateTable& States();
  // Returns the very same object as the other runner's function, so even the addresses of the
  // parameters are equal.
  static const CHAR_CustomRunnerPawn::ParameterTable& Parameters() { return CHAR_CustomRunnerPawn::Parameters(); }
  static const CHAR_RunnerPawn_Base::LayerTable& Layers() { return CHAR_RunnerPawn_Base::Layers(); }
};

}  // namespace Ostrel::Nembra::RunnerMode
