#include <gmock/gmock.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/data/register.h"
#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/storage/replaced_assets.h"
#include "engine/ui/text/texts.h"
#include "game/startup/downloads/download_content_manager.h"
#include "web/web_server.h"

namespace Vantor {
namespace {

namespace fs = std::filesystem;

std::string Said(const std::string& command) {  // by a program
  const std::unique_ptr<FILE, int (*)(FILE*)> pipe(popen(command.c_str(), "r"), &pclose);
  std::string text(1 << 10, '\0');
  text.resize(fread(text.data(), 1, text.size(), pipe.get()));
  return text;
}

// Somebody who publishes, with a key of his own. The game knows his public one.
struct Publisher {
  Publisher() {
    Said("openssl genpkey -algorithm ed25519 -out " + Key());
    PublicKey =
        Said("openssl pkey -in " + Key() + " -pubout -outform DER | tail -c 32 | od -An -v -tx1 | tr -d ' \\n'");
    [[maybe_unused]] static const bool once =
        (AtStart(Moment::BeforeFirstScene,
                 [] {
                   if (!PublicKey.empty())
                     ReplaceAsset("boot/downloads.json", R"({"PublicKey": ")" + PublicKey + "\"}");
                 }),
         true);
  }
  ~Publisher() {
    PublicKey.clear();
    fs::remove_all(Folder);
  }

  std::string Key() const { return Folder / "key.pem"; }
  void Write(const std::string& file, const std::string& text) const { WriteFile(Folder / file, text); }
  std::string Read(const std::string& file) const { return ReadFile(Folder / file).value(); }
  void ChangeText(const std::string& text) const {
    std::string all = ReadFile(AssetsFolder() / "texts/screens.json").value();
    const std::string_view before = "\"Map_Explore\": \"";
    const std::size_t begin = all.find(before) + before.size();
    Write("texts/screens.json", all.replace(begin, all.find('"', begin) - begin, text));
  }
  void Publish(int number) const {
    Said((AssetsFolder().parent_path() / "scripts/publish").string() + " " + Key() + " " + std::to_string(number) +
         " " + Folder.string());
  }

  // A list that no tool of ours writes.
  void PublishList(const std::string& list) const {
    Write("list", list);
    const std::string signature = "openssl pkeyutl -sign -rawin -inkey " + Key() + " -in " + (Folder / "list").string();
    Write("news", Said(signature + " | od -An -v -tx1 | tr -d ' \\n'") + "\n" + list);
  }

  const fs::path Folder = Said("mktemp -d | tr -d '\\n'");
  inline static std::string PublicKey;
};

struct Downloads : testing::Test, Publisher {
  Downloads() {
    Server.set_mount_point("/", Folder);
    ChangeText("Off we go");
    Publish(5);
  }
  void Download() {
    const Owned<DownloadContentManager> manager = MakeOwned<DownloadContentManager>(Server.Address("/news"), PublicKey);
    manager->FollowWhatIsNew();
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
  WebServer Server;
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

TEST_F(Downloads, AreNeverUsedUnlessTheyAreWhatWasSigned) {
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

}  // namespace
}  // namespace Vantor
