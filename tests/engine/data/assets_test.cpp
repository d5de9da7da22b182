/*
 * Feeds small JSON texts to the asset library and checks the objects, the order of calls and the
 * exact complaints that result. The fixture registers the classes below by name, then adds a
 * settings asset "fast" and a template "shop" on which many tests build. References in a template
 * are written as paths and must lead into each copy made of it. Listeners report through Say,
 * whose record is shared by all tests, while complaints of the reader are gathered in the log. A
 * faulty entry should cost only itself, whereas a file that cannot be parsed gives no asset.
 */
#include "engine/data/assets.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/data/asset_link.h"
#include "engine/data/event.h"
#include "engine/data/json_text.h"
#include "engine/data/loading.h"
#include "engine/data/shared_part.h"
#include "engine/loop/test_game.h"
#include "engine/text/text.h"
#include "said.h"

namespace engine {
namespace {

enum class Theme { Valley, Gorge };
constexpr std::pair<std::string_view, Theme> Themes[] = {{"Valley", Theme::Valley}, {"Gorge", Theme::Gorge}};
// Chosen by the type of its argument, whose value doesn't matter. Reading and complaints such as
// "no such value: Moon" rest on this table.
EnumNames<Theme> NamesOf(Theme) { return Themes; }

enum class Sides { None = 0, Left = 1, Right = 2, Far = 4 };
// Declared without a body, as a mark found by its argument type. Sides has it and Theme has not,
// and it is Sides that is read from lists and joined with |.
[[maybe_unused]] void AreFlags(Sides);
constexpr std::pair<std::string_view, Sides> SideNames[] = {
    {"None", Sides::None}, {"Left", Sides::Left}, {"Right", Sides::Right}, {"Far", Sides::Far}};
EnumNames<Sides> NamesOf(Sides) { return SideNames; }

// A list of effects holds different classes through this base, so each entry in the JSON names its
// class under "type".
struct IEffect : Part {
  virtual std::string Text() const = 0;
};
struct Heal final : IEffect {
  int Hearts = 1;
  std::string Text() const override { return "heal" + std::to_string(Hearts); }
  static void Describe(TypeBuilder<Heal>& type) { type.Field("Hearts", &Heal::Hearts); }
};
struct Pull final : IEffect {
  Ref<SceneObject> Towards;
  // The path names the copy that the reference leads into, so a test sees at once if it still
  // points into the template or a sibling.
  std::string Text() const override { return "pull to " + Towards->Path(); }
  static void Describe(TypeBuilder<Pull>& type) { type.Field("Towards", &Pull::Towards); }
};
struct Price {
  int Coins = 0;
  std::string Currency = "gold";
  static void Describe(TypeBuilder<Price>& type) {
    type.Field("Coins", &Price::Coins).Field("Currency", &Price::Currency);
  }
};
struct MotorSettings : DataAsset {
  float MaxSpeed = 1;  // metres a second
  Sides Open = Sides::None;
  static void Describe(TypeBuilder<MotorSettings>& type) {
    // The third argument is a second name under which the field is read: "fast" writes "Speed" and
    // sets MaxSpeed.
    type.Field("MaxSpeed", &MotorSettings::MaxSpeed, "Speed").Field("Open", &MotorSettings::Open);
  }
};
class Shelf : public Component {
 public:
  static void Describe(TypeBuilder<Shelf>& type) {
    // Operations can be called from an event by their name in the JSON. Close takes nothing, Pay a
    // number and Face an object, so the three cover calls without, with a plain and with a
    // resolved argument.
    type.Field("Prices", &Shelf::Prices_).Operation("Close", &Shelf::Close).Operation("Pay", &Shelf::Pay);
    type.Operation("Face", &Shelf::Face);
  }
  void Close() { Say("close " + Name()); }
  void Pay(int coins) { Say(Name() + std::to_string(coins)); }
  void Face(Ref<SceneObject> what) { Say("face " + what->Path()); }
  int Sum() const {
    int sum = 0;
    for (const Price& p : Prices_) sum += p.Coins;
    return sum;
  }

