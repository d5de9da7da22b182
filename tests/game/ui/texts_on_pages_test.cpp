/*
 * Opens the views of the hub one after another, in a tall and in a wide window, and checks that
 * their texts do not lie on each other. SetUp gives the player coins, gems and items and waits for
 * the hub; Lines then collects the visible lines of text as rectangles in pixels, and ExpectClear
 * compares them in pairs. Each view is opened from MainHub, so the test returns there before the
 * next one.
 */
#include <algorithm>

#include "engine/rendering/renderer.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/shop/shop_module_ui.h"
#include "game/shop/shop_user_data_manager.h"
#include "game/ui/framework/view_id.h"
#include "shop/at_the_shop.h"

namespace Vantor {
namespace {

// The pages of the hub for a player who owns a little of everything.
struct TextsOnPages : AtTheShop, testing::WithParamInterface<std::pair<int, int>> {
  struct Line {
    const engine::Label* Of;
    const engine::ScrollView* In;  // texts are compared only with others in the same scroll view
    Vec2 Min, Max;  // pixels; bounds of the letters without their descenders
  };

  void SetUp() override {
    // Set before the base SetUp, so the game starts in a window of this size.
    engine::renderer->SetSize(GetParam().first, GetParam().second);
    AtTheShop::SetUp();
    Service<UI::UIManager>().PopDownTo(UI::ViewId::MainHub, false);
    ASSERT_TRUE(Get({{"coins", 120000}, {"gems", 3000}, {"xp", 3000}, {"bxp", 900}},
                    {{"Gear_CoinBooster_Common", 9}, {"egg_topaz", 4}, {"pet_mossmoth", 2}}));
    Game.Run(3);  // new levels are shown meanwhile
    ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::MainHub); }, 200));
  }

  // Groups multiply up to the root: 0.8 inside 0.5 gives 0.4, which Lines takes as not visible.
  static float AlphaOf(const SceneObject& part) {
    float alpha = 1;
    for (const SceneObject* at = &part; at; at = at->Parent())
      if (const auto* const group = at->Find<CanvasGroup>()) alpha *= group->Alpha();
    return alpha;
  }
  static std::vector<Line> Lines() {
    std::vector<Line> all;
    for (const auto* const label : Screen().FindAllInChildren<engine::Label>()) {
      const SceneObject& part = label->Owner();
      if (!part.ActiveInScene() || label->Empty() || AlphaOf(part) < 0.5f) continue;
      const engine::TextLayout& layout = label->Layout();
      for (std::size_t i = 0; i < layout.Lines.size(); ++i) {
        const auto& line = layout.Lines[i];
        if (line.First == line.End) continue;
        // Letters of size 50 count as 36 high, measured up from the start of the line.
        const Vec2 start = label->LineStart(i), end = start + Vec2(line.Width, layout.Glyphs[line.First].Size * 0.72f);
        all.push_back({label, part.FindInParents<engine::ScrollView>(), Vec2(part.WorldPoint({start.x, start.y, 0})),
                       Vec2(part.WorldPoint({end.x, end.y, 0}))});
      }
    }
    return all;
  }
  void ExpectClear() {
    Game.Run(1);
    const std::vector<Line> lines = Lines();
    // Without this an empty screen would pass.
    ASSERT_GT(lines.size(), 5u);
    for (auto a = lines.begin(); a != lines.end(); ++a) {
      for (auto b = a + 1; b != lines.end(); ++b) {
        if (a->Of == b->Of || a->In != b->In || a->Of->Text() == b->Of->Text()) continue;
        // Negative on an axis where the two are apart, so both sides must be positive for an
        // overlap; the small limits let edges touch.
        const Vec2 shared = glm::min(a->Max, b->Max) - glm::max(a->Min, b->Min);
        EXPECT_FALSE(shared.x > 1 && shared.y > 0.7f) << a->Of->Text() << " lies on " << b->Of->Text();
      }
    }
  }
};

TEST_P(TextsOnPages, LieOnNoOther) {
  using enum UI::ViewId;
  ExpectClear();
  for (const UI::ViewId page :
       {GearMenu, CharacterHub, CharacterSelection, PerkCardManagement, TalentTree, AccountLevel, BattlePass,
        PlayerStats, Pets, LootHub, Options, DailyQuests, ShopPopup}) {
    SCOPED_TRACE(NameOfEnum(page));
    Service<UI::UIManager>().LoadView(page);
    ASSERT_TRUE(Comes([page] { return Top() == page; }));
    ExpectClear();
    // Runs for the shop alone: the offer it opened with was checked above, and offers 1 and 2
    // follow.
    for (int offer = 1; page == ShopPopup && offer < 3; ++offer) {
      Shop::ShopUserDataManager::Data().CurrentOfferIndex = offer;
      for (auto* const shelf : Screen().FindAllInChildren<Shop::ShopModuleUI>()) shelf->Refresh();
      ExpectClear();
    }
    Service<UI::UIManager>().PopDownTo(MainHub, false);
    ASSERT_TRUE(Comes([this] { return LooksAt(MainHub); }, 30));
  }
}
INSTANTIATE_TEST_SUITE_P(Windows, TextsOnPages, testing::Values(std::pair(540, 960), std::pair(1280, 720)));

}  // namespace
}  // namespace Vantor
