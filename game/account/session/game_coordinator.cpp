/*
 * Builds the client's side of the backend, signs the player in, and keeps what the next start
 * needs. OnCreate makes the systems, then InitializeSystems runs on in the background, and
 * NakamaSystem gets SignIn as its way to a session. SignIn repeats three steps, a saved session, a
 * provider and Validate, until a session stands. Credentials_ carries the outcome to the next
 * start. Questions to the player go out as events, and the asking routine waits until
 * CompleteErrorMessage or CompleteAuthProvider brings the answer.
 */
#include "game/account/session/game_coordinator.h"

#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "engine/storage/files.h"
#include "engine/system/keyring.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/localization_bridge.h"
#include "game/account/records/shared_records.h"
#include "game/account/session/backend_connection.h"
#include "game/account/session/device_auth_provider.h"
#include "game/account/session/new_account_util.h"
#include "game/account/session/play_games_auth_provider.h"
#include "game/account/session/shared_account.h"
#include "game/platform/runtime_build_info.h"
#include "game/server_clock.h"
#include "services/backend/achievements_system.h"
#include "services/backend/backend_error.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"
#include "services/backend/outbox.h"
#include "services/backend/stats_system.h"
#include "services/backend/store_system.h"
#include "services/backend/unlockables_system.h"
#include "services/live/satori_system.h"

