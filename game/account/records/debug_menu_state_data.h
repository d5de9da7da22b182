#pragma once
#include <string>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor {

// What developers have switched on in the debug menu, in the save file of this device.
struct DebugMenuStateData {
  bool NoLargeVariantsIsOn = false;  // of the road's ground
  bool InvincibilityNoDeathIsOn = false, InvincibilityNoDamageIsOn = false;  // of the runner
  bool PerkChoiceMomentsDisabled = false;

  // What can be read and seen during a run.
  bool TrackReadoutIsOn = false, ScoreHudIsOn = false, FPSReadoutIsOn = false, DistanceRanReadoutIsOn = false,
       ElevationReadoutIsOn = false, PawnStateIsOn = false, PowersHudIsOn = false, ChaserReadoutIsOn = false,
       SwipeInfoOverlayIsOn = false, DebugBracketIsOn = false, TouchPointsOverlayIsOn = false;
  bool TombstoneHudIsOn = true;  // after a run: where it ended, and why
  float ReadoutOpacity = 0.3f;  // of what lies behind the texts
  bool DrawerIsOn = false;

  std::string OverridingSegmentThemeRef;  // the land that runs begin in; empty: as the road says
  int ColorblindMode = 0;  // see ColorblindMode: the game as people see it who see colours differently

  static void Describe(TypeBuilder<DebugMenuStateData>& type) {
    type.Field("_NoLargeVariantsIsOn", &DebugMenuStateData::NoLargeVariantsIsOn)
        .Field("InvincibilityNoDeathIsOn", &DebugMenuStateData::InvincibilityNoDeathIsOn)
        .Field("InvincibilityNoDamageIsOn", &DebugMenuStateData::InvincibilityNoDamageIsOn)
        .Field("TrackReadoutIsOn", &DebugMenuStateData::TrackReadoutIsOn)
        .Field("ScoreHudIsOn", &DebugMenuStateData::ScoreHudIsOn)
        .Field("FPSReadoutIsOn", &DebugMenuStateData::FPSReadoutIsOn)
        .Field("DistanceRanReadoutIsOn", &DebugMenuStateData::DistanceRanReadoutIsOn)
        .Field("ElevationReadoutIsOn", &DebugMenuStateData::ElevationReadoutIsOn)
        .Field("PawnStateIsOn", &DebugMenuStateData::PawnStateIsOn)
        .Field("DrawerIsOn", &DebugMenuStateData::DrawerIsOn)
        .Field("PowersHudIsOn", &DebugMenuStateData::PowersHudIsOn)
        .Field("PerkChoiceMomentsDisabled", &DebugMenuStateData::PerkChoiceMomentsDisabled)
        .Field("ChaserReadoutIsOn", &DebugMenuStateData::ChaserReadoutIsOn)
        .Field("TombstoneHudIsOn", &DebugMenuStateData::TombstoneHudIsOn)
        .Field("SwipeInfoOverlayIsOn", &DebugMenuStateData::SwipeInfoOverlayIsOn)
        .Field("DebugBracketIsOn", &DebugMenuStateData::DebugBracketIsOn)
        .Field("TouchPointsOverlayIsOn", &DebugMenuStateData::TouchPointsOverlayIsOn)
        .Field("OverridingSegmentThemeRef", &DebugMenuStateData::OverridingSegmentThemeRef)
        .Field("ColorblindMode", &DebugMenuStateData::ColorblindMode)
        .Field("ReadoutOpacity", &DebugMenuStateData::ReadoutOpacity);
  }
};

}  // namespace Vantor
