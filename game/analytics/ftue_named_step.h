#pragma once
#include <cstdint>
#include <string>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::FTUE {

// Steps of a new player between the first start and the second run. Their names are part of the sent data.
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

// The lessons that the player can still take. Registered by the tutorial.
class IOfferedLessons {
 public:
  virtual bool HasAvailableTriggers() const = 0;
  virtual int GetCollectionVersion() const = 0;
  virtual std::string GetCollectionID() const = 0;

 protected:
  ~IOfferedLessons() = default;
};

struct FTUENamedStep {
  // Sends the step every time while lessons are left, and otherwise only if this device has never sent it.
  static void SendEvent(FtueStepNames name, FtueStepSequenceIds sequenceId);
};

}  // namespace Vantor::FTUE
