#pragma once
#include <cstdint>
#include <string>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::FTUE {

// Moments on a new player's way from the first start to the second run. Their names are part of what is sent.
enum class FtueStepNames : std::uint8_t {
  FirstOpen,
  SplashScreen,
  LoadScreenStart,
  UIManagerInit,
  AgeConsentShown,
  AgeConsentCompleted,
  CheckInternetConnection,
  NoInternetConnectionPopupShown,
  DovuConnectionStarted,
  DovuConnectionComplete,
  FetchSatoriFlagsComplete,
  ShaderWarmupStart,
  ShaderWarmupFinish,
  PrivacyPolicy,
  GdprConsent,
  AdConsent,
  Att,
  LoadScreenComplete,
  PushNotification,
  Reach250Meters,
  DieInFirstRun,
  FirstEndRunScreen,
  EndOfRunScreen,
  HitContinueEndFirstRun,
  StartSecondRun,
  SecondEndRunScreen,
  HitContinueEndSecondRun
};
EnumNames<FtueStepNames> NamesOf(FtueStepNames);

enum class FtueStepSequenceIds : std::uint8_t {
  PreLoadscreen,
  Loadscreen,
  FirstRunFTUESequence,
  SecondRunFTUESequence
};
EnumNames<FtueStepSequenceIds> NamesOf(FtueStepSequenceIds);

// What can still be learnt. Registered by whoever teaches.
class IOfferedLessons {
 public:
  virtual bool HasAvailableTriggers() const = 0;
  virtual int GetCollectionVersion() const = 0;
  virtual std::string GetCollectionID() const = 0;

 protected:
  ~IOfferedLessons() = default;
};

struct FTUENamedStep {
  // Each time while there is something left to learn, then once on this device.
  static void SendEvent(FtueStepNames name, FtueStepSequenceIds sequenceId);
};

}  // namespace Vantor::FTUE
