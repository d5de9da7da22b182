/*
 * Builds a debug page for a signed-in player that shows the account, links or unlinks each sign-in
 * provider and copies a summary to the clipboard. Everything is read through the GameCoordinator,
 * which is resolved anew at each use instead of being kept.
 */
#include <SDL_clipboard.h>

#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "game/account/session/game_coordinator.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

static GameCoordinator& Coordinator() { return Services().Resolve<GameCoordinator>(); }

static std::string StateOf(const IAuthProvider& provider) {
  // The enum's value is the index, so the order must match SocialStatus, and a new status needs
  // its text here.
  static constexpr const char* States[] = {"None", "Activated", "Conflict", "Failed"};
  return States[static_cast<int>(provider.SocialStatus())];
}

static Task<> LinkOrUnlink(AuthProviderType type) {
  // The call to at() throws if there is no provider of this type.
  IAuthProvider& provider = *Coordinator().AuthProviders.at(type);
  // Read before the request, because a successful request may change the status and the steps
  // after it must know which of the two was made.
  const bool isLinked = provider.SocialStatus() == SocialStatus::Activated;
  const AuthResult<bool> result = isLinked ? co_await provider.Unlink() : co_await provider.Link();
  if (!result.Success) {
    Say(Format("{0} ({1})", result.Error, result.StatusCode));
  } else if (!isLinked) {
    // Only a successful link makes this provider the current one; after unlinking, the current
    // type is not touched here.
    Coordinator().SetCurrentAuthProviderType(type);
  }
}

// Leaves out the device's id, with which anyone could sign in as this player.
static std::string AccountData() {
  const Account& account = Coordinator().NakamaSystem().Account();
  std::string data = Format("User ID: {0}\nCurrent Auth Provider: {1}\nDevice: ********\n",
                            Coordinator().NakamaSystem().UserId(), NameOfEnum(Coordinator().CurrentAuthProviderType()));
  for (const auto& [type, provider] : Coordinator().AuthProviders) {
    data += Format("{0}\nAccountId: {1}\nStatus: {2}\n", provider->Settings().DisplayName, provider->AccountId(),
                   StateOf(*provider));
  }
  return data + "Created: " + account.Created.ToString();
}

static void ShowAuth(DebugRows& rows) {
  rows.Fact("User ID", [] { return Coordinator().NakamaSystem().UserId(); });
  rows.Fact("Signs in by", [] { return std::string(NameOfEnum(Coordinator().CurrentAuthProviderType())); });
  rows.Fact("Device", "********");
  for (const auto& [type, provider] : Coordinator().AuthProviders) {
    const std::string& name = provider->Settings().DisplayName;
    rows.Fact(name, StateOf(*provider));
    const bool isLinked = provider->SocialStatus() == SocialStatus::Activated;
    // The label comes from the status at the building of the page, but only the type is handed on:
    // LinkOrUnlink reads the status again and acts on what holds at the press.
    rows.Button((isLinked ? "Unlink " : "Liink ") + name, [type] { return LinkOrUnlink(type); });
  }
  rows.Button("Copy", [] {
    // SDL copies the text, so the temporary string may go at the end of this statement.
    SDL_SetClipboardText(AccountData().c_str());
    Say("Copied");
  });
}

const DebugPage DebugAuth{"Auth", &ShowAuth, &IsSignedIn};

}  // namespace Vantor::Tools
