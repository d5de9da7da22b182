/*
 * Writes the parameters of consent, device, lesson, screen and notification events. The methods
 * append every field without a condition, so an unset one goes out with its default.
 */
#include "game/analytics/start_events.h"

// Parameters are sent in the order of these lists.
namespace Vantor::Analytics {

void ConsentFlowEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "ConsentPlacement", ConsentPlacement);
  AddParam(parameters, "Retrigger", Retrigger);
  AddParam(parameters, "Response", Response);
}

void SessionDeviceInfoEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "DeviceLocaleCode", DeviceLocaleCode);
  AddParam(parameters, "DeviceName", DeviceName);
  AddParam(parameters, "DeviceModel", DeviceModel);
  AddParam(parameters, "Cpu", Cpu);
  AddParam(parameters, "Gpu", Gpu);
  AddParam(parameters, "Memory", Memory);
}

void FTUEStep::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "StepOrder", StepOrder);
  AddParam(parameters, "SequenceId", SequenceId);
  // Stays -1 unless the sender sets it, which keeps an unknown version apart from version 0.
  AddParam(parameters, "CollectionVersion", CollectionVersion);
  AddParam(parameters, "CollectionId", CollectionId);
  AddParam(parameters, "StepName", StepName);
}

void ScreenViewEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "ScreenName", ScreenName);
}

// The name isn't among the parameters: it is chosen at construction, so opened and sent
// notifications share this list and differ by EventName().
void LocalNotificationEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "NotificationId", NotificationId);
  AddParam(parameters, "VariantId", VariantId);
}

void GiveStartingPerksFailureEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "ErrorMessage", ErrorMessage);
}

}  // namespace Vantor::Analytics
