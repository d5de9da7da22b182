/*
 * Builds the part that analytics events have in common, and the ids of runs. The constructor
 * captures id, scene, session, player and local time, so they describe the moment the event was
 * made and not the moment it is sent. GetEventParams puts the common parameters before those of
 * the event type, and LogEvent hands the event over for sending.
 */
#include "game/analytics/analytics_event.h"

#include <algorithm>
#include <array>

#include "engine/scenes/scenes.h"
#include "engine/text/date_time.h"
#include "engine/text/guid.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/platform/runtime_build_info.h"

namespace Vantor::Analytics {
namespace {

std::string ToBase64(const std::array<std::uint8_t, 16>& bytes) {
  constexpr std::string_view Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  std::string text;
  for (std::size_t i = 0; i < bytes.size(); i += 3) {
    std::uint32_t three = 0;
    // Bytes past the end count as 0. The 16 bytes make six groups and thus 24 characters; a last
    // byte of 255 first becomes "/wAA" and then "/w==" through the padding below.
    for (std::size_t k = 0; k < 3; ++k) three = three << 8 | (i + k < bytes.size() ? bytes[i + k] : 0u);
    for (int shift = 18; shift >= 0; shift -= 6) text += Digits[three >> shift & 63];
  }
  std::fill(text.end() - 2, text.end(), '=');  // 16 bytes leave one byte in the last group of three
  return text;
}

}  // namespace

AnalyticsEvent::AnalyticsEvent()
    : EventId_(Guid::Random().ToString()),
      CurrentScene_(scenes->Active().Name()),
      SessionId_(AppServicesAccount::Instance().SessionToken),
      PlayerId_(AppServicesAccount::Instance().PlayerId) {
  const DateTime now = DateTime::UtcNow().ToLocal();
  // Shifting by 11 before the remainder turns hour 0 into 12 AM, 12 into 12 PM and 15 into 3 PM.
  EventTimestamp_ = Format("{0}/{1}/{2} ({3}:{4:D2} {5})", now.Month(), now.Day(), now.Year(),
                           (now.Hour() + 11) % 12 + 1, now.Minute(), now.Hour() < 12 ? "AM" : "PM");
}

AnalyticsEvent::Parameters AnalyticsEvent::GetEventParams() const {
  Parameters parameters;
  FillCommonParams(parameters);
  FillEventSpecificParams(parameters);
  return parameters;
}

void AnalyticsEvent::FillCommonParams(Parameters& parameters) const {
  AddParam(parameters, "EventId", EventId_);
  AddParam(parameters, "EventName", EventName());
  AddParam(parameters, "PlayerId", PlayerId_);
  // Cut to LongestId characters, and left out altogether if there is no session token.
  AddUnlessEmpty(parameters, "SessionId", SessionId_.substr(0, LongestId));
  AddParam(parameters, "EventTimestamp", EventTimestamp_);
  AddParam(parameters, "CurrentScene", CurrentScene_);
  AddParam(parameters, "Environment", "Production");
  AddParam(parameters, "GameVersion", RuntimeBuildInfo::ApplicationVersion());
}

void AnalyticsEvent::Add(Parameters& parameters, std::string name, std::string value) {
  // A repeated name throws before anything is added, so the list stays as it was.
  if (std::ranges::count(parameters, name, &Parameters::value_type::first) > 0)
    throw InvalidArgument("The event already has a parameter " + name, "name");
  parameters.emplace_back(std::move(name), std::move(value));
}

void AnalyticsEvent::LogEvent() const { AnalyticsServiceManager::SendEvent(*this); }

std::string AnalyticsEvent::SnakeCaseNameOf(std::string_view camelCaseName) {
  std::string name;
  for (const char letter : camelCaseName) {
    const bool isCapital = letter >= 'A' && letter <= 'Z';
    // Each capital starts a new word, except at the beginning: "AdUnitName" becomes
    // "ad_unit_name", but "RunID" becomes "run_i_d".
    if (isCapital && !name.empty()) name += '_';
    name += isCapital ? static_cast<char>(letter - 'A' + 'a') : letter;
  }
  return name;
}

void RunIDController::CreateNewRunID() { Instance().currentRunID_ = ToBase64(Guid::Random().Bytes); }

}  // namespace Vantor::Analytics
