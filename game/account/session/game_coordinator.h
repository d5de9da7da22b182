#pragma once
#include <map>
#include <memory>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "game/account/session/auth_provider.h"
#include "services/backend/connection.h"
#include "services/backend/credentials.h"
#include "services/backend/disk_storage.h"

namespace Vantor {

// Starts the backend and signs the player in. Registers each part of the backend as a service of its own type.
class GameCoordinator final : public Component {
 public:
  static void Describe(TypeBuilder<GameCoordinator>& type);
  ~GameCoordinator() override;
  void OnCreate() override;
  void OnLateUpdate() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationQuit() override;

  bool IsInitialized() const { return IsInitialized_; }
  // The error that made the start fail.
  const std::string& InitializationException() const { return InitializationException_; }
  bool FileIsAtFault() const { return FileIsAtFault_; }  // true if a file caused that error, not the connection
  services::NakamaSystem& NakamaSystem() const { return *NakamaSystem_; }

  // ---- how the player signs in ----
  std::map<AuthProviderType, Owned<IAuthProvider>> AuthProviders;
  IAuthProvider& SocialAuthProvider() const { return *AuthProviders.at(AuthProviderType::GooglePlayGames); }
  AuthProviderType CurrentAuthProviderType() const;  // used for the last sign-in, or chosen for the next start
  void SetCurrentAuthProviderType(AuthProviderType type);
  // Call it whenever `provider` has opened the user's account, or was linked to it.
  void NoticeDeletedAccount(const IAuthProvider& provider, const std::string& user);
  // Stays true over restarts until NakamaSystem::DeletionTold.
  bool HasDeletionToShow() const;
  void ClearSession();  // the next start signs in anew
  void ForgetEverything();  // also deletes the secret of the device's account, which is lost then
  // For a deleted account: forgets the player, and deletes the other data of the game on this device when it quits.
  void StartOver();

  // ---- messages and questions ----
  // Shows a message until CompleteErrorMessage is called. A button with an empty text is left out.
  Event<std::string /*message*/, std::string /*title*/, bool /*tapToClose*/, std::string /*okButtonText*/,
        std::string /*cancelButtonText*/>
      OnErrorMessage;
  Event<> OnLoginRequired;  // asks which way to sign in; answer with CompleteAuthProvider
  Task<bool> ShowAndWaitErrorMessage(std::string message, std::string title = {}, bool tapToClose = true,
                                     std::string okButtonText = {}, std::string cancelButtonText = {});
  Task<AuthProviderType> WaitForAuthProvider();
  void CompleteErrorMessage(bool result);
  void CompleteAuthProvider(AuthProviderType provider);

 private:
  void CreateSystems();
  void Fail(const std::exception& error, const std::string& part);  // call it inside a catch block
  Task<> InitializeSystems();
  Task<bool> Load(Ref<BackendSystem> system);
  Task<> LoadLater(Ref<BackendSystem> system);  // retries until the backend answers
  void SaveSession(const Session& session);
  void ForgetPlayer();

  Task<Session> SignIn();
  void KeepNewSession(const IAuthProvider& provider, const Session& session, const std::string& formerUser);
  Task<> OfferLostAccount();
  Task<Session> SignInToLiveOperations(std::string userId, bool anew);
  enum class Verdict { Valid, Unsure, SignedOut, SwitchAccount };
  Task<Verdict> Validate(Session session);
  Task<> ShowAfterPause(std::string message);

  bool IsInitialized_ = false;
  bool StartsOver_ = false;
  std::string InitializationException_;
  bool FileIsAtFault_ = false;
  // Each part uses the ones above it, so the order matters.
  Ref<Connection> Connection_;
  std::unique_ptr<Credentials> Credentials_;
  std::unique_ptr<CustomDiskStorage> CustomDiskStorage_;
  Owned<services::NakamaSystem> NakamaSystem_;
  Owned<engine::Object> SharedAccount_;  // null if a platform knows the player, or the backend is not shared
  std::vector<Owned<BackendSystem>> Systems_;  // all parts but NakamaSystem, in the order of their start

  std::optional<TaskSource<AuthProviderType>> AuthTcs_;
  std::optional<TaskSource<bool>> ErrorTcs_;
  double PauseWithoutListener_ = 0;  // seconds
};

}  // namespace Vantor
