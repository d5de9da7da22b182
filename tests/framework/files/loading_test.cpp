/*
 * Exercises loading by address: callbacks for success and failure, a bounded queue of handles, and
 * proxies that tie loaded assets to their live copies. Assets are added as JSON text in the
 * fixture, and pending loads finish while the game runs frames. The tests therefore start loads,
 * advance the frames and then look at handles or at the collected messages. Handles to one address
 * are released separately, which the queue and proxy tests rely on.
 */
#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "framework/files/addressable_asset_loading_helper.h"
#include "framework/files/addressable_queue.h"
#include "framework/files/addressables_proxy.h"
#include "framework/tags/identifier.h"

namespace Ostrel::Nembra::GameCore {
namespace {

struct Theme final : AddressablesProxySO {};
struct Prop final : AddressablesProxyGO {};

struct Loading : testing::Test {
  // The game member is declared below but is already built when this body runs. The types are
  // registered before the texts that name them are added.
  Loading() {
    Register<Theme>("LoadedTheme");
    Register<Prop>("LoadedProp");
    assets->AddText("names/hero",
                    R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c41", "type": "Identifier", "IDValue": "hero"})");
    assets->AddText("themes/moss", R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "LoadedTheme"})");
    // A template has no guid at its top; its identity sits in the AssetIdentifier of the
    // LoadedProp component.
    assets->AddText("props/lamp", R"({"type": "Template", "root": {"name": "Lamp", "components": [
        {"type": "LoadedProp", "AssetIdentifier": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c43"}]}})");
  }
  TestGame game;
};

TEST_F(Loading, GivesTheAssetOrTheError) {
  std::vector<std::string> told;
  const auto fail = [&](const std::string& text) { told.push_back(text); };
  const auto tell = [&](Identifier& name) { told.push_back(name.IDValue()); };
  using Helper = AddressableAssetLoadingHelper;
  // The error for an unknown address is expected at once, before any frame has run.
  Helper::LoadAs<Identifier>("names/none", tell, fail);
  EXPECT_THAT(told, testing::ElementsAre("Expected 'Identifier' at 'names/none' but none found"));
  told.clear();
  Helper::LoadAs<Identifier>("names/hero", tell, fail);
  Helper::LoadAs<Identifier>("themes/moss", tell, fail);
  // An exception thrown by the success callback ends up in the failure callback, with its text
  // unchanged.
  Helper::LoadAs<Identifier>(
      "names/hero", [](Identifier&) { throw InvalidOperation("no place"); }, fail);
  game.Frames(3);
  EXPECT_THAT(told, testing::ElementsAre("hero", "Load 'themes/moss' error: 'LoadedTheme' is not 'Identifier' val moss",
                                         "no place"));
}

TEST_F(Loading, AQueueReleasesItsOldest) {
  // There is room for two handles, so the third load releases the first. The second stays valid
  // although all three share one address, so validity belongs to the handle and not to the asset.
  AddressableQueue<Identifier> queue(2);
  const auto first = queue.LoadAddressableAssetAsync("names/hero"),
             second = queue.LoadAddressableAssetAsync("names/hero");
  EXPECT_TRUE(first.Valid());
  queue.LoadAddressableAssetAsync("names/hero");
  EXPECT_FALSE(first.Valid());
  EXPECT_TRUE(second.Valid());
}

TEST_F(Loading, TheLastLiveCopyLetsGoOfEveryLoad) {
  AddressablesProxy& proxy = AddressablesProxy::TryGetInstance();
  int succeeded = 0;
  const auto count = [&](const auto&, const std::string&) { ++succeeded; };
  // Four loads are started but two are counted: "props/none" does not exist, and the last handle
  // is given back before a frame could complete it.
  const auto one = proxy.LoadAssetAsync("props/lamp", count), two = proxy.LoadAssetAsync("props/lamp", count);
  proxy.LoadAssetAsync("props/none", count);
  auto released = proxy.LoadAssetAsync("props/lamp", count);
  AddressablesProxy::DerefAssetHandle(released);
  EXPECT_THROW(proxy.LoadAssetAsync(""), NullArgument);
  game.Frames(3);
  EXPECT_EQ(succeeded, 2);

  const auto& lamp = static_cast<const SceneObject&>(*one.Result());
  SceneObject &a = Instantiate(lamp), &b = Instantiate(lamp);
  // With one of two copies gone the asset must stay loaded. Destroying b, the last copy, unloads
  // both handles, although the copies were made from the result of the first.
  Destroy(&a);
  game.Frames(1);
  EXPECT_TRUE(AddressablesProxy::HandleSucceeded(one));
  Destroy(&b);
  game.Frames(1);
  EXPECT_TRUE(AddressablesProxy::HandleUnloaded(one));
  EXPECT_TRUE(AddressablesProxy::HandleUnloaded(two));
}

TEST_F(Loading, LocationsAreThoseOfAssetsWithAnIdentity) {
  assets->AddText("themes/sand",
                  R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c44", "type": "LoadedTheme", "labels": ["Desert"]})");
  assets->AddText("names/camel", R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c45", "type": "Identifier",
                                     "IDValue": "camel", "labels": ["Desert"]})");
  const auto labelled = AddressablesProxy::LoadResourceLocationsAsync("Desert"),
             template_ = AddressablesProxy::LoadResourceLocationsAsync("props/lamp"),
             none = AddressablesProxy::LoadResourceLocationsAsync("props/none");
  game.Frames(5);
  // The camel carries the same label and a guid as well, yet is not listed, because its type is a
  // plain Identifier.
  EXPECT_THAT(labelled.Result(), testing::ElementsAre("themes/sand"));
  EXPECT_THAT(template_.Result(), testing::ElementsAre("props/lamp"));
  EXPECT_TRUE(none.Result().empty());
}

TEST_F(Loading, AnIdentityIsTheFilesAndStaysWithItsCopies) {
  const auto* theme = assets->Find<Theme>("themes/moss");
  EXPECT_EQ(theme->GetAssetIdentifier().ToString(), "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42");
  EXPECT_EQ(Copy(*theme)->GetAssetIdentifier(), theme->GetAssetIdentifier());
  // An object made in code has no guid from a file, so it gets one of its own, and asking again
  // must give the same one.
  const auto made = Make<Theme>();
  EXPECT_FALSE(made->GetAssetIdentifier().IsEmpty());
  EXPECT_EQ(made->GetAssetIdentifier(), made->GetAssetIdentifier());
}

}  // namespace
}  // namespace Ostrel::Nembra::GameCore
