#pragma once
#include <string>

#include "game/account/runner_save_data.h"
#include "game/names.h"

namespace Vantor {

// The settings of the debug menu, in the save file of this device.
struct DebugMenuStateData : DebugSaveData {
  bool InvincibilityNoDeathIsOn = false, InvincibilityNoDamageIsOn = false;  // protects the runner
  bool PerkChoiceMomentsDisabled = false;

  // Texts and marks shown during a run.
  bool TrackReadoutIsOn = false, ScoreHudIsOn = false, FPSReadoutIsOn = false, DistanceRanReadoutIsOn = false,
       ElevationReadoutIsOn = false, PawnStateIsOn = false, PowersHudIsOn = false, ChaserReadoutIsOn = false,
       SwipeInfoOverlayIsOn = false, DebugBracketIsOn = false, TouchPointsOverlayIsOn = false;
  bool TombstoneHudIsOn = true;  // after a run: shows where and why it ended
  float ReadoutOpacity = 0.3f;  // opacity of the background behind the texts, from 0 to 1
  bool DrawerIsOn = false;

  std::string OverridingSegmentThemeRef;  // the land in which runs begin; empty: chosen by the road
  int ColorblindMode = 0;  // simulates a colour vision deficiency, see ColorblindMode

  static void Describe(TypeBuilder<DebugMenuStateData>& type) {
    type.Base<DebugSaveData>()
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
