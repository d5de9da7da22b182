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

// Starts the backend and signs the player in. Every part of the backend becomes a service of its own type.
class GameCoordinator final : public Component {
 public:
  static void Describe(TypeBuilder<GameCoordinator>& type);
  ~GameCoordinator() override;
  void OnCreate() override;
  void OnLateUpdate() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationQuit() override;

  bool IsInitialized() const { return IsInitialized_; }
  const std::string& InitializationException() const { return InitializationException_; }  // why it failed, else empty
  bool FileIsAtFault() const { return FileIsAtFault_; }  // for that, rather than the connection
  services::NakamaSystem& NakamaSystem() const { return *NakamaSystem_; }

  // ---- how the player signs in ----
  std::map<AuthProviderType, Owned<IAuthProvider>> AuthProviders;
  IAuthProvider& SocialAuthProvider() const { return *AuthProviders.at(AuthProviderType::GooglePlayGames); }
  AuthProviderType CurrentAuthProviderType() const;  // of the last sign-in, or chosen for the next start
  void SetCurrentAuthProviderType(AuthProviderType type);
  void ClearSession();  // the next start signs in anew
  void ForgetEverything();  // also what proves that the device's account is the player's

  // ---- messages and questions ----
  // Shown until somebody answers with CompleteErrorMessage. An empty button text: no such button.
  Event<std::string /*message*/, std::string /*title*/, bool /*tapToClose*/, std::string /*okButtonText*/,
        std::string /*cancelButtonText*/>
      OnErrorMessage;
  Event<> OnLoginRequired;  // which way to sign in? Answered with CompleteAuthProvider.
  Task<bool> ShowAndWaitErrorMessage(std::string message, std::string title = {}, bool tapToClose = true,
                                     std::string okButtonText = {}, std::string cancelButtonText = {});
  Task<AuthProviderType> WaitForAuthProvider();
  void CompleteErrorMessage(bool result);
  void CompleteAuthProvider(AuthProviderType provider);

 private:
  void CreateSystems();
  void Fail(const std::exception& error, const std::string& part);  // called where it is caught
  Task<> InitializeSystems();
  Task<bool> Load(Ref<BackendSystem> system);
  Task<> LoadLater(Ref<BackendSystem> system);  // as soon as the backend answers
  void SaveSession(const Session& session);

  Task<Session> SignIn();
  Task<> OfferLostAccount();
  Task<Session> SignInToLiveOperations(std::string userId, bool anew);
  enum class Verdict { Valid, Unsure, SignedOut, SwitchAccount };
  Task<Verdict> Validate(Session session);
  Task<> TellAndPause(std::string message);

  bool IsInitialized_ = false;
  std::string InitializationException_;
  bool FileIsAtFault_ = false;
  // Each part uses those above it.
  Ref<Connection> Connection_;
  std::unique_ptr<Credentials> Credentials_;
  std::unique_ptr<CustomDiskStorage> CustomDiskStorage_;
  Owned<services::NakamaSystem> NakamaSystem_;
  Owned<engine::Object> SharedAccount_;  // null where a platform knows who plays, or the account stays on this device
  std::vector<Owned<BackendSystem>> Systems_;  // the others, in the order in which they start

  std::optional<TaskSource<AuthProviderType>> AuthTcs_;
  std::optional<TaskSource<bool>> ErrorTcs_;
  double PauseWithoutListener_ = 0;  // seconds
};

}  // namespace Vantor
