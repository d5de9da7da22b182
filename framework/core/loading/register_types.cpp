/*
 * Hooks AddressablesProxy's SubsystemRegistrationInit to AtReset and registers no class.
 */
#include "engine/data/register.h"
#include "framework/core/loading/addressables_proxy.h"

template <>
void engine::RegisterFolder<"framework/core/loading">() {
  AtReset(&Ostrel::Nembra::GameCore::AddressablesProxy::SubsystemRegistrationInit);
}
