#pragma once
#include <any>
#include <memory>
#include <string>
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// What a game event tells its listeners.
class IGameEventData {
 public:
  virtual ~IGameEventData() = default;
  virtual int EventID() const = 0;

  // Implemented as well by what counts or measures something.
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
  // The first two arguments are the value change and the total, when they are numbers.
  GenericGameEventData(int eventID, EventArguments rawData);

  int EventID() const override { return eventID_; }
  float ValueChange() const override { return valueChange_; }
  float Total() const override { return currentValue_; }
  EventArguments RawData() const;
  std::string EventName() const;

  static float GetValueForIndex(const EventArguments& source, int index);  // 0 for all but int and float

 private:
  int eventID_;
  float valueChange_, currentValue_;
  std::shared_ptr<const EventArguments> rawData_;  // null: the two values
};

}  // namespace Ostrel::Nembra::GameCore
