/*
 * Publishes assets at an address, lets a restarted game download them and checks which assets
 * count afterwards. A list has to be signed, meant for this build and no older than the last one,
 * and its files have to be unchanged, or the game keeps what it has. TextAfterStart is the usual
 * way through: restart, new manager, wait for the end of the download, read one text. What was
 * downloaded is kept in the data folder, where later starts find it and check it again.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <functional>
#include <thread>

#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_source.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/picture.h"
#include "engine/scenes/scenes.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/ui/image.h"
#include "engine/ui/sprite.h"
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
  // Replaces what stands between the quotes after the key, so the present text must not contain a
  // quote. The list knows nothing of the change until Publish is called.
  void ChangeText(const std::string& text) const {
    std::string all = ReadFile(AssetsFolder() / "texts/screens.json").value();
    const std::string_view before = "\"Map_Explore\": \"";
    const std::size_t begin = all.find(before) + before.size();
    Write("texts/screens.json", all.replace(begin, all.find('"', begin) - begin, text));
  }
  void WaitFor(const std::function<bool()>& what) {
    // Game time and real time go on by about a millisecond each, for up to 20'000 rounds or 20
    // seconds.
    for (int i = 0; i < 20'000 && !what(); ++i) {
      Game.Step(0.001);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_TRUE(what());
  }
  std::string TextAfterStart() {
    Game.Restart();
    // A new manager knows earlier downloads only from the data folder. It has to report the end
    // after a refusal too, or the wait below would fail.
    Manager = MakeOwned<DownloadContentManager>(Address, PublicKey);
    Manager->DownloadRegularly();
    WaitFor([this] { return Manager->FinishedDownloading(); });
    return texts->Find("Map_Explore");
  }

  TestGame Game;
  Owned<DownloadContentManager> Manager;
  // Read before anything is downloaded, so this is the game's own text. It stands after Game,
  // which has to be built first.
  const std::string Old = texts->Find("Map_Explore");
};

TEST_F(Downloads, HoldFromTheStartOnThatFindsThem) {
  EXPECT_EQ(TextAfterStart(), "Off we go");

  ChangeText("Come along");
  Publish(6);
  EXPECT_EQ(TextAfterStart(), "Come along");

  fs::remove(Folder / "news");
  EXPECT_EQ(TextAfterStart(), "Come along") << "they are kept for a start without a connection";
}

TEST_F(Downloads, AreNeverUsedUnlessSignedAndUnchanged) {
  const std::string good = Read("news"), text = Read("texts/screens.json");
  // Puts the good files back after each check, so that the next case differs from a valid
  // publication in one thing only.
  const auto expectRefused = [&](const char* why) {
    EXPECT_EQ(TextAfterStart(), Old) << why;
    Write("news", good);
    Write("texts/screens.json", text);
  };
  // Without Publish, the list still describes the former text.
  ChangeText("Give me your gems");
  expectRefused("a file was changed on its way");

  Write("news", good + " ");
  expectRefused("the list was changed");

  // The signature is the first 128 characters. Zeros of the same length leave the rest of the list
  // in its place.
  Write("news", std::string(128, '0') + good.substr(128));
  expectRefused("the signature is none");

  fs::remove(Folder / "texts/screens.json");
  expectRefused("a file is missing");

  Write("news", good + std::string(1 << 20, ' '));
  expectRefused("the list never ends");

  std::string list = good.substr(good.find('\n') + 1);
  const auto change = [&](const std::string& from, const std::string& to) {
    std::string changed = list;
    // Published anew, so that the content is the reason for the refusal and not the signature.
    PublishList(changed.replace(changed.find(from), from.size(), to));
  };
  change("Replaces\": \"", "Replaces\": \"0");
  expectRefused("it is for another build");

  // This path ends at the same file, so it is refused for its form and not because nothing is
  // there.
  change("texts/screens", "texts/../texts/screens");
  expectRefused("it leads out of its folder");

  PublishList(list);
  EXPECT_EQ(TextAfterStart(), "Off we go") << "the same, as it should be";
}

TEST_F(Downloads, CannotBeTakenBackToAnOlderList) {
  const std::string older = Read("news");
  ChangeText("Come along");
  Publish(6);
  TextAfterStart();
  Write("news", older);
  // Puts back the text that belongs to the older list, so that only its age speaks against it.
  ChangeText("Off we go");
  EXPECT_EQ(TextAfterStart(), "Come along");
}

TEST_F(Downloads, ThatWereKeptAreCheckedAgain) {
  TextAfterStart();
  const fs::path kept = Game.DataFolder() / "downloads.json";
  std::string content = ReadFile(kept).value();
  // "Off we go" becomes "Far we go", which leaves the file as long and as well formed as before.
  content.replace(content.find("Off we go"), 3, "Far");
  WriteFile(kept, content);
  EXPECT_EQ(TextAfterStart(), Old);
}

TEST_F(Downloads, MayBringSoundsWhichAreDrawnBeforeTheyPlay) {
  // Looked up anew at each call, since a restart and a download lie between the two lengths.
  const auto gift = [] { return assets->Find<engine::SoundClip>("sounds/gift"); };
  const float before = gift()->Length();
  std::string notes = ReadFile(AssetsFolder() / "sounds/gift.json").value();
  // Only the two characters of "G4" are replaced, so one note becomes eight and the sound longer.
  Write("sounds/gift.json", notes.replace(notes.find("G4 D5"), 2, "G4 G4 G4 G4 G4 G4 G4 G4"));
  Publish(6);
  TextAfterStart();
  Game.Add<engine::SoundSource>().StartRoutine(assets->Find<ScriptableCoroutine>("boot/new_sounds")->Run());
  WaitFor([&] { return fs::exists(gift()->BakedFile()); });
  EXPECT_GT(gift()->Length(), before + 0.3f);
}

TEST_F(Downloads, MayBringBundlesOfNewAssets) {
  Write("bundles/harvest/basket.json", R"({"type": "Template", "root": {"name": "Basket"}})");
  Write("bundles/harvest/moon.json", R"({"type": "Sprite", "File": "bundles/harvest/moon.svg"})");
  Write("bundles/harvest/moon.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="8"/>)");
  Publish(6);
  TextAfterStart();
  const auto& bundles = Manager->DownloadContentHandler.DownloadContentList;
  ASSERT_EQ(bundles.size(), 1u);
  EXPECT_EQ(bundles[0].BundleName, "harvest");
  // The picture is no entry of its own, as it only belongs to the sprite.
  EXPECT_THAT(bundles[0].ContentArray, testing::ElementsAre(assets->Find("bundles/harvest/basket"),
                                                            assets->Find<Sprite>("bundles/harvest/moon")));
  EXPECT_TRUE(scenes->FindByName("Basket(Clone)"));
  // The picture was never written to the assets folder, so this path has to lead to the downloaded
  // one, 8 high.
  EXPECT_EQ(LoadPicture(AssetsFolder() / "bundles/harvest/moon.svg").Height, 8);
}

TEST_F(Downloads, CanBeABundleThatOneComponentShows) {
  fs::remove_all(Folder / "texts");
  Write("bundles/poster/moon.json", R"({"type": "Sprite", "File": "icons/sun.svg"})");
  // The fixture's number 5 was never fetched here, so 1 is no step back.
  Publish(1);
  assets->AddText("poster", R"({"type": "Template", "root": {"name": "Poster", "components": [{"type": "Image"},
    {"type": "DownloadAssetBundle", "Image": "#", "BundleName": "poster", "URL": ")" +
                                Address + R"(", "PublicKey": ")" + PublicKey + R"("}]}})");
  // Each call builds a new poster and returns the question whether that one has its picture, so an
  // earlier poster cannot answer for it.
  const auto shows = [] {
    const auto* const image = Instantiate(*assets->Find<SceneObject>("poster")).Find<Image>();
    return [image] { return image->Sprite() != nullptr; };
  };
  WaitFor(shows());
  const fs::path kept = Game.DataFolder() / "bundles/poster0.json";
  std::string content = ReadFile(kept).value();
  content.replace(content.find("sun"), 3, "cat");
  WriteFile(kept, content);
  WaitFor(shows());  // anew, since what was kept cannot be used any more
  fs::remove(Folder / "news");
  WaitFor(shows());  // from the data folder
}

}  // namespace
}  // namespace Vantor