 private:
  std::vector<Price> Prices_;
};
class Shop final : public Shelf {
 public:
  static void Describe(TypeBuilder<Shop>& type) {
    // Brings in what Shelf describes. Without it a Shop could read no "Prices", and an event could
    // not call "Pay" on it.
    type.Base<Shelf>()
        .Field("Effects", &Shop::Effects_)
        .Field("Theme", &Shop::Theme_)
        .Field("Settings", &Shop::Settings_);
    type.Field("Door", &Shop::Door_).Field("Paid", &Shop::Paid);
  }
  std::string Effects() const {
    std::string all;
    for (const auto& e : Effects_) all += e->Text() + " ";
    return all;
  }
  Ref<Shelf> Door() const { return Door_; }
  Ref<MotorSettings> Settings() const { return Settings_; }
  Event<int> Paid;

 private:
  std::vector<std::unique_ptr<IEffect>> Effects_;
  Theme Theme_ = Theme::Valley;
  Ref<MotorSettings> Settings_;
  Ref<Shelf> Door_;
};

struct Signpost : DataAsset {
  // Counts loads over all signposts together, so a test sets it to zero before it counts.
  inline static int Loaded = 0;
  std::vector<AssetLink<Signpost>> Links;
  void OnLoad() override { ++Loaded; }
  static void Describe(TypeBuilder<Signpost>& type) { type.Field("Links", &Signpost::Links); }
};

struct Content : testing::Test {
  Content() {
    // The names must be registered before a text that uses them is read.
    Register<Shelf>("Shelf");
    Register<Shop>("Shop");
    Register<MotorSettings>("MotorSettings");
    Register<Heal>("Heal");
    Register<Pull>("Pull");
    said.clear();
    assets->AddText(
        "fast",
        R"({"guid": "00000000-0000-4000-8000-000000000001", "type": "MotorSettings", "aliases": ["Fastest"], "Speed": 50})");
    // "#Wall/Door" is a path from the root of the template, "#" the root itself, and ":Shelf"
    // picks the component there. "Fastest" is the alias of "fast". "exposes" gives the path to the
    // hearts of the first effect a short name that users of the template can set.
    assets->AddText("shop",
                    R"({"guid": "00000000-0000-4000-8000-000000000002", "type": "Template", "root": {"components": [
        {"type": "Shop", "Prices": [{"Coins": 3}, {"Coins": 4}], "Theme": "Gorge", "Settings": "Fastest", "Door": "#Wall/Door:Shelf",
         "Paid": [{"target": "#Wall/Door", "call": "Close"}, {"target": "#Wall/Door", "call": "Pay", "with": 9}, {"target": "#", "call": "Pay"}],
         "Effects": [{"type": "Heal", "Hearts": 2}, {"type": "Pull", "Towards": "#Wall/Door"}]}],
      "children": [{"name": "Wall", "children": [{"name": "Door", "position": [0, 1, 0], "components": [{"type": "Shelf"}]}]}]},
      "exposes": {"hearts": ":Shop.Effects.0.Hearts"}})");
  }
  // Runs before the members are destroyed, so no message is sent to a log that is gone.
  ~Content() override { SetLogHandler(nullptr); }
  // Declared before the game and thus already listening while the game is made.
  std::shared_ptr<LogWatch> log = LogWatch::Start();
  TestGame game;
};

TEST_F(Content, CopiesPointIntoThemselves) {
  const SceneObject& shop = *assets->Find<SceneObject>("shop");
  SceneObject &one = Instantiate(shop), &two = Instantiate(shop, Vec3(1, 2, 3), NoRotation);
  Shop &a = *one.Find<Shop>(), &b = *two.Find<Shop>();
  EXPECT_EQ(a.Sum(), 7);
  EXPECT_EQ(a.Settings()->MaxSpeed, 50);
  // The settings are an asset of their own, so both copies share one object, while each door below
  // belongs to its own copy.
  EXPECT_EQ(a.Settings(), b.Settings());
  EXPECT_EQ(a.Effects(), "heal2 pull to shop(Clone)/Wall/Door ");
  EXPECT_EQ(&a.Door()->Owner(), one.Child("Wall/Door"));
  EXPECT_EQ(&b.Door()->Owner(), two.Child("Wall/Door"));
  // The copy is placed at (1, 2, 3), and the door stands one above its parent.
  EXPECT_EQ(two.Child("Wall/Door")->Position(), Vec3(1, 3, 3));
  a.Paid.Add([](int n) { Say(std::to_string(n)); });
  a.Paid(5);
  // The listeners from the file come first, in their order, then the one added here. Close needs
  // no number, the first Pay has its fixed 9, and the second gets the 5 of the event.
  EXPECT_EQ(Said(), "close Door Door9 shop(Clone)5 5 ");
  Destroy(one.Child("Wall/Door"));
  a.Paid(6);
  // Both calls on the destroyed door are skipped without a complaint, though no frame has passed
  // since. Said() returns only what is new since it was last asked.
  EXPECT_EQ(Said(), "shop(Clone)6 6 ");
  EXPECT_TRUE(log->Lines.empty()) << log->Last();
}

