#pragma once
#include <optional>

#include "engine/data/event.h"
#include "engine/errors/errors.h"
#include "engine/objects/component.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor::Ads {

enum class AdFormat : std::uint8_t { Interstitial, Rewarded };

// What a network tells of a video that it has shown.
struct AdInfo {
  AdFormat Format{};
  std::string AdUnit, Placement, Network;
  std::string DemandSide;  // who has paid for it; empty when nobody tells
  double Revenue = 0;  // US dollars
};

// Where the videos come from. It stands beside the ApplovinInitializer in session/videos: for another network, put
// another class there. Its events come on the main thread, and never inside a call.
class VideoNetwork : public Component {
 public:
  virtual void Start(std::vector<std::string> adUnits) = 0;  // none named: all; answers by Started
  virtual std::optional<bool> Consent() const { return {}; }  // the player's answer; none when nobody has asked him
  virtual void RefuseConsent() {}
  // Its own question, put again to who has answered before. Fails with what keeps it from asking.
  virtual Task<> AskForConsentAgain() { throw InvalidOperation(Platform() + " has no question of its own"); }
  virtual void SetDoNotSell(bool /*on*/) {}
  virtual std::string Platform() const = 0;  // what it is called where things are counted
  virtual std::string Country() const { return ""; }  // of the player

  virtual void Load(AdFormat format, const std::string& adUnit) = 0;  // answers by Loaded or LoadFailed
  virtual bool IsReady(AdFormat format) const = 0;
  virtual void Show(AdFormat format, const std::string& adUnit, const std::string& placement) = 0;

  Event<> Started;
  Event<AdFormat> Loaded, LoadFailed;
  Event<const AdInfo&> Displayed, DisplayFailed, Hidden;
  Event<const AdInfo&> Earned;  // seen to the end; before or after Hidden
  Event<const AdInfo&> Paid;
};

}  // namespace Vantor::Ads
