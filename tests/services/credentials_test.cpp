/*
 * Lets writes of credentials fail, on a full disk or at a locked keyring, and then reads them back
 * through a new Credentials, which knows just what was stored.
 */
#include "services/backend/credentials.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/system/keyring.h"
#include "storage/trouble.h"

namespace services {
namespace {

TEST(Credentials, AreWrittenLaterIfAFullDiskRefusesThem) {
  const engine::TestGame game;
  for (const bool isSetAgain : {true, false}) {
    Credentials kept;
    // Each round stores another secret, so the second cannot pass with what the first left behind.
    const std::string secret = isSetAgain ? "a" : "b";
    {
      const FullDisk disk(4);
      kept.Set("shared.Secret", secret);
    }
    isSetAgain ? kept.Set("shared.Secret", secret) : kept.Restore();
    EXPECT_EQ(Credentials().Get("shared.Secret"), secret);
  }
}

TEST(Credentials, LieInTheKeyringAndWhileItIsLockedInTheirFile) {
  const engine::TestGame game;
  const std::filesystem::path file = game.DataFolder() / "credentials.json";
  std::string held;
  bool isLocked = false;
  engine::keyring->Write = [&](const std::string&, const std::string& text) {
    if (!isLocked) held = text;
    return !isLocked;
  };
  Credentials().Set({{"token", "old"}, {"shared.Secret", "mine"}});
  Credentials().UseKeyring(held);
  EXPECT_FALSE(std::filesystem::exists(file));

  isLocked = true;
  {
    Credentials kept;
    kept.UseKeyring(held);
    kept.Set("token", "new");
  }
  EXPECT_TRUE(std::filesystem::exists(file));
  // The held text still contains the secret here, since the locked keyring took no write. The
  // deletion has to be noted in the file and to win over the older text once the keyring answers.
  Credentials().Delete({"shared.Secret"});  // in a game that gets no answer from the keyring
  isLocked = false;
  {
    Credentials kept;
    kept.UseKeyring(held);
    EXPECT_EQ(kept.Get("token"), "new");
    EXPECT_EQ(kept.Get("shared.Secret"), "");
  }
  EXPECT_FALSE(std::filesystem::exists(file));
}

}  // namespace
}  // namespace services