TEST_F(Content, FixedArgumentsPointIntoTheCopyToo) {
  assets->AddText("stall", R"({"type": "Template", "root": {"children": [{"name": "Road"}],
    "components": [{"type": "Shop", "Paid": [{"target": "#", "call": "Face", "with": "#Road"}]}]}})");
  // "Face" ignores the 1 of the event and gets the fixed "#Road", which must be the road of this
  // copy.
  Instantiate(*assets->Find<SceneObject>("stall")).Find<Shop>()->Paid(1);
  EXPECT_EQ(Said(), "face stall(Clone)/Road ");
}

TEST_F(Content, UsersOfATemplateFillItsSlotAndSetItsShortNames) {
  // Children that a user of "mall" adds go under "Wall", the slot, instead of under the root.
  assets->AddText("mall", R"({"type": "Template", "extends": "shop", "slot": "Wall", "hearts": 5})");
  assets->AddText("town", R"({"type": "Template", "root": {"children": [
    {"extends": "mall", "name": "Mall", "hearts": 6, "children": [{"name": "Lamp", "components": [{"type": "Shelf"}]}]}]}})");
  assets->AddText(
      "big mall",
      R"({"type": "Template", "extends": "mall", "root": {"children": [{"name": "Stairs"}]}, "hearts": 7})");
  // Each user sets "hearts" over the value it inherits: mall has 5, the copy in town 6 and "big
  // mall" 7. The Lamp and the Stairs both land under the Wall.
  const SceneObject& town = *assets->Find<SceneObject>("town");
  EXPECT_TRUE(town.Child("Mall/Wall/Lamp"));
  // Compares "heal6" alone, as the path of the second effect follows it.
  EXPECT_EQ(town.Child("Mall")->Find<Shop>()->Effects().substr(0, 5), "heal6");
  EXPECT_TRUE(assets->Find<SceneObject>("big mall")->Child("Wall/Stairs"));
  EXPECT_EQ(assets->Find<SceneObject>("big mall")->Find<Shop>()->Effects().substr(0, 5), "heal7");
  EXPECT_TRUE(log->Lines.empty()) << log->Last();
}

TEST_F(Content, TemplatesExtendAndContainEachOther) {
  // An override begins with the path of an object, empty for the root, then names a component's
  // field or a member such as "active" after the colon. Only the second price changes: 3 + 90 =
  // 93. There is no "Roof", which is the one complaint expected below.
  assets->AddText("dear", R"({"type": "Template", "extends": "shop",
    "override": {":Shop.Prices.1.Coins": 90, "Wall/Door:active": false, "Wall/Roof:active": false}})");
  // "#Lamp" and "#Left/Wall" are written by the street and count from its root, also inside a copy
  // of "shop". What "shop" wrote itself still counts from the root of that copy.
  assets->AddText("street", R"({"type": "Template", "root": {"children": [
    {"name": "Lamp", "components": [{"type": "Shelf"}]},
    {"extends": "dear", "name": "Left", "position": [-5, 0, 0], "hearts": 8},
    {"extends": "shop", "name": "Right", "override": {":Shop.Door": "#Lamp", ":Shop.Effects.1.Towards": "#Left/Wall"},
     "children": [{"name": "Sign", "components": [{"type": "Shop", "Door": "#Lamp"}]}]}]}})");
  const SceneObject& street = Instantiate(*assets->Find<SceneObject>("street"));
  const Shop &left = *street.Child("Left")->Find<Shop>(), &right = *street.Child("Right")->Find<Shop>();
  EXPECT_EQ(left.Sum(), 93);
  EXPECT_EQ(left.Effects(), "heal8 pull to street(Clone)/Left/Wall/Door ");
  // The override of "dear" reaches through to the street, which extends it one level further.
  EXPECT_FALSE(street.Child("Left/Wall/Door")->ActiveItself());
  EXPECT_EQ(right.Effects(), "heal2 pull to street(Clone)/Left/Wall ");
  EXPECT_EQ(&right.Door()->Owner(), street.Child("Lamp"));
  EXPECT_EQ(&street.Child("Right/Sign")->Find<Shop>()->Door()->Owner(), street.Child("Lamp"));
  EXPECT_EQ(log->Last(), R"(dear: override "Wall/Roof:active": no object "Roof")");
}

