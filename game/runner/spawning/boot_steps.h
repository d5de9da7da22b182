#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "framework/values/data_tables_collection.h"
#include "game/runner/input/runner_pawn_gesture_settings.h"
#include "game/runner/score/runner_score_keeper.h"
#include "game/track/parts/linked_oob_part_replacement_table.h"
#include "game/track/themes/nembra_default_assets.h"

// Boot steps that register the runner's services. These live as long as the application.
namespace Ostrel::Nembra::RunnerMode {

// The service has a powers table of its own, so that the rows of live data do not reach the authored one.
class InitializeDataTablesCollectionBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeDataTablesCollectionBootStep>& type);
  Routine Run() override;

 private:
  Ref<GameCore::DataTablesCollection> DataTablesCollection_;
  bool UseLocalPowersTable_ = false;  // true: the service changes the authored table itself
};

class InitializeNembraDefaultAssetsBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeNembraDefaultAssetsBootStep>& type);
  Routine Run() override;

 private:
  Ref<RunnerMode::NembraDefaultAssets> NembraDefaultAssets_;
};

class InstantiateLinkedOOBReplacerBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InstantiateLinkedOOBReplacerBootStep>& type);
  Routine Run() override;

 private:
  Ref<LinkedOoBPartReplacementTable> Table_;
};

class InitializeScoreKeeperBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeScoreKeeperBootStep>& type);
  Routine Run() override;

 private:
  Ref<RunnerMode::ScoreKeeperSettings> ScoreKeeperSettings_;
};

class InstantiateGestureRecognizerBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InstantiateGestureRecognizerBootStep>& type);
  Routine Run() override;

 private:
  Ref<RunnerPawnGestureSettings> GestureSettings_;
};

}  // namespace Ostrel::Nembra::RunnerMode
