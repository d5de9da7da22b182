/*
 * Builds addresses with GET parameters and maps device error codes to HTTP statuses. UrlHelper
 * picks the registered names, asks the derived class for their values and lets UrlBuilder join
 * them.
 */
#include "framework/platform/urls.h"

#include <algorithm>

namespace Ostrel::Nembra::Utilities {

void UrlBuilder::AddGETParameter(const std::string& name, const std::string& value) {
  if (std::string* values = parameters_.Find(name)) {
    *values += "," + value;
  } else {
    parameters_.Add(name, value);
  }
}

std::string UrlBuilder::ToString() const {
  std::string text = Url;
  // Only the first parameter gets '?', so Url must not contain a query already.
  char before = '?';
  for (const auto& [name, values] : parameters_) {
    text += before + name + "=" + values;
    before = '&';
  }
  return text;
}

GETParameter UrlHelper::FindGETParameterAtIndex(int index) const {
  return index >= 0 && index < GETParameterCount() ? GETParameters[index] : GETParameter();
}

int UrlHelper::DeterminGETParameterIndex(const std::string& name) const {
  // An empty name is never looked up, so it gives -1 even if an entry has no name.
  const auto found = name.empty() ? GETParameters.end() : std::ranges::find(GETParameters, name, &GETParameter::Name);
  return found == GETParameters.end() ? -1 : static_cast<int>(found - GETParameters.begin());
}

std::string UrlHelper::BuildUrlWithParameters(const std::string& url, const std::vector<std::string>& parameters) {
  UrlBuilder builder(url);
  for (const std::string& name : parameters) {
    // Unregistered names are skipped silently. Both calls are virtual, so a derived helper
    // decides.
    if (IsGETParameterValid(name)) builder.AddGETParameter(name, DetermineGETParameterValue(name));
  }
  return builder.ToString();
}

std::int64_t WebRequestErrorConverter::Convert(std::int64_t errorCode) {
  switch (errorCode) {
    case BadServerResponse: return 500;
    case NotConnectedToInternet:
    case CannotFindHost: return 404;
    case TimedOut: return 408;
    case Unknown: return 400;
    // Covers the remaining codes from -1017 to -999: BadURL (-1000) becomes 400, while 200 or -998
    // is returned unchanged.
    default: return errorCode >= CannotParseResponse && errorCode <= Cancelled ? 400 : errorCode;
  }
}

}  // namespace Ostrel::Nembra::Utilities