TEST_F(Content, BrokenFilesAreNamedWithTheirPathAndCrashNothing) {
  assets->AddText("bad", R"({"type": "Template", "root": {"name": "Bad", "components": [
    {"type": "Shop", "Prise": 1, "Theme": "Moon", "Door": "#Nowhere", "Effects": [{"type": "MotorSettings"}], "Prices": [{"Coins": "much"}]}]}})");
  assets->AddText("torn", R"({"type": "MotorSettings", "MaxSpeed": )");
  // Extends itself and must end with a complaint instead of reading on forever.
  assets->AddText("snake", R"({"type": "Template", "extends": "snake"})");
  EXPECT_TRUE(assets->Find("bad"));
  // Five faults in one component, told in the order of the text and each with its full path. The
  // template can still be found, as each fault costs only its own value.
  EXPECT_THAT(log->Lines,
              testing::ElementsAre("bad, Bad:Shop.Prise: unknown field", "bad, Bad:Shop.Theme: no such value: Moon",
                                   "bad, Bad:Shop.Door: no such target: #Nowhere",
                                   "bad, Bad:Shop.Effects.0: no such class here: MotorSettings",
                                   R"(bad, Bad:Shop.Prices.0.Coins: expected a number, found "much")"));
  EXPECT_FALSE(assets->Find("torn"));
  EXPECT_FALSE(assets->Find("snake"));
  EXPECT_EQ(log->Last(), "snake: snake extends itself");
  EXPECT_FALSE(assets->Find("nowhere"));
  // The name exists but holds a template, so asking for another class gives nothing.
  EXPECT_FALSE(assets->Find<MotorSettings>("shop"));
}

TEST_F(Content, FaultsAreToldWhereTheyStand) {
  assets->AddText("kit", R"({"type": "Template", "root": {"name": "Kit", "postion": [1, 2, 3], "children": [
    {"name": "Lid", "components": [{"type": "Shop", "Prise": 1}]}]}, "exposes": {"theme": "Lid:Shop.Theme"}})");
  assets->AddText("hall", R"({"type": "Template", "root": {"children": [
    {"extends": "kit", "name": "Left"}, {"extends": "kit", "name": "Right", "theme": "Moon"}]}})");
  EXPECT_TRUE(assets->Find("hall"));
  EXPECT_TRUE(assets->Find("kit"));
  // The faults inside "kit" are told once, though two copies and a direct lookup use it. "Moon" is
  // given by the hall and so told under its name, with the path inside the copy.
  EXPECT_THAT(log->Lines,
              testing::ElementsAre("kit, Kit.postion: unknown member", "kit, Kit/Lid:Shop.Prise: unknown field",
                                   "hall, Kit/Lid:Shop.Theme: no such value: Moon"));
}

