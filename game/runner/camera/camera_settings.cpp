/*
 * Gives the camera settings their field and enum names and answers lookups in the preset lists.
 * The Describe functions tie a text name to each field, and NamesOf does the same for enum values.
 * The lookups return pointers into the lists held by CameraSettings, so a result is valid only as
 * long as the asset lives and its list is unchanged.
 */
#include "game/runner/camera/camera_settings.h"

#include <algorithm>

namespace Vantor {
namespace {

constexpr std::pair<std::string_view, DurationConditions> ConditionNames[] = {
    {"Time", DurationConditions::Time},
    {"IsGrounded", DurationConditions::IsGrounded},
    {"IsNotGrounded", DurationConditions::IsNotGrounded},
    {"UntilNewCameraGetsTriggered", DurationConditions::UntilNewCameraGetsTriggered}};

// The values are 0, 2 and 4, so a name has to be paired with its value and cannot be derived from
// its place in the list.
constexpr std::pair<std::string_view, CameraShakeSettings> ShakeNames[] = {
    {"Disable", CameraShakeSettings::Disable},
    {"ShakeAfterHitEnemies", CameraShakeSettings::ShakeAfterHitEnemies},
    {"ShakeAfterTakeDamage", CameraShakeSettings::ShakeAfterTakeDamage}};

// Compares the whole text, case included, with the chosen member of each entry. The first match
// wins over later duplicates, and no match gives null.
template <class T>
const T* FirstWith(const std::vector<T>& list, std::string T::*member, std::string_view text) {
  const auto found = std::ranges::find(list, text, member);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

// The parameter is unnamed because only its type matters: it selects the overload for the enum.
EnumNames<DurationConditions> NamesOf(DurationConditions) { return ConditionNames; }
EnumNames<CameraShakeSettings> NamesOf(CameraShakeSettings) { return ShakeNames; }

void CameraAttributes::Describe(TypeBuilder<CameraAttributes>& type) {
  type.Field("Name", &CameraAttributes::Name)
      .Field("Offset", &CameraAttributes::Offset)
      .Field("FollowSpeedDelay", &CameraAttributes::FollowSpeedDelay)
      .Field("Tilt", &CameraAttributes::Tilt)
      .Field("LensFOV", &CameraAttributes::LensFOV)
      .Field("PawnStateToActivate", &CameraAttributes::PawnStateToActivate)
      .Field("UseSegmentNameToActivate", &CameraAttributes::UseSegmentNameToActivate)
      .Field("StringInSegmentToCheck", &CameraAttributes::StringInSegmentToCheck)
      .Field("WaitUntilSegmentNoLongerHasString", &CameraAttributes::WaitUntilSegmentNoLongerHasString)
      .Field("ConditionToStop", &CameraAttributes::ConditionToStop)
      .Field("TimeToStayActive", &CameraAttributes::TimeToStayActive)
      .Field("TransitionDurationStart", &CameraAttributes::TransitionDurationStart)
      .Field("TransitionDurationEnd", &CameraAttributes::TransitionDurationEnd)
      .Field("CanBeInterrupted", &CameraAttributes::CanBeInterrupted);
}

void RigCameraEntry::Describe(TypeBuilder<RigCameraEntry>& type) {
  type.Field("Name", &RigCameraEntry::Name)
      .Field("Template", &RigCameraEntry::Template)
      .Field("TransitionStyle", &RigCameraEntry::TransitionStyle)
      .Field("TransitionDuration", &RigCameraEntry::TransitionDuration)
      .Field("ConditionToStop", &RigCameraEntry::ConditionToStop)
      .Field("TimeToStayActive", &RigCameraEntry::TimeToStayActive);
}

void CameraSettings::Describe(TypeBuilder<CameraSettings>& type) {
  type.Field("MainCamera", &CameraSettings::MainCamera_)
      .Field("Cameras", &CameraSettings::Cameras_)
      .Field("RigCameras", &CameraSettings::RigCameras_)
      .Field("ShakeSettings", &CameraSettings::ShakeSettings_)
      .Field("ShakeIntensity", &CameraSettings::ShakeIntensity_)
      .Field("ShakeDuration", &CameraSettings::ShakeDuration_)
      .Field("UseHorizontalClamp", &CameraSettings::UseHorizontalClamp_)
      .Field("HorizontalClampThreshold", &CameraSettings::HorizontalClampThreshold_);
}

// Searches Cameras_ only, so the name of MainCamera_ gives null unless a preset in the list shares
// it.
const CameraAttributes* CameraSettings::GetAttributesByName(std::string_view nameToSearch) const {
  return FirstWith(Cameras_, &CameraAttributes::Name, nameToSearch);
}
// PawnStateToActivate is empty by default, so an empty state name would match the first preset
// that has no state.
const CameraAttributes* CameraSettings::GetAttributesByRunnerPawnState(std::string_view runnerPawnStateName) const {
  return FirstWith(Cameras_, &CameraAttributes::PawnStateToActivate, runnerPawnStateName);
}
// With three presets, 0 to 2 give a preset, while -1 and 3 give null.
const CameraAttributes* CameraSettings::GetAttributesByIndex(int index) const {
  return index >= 0 && index < std::ssize(Cameras_) ? &Cameras_[index] : nullptr;
}
// RunnerCameraController subtracts the start of RigCameras_ from this pointer to get the entry's
// index, so it must point into the list and not to a copy.
const RigCameraEntry* CameraSettings::GetRigCameraByName(std::string_view nameToSearch) const {
  return FirstWith(RigCameras_, &RigCameraEntry::Name, nameToSearch);
}

}  // namespace Vantor
