#include "framework/objects/service_locator.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

void ServiceLocator::Initialize() {
  if (current_) throw InvalidOperation("ServiceLocator has already been initialized.");
  current_ = new ServiceLocator;
}

void ServiceLocator::Cleanup() {
  if (!current_) return;
  // The latest service goes first, since its end may need older ones.
  while (!current_->order_.empty()) current_->Remove(current_->order_.back());
  delete std::exchange(current_, nullptr);
}

ServiceLocator& ServiceLocator::Current() {
  if (!current_) throw InvalidOperation("ServiceLocator has not been initialized.");
  return *current_;
}

std::size_t ServiceLocator::NextPlace() {
  static std::size_t next = 0;
  return next++;
}

void ServiceLocator::Add(std::size_t place, std::string_view name, void* service, Object* object,
                         std::shared_ptr<void> kept) {
  if (!service) throw NullArgument(Format("Attempting to register null for {0}.", name));
  if (place >= services_.size()) services_.resize(place + 1);
  const Service& former = services_[place];
  if (former.Pointer) {
    if (!former.HasLife || former.Life) {
      throw InvalidOperation(Format("Service of type {0} has already been registered.", name));
    }
    Remove(place);
  }
  services_[place] = {service, object, object != nullptr, std::move(kept)};
  order_.push_back(place);
}

bool ServiceLocator::Remove(std::size_t place) {
  if (place >= services_.size() || !services_[place].Pointer) return false;
  std::erase(order_, place);
  const Service gone = std::exchange(services_[place], {});  // its destructor may change the list
  return true;
}

void ServiceLocator::ThrowMissing(std::string_view name) {
  throw InvalidOperation(Format("Service of type {0} has not been registered.", name));
}

}  // namespace Ostrel::Nembra::GameCore