// The usual mistake in content: a misspelt field in the part that a file adds to the copy of another.
TEST_F(Content, FaultsInAdditionsToACopyNameTheFileThatAddsThem) {
  assets->AddText("block", R"({"type": "Template", "root": {"components": [{"type": "Shop"}]}})");
  // One fault each: an unknown class, a missing type, and a bare text in place of a component and
  // of a child.
  for (const std::string added : {R"("components": [{"type": "Shp"}])", R"("components": [{"Size": 1}])",
                                  R"("components": ["Shop"])", R"("children": ["Lid"])"}) {
    log->Lines.clear();
    // The four texts differ in length, which gives the names mine31, mine27, mine22 and mine19.
    // With equal names a later round might meet the asset of an earlier one.
    const std::string mine = "mine" + std::to_string(added.size());
    assets->AddText(
        mine, R"({"type": "Template", "root": {"children": [{"extends": "block", "name": "Crate", )" + added + "}]}}");
    EXPECT_TRUE(assets->Find(mine));
    EXPECT_THAT(log->Lines, testing::ElementsAre(testing::StartsWith(mine + ", "))) << added;
  }
  assets->AddText("pets", R"({"type": "Template", "root": 5})");
  assets->Find("pets");
  EXPECT_EQ(log->Last(), "pets: root: expected an object");
  assets->AddText("gate", R"({"type": "Template", "root": {"name": "Gate", "components": "Door"}})");
  EXPECT_TRUE(assets->Find("gate"));
  EXPECT_EQ(log->Last(), "gate: Gate, components: expected a list");
}

TEST_F(Content, UnreadablePartsAreLeftOutAndTheRestGoesOn) {
  // Numbers and null stand where objects or texts belong, and members starting with "$" hold
  // values of the wrong kind. Of the five effects only the first and the last can be read, hence
  // "heal1 heal4", the first with its default of one heart.
  assets->AddText("rows", R"({"type": "Template", "root": {"$root": 7, "children": [5, {"name": 6}, {"name": "Door",
    "components": [7, {"$in": 9, "type": "Shop", "Door": {"$scope": 99, "$value": "#Door"},
      "Effects": [{"type": "Heal"}, {"type": "Moon"}, 3, null, {"type": "Heal", "Hearts": 4}]}]}]}})");
  const SceneObject* rows = assets->Find<SceneObject>("rows");
  // The lines below reach through these pointers, so the test must stop here if one is null.
  ASSERT_TRUE(rows);
  ASSERT_TRUE(rows->Child("Door"));
  EXPECT_EQ(rows->Child("Door")->Find<Shop>()->Effects(), "heal1 heal4 ");
  for (const std::string& line : log->Lines) EXPECT_THAT(line, testing::StartsWith("rows"));
}

TEST_F(Content, ATornTemplateIsNotSaidToExtendItself) {
  assets->AddText("torn", R"({"type": "Template", "root": {)");
  assets->AddText(
      "pair",
      R"({"type": "Template", "root": {"children": [{"extends": "torn"}, {"extends": "torn", "name": "Second"}]}})");
  EXPECT_TRUE(assets->Find("pair"));
  // The parse error is told once, and each child that needs the file then says so under its own
  // name, or as "child" if it has none.
  EXPECT_THAT(log->Lines,
              testing::ElementsAre(testing::StartsWith("torn: [json.exception.parse_error"),
                                   "pair: child: torn cannot be read", "pair: Second: torn cannot be read"));
}

TEST_F(Content, ADamagedFileIsNamedAlsoWhenOthersUseIt) {
  // The text breaks off behind the guid, which can still be told from it, so the complaint of the
  // hall names "rug" instead of a bare guid.
  assets->AddText("rug", R"({"guid": "00000000-0000-4000-8000-000000000003", "type": "MotorSettings", "Speed": )");
  assets->AddText("kit", R"({"type": "Template", "extends": "gone"})");
  assets->AddText("hall",
                  R"({"type": "Template", "root": {"name": "Hall", "children": [{"extends": "kit", "name": "Left"}],
    "components": [{"type": "Shop", "Settings": "00000000-0000-4000-8000-000000000003"}]}})");
  EXPECT_TRUE(assets->Find("hall"));
  EXPECT_FALSE(assets->Find("kit"));
  // The direct lookup of "kit" above adds no second complaint. The hall is found without the child
  // and the settings that failed.
  EXPECT_THAT(log->Lines, testing::ElementsAre(R"(kit: no template "gone")", "hall: Left: kit cannot be read",
                                               testing::StartsWith("rug: [json.exception.parse_error"),
                                               "hall, Hall:Shop.Settings: rug cannot be read"));
}

