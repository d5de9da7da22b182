/*
 * Plays the nest of eggs against a service whose clock, connection and lost answers the tests
 * control. Eggs go from the inventory into the nest by LayEggs, begin to count with Start, and
 * become pets by Claim once their time is up, or earlier by Finish for gems. Videos take a detour
 * through the outbox, so the tests refresh or step the game before they look at the end times.
 */
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "services/backend/outbox.h"
#include "signed_in.h"

namespace services {

struct Hatching : SignedIn {
  void Find(Amounts eggs) { Await(Phone->Inventory->Grant(std::move(eggs))); }
  void Wait(std::int64_t seconds) {
    Phone->Service->ClockAhead += seconds;
    Await(Phone->Nest->Refresh());
  }
  void SeeVideo() { Phone->Server->Outbox().SendPrepared(Json::array({Phone->Nest->PrepareShorterWaits(0.1)})); }
  const Unlockable& Slot(int place) const { return Phone->Nest->Slots()[place]; }
  int Pets() const {
    return static_cast<int>(std::ranges::count_if(Phone->Inventory->Items(),
                                                  [](const ItemPtr& item) { return item->Category() == "ActivePet"; }));
  }
};

TEST_F(Hatching, WorksAlsoWithBillionsOfEggs) {
  Find({{"egg_emerald", 2'000'000'000}});
  EXPECT_EQ(Await(Phone->Nest->LayEggs()), 2);
  EXPECT_EQ(Owned("egg_emerald"), 1'999'999'998);
}

TEST_F(Hatching, TakesEggsFromTheBagAndKeepsTheirPlaces) {
  Find({{"egg_emerald", 2}, {"egg_ruby", 1}});
  // Two answers are lost on the way, and yet the emeralds leave the bag just once: 2 are laid, 0
  // remain, and the ruby finds no free place among the 2 active of 4.
  Phone->Service->LoseAnswers = 2;
  EXPECT_EQ(Await(Phone->Nest->LayEggs()), 2);
  EXPECT_EQ(Phone->Nest->ActiveSlots(), 2);
  EXPECT_EQ(Phone->Nest->Slots().size(), 4u);
  EXPECT_EQ(Owned("egg_emerald"), 0);
  EXPECT_EQ(Owned("egg_ruby"), 1);
  EXPECT_EQ(Await(Phone->Nest->LayEggs()), 0);

  const std::string second = Slot(1).InstanceId;
  Await(Phone->Nest->Start(Slot(0).InstanceId));
  Wait(601);
  const GrantedReward hatched = Await(Phone->Nest->Claim(Slot(0).InstanceId));
  EXPECT_EQ(Pets(), 1);
  EXPECT_EQ(hatched.Instances.size(), 1u);
  EXPECT_TRUE(Slot(0).Id.empty());
  EXPECT_EQ(Slot(1).InstanceId, second);
  // The claim has emptied place 0 and the other egg has not moved up, so the ruby goes into the
  // gap in front of it.
  EXPECT_EQ(Await(Phone->Nest->LayEggs()), 1);
  EXPECT_EQ(Slot(0).Id, "egg_ruby");
  EXPECT_EQ(Slot(1).InstanceId, second);
}

TEST_F(Hatching, AnEggOfAKindThatIsNoMoreBlocksNoPlace) {
  Find({{"egg_emerald", 1}});
  EXPECT_EQ(Await(Phone->Nest->LayEggs()), 1);
  std::string eggs = engine::ReadAsset("services/unlockables.json").value();
  // Both names have 11 letters, so the text around them stays as it is. The egg already laid now
  // has a kind that the catalogue lacks; if it still took one of the 2 active places, just one
  // topaz could be laid below.
  eggs.replace(eggs.find("egg_emerald"), 11, "egg_of_yore");
  engine::ReplaceAsset("services/unlockables.json", eggs);
  Phone->Service->ReloadCatalogue();
  Find({{"egg_topaz", 2}});
  EXPECT_EQ(Await(Phone->Nest->LayEggs()), 2);
}

TEST_F(Hatching, HasNoPlaceIfTheBackendCountsFewerThanNone) {
  std::string eggs = engine::ReadAsset("services/unlockables.json").value();
  eggs.replace(eggs.find(R"("active": 2)"), 11, R"("active": -1)");
  engine::ReplaceAsset("services/unlockables.json", eggs);
  Phone->Service->ReloadCatalogue();
  Find({{"egg_emerald", 1}});
  EXPECT_EQ(Await(Phone->Nest->LayEggs()), 0);
  EXPECT_EQ(Phone->Nest->ActiveSlots(), 0);
}

TEST_F(Hatching, CountsWhileTheGameIsClosedAndNeverOpensTooEarly) {
  Find({{"egg_topaz", 1}});
  Await(Phone->Nest->LayEggs());
  Await(Phone->Nest->Start(Slot(0).InstanceId));
  EXPECT_EQ(Coins(), 50);
  const std::string egg = Slot(0).InstanceId;
  EXPECT_EQ(StatusOf(Phone->Nest->Start(egg)), 409);
  EXPECT_EQ(StatusOf(Phone->Nest->Claim(egg)), 425);
  Wait(3500);
  EXPECT_EQ(StatusOf(Phone->Nest->Claim(egg)), 425);
  SignIn();  // the device's clock was turned back; the service's own never goes back
  EXPECT_FALSE(Slot(0).CanClaim);
  Wait(200);
  EXPECT_TRUE(Slot(0).CanClaim);
  EXPECT_EQ(StatusOf(Phone->Nest->Claim(egg)), 0);
  EXPECT_EQ(StatusOf(Phone->Nest->Claim(egg)), 404);
  EXPECT_EQ(Pets(), 1);
}

TEST_F(Hatching, OpensAtOnceForItsPrice) {
  Find({{"egg_diamond", 1}, {"egg_emerald", 1}});
  Await(Phone->Economy->Grant({{"coins", 200}}));
  Await(Phone->Nest->LayEggs());
  for (int place : {0, 1}) Await(Phone->Nest->Start(Slot(place).InstanceId));
  EXPECT_EQ(StatusOf(Phone->Nest->Finish(Slot(0).InstanceId)), 402);  // the player lacks the 40 gems
  // With its answer lost, the purchase must still cost its 4 gems just once, from 20 to 16.
  Phone->Service->LoseAnswers = 1;
  Await(Phone->Nest->Finish(Slot(1).InstanceId));
  EXPECT_EQ(Gems(), 16);
  EXPECT_EQ(Pets(), 1);
  Wait(8 * 3600 - 1800);
  // The price follows the time left: 1800 of 28800 seconds make 2.5 of the 40 gems, rounded up to
  // 3, so 16 become 13.
  Await(Phone->Nest->Finish(Slot(0).InstanceId));
  EXPECT_EQ(Gems(), 13) << "of its 40, for the last half hour of eight";
}

TEST_F(Hatching, GrowsUntilItHasAllItsPlaces) {
  Await(Phone->Economy->Grant({{"gems", 200}}));
  // Two of the four places are active from the start, so two can be bought, for 100 of the 220
  // gems together, and the third attempt is refused.
  for (const std::int64_t status : {0, 0, 410}) EXPECT_EQ(StatusOf(Phone->Nest->BuySlot()), status);
  EXPECT_EQ(Phone->Nest->ActiveSlots(), 4);
  EXPECT_EQ(Gems(), 120);
}

TEST_F(Hatching, ThreeVideosADayAdvanceAllThatRuns) {
  Find({{"egg_topaz", 1}, {"egg_diamond", 1}});
  Await(Phone->Economy->Grant({{"coins", 200}}));
  Await(Phone->Nest->LayEggs());
  for (int place : {0, 1}) Await(Phone->Nest->Start(Slot(place).InstanceId));
  const std::int64_t topaz = Slot(0).CompleteTime, diamond = Slot(1).CompleteTime;
  SeeVideo();
  Await(Phone->Nest->Refresh());
  EXPECT_EQ(Slot(0).CompleteTime, topaz - 900);  // at least a quarter of an hour remains
  // A tenth of the eight hours is 2880 seconds. For the topaz a tenth would be some 360, so the
  // 900 above are more than its share.
  EXPECT_EQ(Slot(1).CompleteTime, diamond - 2880);
  EXPECT_EQ(Phone->Nest->VideosLeft(), 2);
  // These are the second to fourth video; the fourth is over the limit of three and takes nothing
  // off.
  for (int videos = 2; videos <= 4; ++videos) SeeVideo();
  Await(Phone->Server->Outbox().WaitUntilBooked());
  Await(Phone->Nest->Refresh());
  EXPECT_EQ(Slot(1).CompleteTime, diamond - 3 * 2880);
  Phone->Service->ClockAhead += 86'400;
  Await(Phone->Nest->Refresh());
  EXPECT_EQ(Phone->Nest->VideosLeft(), 3);
}

TEST_F(Hatching, TheDayOfTheVideosBeginsWithItsPage) {
  const auto begin = [this] {
    Await(Phone->Nest->BeginVideos());
    return Phone->Nest->VideosBackAt();
  };
  const std::int64_t first = begin();
  Find({{"egg_diamond", 1}});
  Await(Phone->Economy->Grant({{"coins", 200}}));
  Await(Phone->Nest->LayEggs());
  Await(Phone->Nest->Start(Slot(0).InstanceId));
  Phone->Service->ClockAhead += 20'000;
  SeeVideo();
  EXPECT_EQ(begin(), first);
  EXPECT_EQ(Phone->Nest->VideosLeft(), 2);
  // Together 90'000 seconds, more than the 86'400 of a day. Counted from the video it would be
  // 70'000 and too few, so the day must have begun with the first call.
  Phone->Service->ClockAhead += 70'000;
  EXPECT_GT(begin(), first);
  EXPECT_EQ(Phone->Nest->VideosLeft(), 3);
}

TEST_F(Hatching, TakesAVideoIntoAccountThatWasWatchedWhileTheConnectionBroke) {
  Find({{"egg_diamond", 1}});
  Await(Phone->Economy->Grant({{"coins", 200}}));
  Await(Phone->Nest->LayEggs());
  Await(Phone->Nest->Start(Slot(0).InstanceId));
  const std::int64_t ends = Slot(0).CompleteTime;
  Phone->Service->SetOnline(false);
  SeeVideo();
  EXPECT_EQ(Phone->Nest->VideosLeft(), 2) << "else he may watch more than count";
  EXPECT_EQ(StatusOf(Phone->Nest->Refresh()), -1);
  Phone->Service->SetOnline(true);
  // 300 steps of 0.02 seconds give the game 6 seconds, in which the outbox sends the video by
  // itself. The count stays at 2, as it was lowered when the video was watched.
  for (int frames = 0; frames < 300; ++frames) Game.Step(0.02);
  EXPECT_EQ(Slot(0).CompleteTime, ends - 2880);
  EXPECT_EQ(Phone->Nest->VideosLeft(), 2);
}

}  // namespace services
