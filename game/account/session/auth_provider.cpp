/*
 * Holds the data and defaults that the ways to sign in share: the names of the types, the settings
 * for each type, and the wording of messages. The settings are a list that is searched by type,
 * and a type without an entry yields an empty one.
 */
#include "game/account/session/auth_provider.h"

#include "engine/text/text.h"
#include "framework/platform/localization_bridge.h"

namespace Vantor {

EnumNames<AuthProviderType> NamesOf(AuthProviderType) {
  using enum AuthProviderType;
  static constexpr std::pair<std::string_view, AuthProviderType> names[] = {
      {"None", None}, {"Device", Device}, {"GooglePlayGames", GooglePlayGames}, {"GameCenter", GameCenter}};
  return names;
}

void AuthProviderSettings::Describe(TypeBuilder<AuthProviderSettings>& type) {
  type.Field("Providers", &AuthProviderSettings::Providers_);
}
void AuthProviderSettings::CheckContent(const Reader& reader) const {
  for (const Entry& entry : Providers_) {
    // Get returns the first entry of a type, so a later one of the same type has another address.
    // With two Device entries, the second is reported and the first is not.
    if (&Get(entry.ProviderType) != &entry)
      reader.Complain("two entries of type " + std::string(NameOfEnum(entry.ProviderType)));
  }
}
void AuthProviderSettings::Entry::Describe(TypeBuilder<Entry>& type) {
  type.Field("ProviderType", &Entry::ProviderType)
      .Field("Icon", &Entry::Icon)  // for buttons
      .Field("DisplayName", &Entry::DisplayName);  // for buttons and messages
}

const AuthProviderSettings::Entry& AuthProviderSettings::Get(AuthProviderType type) const {
  for (const Entry& entry : Providers_)
    if (entry.ProviderType == type) return entry;
  // Static because the caller receives a reference, which has to stay valid after the call.
  static const Entry none;
  return none;
}

std::string AuthErrorMessages::Format(const std::string& key, const std::string& providerDisplayName) {
  return Replace(LocalizationBridge::Localize(key), "{Provider}", providerDisplayName);
}

// For providers without a platform account to compare: the id is ignored, and None is not a
// conflict.
Task<SocialStatus> IAuthProvider::ActivateSocialIfValid(std::string) { co_return SocialStatus::None; }

}  // namespace Vantor