TEST_F(Content, TextsThatNestWithoutEndAreRefused) {
  std::string deep = R"({"type": "Template", "root": )", ends;
  // Each round opens an object and a list, which makes 200,000 levels. A reader that calls itself
  // for each level would run out of stack.
  for (int i = 0; i < 100'000; ++i) deep += R"({"children": [)", ends += "]}";
  assets->AddText("deep", deep + "{}" + ends + "}");
  EXPECT_FALSE(assets->Find("deep"));
  EXPECT_EQ(log->Last(), "deep: the text nests too deep");
  // The limit holds for bare texts too, where the fault is thrown, not logged.
  EXPECT_THROW(FromJson<std::vector<Price>>(std::string(100'000, '[') + std::string(100'000, ']')), FormatError);
}

TEST_F(Content, LoadsTakeTwoFramesAlsoWhenInMemory) {
  // The first round reads the asset and the second finds it in memory. Both must take two frames,
  // so that callers can't come to rely on an early answer.
  for (int round = 0; round < 2; ++round) {
    Handle<MotorSettings> handle = Load<MotorSettings>("00000000-0000-4000-8000-000000000001");
    Handle<MotorSettings> given = Load<MotorSettings>("fast"), waited = Load<MotorSettings>("fast");
    handle.WhenDone([](const auto& h) { Say(std::to_string(static_cast<int>(h.Result()->MaxSpeed))); });
    given.WhenDone([](const auto&) { Say("never"); });
    // Released before it is done, so its callback must never run.
    given.Release();
    // Finishes this load at once, without a frame. The other handle to the same asset still
    // reports only after the second step.
    waited.Wait();
    EXPECT_TRUE(waited.Done() && waited.Result());
    game.Step(0.1);
    EXPECT_EQ(Said(), "");
    game.Step(0.1);
    EXPECT_EQ(Said(), "50 ");
  }
  // The asset exists but is no Shop, so the load ends as failed instead of giving an object of the
  // wrong class.
  Handle<Shop> wrong = Load<Shop>("fast");
  wrong.Wait();
  EXPECT_EQ(wrong.State(), LoadState::Failed);
}

TEST_F(Content, LinksLoadNothingUntilTheyAreAskedAndAreCheckedAllTheSame) {
  Register<Signpost>("Signpost");
  assets->AddText("far_away", R"({"guid": "7d1c5f0e-41d5-4f8e-9a53-0f6f0f3c9b11", "type": "Signpost"})");
  // The first two links name the same asset, once by name and once by guid, and must compare
  // equal. The third exists but is of another class.
  assets->AddText("near", R"({"guid": "7d1c5f0e-41d5-4f8e-9a53-0f6f0f3c9b12", "type": "Signpost",
      "Links": ["far_away", "7d1c5f0e-41d5-4f8e-9a53-0f6f0f3c9b11", "sounds/coin"]})");
  Signpost::Loaded = 0;
  const Signpost& near = *assets->Find<Signpost>("near");
  // Only "near" itself has been loaded. Its link loads on request, which brings the count to 2.
  EXPECT_EQ(Signpost::Loaded, 1);
  EXPECT_EQ(near.Links[0], near.Links[1]);
  EXPECT_EQ(near.Links[1].LoadNow()->Name(), "far_away");
  EXPECT_EQ(Signpost::Loaded, 2);
  assets->AddText("lost", R"({"guid": "7d1c5f0e-41d5-4f8e-9a53-0f6f0f3c9b13", "type": "Signpost",
      "Links": ["nowhere"]})");
  // Check goes over the other assets as well, so the two faults are searched for in its answer,
  // not compared with the whole of it.
  const std::string wrong = Join(assets->Check(), "\n");
  EXPECT_NE(wrong.find("near, Links.2: of another class: sounds/coin"), wrong.npos) << wrong;
  EXPECT_NE(wrong.find("lost, Links.0: no such target: nowhere"), wrong.npos) << wrong;
}

