/*
 * Turns the names inside two animator controllers into C++ members, so that a misspelt state name
 * in game code fails to compile. A StateTable hands its controller's path to AnimatorStateTable,
 * then registers its states through Add and keeps the returned references as members.
 * ParameterTable and LayerTable hold their entries by value, and the lists of parameters point at
 * those members. Game code reaches the tables through the static accessors States, Parameters and
 * Layers, which share one instance of each table.
 */
#pragma once
#include <vector>

#include "framework/actors/animator_state_table.h"

namespace Ostrel::Nembra::RunnerMode {

// States, parameters and layers of the runners' animator controller, named for code:
// runner.Play(CHAR_RunnerPawn_Base::States().RunLoop). All runners have the same ones.
struct CHAR_RunnerPawn_Base {
  // The base class is constructed before the members, so Add can be called from the initializers
  // below. They run in the order of declaration, which is therefore also the order of the Add
  // calls. A copy of this table would still refer to the states of the original, so pass the table
  // by reference.
  struct StateTable final : AnimatorStateTable {
    StateTable() : AnimatorStateTable("animation/runner/moves") {}
    using State = AnimatorControllerState;

    // A path names the layer first, then the group and last the state. Add receives only this
    // string, so a member can be renamed freely, but the string has to follow the controller.
    const State& SlideBegin = Add("BaseLayer.Slide.SlideBegin");
    const State& SlideLoop = Add("BaseLayer.Slide.SlideLoop");
    const State& LaneChangeRejectSlideLeft = Add("BaseLayer.Slide.LaneChangeRejectSlideLeft");
    const State& LaneChangeRejectSlideRight = Add("BaseLayer.Slide.LaneChangeRejectSlideRight");
    const State& SlideEnd = Add("BaseLayer.Slide.SlideEnd");

    const State& JumpStart = Add("BaseLayer.Jump.JumpStart");
    const State& JumpLoop = Add("BaseLayer.Jump.JumpLoop");
    const State& DoubleJump = Add("BaseLayer.Jump.DoubleJump");
    const State& TripleJump = Add("BaseLayer.Jump.TripleJump");
    const State& Fall = Add("BaseLayer.Jump.Fall");
    const State& FastFall = Add("BaseLayer.Jump.FastFall");
    const State& LaneChangeRejectAirRight = Add("BaseLayer.Jump.LaneChangeRejectAirRight");
    const State& LaneChangeRejectAirLeft = Add("BaseLayer.Jump.LaneChangeRejectAirLeft");

    // JumpHigh is nested in Jump, so these paths have four parts instead of three.
    const State& JumpStartHigh = Add("BaseLayer.Jump.JumpHigh.JumpStartHigh");
    const State& JumpStartLoop = Add("BaseLayer.Jump.JumpHigh.JumpStartLoop");
    const State& JumpPadApexLoop = Add("BaseLayer.Jump.JumpHigh.JumpPadApexLoop");

    // The landings FallEnd, HighFallEnd and FastFallEnd belong to the group Run, although Fall and
    // FastFall are in Jump. The group cannot be derived from a member's name.
    const State& RunLoop = Add("BaseLayer.Run.RunLoop");
    const State& FallEnd = Add("BaseLayer.Run.FallEnd");
    const State& LaneChangeRejectRunLeft = Add("BaseLayer.Run.LaneChangeRejectRunLeft");
    const State& LaneChangeRejectRunRight = Add("BaseLayer.Run.LaneChangeRejectRunRight");
    const State& FrontAttack = Add("BaseLayer.Run.FrontAttack");
    const State& LaneChangeAttackLeft = Add("BaseLayer.Run.LaneChangeAttackLeft");
    const State& LaneChangeAttackRight = Add("BaseLayer.Run.LaneChangeAttackRight");
    const State& WhipAttack = Add("BaseLayer.Run.WhipAttack");
    const State& HighFallEnd = Add("BaseLayer.Run.HighFallEnd");
    const State& PoisonRun = Add("BaseLayer.Run.PoisonRun");
    const State& FastFallEnd = Add("BaseLayer.Run.FastFallEnd");
    const State& Frozen = Add("BaseLayer.Run.Frozen");
    const State& IceRun = Add("BaseLayer.Run.IceRun");
    const State& FireRun = Add("BaseLayer.Run.FireRun");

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

    const State& PWR_MoonBoots = Add("BaseLayer.Powers.PWR_MoonBoots");

    const State& IdleA = Add("BaseLayer.HUB_WaitingForRunStart.IdleA");
    const State& IdleB = Add("BaseLayer.HUB_WaitingForRunStart.IdleB");
    const State& IdleC = Add("BaseLayer.HUB_WaitingForRunStart.IdleC");
    const State& RunStartIntro = Add("BaseLayer.HUB_WaitingForRunStart.RunStartIntro");
    const State& IdleD = Add("BaseLayer.HUB_WaitingForRunStart.IdleD");
    const State& IdleBase = Add("BaseLayer.HUB_WaitingForRunStart.IdleBase");

