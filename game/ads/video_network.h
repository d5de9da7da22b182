#pragma once
#include <optional>

#include "engine/data/event.h"
#include "engine/errors/errors.h"
#include "engine/objects/component.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor::Ads {

enum class AdFormat : std::uint8_t { Interstitial, Rewarded };

// What a network reports about a video that it showed.
struct AdInfo {
  AdFormat Format{};
  std::string AdUnit, Placement, Network;
  std::string DemandSide;  // the advertiser's platform; empty if unknown
  double Revenue = 0;  // US dollars
};

// Why a network could not ask for consent.
struct ConsentError : Error {
  explicit ConsentError(const std::string& text, int consentCode = 0, std::string code = "Unspecified")
      : Error(text), ConsentCode(consentCode), Code(std::move(code)) {}
  int ConsentCode;  // of the service that asks for the network
  std::string Code;
};

// Source of the videos. This component stands beside the ApplovinInitializer in session/videos; for another network,
// put another class there. All events are called on the main thread, and never from inside a call to this class.
class VideoNetwork : public Component {
 public:
  // An empty list starts all ad units; calls Started when done.
  virtual void Start(std::vector<std::string> adUnits) = 0;
  virtual std::optional<bool> Consent() const { return {}; }  // the player's answer; empty if he was not asked yet
  virtual void RefuseConsent() {}
  // Shows the network's question for consent again after the player has answered it. Throws ConsentError if it cannot
  // be shown.
  virtual Task<> AskForConsentAgain() { throw ConsentError(Platform() + " has no question of its own"); }
  virtual void SetDoNotSell(bool /*on*/) {}
  virtual std::string Platform() const = 0;  // name of the network in analytics
  virtual std::string Country() const { return ""; }  // the player's country

  virtual void Load(AdFormat format, const std::string& adUnit) = 0;  // calls Loaded or LoadFailed when done
  virtual bool IsReady(AdFormat format) const = 0;
  virtual void Show(AdFormat format, const std::string& adUnit, const std::string& placement) = 0;

  Event<> Started;
  Event<AdFormat> Loaded, LoadFailed;
  Event<const AdInfo&> Displayed, DisplayFailed, Hidden;
  Event<const AdInfo&> Earned;  // raised when the player has watched the video to the end, before or after Hidden
  Event<const AdInfo&> Paid;
};

}  // namespace Vantor::Ads
