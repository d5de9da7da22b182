/*
 * Brings a starting game to the point where the player is signed in and his flags, records, save
 * file and perks are there. Most steps that can fail show a notice and try again, so a start waits
 * instead of going on with half an account. The steps for flags, records and perks take the
 * backend's systems from Services, so the backend step has to be finished before them. Objects
 * that outlive the start are kept across scenes. Progress is reported as named steps of one
 * loading sequence.
 */
#include "game/startup/session/session_boot_steps.h"

#include "engine/log/log.h"
#include "engine/objects/world.h"
#include "engine/scenes/scenes.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/debug/native_debug.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/records/daily_login_streak.h"
#include "game/account/records/file_save_data_storage.h"
#include "game/account/records/unfinished_run.h"
#include "game/account/saving_problem.h"
#include "game/account/session/backend_connection.h"
#include "game/account/session/backend_manager.h"
#include "game/account/session/firebase_tolvane_manager.h"
#include "game/account/session/game_coordinator.h"
#include "game/analytics/ftue_named_step.h"
#include "game/analytics/start_events.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/game_state.h"
#include "game/startup/session/login_view.h"
#include "game/startup/splash_screen_popup_prompt.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "services/backend/inventory_system.h"
#include "services/live/satori_system.h"

namespace Vantor {

using namespace FTUE;
using CustomMetaData::CustomMetaDataSystem;
using UI::UIManager;
using UI::ViewId;

static void Report(FtueStepNames step) { FTUENamedStep::SendEvent(step, FtueStepSequenceIds::Loadscreen); }

// ---- the way to the backend ----

static constexpr const char* NoConnection = "icons/wifi_off";

// Shows a notice without buttons until the backend is there.
static Routine WaitForBackend(bool (*isThere)()) {
  // If the backend is there already, neither the notice nor its event is sent.
  if (isThere()) co_return;
  NativeDebug::Log("No internet connection: showing internet required prompt.");
  // Held as a Ref, because the popup may be gone before the wait is over. It is checked before it
  // is closed.
  const Ref<SplashScreenPopupPrompt> notice =
      &SplashScreenPopupPrompt::Show({.Message = texts->Find("Auth_Connect"),
                                      .Title = texts->Find("UI_Loading_NoInternetTitle"),
                                      .Icon = NoConnection});
  Report(FtueStepNames::NoInternetConnectionPopupShown);
  while (!isThere()) co_await Seconds(1);
  if (notice) notice->ClosePopup();
}

Routine PromptForInternetConnectionBootStep::Run() {
  Report(FtueStepNames::CheckInternetConnection);
  co_await WaitForBackend([] { return BackendConnection().Online(); });
}

// ---- signing in ----

void InitializeBackendManagerBootStep::Describe(TypeBuilder<InitializeBackendManagerBootStep>& type) {
  type.Field("BackendManagerPrefab", &InitializeBackendManagerBootStep::BackendManagerPrefab_);
}

// The coordinator may be destroyed while the message is open, so it is passed as a Ref and checked
// after the wait. The message is taken by value, since callers do not wait for this task.
static Task<> ShowError(Ref<GameCoordinator> coordinator, UI::Message message) {
  const bool accepted = co_await UI::ShowMessage(std::move(message));
  if (coordinator) coordinator->CompleteErrorMessage(accepted);
}

static Task<> AskHowToSignIn(Ref<GameCoordinator> coordinator) {
  auto& views = Services().Resolve<UIManager>();
  const TaskSource<AuthProviderType> choice;
  co_await views.Load<UI::UI_LoginView>(ViewId::Login, [choice](UI::UI_LoginView& view) {
    // The handler holds a copy of the task source. Setting the copy completes the wait on
    // choice.Get() below.
    view.SelectedAuthProvider.Add([choice](AuthProviderType provider) { choice.Set(provider); });
  });
  const AuthProviderType provider = co_await choice.Get();
  // The view only announces the choice, so it is taken down here, before the coordinator goes on
  // with the sign-in.
  views.PopDownTo(ViewId::Login, true);
  if (coordinator) coordinator->CompleteAuthProvider(provider);
}

// Turns an empty label into no value at all, while a label such as Retry is passed on unchanged.
static std::optional<std::string> UnlessEmpty(const std::string& says) {
  return says.empty() ? std::nullopt : std::optional(says);
}

// Connects the coordinator's two questions to views. The handlers start a task and return at once,
// and the answer reaches the coordinator later through its Complete calls.
static void ShowQuestions(GameCoordinator& coordinator) {
  coordinator.OnErrorMessage.Add(
      &coordinator, [&coordinator](const std::string& text, const std::string& title, bool tap, const std::string& ok,
                                   const std::string& cancel) {
        ShowError(&coordinator, {.Text = text,
                                 .Title = title,
                                 .Ok = UnlessEmpty(ok),
                                 .Cancel = UnlessEmpty(cancel),
                                 .TapToClose = tap,
                                 .CallsToAction = true});
      });
  coordinator.OnLoginRequired.Add(&coordinator, [&coordinator] { AskHowToSignIn(&coordinator); });
}

static SplashScreenPopupPrompt::Prompt SignInProblem(const GameCoordinator& coordinator) {
  const std::string& error = coordinator.InitializationException();
  // A fault in a file gets its own text, as advice about the connection would not help. The folder
  // is tested again: if it has a problem now, that is shown, otherwise the file is called
  // unreadable and the error is added.
  if (coordinator.FileIsAtFault()) {
    const std::string problem = SavingProblem();
    return {.Message = problem.empty() ? Format(texts->Find("Saving_Unreadable"), error) : problem,
            .Title = texts->Find("Saving_Title"),
            .Confirm = texts->Find("Notice_Retry")};
  }
  return {
      .Message = "Impossible to connect to the server. Error : " + error + ".\nPlease verify your internet connection.",
      .Title = texts->Find("UI_Loading_NoInternetTitle"),
      .Confirm = texts->Find("Notice_Retry"),
      .Icon = NoConnection};
}

// Makes a new coordinator for each try, since one whose sign-in has failed cannot repeat it. Nor can one load another
// player's data, as when the account was deleted elsewhere while this device was offline.
Routine InitializeBackendManagerBootStep::Run() {
  Report(FtueStepNames::DovuConnectionStarted);
  // A round ends the step only if the sign-in worked and the player is still the same. After a
  // failed sign-in or a change of player, the backend object is destroyed and the next round
  // builds a new one.
  for (;;) {
    SceneObject& backend = Instantiate(*BackendManagerPrefab_);
    backend.SetName("[Backend Manager]");
    scenes->KeepAcrossScenes(backend);
    const Ref<GameCoordinator> coordinator = &PartOf<GameCoordinator>(backend);
    // Registered in each round, so that Services hands out the parts of the new object and not
    // those of the destroyed one.
    Services().Register(&PartOf<BackendManager>(backend));
    Services().Register(coordinator.Get());
    // Has to come before the wait, because signing in may need an answer that arrives only through
    // these handlers.
    ShowQuestions(*coordinator);
    // The text of the exception is the only sign of failure, so an empty one counts as still
    // trying.
    co_await Until(
        [coordinator] { return coordinator->IsInitialized() || !coordinator->InitializationException().empty(); });
    if (coordinator->IsInitialized()) {
      // Other parts may load later. But without the inventory the player would seem to own nothing, and without live
      // flags, new or stored, there are no powers.
      co_await WaitForBackend([] {
        const auto& live = Services().Resolve<SatoriSystem>();
        // A change of player ends the wait at once, since this coordinator will be replaced
        // anyway. Otherwise the inventory is required, plus either a live session or stored flags,
        // so a player with stored flags does not need the live service.
        return Services().Resolve<NakamaSystem>().HasPlayerChanged() ||
               (Services().Resolve<InventorySystem>().IsInitialized() && (live.Session() || !live.Flags().empty()));
      });
      const services::NakamaSystem& server = coordinator->NakamaSystem();
      if (!server.HasPlayerChanged()) {
        // The deletion is marked as told only after the player has accepted the message. If he has
        // not, it stays noted.
        if (coordinator->HasDeletionToShow() &&
            co_await UI::ShowMessage({.Text = texts->Find("Auth_AccountDeleted"), .Ok = texts->Find("Popup_Ok")}))
          server.DeletionTold();
        co_return Report(FtueStepNames::DovuConnectionComplete);
      }
    } else {
      co_await SplashScreenPopupPrompt::Show(SignInProblem(*coordinator)).Response();
    }
    Destroy(&backend);
    co_await NextFrame();  // the next coordinator reads files that this one still writes
  }
}

Routine InitializeTolvaneFirebaseBootStep::Run() {
  Log("InitializeTolvaneFirebaseCoroutine started.");
  SceneObject& manager = world->Create("[Tolvane Firebase Manager]");
  scenes->KeepAcrossScenes(manager);
  manager.Add<FirebaseTolvaneManager>();
  // Nothing is waited for. The statement makes the function a coroutine, which Routine requires.
  co_return;
}

// ---- live flags ----

void FetchSatoriFlagsBootStep::Describe(TypeBuilder<FetchSatoriFlagsBootStep>& type) {
  type.Field("FlagsToFetch", &FetchSatoriFlagsBootStep::FlagsToFetch_);
}

Routine FetchSatoriFlagsBootStep::Run() {
  auto& live = Services().Resolve<SatoriSystem>();
  const Task<> fetch = live.FetchFlags(FlagsToFetch_);
  // Waits for the end without throwing. A failed fetch is logged below and the start goes on, and
  // the step is reported as complete in both cases.
  co_await Until([&fetch] { return fetch.Done(); });
  if (const std::exception_ptr error = fetch.Error()) LogException(error, "Live flags");
  Report(FtueStepNames::FetchSatoriFlagsComplete);
}

// ---- what is kept ----

void InitializeCustomMetaDataSystemBootStep::Describe(TypeBuilder<InitializeCustomMetaDataSystemBootStep>& type) {
  type.Field("CustomMetaDataSystemPrefab", &InitializeCustomMetaDataSystemBootStep::CustomMetaDataSystemPrefab_);
}

// Makes one attempt to load the records. Success returns at once, while a failure is logged and
// followed by a pause of a second, after which the caller's loop tries again.
static Routine LoadRecords(CustomMetaDataSystem& records) {
  try {
    co_await records.GrantCustomMetaDataItems(true);
    co_return co_await records.SyncCustomMetaData(true);
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception&) {
    if (Services().Resolve<NakamaSystem>().HasPlayerChanged()) throw;  // only a new start helps
    LogException(std::current_exception(), "The game's own records");
  }
  // Stands after the handler, because C++ does not allow co_await inside a catch block.
  co_await RealSeconds(1);
}

Routine InitializeCustomMetaDataSystemBootStep::Run() {
  // Handed in before the records are synced and forgotten only afterwards. If the step is stopped
  // in between, Forget has not been called.
  UnfinishedRun::Instance().HandIn();
  // The records object survives scene changes, so a second run of this step uses the one that is
  // there.
  if (!CustomMetaDataSystem::Instance()) {
    SceneObject& object = Instantiate(*CustomMetaDataSystemPrefab_);
    PartOf<CustomMetaDataSystem>(object);
    scenes->KeepAcrossScenes(object);
  }
  CustomMetaDataSystem& records = *CustomMetaDataSystem::Instance();
  while (!records.Synced()) co_await LoadRecords(records);
  UnfinishedRun::Instance().Forget();
}

void InitializePersistentDataSOBootStep::Describe(TypeBuilder<InitializePersistentDataSOBootStep>& type) {
  type.Field("ScriptableObjectsWithPersistentData",
             &InitializePersistentDataSOBootStep::ScriptableObjectsWithPersistentData_);
}

Routine InitializePersistentDataSOBootStep::Run() {
  // Goes through the list in order and waits for each entry before the next begins. Empty entries
  // are skipped.
  for (const auto& data : ScriptableObjectsWithPersistentData_) {
    if (data) co_await data->InitializeData();
  }
}

void InitializeSaveDataStorageBootStep::Describe(TypeBuilder<InitializeSaveDataStorageBootStep>& type) {
  type.Field("FileSaveDataStorage", &InitializeSaveDataStorageBootStep::FileSaveDataStorage_);
}

// The answer is the key of a text, not the text itself. It labels the button, and the routine ends
// when the player has responded.
static Routine TellAboutSaving(std::string message, const char* answer) {
  co_await SplashScreenPopupPrompt::Show(
      {.Message = std::move(message), .Title = texts->Find("Saving_Title"), .Confirm = texts->Find(answer)})
      .Response();
}

// Warns the player if this device cannot save, before he earns anything.
static Routine WaitForRoom() {
  // The folder is tested again after each answer, so the player gets past this point only when
  // saving works.
  for (std::string problem = SavingProblem(); !problem.empty(); problem = SavingProblem())
    co_await TellAboutSaving(std::move(problem), "Notice_Retry");
  // A temporary folder can be written to, so this is said once and does not hold up the start.
  if (DataFolderIsTemporary()) co_await TellAboutSaving(texts->Find("Saving_Temporary"), "Saving_PlayAnyway");
}

// The player's level and all that he owns stay: the backend keeps them.
static void ForgetWhatOnlyThisDeviceKnows() {
  VNTPlayerData::Instance()->ClearData();
  GameState::Instance()->TotalAmountOfCoins = 0;
  GameState::Instance()->SetCurrentRunCollectedCoins(0);
}

Routine InitializeSaveDataStorageBootStep::Run() {
  // Comes first, so that the storage is created only when the folder can be written to.
  co_await WaitForRoom();
  SceneObject& object = Instantiate(*FileSaveDataStorage_);
  scenes->KeepAcrossScenes(object);
  auto& file = PartOf<SaveSystem::FileSaveDataStorage>(object);
  // Added before Load, so that a deletion during loading is heard as well.
  file.OnSaveFileDeleted.Add(&ForgetWhatOnlyThisDeviceKnows);
  ISaveDataStorage<SaveSystem::SaveData>& storage = file;
  storage.Load({});
  // Without loaded data the player gets a fresh record. The registrations below rely on this,
  // since they pass on the data as it is now.
  if (!storage.Data()) storage.SetData({});
  Services().Register(&storage);
  Services().Register<RunnerSaveData>(storage.Data());
  co_return;
}

Routine DailyLoginBootStep::Run() {
  Progression::DailyLoginStreak::CheckLogin();
  co_return;
}

// ---- what every player owns ----

static bool IsStartingPerk(const IInventoryItem& perk) {
  const std::string marked = perk.StringProperty("starting_perk").value_or("");
  return !marked.empty() && marked != "false";
}

// Used both for the grant and for the check after it, so both follow the same rule for what is
// missing.
static Amounts MissingStartingPerks(const InventorySystem& inventory) {
  return Perks::DovuPerkHelper::MissingPerks(inventory, &IsStartingPerk);
}

static Task<> GiveStartingPerks() {
  auto& inventory = Services().Resolve<InventorySystem>();
  // The catalog is reloaded once at most. If it stays empty, the perks cannot be determined, and
  // an error is better than a list that looks complete.
  if (inventory.Catalog().empty()) co_await inventory.ReloadCatalog();
  if (inventory.Catalog().empty()) throw NotFound("Could not give starting perks, Item Catalog is empty");
  co_await inventory.GrantMissing(&MissingStartingPerks);
  // The inventory is looked at again, because a grant that ends without an error does not prove
  // that the perks have arrived. The message names the first missing one.
  const Amounts still = MissingStartingPerks(inventory);
  if (!still.empty())
    throw NotFound(Format("Required starting perk '{0}' still missing after sync.", still.front().first));
}

Routine EnsureStartingPerksBootStep::Run() {
  // Runs until the perks are there. A failure is logged, sent to analytics and shown, and the next
  // attempt starts when the player responds.
  for (;;) {
    // Declared outside the try block, because the message is used after the handler: the popup has
    // to be awaited, which a catch block does not allow.
    Analytics::GiveStartingPerksFailureEvent failure;
    try {
      co_await GiveStartingPerks();
      co_return;
    } catch (const Cancelled&) {
      // A stopped start must leave the loop instead of showing the popup.
      throw;
    } catch (const std::exception& error) {
      failure.ErrorMessage = error.what();
    }
    LogError(failure.ErrorMessage);
    failure.LogEvent();
    co_await SplashScreenPopupPrompt::Show({.Message = "Please check your internet connection and try again later.",
                                            .Title = "New account setup failed.",
                                            .Confirm = texts->Find("Notice_Retry")})
        .Response();
  }
}

}  // namespace Vantor