TEST_F(Content, FlagsMayBeListed) {
  assets->AddText("one", R"({"type": "MotorSettings", "Open": "Far"})");
  assets->AddText("two", R"({"type": "MotorSettings", "Open": ["Left", "Near", "Far"]})");
  EXPECT_EQ(assets->Find<MotorSettings>("one")->Open, Sides::Far);
  // "Near" is no name of Sides and is left out, while the others are joined: 1 | 4 = 5.
  EXPECT_EQ(assets->Find<MotorSettings>("two")->Open, Sides::Left | Sides::Far);
  EXPECT_EQ(log->Last(), "two, Open.1: no such value: Near");
}

TEST_F(Content, RunTimeCopiesGoTheirOwnWay) {
  const auto* original = assets->Find<MotorSettings>("fast");
  // A change to the copy must not reach the shared asset, which others read as well. The copy
  // keeps the name.
  const Owned<MotorSettings> copy = Copy(*original);
  copy->MaxSpeed = 60;
  EXPECT_EQ(original->MaxSpeed, 50);
  EXPECT_EQ(copy->Name(), "fast");
}

TEST_F(Content, OneBrokenEntryCostsTheOthersNothing) {
  assets->AddText("hurt", R"({"type": "Template", "root": {"name": "Hurt",
    "components": [7, {"type": "Shelf", "enabled": 1, "Prices": [{"Coins": 2}]},
      {"type": "Shop", "Paid": [{"call": "Close"}, {"target": "#", "call": "Pay", "with": "much"}, {"target": "#", "call": "Pay"}]}],
    "children": ["Door", {"name": 3}, {"name": "Wall"}]}})");
  SceneObject& hurt = Instantiate(*assets->Find<SceneObject>("hurt"));
  // Entries of a list are numbered from 0 as they stand in the file, counting the broken ones too.
  EXPECT_THAT(log->Lines, testing::ElementsAre("hurt, Hurt.components.0: member \"type\" is missing",
                                               "hurt, Hurt.components.1: expected true or false, found 1",
                                               "hurt, Hurt.children.0: expected an object",
                                               "hurt, Hurt.children.1: expected a text, found 3",
                                               "hurt, Hurt:Shop.Paid.0: member \"target\" is missing",
                                               "hurt, Hurt:Shop.Paid.1: expected a number, found \"much\""));
  // The first shelf keeps its price although its "enabled" was of the wrong kind.
  EXPECT_EQ(hurt.Find<Shelf>()->Sum(), 2);
  EXPECT_TRUE(hurt.Child("Wall"));
  hurt.Find<Shop>()->Paid(5);
  // Of the three listeners only the last is whole, and it gets the 5 of the event.
  EXPECT_EQ(Said(), "Hurt(Clone)5 ");
}

TEST_F(Content, AReleasedLoadLeavesNobodyWaiting) {
  Handle<MotorSettings> handle = Load<MotorSettings>("fast");
  // Waits from before the release, while the call to Finished below comes after it. Both must end
  // as failed, or a routine would wait forever.
  const Task<> waits = handle.Finished();
  handle.Release();
  game.Frames(1);
  EXPECT_TRUE(waits.Failed() && handle.Finished().Failed());
}

TEST(Events, SkipAListenerThatWasRemovedDuringTheCall) {
  Event<> event;
  // Declared ahead, since the first listener refers to it and the second is added only afterwards.
  Event<>::Token second = 0;
  event.Add([&] {
    Say("1");
    event.Remove(second);
    event.Add([] { Say("3"); });
  });
  second = event.Add([] { Say("2"); });
  // This test has no fixture to empty the shared record, so it does so itself.
  said.clear();
  event();
  // The second listener is removed before its turn and stays silent. The one added during the call
  // waits for the next.
  EXPECT_EQ(Said(), "1 ");
  event();
  // This call adds another "3", which isn't run in it either, so one is heard.
  EXPECT_EQ(Said(), "1 3 ");
}

TEST(Data, APartOfAnUnknownClassIsRefusedAndStaysWhole) {
  const TestGame game;
  // Never registered, so there is no class name to write for it.
  struct Unknown final : IEffect {
    std::string Text() const override { return "still here"; }
  };
  const std::shared_ptr<const IEffect> shared = std::make_shared<Unknown>();
  EXPECT_THROW(ToJson(shared), InvalidOperation);
  // The object must come through the failed writing unharmed, as others may share it.
  EXPECT_EQ(shared->Text(), "still here");
}

}  // namespace
}  // namespace engine
