#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/text/format.h"
#include "framework/objects/singleton.h"
#include "game/names.h"

namespace Vantor::Analytics {

// An event for analytics. Create it when it happens, fill its fields, and log it once:
//   RunStartEvent event;
//   event.RunId = RunIDController::CurrentRunID();
//   event.LogEvent();
class AnalyticsEvent {
 public:
  using Parameters = std::vector<std::pair<std::string, std::string>>;  // sent in this order

  AnalyticsEvent();  // sets the event's time to now
  virtual ~AnalyticsEvent() = default;

  virtual std::string EventName() const = 0;
  Parameters GetEventParams() const;
  void LogEvent() const;

  static std::string SnakeCaseNameOf(std::string_view camelCaseName);  // "BpVersion" is "bp_version"

  static constexpr std::string_view DataTaxVersion = "0.0";  // never sent, like DeviceId
  std::string DeviceId;

 protected:
  static constexpr std::size_t LongestId = 100;  // letters; longer ids are cut

  virtual void FillCommonParams(Parameters& parameters) const;
  // Call AddParam for each field, with the field's name.
  virtual void FillEventSpecificParams(Parameters& parameters) const = 0;
  template <class T>
  static void AddParam(Parameters& parameters, std::string_view name, const T& value) {
    Add(parameters, SnakeCaseNameOf(name), Format("{0}", value));
  }
  static void AddUnlessEmpty(Parameters& parameters, std::string_view name, const std::string& value) {
    if (!value.empty()) AddParam(parameters, name, value);
  }

 private:
  static void Add(Parameters& parameters, std::string name, std::string value);  // throws if the name is taken

  std::string EventId_, CurrentScene_, SessionId_, PlayerId_, EventTimestamp_;
};

// The id that all events of one run share.
class RunIDController final : public Singleton<RunIDController> {
 public:
  static const std::string& CurrentRunID() { return Instance().currentRunID_; }  // empty before the first run
  static void CreateNewRunID();

 private:
  std::string currentRunID_;
};

}  // namespace Vantor::Analytics
