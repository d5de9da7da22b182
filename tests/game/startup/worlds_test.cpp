#include <chrono>
#include <ostream>
#include <thread>

#include "engine/data/register.h"
#include "engine/storage/replaced_assets.h"
#include "engine/system/notifications.h"
#include "run/flow/whole_run.h"
#include "services/local/local_service.h"
#include "web/web_server.h"

namespace Vantor {
namespace {

void Wait() { std::this_thread::sleep_for(std::chrono::seconds(2)); }

// The surroundings of a game: web, disk, clock and backend, each with faults.
struct World {
  const char* Name;
  void (*Web)(httplib::Response& answer);  // null: no server answers
  void (*Breaks)() = [] {};  // called on the title, and again in the run
  friend void PrintTo(const World& world, std::ostream* out) { *out << world.Name; }
};
constexpr auto GoodWeb = [](httplib::Response&) {};
const World Worlds[] = {
    {"WebIsGone", nullptr},
    {"WebIsSlow", [](httplib::Response&) { Wait(); }},
    {"WebLies", [](httplib::Response& answer) { answer.set_content("00\n{\"Files\": 7", "text"); }},
    {"WebLeadsElsewhere", [](httplib::Response& answer) { answer.set_redirect("file:///etc/hostname"); }},
    {"ServiceIsGone", GoodWeb, [] { LocalService::Running()->SetOnline(false); }},
    {"ServiceIsSlow", GoodWeb, [] { LocalService::Running()->Delay = 1; }},
    {"ServiceLies", GoodWeb, [] { LocalService::Running()->GarbleAnswers = 1000; }},
    {"ServiceRefuses", GoodWeb, [] { LocalService::Running()->RefuseRequests = 1000; }},
    {"NotificationsAreGone", GoodWeb, [] { notifications->Show = [](const Notification&) { return false; }; }},
    {"NotificationsAreSlow", GoodWeb, [] { notifications->Show = [](const Notification&) { return Wait(), true; }; }},
};

// Exists before the game, which looks for new content at its start.
struct InWorld : testing::WithParamInterface<World> {
  InWorld() {
    Server.Get("/news", [](const httplib::Request&, httplib::Response& answer) { GetParam().Web(answer); });
    Address = GetParam().Web ? Server.Address("/news") : "http://127.0.0.1:1";
    [[maybe_unused]] static const bool once =
        (AtStart(Moment::BeforeFirstScene,
                 [] {
                   if (!Address.empty())
                     ReplaceAsset("boot/downloads.json",
                                  R"({"type": "DownloadAssetBootstep", "Address": ")" + Address + "\"}");
                 }),
         true);
  }
  ~InWorld() { Address.clear(); }

  inline static std::string Address;
  WebServer Server;
};
struct Player : InWorld, WholeRun {
  void SetUp() override {
    bool came = false;  // frames are quicker here than the web, for whose content the start waits
    for (int tries = 0; !came && tries < 20; ++tries) {
      came = TitleComes();
      if (!came) std::this_thread::sleep_for(std::chrono::milliseconds(250));
    }
    ASSERT_TRUE(came);
    GetParam().Breaks();
    WholeRun::SetUp();
  }
};

TEST_P(Player, StartsAndPlays) {
  ASSERT_TRUE(HubComes());
  world->RaisePause(true);
  notifications->Schedule({.Id = "now", .Title = "Vantor", .Text = "Come back!", .When = DateTime::UtcNow()});
  Game.Run(1);
  world->RaisePause(false);

  LocalService& service = *LocalService::Running();
  service.SetOnline(true);  // a run begins only with an account that is up to date
  service.GarbleAnswers = service.RefuseRequests = 0;
  ASSERT_TRUE(RunComes());
  GetParam().Breaks();
  Game.Run(2);
  Fall();
  EXPECT_TRUE(ResultComes());
}

INSTANTIATE_TEST_SUITE_P(World, Player, testing::ValuesIn(Worlds), [](const auto& info) { return info.param.Name; });

}  // namespace
}  // namespace Vantor