namespace Vantor {

namespace {

// Names of the entries in Credentials_. ClearSession deletes the first three, and ForgetPlayer all
// six, so a new entry that belongs to the player has to be added there, too.
constexpr std::string_view UserIdKey = "nakama.ClientId", AuthTokenKey = "nakama.AuthToken",
                           RefreshTokenKey = "nakama.RefreshToken", AuthProviderKey = "nakama.AuthProvider",
                           LiveAuthTokenKey = "satori.AuthToken", LiveRefreshTokenKey = "satori.RefreshToken";

// The address is part of the key, so a deletion at one backend is not shown while the game uses
// another.
std::string DeletedAccountKey() { return "deleted." + BackendAddress(); }

void LogWithPrefix(const std::string& message) { Log("[Authorizer] " + message); }
void LogWarningWithPrefix(const std::string& message) { LogWarning("[Authorizer] " + message); }

}  // namespace

void GameCoordinator::Describe(TypeBuilder<GameCoordinator>&) {}
GameCoordinator::~GameCoordinator() = default;

// ---- the parts of the backend ----

void GameCoordinator::OnCreate() {
  try {
    CreateSystems();
  } catch (const std::exception& error) {  // such as a file without read permission
    return Fail(error, "The backend's parts");
  }
  // Not awaited: the rest goes on over later frames, and IsInitialized_ tells when it is done.
  InitializeSystems();
}

void GameCoordinator::Fail(const std::exception& error, const std::string& part) {
  // Call Fail only inside a catch block, because the log entry below takes the current exception.
  // The casts give null for other types, so the flag separates trouble with files from trouble
  // with the backend.
  FileIsAtFault_ = dynamic_cast<const FileError*>(&error) || dynamic_cast<const services::NotKept*>(&error);
  InitializationException_ = error.what();
  LogException(std::current_exception(), part, this);
}

// The order matters: the connection, the credentials and the disk storage come first, because the
// systems receive references to them. If a step throws, the later members stay unset, which is why
// the callbacks for the loop test their pointers.
void GameCoordinator::CreateSystems() {
  ServiceLocator& services = Services();
  Connection_ = &BackendConnection();
  Connection_->TimeTold.Add(this, &Progression::ServerClock::SetServerTime);
  Connection_->OnlineChanged.Add(this, [](bool online) { LogWithPrefix(Format("Network is online: {0}", online)); });
  Credentials_ = std::make_unique<Credentials>();
  CustomDiskStorage_ = std::make_unique<CustomDiskStorage>("DovuSave");

  // The callback runs after this method, when a session is needed, and by then AuthProviders is
  // filled.
  NakamaSystem_ = MakeOwned<services::NakamaSystem>(*Connection_, [this](GameServerClient&) { return SignIn(); });
  NakamaSystem_->Outbox().BaseAnew = &CustomMetaData::BaseAnew;
  // The user's id is also empty before a first sign-in. That session is not lost, since
  // KeepNewSession saves it itself.
  NakamaSystem_->SessionUpdated.Add(this, [this](const Session& session) {
    // After ClearSession the player will switch to another account at the next start.
    if (!Credentials_->Get(UserIdKey).empty()) SaveSession(session);
  });
  // Ends what NoticeDeletedAccount began: once the player has been told, HasDeletionToShow turns
  // false.
  NakamaSystem_->DeletionTold.Add(this, [this] { Credentials_->Delete({DeletedAccountKey()}); });
  services.Register(NakamaSystem_.get());
  // A platform's own service goes first. The shared account fills in only if none is registered
  // and the connection is shared.
  if (Connection_->IsShared() && !services.Contains<IPlatformGames>()) {
    auto account = MakeOwned<SharedAccount>(*NakamaSystem_, *Credentials_);
    services.Register<IPlatformGames>(account.get());
    SharedAccount_ = std::move(account);
  }
  // The locator gets a plain pointer, and Systems_ owns the object. The order of the calls below
  // is also the order in which InitializeSystems loads the systems.
  const auto add = [&]<class T>(Owned<T> system) {
    services.Register(system.get());
    Systems_.push_back(std::move(system));
  };
  add(MakeOwned<SatoriSystem>(*NakamaSystem_, *CustomDiskStorage_, [this](SatoriSystem&, bool anew) {
    return SignInToLiveOperations(NakamaSystem_->UserId(), anew);
  }));
  add(MakeOwned<InventorySystem>(*NakamaSystem_));
  add(MakeOwned<EconomySystem>(*NakamaSystem_));
  add(MakeOwned<AchievementsSystem>(*NakamaSystem_));
  add(MakeOwned<StatsSystem>(*NakamaSystem_));
  add(MakeOwned<StoreSystem>(*NakamaSystem_));
  add(MakeOwned<UnlockablesSystem>(*NakamaSystem_));

  const auto* const settings = assets->Find<AuthProviderSettings>("session/auth_providers");
  // OnCreate catches this, so the game reports a failed start instead of going on without a way to
  // sign in.
  if (!settings) throw NotFound("session/auth_providers says how the player signs in, and is missing");
  AuthProviders[AuthProviderType::Device] =
      MakeOwned<DeviceAuthProvider>(*NakamaSystem_, settings->Get(AuthProviderType::Device), *Credentials_);
  AuthProviders[AuthProviderType::GooglePlayGames] =
      MakeOwned<PlayGamesAuthProvider>(*NakamaSystem_, settings->Get(AuthProviderType::GooglePlayGames));
}

Task<> GameCoordinator::InitializeSystems() {
  // Must come before NakamaSystem initializes, because SignIn reads the stored tokens from
  // Credentials_.
  if (const auto held = co_await ReadFromKeyring(Credentials::NameInKeyring())) Credentials_->UseKeyring(*held);
  try {
    // The one system that the start depends on: if it fails, the others are not loaded and
    // IsInitialized_ is not set.
    co_await NakamaSystem_->Initialize();
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    co_return Fail(error, NakamaSystem_->Name());
  }
  for (const auto& system : Systems_) {  // the game can start without any of these
    // Load is awaited, so the systems load one after another. LoadLater is not, so a system in
    // trouble costs the start one attempt.
    if (!co_await Load(system.get())) LoadLater(system.get());
  }
  const Session* const live = Services().Resolve<SatoriSystem>().Session();
  LogWithPrefix("Signed in as " + NakamaSystem_->UserId() + ", for live operations as " + (live ? live->UserId : ""));
  IsInitialized_ = true;
}

Task<bool> GameCoordinator::Load(Ref<BackendSystem> system) {
  try {
    co_await system->Initialize();
    co_return true;
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception&) {
    // The error ends here as a false result, which LoadLater uses as its sign to try again.
    LogException(std::current_exception(), system->Name());
    co_return false;
  }
}

Task<> GameCoordinator::LoadLater(Ref<BackendSystem> system) {
  double pause = 1;  // seconds
  do {
    co_await Connection_->PauseBeforeRetry(pause);
    // Asks for pauses of 1, 2, 4, 8 and 16 seconds, and then 30 each time.
    pause = std::min(2 * pause, 30.0);
  } while (!co_await Load(system));
  LogWithPrefix(system->Name() + " is there now.");
}

void GameCoordinator::OnLateUpdate() {
  if (CustomDiskStorage_) CustomDiskStorage_->RunPeriodicalSave(Time::UnscaledDelta());
}
void GameCoordinator::OnApplicationPause(bool) {
  // The argument is ignored, so the storage is written on pausing and on resuming alike.
  if (CustomDiskStorage_) CustomDiskStorage_->SaveToDisk();
}
// StartOver only sets a flag. The save data is deleted here, at the end, so that nothing written
// during the rest of the game survives it.
void GameCoordinator::OnApplicationQuit() {
  // A run that is cut off has written its end by now, since objects of later scenes quit first.
  if (StartsOver_) NewAccountUtil::DeleteSaveData();
  if (Credentials_) Credentials_->Restore();  // after the deletion, which makes room on a full disk
}

// ---- what outlives the game ----

void GameCoordinator::SaveSession(const Session& session) {
  LogWithPrefix("Session saved.");
  // The three values are set in one call, since SignIn reads them together at the next start.
  Credentials_->Set(
      {{UserIdKey, session.UserId}, {AuthTokenKey, session.AuthToken}, {RefreshTokenKey, session.RefreshToken}});
}
void GameCoordinator::ClearSession() {
  LogWithPrefix("Session cleared.");
  // The provider's entry stays, so the next start does not count as a first launch and signs in
  // the same way as before.
  Credentials_->Delete({UserIdKey, AuthTokenKey, RefreshTokenKey});
}
void GameCoordinator::ForgetPlayer() {
  Credentials_->Delete(
      {UserIdKey, AuthTokenKey, RefreshTokenKey, AuthProviderKey, LiveAuthTokenKey, LiveRefreshTokenKey});
}
void GameCoordinator::ForgetEverything() { Credentials_->DeleteAll(); }

// Secrets stay: they also open the device's account of another backend.
void GameCoordinator::StartOver() {
  StartsOver_ = true;
  ForgetPlayer();
}

AuthProviderType GameCoordinator::CurrentAuthProviderType() const {
  // An absent or unreadable entry counts as 0, which is None. A number without a provider, such as
  // 3, is passed on, and SignIn then uses the social provider.
  return static_cast<AuthProviderType>(ParseNumber<int>(Credentials_->Get(AuthProviderKey)).value_or(0));
}
void GameCoordinator::SetCurrentAuthProviderType(AuthProviderType type) {
  Credentials_->Set(AuthProviderKey, std::to_string(static_cast<int>(type)));
}

// ---- signing in ----

Task<Session> GameCoordinator::SignIn() {
  // Read once, before a new session overwrites the entry, so the whole loop compares with the
  // player of the previous start.
  const std::string formerUser = Credentials_->Get(UserIdKey);
  std::optional<Session> session = RestoreSession(Credentials_->Get(AuthTokenKey), Credentials_->Get(RefreshTokenKey));
  const AuthProviderType chosen = CurrentAuthProviderType();
  // Also true after StartOver, because ForgetPlayer deletes both entries.
  const bool firstLaunch = formerUser.empty() && chosen == AuthProviderType::None;
  IAuthProvider* const device = AuthProviders.at(AuthProviderType::Device).get();
  IAuthProvider* provider = AuthProviders.contains(chosen) ? AuthProviders.at(chosen).get() : &SocialAuthProvider();
  // The hour is a margin: a session that could be renewed for only 40 more minutes counts as
  // expired now, rather than failing during play.
  bool expired = !session || session->HasRefreshExpired(DateTime::UtcNow() + TimeSpan::FromHours(1));
  bool isNew = false;

  // Each round ends in a returned session or changes something for the next one: the session, the
  // provider, or the time that has passed. Errors that Validate or a provider lets through, such
  // as NotKept, leave the loop.
  while (true) {
    if (session && !expired) {
      LogWithPrefix("Found saved session.");
    } else {
      LogWithPrefix(session ? "Session is expired, re-authenticating." : "No session found, requesting auth provider.");
      // Without a network no provider is tried. A saved session that is still good does not come
      // here and is returned unvalidated further down.
      if (!Connection_->Online()) {
        LogWithPrefix("No internet connection detected.");
        co_await ShowAfterPause(
            AuthErrorMessages::Format(AuthErrorMessages::AuthOffline, provider->Settings().DisplayName));
        continue;
      }
      // Has to come before Authenticate, which creates an account if there is none. With a known
      // former user there is nothing to offer.
      if (provider == device && formerUser.empty()) co_await OfferLostAccount();
      const AuthResult<Session> result = co_await provider->Authenticate();
      if (!result.Success) {
        LogWithPrefix("Could not create session, retrying...");
        if (!Connection_->Online()) continue;  // went offline during the request; the next round tells the player
        const bool unavailable =
            result.StatusCode == AuthErrorCodes::Canceled || result.StatusCode == AuthErrorCodes::Unavailable;
        const auto* const platform = ServiceLocator::Find<IPlatformGames>();
        // A shared account may only be out of reach, also after the player has started over on this device.
        const bool hasNone = (platform && platform->HasNoPlayer()) || (firstLaunch && !SharedAccount_);
        // Falls back to the device without a question if there can be no progress elsewhere. On a
        // first launch without a shared account, any failure of the social provider leads here, be
        // it 901 or another status. If a shared account exists and its platform does not rule out
        // a player, 901 leads to the question below instead.
        if (hasNone && provider != device) {
          provider = device;
        } else if (unavailable && provider != device) {
          // Asks the player. Signing in with the device's account instead would look as if everything were lost.
          provider = AuthProviders.at(co_await WaitForAuthProvider()).get();
        } else {
          // Other failures, and those of the device itself, keep the provider. The message and its
          // pause come before the next attempt.
          co_await ShowAfterPause(result.Error);
        }
        continue;
      }
      session = result.Value;
      expired = false;
      isNew = true;
      KeepNewSession(*provider, *session, formerUser);
    }

    // The network may have gone since the session was found or made. The session is used as it is,
    // and a later sign-in can validate it.
    if (!Connection_->Online()) {
      LogWarningWithPrefix("Could not validate account: no network connection detected.");
      co_return *session;
    }
    // Each break leaves only the switch, so the loop goes on.
    switch (co_await Validate(*session)) {
      case Verdict::Valid: NoticeDeletedAccount(*provider, session->UserId); co_return *session;
      // Keeps the session, so the next round validates it again. Validate has already shown the
      // error and paused.
      case Verdict::Unsure: break;
      case Verdict::SignedOut:
        if (isNew) co_await Connection_->PauseBeforeRetry(1);  // a backend in trouble refuses its own sessions
        // An empty session sends the next round to the same provider for a new one.
        session.reset();
        Credentials_->Delete({LiveAuthTokenKey, LiveRefreshTokenKey});  // the backend has forgotten them, too
        break;
      // The live tokens are not deleted here; KeepNewSession does it if the platform's account
      // turns out to be another user.
      case Verdict::SwitchAccount: session.reset(); provider = &SocialAuthProvider();
    }
  }
}

void GameCoordinator::KeepNewSession(const IAuthProvider& provider, const Session& session,
                                     const std::string& formerUser) {
  // Comes first, because it also deletes entries that are written below. For another user it drops
  // the live tokens, which would otherwise open the former player's live session.
  if (session.UserId != formerUser) ForgetPlayer();
  // Before SaveSession: with a session but no provider, the next start would ask for one.
  SetCurrentAuthProviderType(provider.ProviderType());
  SaveSession(session);
  NoticeDeletedAccount(provider, session.UserId);
}

// Asks a player whose secret is lost whether to continue with the device's former account. Otherwise a new one would
// begin.
Task<> GameCoordinator::OfferLostAccount() {
  try {
    const std::string secret = Credentials_->DeviceSecret();
    // If there is no such account, or the player declines, SignIn goes on to Authenticate as
    // usual. An error has the same effect, so this offer cannot block the sign-in.
    if (!co_await NakamaSystem_->Client().HasLostAccount(secret)) co_return;
    if (co_await ShowAndWaitErrorMessage("Somebody has played here before. Go on where it ended?", "Welcome back",
                                         false, "Go on", "Begin anew"))
      co_await NakamaSystem_->Client().AdoptLostAccount(secret);
  } catch (const BackendError& refused) {  // older backends lack this request
    LogWarningWithPrefix(refused.what());
  } catch (const Unreachable& error) {
    LogWarningWithPrefix(error.what());
  }
}

Task<GameCoordinator::Verdict> GameCoordinator::Validate(Session session) {
  std::string problem;
  try {
    const Account account = co_await NakamaSystem_->Client().GetAccount(session);
    LogWithPrefix(Format("Account details: user_id->{0} googleId->{1} gameCenterId->{2} facebookId->{3}",
                         account.UserId, account.GoogleId, account.GameCenterId, account.FacebookId));
    const SocialStatus status = co_await SocialAuthProvider().ActivateSocialIfValid(account.GoogleId);
    // Only a conflict needs the player. None, Activated and Failed all let the session pass.
    if (status != SocialStatus::Conflict) co_return Verdict::Valid;
    const std::string question =
        AuthErrorMessages::Format(AuthErrorMessages::AccountConflict, SocialAuthProvider().Settings().DisplayName) +
        "\nDo you want to switch the account?";
    // With "No" the game keeps the present account, although the platform has another player.
    co_return co_await ShowAndWaitErrorMessage(question, {}, false, "Yes", "No") ? Verdict::SwitchAccount
                                                                                 : Verdict::Valid;
  } catch (const Cancelled&) {
    throw;
  } catch (const BackendError& refused) {
    // 401 means that the server no longer accepts the session, so asking again with it would not
    // help. Other refusals are shown below and lead to another attempt.
    if (refused.Status == 401) co_return Verdict::SignedOut;
    problem = refused.what();
  } catch (const services::NotKept&) {  // every other request would fail, too
    throw;
  } catch (const Unreachable& lost) {  // the stored session is enough
    LogWarningWithPrefix(lost.what());
    co_return Verdict::Valid;
  } catch (const std::exception& error) {
    problem = error.what();
  }
  LogWarningWithPrefix("There's an error while trying to get account details:\n " + problem);
  co_await ShowAfterPause(problem);
  co_return Verdict::Unsure;
}

// The device's secret, and a platform's player, each open one account of a backend. They only open another one after
// the first was deleted.
void GameCoordinator::NoticeDeletedAccount(const IAuthProvider& provider, const std::string& user) {
  if (provider.AccountId().empty()) return;  // the account was unlinked from the platform's player
  // Remembers for each provider account and backend which user it opened last.
  const std::string key = "account." + provider.AccountId() + "." + BackendAddress();
  const std::string former = Credentials_->Get(key);
  // Suppose the entry says A and the sign-in now gives B. A is noted as deleted if the conditions
  // below hold, NakamaSystem forgets A, and the entry becomes B. The next sign-in finds B again
  // and ends here.
  if (former == user) return;
  if (!former.empty()) {
    const bool beginsAnew = NakamaSystem_->UserId() != user;  // false if the player's account was linked
    if (beginsAnew && Connection_->IsShared()) Credentials_->Set(DeletedAccountKey(), former);
    NakamaSystem_->ForgetAccount(former);
  }
  Credentials_->Set(key, user);
}

bool GameCoordinator::HasDeletionToShow() const { return !Credentials_->Get(DeletedAccountKey()).empty(); }

Task<Session> GameCoordinator::SignInToLiveOperations(std::string userId, bool anew) {
  // A stored session serves if no new one is demanded and it can be renewed for another day. One
  // that ends in 20 hours is replaced.
  if (const auto stored = RestoreSession(Credentials_->Get(LiveAuthTokenKey), Credentials_->Get(LiveRefreshTokenKey));
      !anew && stored && !stored->HasRefreshExpired(DateTime::UtcNow() + TimeSpan::FromDays(1)))
    co_return *stored;
  const Session session = co_await Services().Resolve<SatoriSystem>().Authenticate(
      userId, {{"version", RuntimeBuildInfo::ApplicationVersion()}, {"platform", "Linux"}}, {{"BuildType", "prod"}});
  // No user id is stored with these tokens, so they have to be deleted whenever the player
  // changes.
  Credentials_->Set({{LiveAuthTokenKey, session.AuthToken}, {LiveRefreshTokenKey, session.RefreshToken}});
  co_return session;
}

// ---- messages and questions ----

// The screen that shows messages may load later: until then each pause is longer than the one before.
Task<> GameCoordinator::ShowAfterPause(std::string message) {
  // Without a listener the pauses are 0.5, 1, 2, 4 and then 8 seconds. With one it is 0.01, and
  // doubling that gives 0.02, which the lower bound lifts to 0.5 if the listener goes away.
  PauseWithoutListener_ = OnErrorMessage.Empty() ? std::clamp(2 * PauseWithoutListener_, 0.5, 8.0) : 0.01;
  // Needed even if nobody listens: the next call then returns at once, and the loop in SignIn
  // would spin without giving the game a frame.
  co_await RealSeconds(PauseWithoutListener_);
  co_await ShowAndWaitErrorMessage(std::move(message));
}

Task<bool> GameCoordinator::ShowAndWaitErrorMessage(std::string message, std::string title, bool tapToClose,
                                                    std::string okButtonText, std::string cancelButtonText) {
  // Without a listener nobody could answer, so the result is false, which callers treat as "No".
  if (OnErrorMessage.Empty()) co_return false;
  // There is room for one open question; a second one would replace the source of the first.
  ErrorTcs_.emplace();
  // Taken before the event is raised, because a listener may answer at once, and
  // CompleteErrorMessage empties ErrorTcs_.
  const Task<bool> answer = ErrorTcs_->Get();
  if (title.empty()) title = LocalizationBridge::Localize(AuthErrorMessages::ErrorTitle);
  OnErrorMessage(message, title, tapToClose, okButtonText, cancelButtonText);
  co_return co_await answer;
}
void GameCoordinator::CompleteErrorMessage(bool result) {
  // Empties the member before setting the answer, so a routine that continues right away can ask
  // its next question. A second call finds nothing and has no effect.
  if (const auto answer = std::exchange(ErrorTcs_, std::nullopt)) answer->Set(result);
}

Task<AuthProviderType> GameCoordinator::WaitForAuthProvider() {
  AuthTcs_.emplace();
  const Task<AuthProviderType> answer = AuthTcs_->Get();
  // Unlike a message, this question cannot be skipped, so it waits for a screen to listen before
  // it is raised.
  co_await Until([this] { return !OnLoginRequired.Empty(); });
  OnLoginRequired();
  co_return co_await answer;
}
// The type has to be one that AuthProviders contains, since SignIn looks it up with at(), which
// throws for others.
void GameCoordinator::CompleteAuthProvider(AuthProviderType provider) {
  if (const auto answer = std::exchange(AuthTcs_, std::nullopt)) answer->Set(provider);
}

}  // namespace Vantor
