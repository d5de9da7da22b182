/*
 * Turns the fields of the video events into the name and value pairs that are sent.
 * SessionConsentEvent and CustomAdImpression add theirs after the common parameters, while
 * AdImpression leaves the common ones out and sends only its own list.
 */
#include "game/analytics/ad_events.h"

// Parameters are sent in the order of these lists.
namespace Vantor::Analytics {

// The number keeps up to 16 decimals without trailing zeros, so 0.0125 gives "0.0125" and 0 gives
// "0". The auto parameter lets a double keep the digits that a float would lose.
static std::string InDollars(auto value) { return Format("{0:0.################}", value); }

void SessionConsentEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "ConsentPlacement", ConsentPlacement);
  AddParam(parameters, "Response", Response);
  AddParam(parameters, "Retrigger", Retrigger);
}

void CustomAdImpression::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "AdInteraction", AdInteraction);
  AddParam(parameters, "AdPlatform", AdPlatform);
  AddParam(parameters, "AdSource", AdSource);
  AddParam(parameters, "AdUnitName", AdUnitName);
  AddParam(parameters, "AdDspName", AdDspName);
  AddParam(parameters, "AdFormat", AdFormat);
  AddParam(parameters, "Currency", Currency);
  AddParam(parameters, "Location", Location);
  AddParam(parameters, "NetworkStatus", NetworkStatus);
  AddParam(parameters, "ErrorMessage", ErrorMessage);
  AddParam(parameters, "ValueInUsd", InDollars(ValueInUsd));
}

void AdImpression::FillEventSpecificParams(Parameters& parameters) const {
  // Ad is a reference to the event passed to the constructor, so that event must still exist when
  // the parameters are made.
  const std::string value = InDollars(Revenue);
  const Parameters own = {{"ad_platform", Ad.AdPlatform},
                          {"ad_source", Ad.AdSource},
                          {"ad_unit_name", Ad.AdUnitName},
                          {"ad_dsp_name", Ad.AdDspName},
                          {"ad_format", Ad.AdFormat},
                          {"value", value},
                          {"value_in_USD", value},
                          {"currency", Ad.Currency},
                          {"ad_interaction", Ad.AdInteraction},
                          {"location", Ad.Location},
                          {"network_status ", Ad.NetworkStatus},  // the trailing blank is part of the established name
                          {"dsp_name", Ad.AdDspName}};
  // Inserting directly bypasses the check for repeated names in AnalyticsEvent::Add, so the names
  // in this list must differ from each other.
  parameters.insert(parameters.end(), own.begin(), own.end());
}

}  // namespace Vantor::Analytics
