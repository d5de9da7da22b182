#include "services/backend/credentials.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "storage/trouble.h"

namespace services {
namespace {

TEST(Credentials, AreWrittenLaterIfAFullDiskRefusesThem) {
  const engine::TestGame game;
  for (const bool isSetAgain : {true, false}) {
    Credentials kept;
    const std::string secret = isSetAgain ? "a" : "b";
    {
      const FullDisk disk(4);
      kept.Set("shared.Secret", secret);
    }
    isSetAgain ? kept.Set("shared.Secret", secret) : kept.Restore();
    EXPECT_EQ(Credentials().Get("shared.Secret"), secret);
  }
}

}  // namespace
}  // namespace services
