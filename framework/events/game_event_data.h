#pragma once
#include <any>
#include <memory>
#include <string>
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// What listeners of a game event receive.
class IGameEventData {
 public:
  virtual ~IGameEventData() = default;
  virtual int EventID() const = 0;

  // Also implemented by events that count or measure something.
  class IValueProvider {
   public:
    virtual float ValueChange() const = 0;
    virtual float Total() const = 0;

   protected:
    ~IValueProvider() = default;
  };
};

using EventArguments = std::vector<std::any>;

class GenericGameEventData final : public IGameEventData, public IGameEventData::IValueProvider {
 public:
  GenericGameEventData(int eventID, float valueChange, float currentValue)
      : eventID_(eventID), valueChange_(valueChange), currentValue_(currentValue) {}
  // The value change and the total are the first two arguments, if these are numbers.
  GenericGameEventData(int eventID, EventArguments rawData);

  int EventID() const override { return eventID_; }
  float ValueChange() const override { return valueChange_; }
  float Total() const override { return currentValue_; }
  EventArguments RawData() const;
  std::string EventName() const;

  static float GetValueForIndex(const EventArguments& source, int index);  // 0 for any other type than int and float

 private:
  int eventID_;
  float valueChange_, currentValue_;
  std::shared_ptr<const EventArguments> rawData_;  // null: only the two values
};

}  // namespace Ostrel::Nembra::GameCore
