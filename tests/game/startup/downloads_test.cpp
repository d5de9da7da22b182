#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_source.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "engine/ui/text/texts.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/startup/downloads/download_content_manager.h"
#include "startup/publisher.h"

namespace Vantor {
namespace {

namespace fs = std::filesystem;

struct Downloads : testing::Test, Publisher {
  Downloads() {
    ChangeText("Off we go");
    Publish(5);
  }
  void ChangeText(const std::string& text) const {
    std::string all = ReadFile(AssetsFolder() / "texts/screens.json").value();
    const std::string_view before = "\"Map_Explore\": \"";
    const std::size_t begin = all.find(before) + before.size();
    Write("texts/screens.json", all.replace(begin, all.find('"', begin) - begin, text));
  }
  void Download() {
    const Owned<DownloadContentManager> manager = MakeOwned<DownloadContentManager>(Address, PublicKey);
    manager->DownloadRegularly();
    for (int i = 0; i < 20'000 && !manager->FinishedDownloading(); ++i) {
      Game.Step(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(manager->FinishedDownloading());
  }
  std::string TextAfterRestart() {
    Game.Restart();
    return texts->Find("Map_Explore");
  }

  TestGame Game;
  const std::string Old = texts->Find("Map_Explore");
};

TEST_F(Downloads, HoldFromTheNextStartOn) {
  Download();
  EXPECT_EQ(texts->Find("Map_Explore"), Old);
  EXPECT_EQ(TextAfterRestart(), "Off we go");

  ChangeText("Come along");
  Publish(6);
  Download();
  EXPECT_EQ(TextAfterRestart(), "Come along");
}

TEST_F(Downloads, AreNeverUsedUnlessSignedAndUnchanged) {
  const std::string good = Read("news"), text = Read("texts/screens.json");
  const auto expectRefused = [&](const char* why) {
    Download();
    EXPECT_EQ(TextAfterRestart(), Old) << why;
    Write("news", good);
    Write("texts/screens.json", text);
  };
  ChangeText("Give me your gems");
  expectRefused("a file was changed on its way");

  Write("news", good + " ");
  expectRefused("the list was changed");

  Write("news", std::string(128, '0') + good.substr(128));
  expectRefused("the signature is none");

  fs::remove(Folder / "texts/screens.json");
  expectRefused("a file is missing");

  Write("news", good + std::string(1 << 20, ' '));
  expectRefused("the list never ends");

  std::string list = good.substr(good.find('\n') + 1);
  const auto change = [&](const std::string& from, const std::string& to) {
    std::string changed = list;
    PublishList(changed.replace(changed.find(from), from.size(), to));
  };
  change("Replaces\": \"", "Replaces\": \"0");
  expectRefused("it is for another build");

  change("texts/screens", "texts/../texts/screens");
  expectRefused("it leads out of its folder");

  PublishList(list);
  Download();
  EXPECT_EQ(TextAfterRestart(), "Off we go") << "the same, as it should be";
}

TEST_F(Downloads, CannotBeTakenBackToAnOlderList) {
  const std::string older = Read("news");
  ChangeText("Come along");
  Publish(6);
  Download();
  Write("news", older);
  ChangeText("Off we go");
  Download();
  EXPECT_EQ(TextAfterRestart(), "Come along");
}

TEST_F(Downloads, ThatWereKeptAreCheckedAgain) {
  Download();
  const fs::path kept = Game.DataFolder() / "downloads.json";
  std::string content = ReadFile(kept).value();
  content.replace(content.find("Off we go"), 3, "Far");
  WriteFile(kept, content);
  EXPECT_EQ(TextAfterRestart(), Old);
}

TEST_F(Downloads, MayBringSoundsWhichAreDrawnBeforeTheyPlay) {
  const auto gift = [] { return assets->Find<engine::SoundClip>("sounds/gift"); };
  const float before = gift()->Length();
  std::string notes = ReadFile(AssetsFolder() / "sounds/gift.json").value();
  Write("sounds/gift.json", notes.replace(notes.find("G4 D5"), 2, "G4 G4 G4 G4 G4 G4 G4 G4"));
  Publish(6);
  Download();
  Game.Restart();
  Game.Add<engine::SoundSource>().StartRoutine(assets->Find<ScriptableCoroutine>("boot/new_sounds")->Run());
  for (int i = 0; i < 10'000 && !fs::exists(gift()->BakedFile()); ++i) {
    Game.Step(0.001);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_TRUE(fs::exists(gift()->BakedFile()));
  EXPECT_GT(gift()->Length(), before + 0.3f);
}

}  // namespace
}  // namespace Vantor
