#include "game/runner/revive/revive_settings.h"

#include "game/powers/power.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<ReviveSettings::PowerActivationTiming> NamesOf(ReviveSettings::PowerActivationTiming) {
  using enum ReviveSettings::PowerActivationTiming;
  static constexpr std::pair<std::string_view, ReviveSettings::PowerActivationTiming> names[] = {
      {"BeforeCountdown", BeforeCountdown}, {"AfterCountdown", AfterCountdown}};
  return names;
}

void ReviveSettings::Describe(TypeBuilder<ReviveSettings>& type) {
  type.Field("MinSearchDistance", &ReviveSettings::MinSearchDistance)
      .Field("MaxSearchDistance", &ReviveSettings::MaxSearchDistance)
      .Field("HazardMask", &ReviveSettings::HazardMask)
      .Field("ShowCountdown", &ReviveSettings::ShowCountdown)
      .Field("ResumeInSeconds", &ReviveSettings::ResumeInSeconds)
      .Field("TimeScaleDuringCountdown", &ReviveSettings::TimeScaleDuringCountdown)
      .Field("PauseRunnerAnimationDuringCountdown", &ReviveSettings::PauseRunnerAnimationDuringCountdown)
      .Field("AllowPlayerInputDuringCountdown", &ReviveSettings::AllowPlayerInputDuringCountdown_)
      .Field("PowerTiming", &ReviveSettings::PowerTiming_)
      .Field("PostSaveMePower", &ReviveSettings::PostSaveMePower_)
      .Field("DrawRespawnPoints", &ReviveSettings::DrawRespawnPoints)
      .Field("SpawnPointDrawer", &ReviveSettings::SpawnPointDrawer);
}

std::shared_ptr<Power> ReviveSettings::PostSaveMePower() const {
  return Power::CreateFrom(PostSaveMePower_.GetEntry());
}

}  // namespace Ostrel::Nembra::RunnerMode
