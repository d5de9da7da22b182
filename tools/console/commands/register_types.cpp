/*
 * Makes the console after the first scene, for developers only, and turns the gutter and out of
 * bounds objects on at reset.
 */
#include "engine/data/register.h"
#include "game/platform/developer.h"
#include "game/track/themes/look_orders.h"
#include "tools/console/commands/command_table.h"

template <>
void engine::RegisterFolder<"tools/console/commands">() {
  AtStart(Moment::AfterFirstScene, [] {
    if (Vantor::IsDeveloper()) Vantor::Tools::MakeConsole();
  });
  AtReset([] { Ostrel::Nembra::RunnerMode::BasePartLookInstantiationOrder::DebugShowGutterOOB = true; });
}
