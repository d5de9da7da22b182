#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "framework/collections/ordered_map.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Builds "address?x=1,3&y=2". Names and values are not encoded: encode special characters before.
class UrlBuilder {
 public:
  explicit UrlBuilder(std::string url = "") : Url(std::move(url)) {}
  std::string Url;
  // A repeated name gets a further value.
  void AddGETParameter(const std::string& name, const std::string& value);
  void ClearParameters() { parameters_.Clear(); }
  std::string ToString() const;

 private:
  OrderedMap<std::string, std::string> parameters_;
};

struct GETParameter {
  std::string Name, DisplayName;
  std::string BuildFullDisplayName() const { return DisplayName + " (" + Name + ")"; }
};

// Builds addresses from parameters that derived classes register and give values to.
class UrlHelper {
 public:
  virtual ~UrlHelper() = default;
  int GETParameterCount() const { return static_cast<int>(GETParameters.size()); }
  GETParameter FindGETParameterAtIndex(int index) const;  // an empty one when out of range
  int DeterminGETParameterIndex(const std::string& name) const;  // -1 when there is none
  std::string BuildUrlWithParameters(const std::string& url, const std::vector<std::string>& parameters);

  static void Forget() { GETParameters.clear(); }

  virtual bool IsGETParameterValid(const std::string& name) const { return DeterminGETParameterIndex(name) >= 0; }
  virtual std::string DetermineGETParameterValue(const std::string& /*name*/) const { return ""; }

 protected:
  static constexpr std::string_view ValueDelimiter = ",", DefaultEmptyListValue = "NONE";  // for lists of values
  inline static constinit std::vector<GETParameter> GETParameters;  // shared by all helpers
};

struct WebRequestErrorConverter {
  enum NSURLError : std::int64_t {
    Unknown = -1,
    Cancelled = -999,
    BadURL = -1000,
    TimedOut = -1001,
    UnsupportedURL = -1002,
    CannotFindHost = -1003,
    CannotConnectToHost = -1004,
    NetworkConnectionLost = -1005,
    DNSLookupFailed = -1006,
    HTTPTooManyRedirects = -1007,
    ResourceUnavailable = -1008,
    NotConnectedToInternet = -1009,
    RedirectToNonExistentLocation = -1010,
    BadServerResponse = -1011,
    UserCancelledAuthentication = -1012,
    UserAuthenticationRequired = -1013,
    ZeroByteResource = -1014,
    CannotDecodeRawData = -1015,
    CannotDecodeContentData = -1016,
    CannotParseResponse = -1017
  };
  // Converts a device's own error codes to HTTP statuses; other codes stay as they are.
  static std::int64_t Convert(std::int64_t errorCode);
};

}  // namespace Ostrel::Nembra::Utilities
