/*
 * Registers the services that the runner needs, one boot step for each group. The authored assets
 * come in through the described fields and are dereferenced without a test, so they must be set
 * before Run. Most steps finish within the call and return NothingLeft, while the score keeper's
 * step also waits for a frame.
 */
#include "game/runner/spawning/boot_steps.h"

#include "engine/objects/world.h"
#include "engine/scenes/scenes.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/objects/service_locator.h"
#include "game/powers/powers_table.h"

namespace Ostrel::Nembra::RunnerMode {

void InitializeDataTablesCollectionBootStep::Describe(TypeBuilder<InitializeDataTablesCollectionBootStep>& type) {
  type.Field("DataTablesCollection", &InitializeDataTablesCollectionBootStep::DataTablesCollection_)
      .Field("UseLocalPowersTable", &InitializeDataTablesCollectionBootStep::UseLocalPowersTable_);
}
Routine InitializeDataTablesCollectionBootStep::Run() {
  // The collection is copied first, so that replacing a table below changes the copy's entry and
  // leaves the authored collection alone.
  auto tables = Copy(*DataTablesCollection_);
  const auto* const powers = tables->GetTable<PowersTable>();
  // Without a powers table there is nothing to replace, and the collection is registered as it is.
  if (powers && !UseLocalPowersTable_) tables->OverrideTable(Copy(*powers));
  Services().Register(std::shared_ptr<GameCore::DataTablesCollection>(std::move(tables)));
  return NothingLeft();
}

void InitializeNembraDefaultAssetsBootStep::Describe(TypeBuilder<InitializeNembraDefaultAssetsBootStep>& type) {
  type.Field("NembraDefaultAssets", &InitializeNembraDefaultAssetsBootStep::NembraDefaultAssets_);
}
Routine InitializeNembraDefaultAssetsBootStep::Run() {
  Services().Register(&*NembraDefaultAssets_);
  return NothingLeft();
}

void InstantiateLinkedOOBReplacerBootStep::Describe(TypeBuilder<InstantiateLinkedOOBReplacerBootStep>& type) {
  type.Field("Table", &InstantiateLinkedOOBReplacerBootStep::Table_);
}
Routine InstantiateLinkedOOBReplacerBootStep::Run() {
  Services().Register(&*Table_);
  return NothingLeft();
}

void InitializeScoreKeeperBootStep::Describe(TypeBuilder<InitializeScoreKeeperBootStep>& type) {
  type.Field("ScoreKeeperSettings", &InitializeScoreKeeperBootStep::ScoreKeeperSettings_);
}
Routine InitializeScoreKeeperBootStep::Run() {
  // Registered under the base type, because GainPoints and RunnerScoreUpdater resolve ScoreKeeper.
  // The settings are read once here, in the keeper's constructor.
  Services().Register<ScoreKeeper>(std::make_shared<RunnerScoreKeeper>(*ScoreKeeperSettings_));
  co_await NextFrame();  // the next step begins one frame later
}

void InstantiateGestureRecognizerBootStep::Describe(TypeBuilder<InstantiateGestureRecognizerBootStep>& type) {
  type.Field("GestureSettings", &InstantiateGestureRecognizerBootStep::GestureSettings_);
}
Routine InstantiateGestureRecognizerBootStep::Run() {
  auto& recognizer = world->Create("GestureRecognizer").Add<GestureRecognizer>();
  // The service is a plain pointer to this component, so its object has to survive scene changes;
  // otherwise the pointer would be left dangling.
  scenes->KeepAcrossScenes(recognizer.Owner());
  recognizer.SetGestures(GestureSettings_->GetGestures());
  recognizer.AllowMultipleSoloGesturesPerTouch = GestureSettings_->AllowMultipleGesturesPerTouch();
  // Registered after the gestures and the touch rule are set, so whoever resolves the recognizer
  // finds it configured. The settings become a service of their own.
  Services().Register(&recognizer);
  Services().Register(&*GestureSettings_);
  return NothingLeft();
}

}  // namespace Ostrel::Nembra::RunnerMode