    const State& UI_Celebration = Add("BaseLayer.UI.UI_Celebration");
    const State& UI_Idle = Add("BaseLayer.UI.UI_Idle");

    // From here on the states are outside of BaseLayer. The first part of each path equals the
    // name of a layer in LayerTable.
    const State& FullBodyInactive = Add("FullBodyOverrideLayer.FullBodyInactive");

    const State& Stumble = Add("UpperBodyLayer.Stumble");
    const State& UpperBodyInactive = Add("UpperBodyLayer.UpperBodyInactive");
    // Not the trigger of the same name: States().LookBack is a state, Parameters().LookBack a
    // parameter.
    const State& LookBack = Add("UpperBodyLayer.LookBack");
  };
  static const StateTable& States();

  // The string is the parameter's name in the controller, the member's type its kind. A new bool,
  // float or int parameter also has to be entered by hand in the matching list below, or code that
  // walks through the lists will miss it.
  struct ParameterTable {
    AnimatorControllerParameterInt STATE_TRANSITION{"STATE_TRANSITION"};
    AnimatorControllerParameterInt LaneChangeAirRejectTransitionState{"LaneChangeAirRejectTransitionState"};
    AnimatorControllerParameterInt AirForgivenessState{"AirForgivenessState"};
    AnimatorControllerParameterBool IsPoisonGround{"IsPoisonGround"};
    AnimatorControllerParameterBool isFrozen{"isFrozen"};
    AnimatorControllerParameterInt RandomIdle{"RandomIdle"};  // index of the next idle animation
    AnimatorControllerParameterFloat RunSpeed{"RunSpeed"};  // metres a second
    // Triggers are in none of the lists below, so code that needs LookBack or Celebration has to
    // name them.
    AnimatorControllerParameterTrigger LookBack{"LookBack"};
    AnimatorControllerParameterTrigger Celebration{"Celebration"};

    // The pointers lead to members of this table and live as long as it does: to the end of the
    // program for the table from Parameters(), but only to the end of the scope for a local copy.
    // The other lists work the same way.
    std::vector<const AnimatorControllerParameterBool*> AllBoolParameters() const {
      return {&IsPoisonGround, &isFrozen};
    }
    std::vector<const AnimatorControllerParameterFloat*> AllFloatParameters() const { return {&RunSpeed}; }
    std::vector<const AnimatorControllerParameterInt*> AllIntParameters() const {
      return {&STATE_TRANSITION, &LaneChangeAirRejectTransitionState, &AirForgivenessState, &RandomIdle};
    }
  };
  static const ParameterTable& Parameters();

  // The numbers count up from 0 in the order of declaration, and the names are the first parts of
  // the state paths above. A renamed layer needs a change in both places.
  struct LayerTable {
    AnimatorControllerLayer BaseLayer{"BaseLayer", 0};
    AnimatorControllerLayer FullBodyOverrideLayer{"FullBodyOverrideLayer", 1};
    AnimatorControllerLayer UpperBodyLayer{"UpperBodyLayer", 2};
  };
  static const LayerTable& Layers();
};

// States of the young Gharrow, who stands beside the road.
struct CHAR_Gharrow {
  // Works like the runners' StateTable, but for a controller without groups: a path here is just
  // layer and state.
  struct StateTable final : AnimatorStateTable {
    StateTable() : AnimatorStateTable("animation/young_gharrow/moves") {}
    using State = AnimatorControllerState;

    // This layer is written with a space, unlike the runners' BaseLayer, so paths cannot be copied
    // from one table to the other.
    const State& Run = Add("Base Layer.Run");
    const State& Ready = Add("Base Layer.Ready");
    // A C++ name cannot contain a space, so the member has an underscore where the string keeps
    // the space.
    const State& Ready_Loop = Add("Base Layer.Ready Loop");
    const State& Swipe = Add("Base Layer.Swipe");
    const State& Resolution = Add("Base Layer.Resolution");
    const State& Sleep = Add("Base Layer.Sleep");
    const State& Wake = Add("Base Layer.Wake");
    const State& Action = Add("Base Layer.Action");
  };
  static const StateTable& States();

  struct ParameterTable {
    AnimatorControllerParameterInt STATE_TRANSITION{"STATE_TRANSITION"};
    std::vector<const AnimatorControllerParameterInt*> AllIntParameters() const { return {&STATE_TRANSITION}; }
  };
  static const ParameterTable& Parameters();

  struct LayerTable {
    AnimatorControllerLayer Base_Layer{"Base Layer", 0};
  };
  static const LayerTable& Layers();
};

}  // namespace Ostrel::Nembra::RunnerMode
