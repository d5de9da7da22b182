/*
 * Checks which callbacks a component receives, in what order, and what references and lookups
 * return once an object is destroyed. The static assertions cover the detection of overridden
 * callbacks at compile time. The other tests let Talker components write a word for each callback
 * through Say, and compare the text with what Said returns, which is whatever was said since it
 * was last asked. A test's Also function runs inside a callback to throw, create, switch or
 * destroy there. Destruction takes effect for references at once, but its callbacks wait for the
 * next step of the game.
 */
#include <gmock/gmock.h>

#include <unordered_set>

#include "engine/audio/sound_source.h"
#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "said.h"

namespace engine {
namespace {

// ---- which callbacks a class overrides ----

struct Idle : Component {};
struct Own : Component {
  void OnUpdate() override {}
};
struct Heir : Own {};
// A private override cannot be named from outside the class, yet it has to count, also for a class
// that inherits it.
struct Hidden : Component {
 private:
  void OnUpdate() override {}
};
struct HiddenHeir : Hidden {};
// With two overloads the plain name OnUpdate is ambiguous when its address is taken, so detection
// must pick the one without parameters.
struct Overloaded : Component {
  void OnUpdate() override {}
  void OnUpdate(int) {}
};
struct IPhased {
  virtual ~IPhased() = default;
  virtual void OnUpdate() = 0;
};
// OnUpdate overrides a function of both bases here, and Component is not the first of them.
struct OtherFirst : IPhased, Component {
  void OnUpdate() override {}
};
constexpr std::uint32_t UpdateOnly = 1u << static_cast<int>(Callback::Update);
static_assert(CallbacksOf<Idle>() == 0);
static_assert(CallbacksOf<Own>() == UpdateOnly && CallbacksOf<Heir>() == UpdateOnly);
static_assert(CallbacksOf<Hidden>() == UpdateOnly && CallbacksOf<HiddenHeir>() == UpdateOnly);
static_assert(CallbacksOf<Overloaded>() == UpdateOnly && CallbacksOf<OtherFirst>() == UpdateOnly);

// ---- life cycle ----

struct Talker : Component {
  std::string Word = "t";
  std::function<void(const std::string&)> Also;
  void Tell(const char* what) {
    // Said before Also runs, so the word is recorded even if Also throws.
    Say(Word + "." + what);
    if (Also) Also(what);
  }
  void OnCreate() override { Tell("create"); }
  void OnEnable() override { Tell("enable"); }
  void OnDisable() override { Tell("disable"); }
  void OnDestroy() override { Tell("destroy"); }
  void OnStart() override { Tell("start"); }
  void OnUpdate() override { Tell("update"); }
  void OnLateUpdate() override { Tell("late"); }
};

struct ICollidable {
  virtual ~ICollidable() = default;
  virtual int Hit() = 0;
};
// Component is the second base, so turning a component into an ICollidable may change the address.
// Hit returning 7 shows that the pointer was converted properly.
struct Pad : ICollidable, Component {
  int Hit() override { return 7; }
};

struct Objects : testing::Test {
  Objects() {
    Register<Talker>("Talker");
    Register<Pad>("Pad");
    said.clear();
  }
  // This body runs before the members are destroyed, so the handler is gone before the game and
  // the log are.
  ~Objects() override { SetLogHandler(nullptr); }
  std::shared_ptr<LogWatch> log = LogWatch::Start();
  TestGame game;
};

TEST_F(Objects, AreCalledInOrder) {
  SceneObject& o = game.Create("Post");
  o.SetActive(false);
  Talker& t = o.Add<Talker>();
  // Adding to an inactive object calls nothing. Even OnCreate waits for the first activation.
  EXPECT_EQ(Said(), "");
  o.SetActive(true);
  EXPECT_EQ(Said(), "t.create t.enable ");
  game.Step(0.01);
  EXPECT_EQ(Said(), "t.start t.update t.late ");
  t.SetEnabled(false);
  game.Step(0.01);
  t.SetEnabled(true);
  EXPECT_EQ(Said(), "t.disable t.enable ");
  t.Also = [&](const std::string& what) {
    if (what == "update") throw Error("broken");
  };
  game.Step(0.01);
  // An exception in OnUpdate costs neither OnLateUpdate nor the enabled state. There is no second
  // start either, though the component was off and on again.
  EXPECT_EQ(Said(), "t.update t.late ");
  EXPECT_EQ(log->Last(), "Post (Talker): broken");
}

TEST_F(Objects, GetNoFramesWhenTheyCouldNotStart) {
  Talker& t = game.Add<Talker>("Post");
  t.Also = [&](const std::string& what) {
    if (what == "start") throw Error("no bell");
  };
  game.Frames(2);
  // Unlike a failed update, a failed start disables the component, so two frames bring one start
  // and no update.
  EXPECT_EQ(Said(), "t.create t.enable t.start t.disable ");
  EXPECT_EQ(log->Last(), "Post (Talker): no bell");
}

TEST_F(Objects, StartBeforeTheyAreDrawnAlsoWhenMadeDuringTheFrame) {
  Talker& t = game.Add<Talker>("Post");
  game.Step(0.01);
  Said();
  t.Also = [&](const std::string& what) {
    if (what != "update") return;
    // The function given to Add runs before OnCreate, otherwise the new component would say
    // t.create instead of n.create.
    game.Create("New").Add<Talker>([&](Talker& n) {
      n.Word = "n";
      n.Also = [&](const std::string& inner) {
        if (inner == "start") game.Create("Newer").Add<Talker>([](Talker& m) { m.Word = "m"; });
      };
    });
  };
  game.Step(0.01);
  // New components miss the update that is under way but get their start and late update in the
  // same frame. This includes m, which is made while n starts.
  EXPECT_EQ(Said(), "t.update n.create n.enable n.start m.create m.enable m.start t.late n.late m.late ");
}

TEST_F(Objects, MaySwitchAndDestroyInsideCallbacks) {
  SceneObject& o = game.Create("Post");
  o.SetActive(false);
  Talker &a = o.Add<Talker>(), &b = o.Add<Talker>();
  b.Word = "b";
  a.Also = [&](const std::string& what) {
    if (what == "enable") o.SetActive(false);
  };
  o.SetActive(true);
  // Both are created before either is enabled. The first switches the object off while being
  // enabled, so b hears nothing more and only t needs a disable.
  EXPECT_EQ(Said(), "t.create b.create t.enable t.disable ");
  a.Also = [&](const std::string& what) {
    if (what == "update") Destroy(&o);
  };
  o.SetActive(true);
  EXPECT_EQ(Said(), "t.enable b.enable ");
  game.Step(0.01);  // destroyed objects get only OnDisable and OnDestroy
  EXPECT_EQ(Said(), "t.start b.start t.update t.disable b.disable t.destroy b.destroy ");
}

TEST_F(Objects, TestFalseFromTheMomentTheyAreDestroyed) {
  Ref<SceneObject> never, post = &game.Create("Post"), child = &game.Create("Child", post.Get());
  Ref<ICollidable> pad = &child->Add<Pad>();
  Talker& t = child->Add<Talker>();
  Said();
  EXPECT_TRUE(!never && post && pad->Hit() == 7);
  EXPECT_EQ(post->FindInChildren<ICollidable>(), pad.Get());
  EXPECT_TRUE(child->FindInParents<ICollidable>());
  EXPECT_FALSE(post->Find<Talker>());
  const Ref<SceneObject> same = post;
  const std::unordered_set<Ref<SceneObject>> set{post};
  // The raw pointer may still be used after Destroy, because the object's memory stays until the
  // game steps.
  SceneObject* raw = post.Get();
  t.Also = [&](const std::string& what) {
    if (what == "destroy") Say(pad ? "pad" : pad.EvenDestroyed() ? "late pad" : "no pad");
  };
  Destroy(post);
  Destroy(post);
  // A destroyed reference equals nullptr and still differs from one that was never set. Equality
  // and hash follow identity, so the set finds it again.
  EXPECT_TRUE(!post && !child && !pad && post == nullptr && post == same && post != never && set.contains(post));
  EXPECT_EQ(raw->ChildCount(), 0);
  EXPECT_FALSE(raw->Child("Child") || raw->FindInChildren<ICollidable>(Which::All));
  EXPECT_THROW(post->Name(), InvalidOperation);
  EXPECT_EQ(Said(), "");
  game.Step(0.01);
  // One disable and one destroy, although Destroy was called twice. The pad can still be reached
  // by EvenDestroyed during the callbacks and is gone after the step.
  EXPECT_EQ(Said(), "t.disable t.destroy late pad ");
  EXPECT_FALSE(pad.EvenDestroyed());
}

TEST_F(Objects, ThatMissOneInAFieldSayWhereItIsAuthored) {
  assets->AddText("bells/big",
                  R"({"type": "Template", "root": {"name": "Big", "components": [{"type": "SoundSource"}]}})");
  auto& bell = Instantiate(*assets->Find<SoundSource>("bells/big"));
  EXPECT_THAT([&] { bell.Clip->Name(); }, testing::ThrowsMessage<InvalidOperation>(
                                              testing::StartsWith("bells/big, Big:SoundSource.Clip was never")));
}

TEST_F(Objects, SeeTheOthersOfTheirFrameWhenTheyGo) {
  Talker &a = game.Add<Talker>("A"), &b = game.Add<Talker>("B");
  const Ref<Talker> other = &a;
  b.Also = [=](const std::string& what) {
    if (what == "destroy") Say(other.EvenDestroyed()->Word);
  };
  Said();
  Destroy(&a.Owner());
  Destroy(&b);  // first a single component, then its whole object
  Destroy(&b.Owner());
  game.Step(0.01);
  // The last word is read from A inside B's OnDestroy, so A must not be freed before the whole
  // batch has had its callbacks. B is told once, though destroyed as a component and again with
  // its object.
  EXPECT_EQ(Said(), "t.disable t.destroy t.disable t.destroy t ");
}

TEST_F(Objects, KeepTheirPlaceWhenMovedBetweenParents) {
  SceneObject &a = game.Create("A"), &b = game.Create("B", &a), &c = game.Create("C", &b);
  a.SetLocalPosition({1, 0, 0});
  b.SetLocalPosition({0, 2, 0});
  b.SetLocalScale({2, 2, 2});
  c.SetLocalPosition({0, 0, 3});
  // B stands at (1, 2, 0) with scale 2, so C's local (0, 0, 3) becomes (1, 2, 6).
  EXPECT_TRUE(Approximately(c.Position(), Vec3(1, 2, 6)));
  c.SetParent(nullptr);
  EXPECT_TRUE(Approximately(c.Position(), Vec3(1, 2, 6)));
  EXPECT_EQ(c.LocalScale(), Vec3(2));
  c.SetParent(&b, Keep::LocalPose);
  // The local pose (1, 2, 6) is now read in B's space: (1, 2, 0) + 2 * (1, 2, 6) = (3, 6, 12).
  EXPECT_TRUE(Approximately(c.Position(), Vec3(3, 6, 12)));
  // C is below A, so this would close a circle. The refusal leaves the parents as they were.
  EXPECT_THROW(a.SetParent(&c), InvalidOperation);
  EXPECT_EQ(b.Parent(), &a);
  EXPECT_EQ(a.Parent(), nullptr);
}

TEST_F(Objects, CountOnlyTheLivingAmongTheirSiblings) {
  SceneObject& list = game.Create("List");
  SceneObject* rows[3] = {};
  for (int i = 0; i < 3; ++i) rows[i] = &game.Create("Row", &list);
  Destroy(rows[0]);
  EXPECT_EQ(list.ChildCount(), 2);
  EXPECT_EQ(list.Child("Row"), rows[1]);  // lookups find the new rows in the same frame
  EXPECT_EQ(rows[2]->SiblingIndex(), 1);
  rows[2]->MoveToFirst();
  EXPECT_EQ(list.Child(0), rows[2]);
  EXPECT_EQ(list.Child(2), nullptr);
}

TEST_F(Objects, TakeWithThemWhatIsAddedOrDestroyedWhileTheyGo) {
  struct Host : Component {
    // Destroys another object while its own is being freed. One frame must finish that as well.
    ~Host() override { Destroy(Guest); }
    Ref<SceneObject> Guest;
  };
  Register<Host>("Host");
  SceneObject& house = game.Create("House");
  const Ref<SceneObject> guest = &game.Create("Guest");
  house.Add<Host>().Guest = guest;
  Destroy(&house);
  const Ref<Pad> late = &house.Add<Pad>();
  EXPECT_FALSE(late);
  Destroy(late.EvenDestroyed());
  game.Frames(1);
  EXPECT_FALSE(late.EvenDestroyed() || guest.EvenDestroyed());
}

}  // namespace
}  // namespace engine
