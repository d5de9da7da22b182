/*
 * Reports how far a new player has come, and remembers in the preferences which steps were sent.
 * The snake case name of a step is both the sent name and the preferences key. Renaming a step
 * thus changes the data and also makes devices send it again.
 */
#include "game/analytics/ftue_named_step.h"

#include "engine/storage/preferences.h"
#include "framework/objects/service_locator.h"
#include "game/analytics/start_events.h"

namespace Vantor::FTUE {

EnumNames<FtueStepNames> NamesOf(FtueStepNames) {
  using enum FtueStepNames;
  static constexpr std::pair<std::string_view, FtueStepNames> names[] = {
      {"FirstOpen", FirstOpen},
      {"SplashScreen", SplashScreen},
      {"LoadScreenStart", LoadScreenStart},
      {"UIManagerInit", UIManagerInit},
      {"AgeConsentShown", AgeConsentShown},
      {"AgeConsentCompleted", AgeConsentCompleted},
      {"CheckInternetConnection", CheckInternetConnection},
      {"NoInternetConnectionPopupShown", NoInternetConnectionPopupShown},
      {"DovuConnectionStarted", DovuConnectionStarted},
      {"DovuConnectionComplete", DovuConnectionComplete},
      {"FetchSatoriFlagsComplete", FetchSatoriFlagsComplete},
      {"ShaderWarmupStart", ShaderWarmupStart},
      {"ShaderWarmupFinish", ShaderWarmupFinish},
      {"PrivacyPolicy", PrivacyPolicy},
      {"GdprConsent", GdprConsent},
      {"AdConsent", AdConsent},
      {"Att", Att},
      {"LoadScreenComplete", LoadScreenComplete},
      {"PushNotification", PushNotification},
      {"Reach250Meters", Reach250Meters},
      {"DieInFirstRun", DieInFirstRun},
      {"FirstEndRunScreen", FirstEndRunScreen},
      {"EndOfRunScreen", EndOfRunScreen},
      {"HitContinueEndFirstRun", HitContinueEndFirstRun},
      {"StartSecondRun", StartSecondRun},
      {"SecondEndRunScreen", SecondEndRunScreen},
      {"HitContinueEndSecondRun", HitContinueEndSecondRun}};
  return names;
}

EnumNames<FtueStepSequenceIds> NamesOf(FtueStepSequenceIds) {
  using enum FtueStepSequenceIds;
  static constexpr std::pair<std::string_view, FtueStepSequenceIds> names[] = {
      {"PreLoadscreen", PreLoadscreen},
      {"Loadscreen", Loadscreen},
      {"FirstRunFTUESequence", FirstRunFTUESequence},
      {"SecondRunFTUESequence", SecondRunFTUESequence}};
  return names;
}

void FTUENamedStep::SendEvent(FtueStepNames name, FtueStepSequenceIds sequenceId) {
  // FirstOpen becomes "first_open".
  const std::string step = Analytics::AnalyticsEvent::SnakeCaseNameOf(Format("{0}", name));
  // Null if no lessons are registered. The step then counts as having no lessons left, so it is
  // sent once, and the event keeps its default collection fields.
  const auto* const lessons = ServiceLocator::Find<IOfferedLessons>();
  const bool hasLessonsLeft = lessons && lessons->HasAvailableTriggers();
  if (!hasLessonsLeft && preferences->GetInt(step) > 0) return;
  Analytics::FTUEStep event;
  if (lessons) {
    event.CollectionVersion = lessons->GetCollectionVersion();
    event.CollectionId = lessons->GetCollectionID();
  }
  // Sent as it is written in the table, for example "PreLoadscreen", while the step name is in
  // snake case.
  event.SequenceId = Format("{0}", sequenceId);
  event.StepName = step;
  event.LogEvent();
  // Set after the logging, and also while lessons are left. Once these run out, a step that was
  // already sent is not repeated.
  preferences->SetInt(step, 1);
}

}  // namespace Vantor::FTUE
