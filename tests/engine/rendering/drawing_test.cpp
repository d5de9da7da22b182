/*
 * Draws small scenes into a picture of 64 by 64 pixels and checks which colour channels are bright
 * at chosen points, or compares draw calls, textures and raw bytes where a colour tells too
 * little. The fixture sets up a game with one camera; a test adds objects, then calls At, which
 * runs a frame before it takes the picture, so changes made earlier are already in it. Scenes,
 * themes and passes go through the shared renderer, while meshes and materials are owned by the
 * tests and lent out as pointers. The last two tests do without the fixture, and one of them has
 * no screen.
 */
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "engine/data/assets.h"
#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/picture_effects.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/rendering/texture.h"
#include "engine/rendering/theme.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

// A game that draws into a small picture in memory.
class Drawing : public testing::Test {
 protected:
  Drawing() {
    renderer->SetSize(64, 64);
    // Without fog, and with the mist far below the scene, colours reach the picture unmixed, so At
    // can tell them apart.
    renderer->Surroundings.FogOn = false;
    renderer->Surroundings.MistTop = -1000;
    renderer->Surroundings.MistBottom = -2000;
    SceneObject& eye = game_.Create("Eye");
    eye.SetTag("MainCamera");
    eye.SetPosition({0, 0, -5});
    camera_ = &eye.Add<Camera>();
    camera_->Clear = ClearMode::Colour;
    // Blue stands for "nothing drawn here": a test that expects "b" looks through to the
    // background.
    camera_->Background = {0, 0, 1, 1};
  }

  // A triangle that faces the camera, in a colour that no light changes.
  MeshRenderer& Show(Colour colour) {
    MeshGeometry geometry;
    // The square is 6 wide and 6 high around its own origin. Tests that place several side by side
    // reckon with a half width of 3.
    for (const Vec3 corner : {Vec3(-3, -3, 0), Vec3(-3, 3, 0), Vec3(3, 3, 0), Vec3(3, -3, 0)}) {
      MeshVertex vertex{.Position = corner, .Normal = {0, 0, -127}, .Glow = 127};
      // Red lies in the lowest byte of Bytes(). For {1, 0, 0, 1} the shifts by 0, 8 and 16 give
      // 255, 0, 0.
      for (int i = 0; i < 3; ++i) vertex.Colour[i] = static_cast<std::uint8_t>(colour.Bytes() >> i * 8);
      geometry.Vertices.push_back(vertex);
    }
    geometry.Indices = {0, 1, 2, 0, 2, 3};
    // The mesh stays here after its square is destroyed, as the renderer is handed a pointer and
    // not the ownership.
    meshes_.push_back(MakeOwned<Mesh>(std::move(geometry)));
    return game_.Create("Square").Add<MeshRenderer>([&](MeshRenderer& mesh) { mesh.Mesh = meshes_.back().get(); });
  }

  // The brightest channels of a pixel, as "r", "g", "b" or a mix. x and y are 0 to 1 from the upper left corner.
  std::string At(float x, float y) {
    // Time moves on by a frame with each look, so two looks in one expression show two different
    // frames.
    game_.Frames(1);
    const Picture picture = renderer->TakePicture();
    // Scaling by 63 keeps the index within 0 to 63 even for 1. The middle, 0.5, becomes 31.5 and
    // is cut to 31.
    const std::uint8_t* const pixel = picture.At(static_cast<int>(x * 63), static_cast<int>(y * 63));
    std::string seen;
    for (int i = 0; i < 3; ++i) {
      // A channel counts from 101 of 255 upwards, so a dark pixel gives an empty string and a
      // white one "rgb".
      if (pixel[i] > 100) seen += "rgb"[i];
    }
    return seen;
  }

  // Members are built in this order and destroyed in reverse, so the screen is there before the
  // game and outlives it.
  Screen screen_{"Test", 64, 64};
  TestGame game_;
  std::vector<Owned<Mesh>> meshes_;
  Camera* camera_;
};

TEST_F(Drawing, NearThingsHideFarOnesAndTheDestroyedAreGone) {
  MeshRenderer& green = Show({0, 1, 0, 1});
  MeshRenderer& red = Show({1, 0, 0, 1});
  // The camera stands at z = -5, so -1 is nearer to it than the green square at 0. Red was also
  // added last, but the next steps take it away and uncover green, then the background.
  red.Owner().SetPosition({0, 0, -1});
  EXPECT_EQ(At(0.5f, 0.5f), "r");
  red.SetEnabled(false);
  EXPECT_EQ(At(0.5f, 0.5f), "g");
  Destroy(&green.Owner());
  EXPECT_EQ(At(0.5f, 0.5f), "b");
}

TEST_F(Drawing, AMeshThatIsOnlyDrawnLeavesMemoryOnceItIsSeen) {
  Mesh& mesh = *Show({1, 0, 0, 1}).Mesh;
  mesh.KeepOnlyOnChip();
  EXPECT_EQ(At(0.5f, 0.5f), "r");
  // Capacity is checked and not size, because a vector that was merely cleared would still hold
  // its memory. The look after this proves that drawing no longer needs the corners.
  EXPECT_EQ(mesh.Geometry().Vertices.capacity(), 0u);
  EXPECT_EQ(mesh.Geometry().Indices.capacity(), 0u);
  EXPECT_EQ(At(0.5f, 0.5f), "r");
}

TEST_F(Drawing, CornersOfARecipeComeBackWhenSomebodyAsks) {
  Mesh& gate = *assets->Find<Mesh>("models/causeway/gate");
  game_.Create("Gate").Add<MeshRenderer>([&](MeshRenderer& renderer) { renderer.Mesh = &gate; });
  game_.Frames(1);
  // The pieces are read before the geometry is asked for, so that the two can be compared
  // afterwards.
  const std::vector<MeshPiece> pieces = gate.Pieces();
  const MeshGeometry& geometry = gate.Geometry();
  // This has to stop the test, since max_element of an empty list gives the end, which must not be
  // read.
  ASSERT_FALSE(geometry.Indices.empty());
  EXPECT_EQ(geometry.Pieces.size(), pieces.size());
  // The last piece may end exactly at the end of the indices, but an index must stay below the
  // number of corners.
  EXPECT_LE(pieces.back().FirstIndex + pieces.back().IndexCount, geometry.Indices.size());
  EXPECT_LT(*std::ranges::max_element(geometry.Indices), geometry.Vertices.size());
}

TEST_F(Drawing, NeighboursWearDifferentThemes) {
  struct Flag final : Mesh {  // red in the first theme, then green, then blue
    explicit Flag(std::vector<MeshGeometry> looks) : looks_(std::move(looks)) {}
    // Hands out the next look at each request and throws at the fourth. The test therefore also
    // fails if a theme asks again for a look that it already has.
    std::optional<MeshGeometry> Dressed(const Theme&) override { return looks_.at(asked_++); }
    std::vector<MeshGeometry> looks_;
    std::size_t asked_ = 0;
  };
  std::vector<MeshGeometry> looks;
  for (const Colour colour : {Colour{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}}) {
    MeshRenderer& square = Show(colour);
    looks.push_back(square.Mesh->Geometry());
    Destroy(&square.Owner());
  }
  const auto flag = MakeOwned<Flag>(looks);
  const auto here = MakeOwned<Theme>(), next = MakeOwned<Theme>(), last = MakeOwned<Theme>();
  // On the blue background a missing third flag would pass for the blue one. On white it reads
  // "rgb".
  camera_->Background = {1, 1, 1, 1};
  renderer->SetTheme(here.get());
  // SetTheme has replaced the surroundings with those of the theme, so the fixture's settings must
  // be made again.
  renderer->Surroundings.FogOn = false;
  renderer->Surroundings.MistTop = -1000;
  renderer->Surroundings.MistBottom = -2000;
  const auto place = [&](float x, SceneObject* parent = nullptr) -> MeshRenderer& {
    SceneObject& object = game_.Create("Flag", parent);
    object.SetPosition({x, 0, 0});
    // The square of 6 becomes 1.8 wide. Flags at -2, 0 and 2 then cover -2.9 to -1.1, -0.9 to 0.9
    // and 1.1 to 2.9 without touching.
    object.SetLocalScale({0.3f, 1, 1});
    return object.Add<MeshRenderer>([&](MeshRenderer& mesh) { mesh.Mesh = flag.get(); });
  };
  SceneObject& zone = game_.Create("Zone");
  place(-2);
  place(0, &zone);
  zone.Add<ThemeZone>([&](ThemeZone& area) { area.Theme = next.get(); });
  EXPECT_EQ(At(0.15f, 0.5f) + At(0.5f, 0.5f), "rg");
  // This flag lies in the zone too, but a theme of its own goes before that of the zone. Otherwise
  // it would be green.
  place(2, &zone).Theme = last.get();
  EXPECT_EQ(At(0.15f, 0.5f) + At(0.5f, 0.5f) + At(0.85f, 0.5f), "rgb");
}

TEST_F(Drawing, NothingBeyondTheFarPlaneIsDrawn) {
  // The camera is at -5, so the square is 205 away: beyond a far plane of 100. One call fewer
  // shows that it is skipped and not merely invisible.
  Show({1, 0, 0, 1}).Owner().SetPosition({0, 0, 200});
  game_.Frames(1);
  const int calls = renderer->LastDrawn().Calls;
  camera_->Far = 100;
  game_.Frames(1);
  EXPECT_EQ(renderer->LastDrawn().Calls, calls - 1);
}

TEST_F(Drawing, AFigureThatIsGoneThrowsNoShadow) {
  // A copy of the geometry in a mesh of its own, so that the test can free it while the square
  // stays.
  auto mesh = MakeOwned<Mesh>(MeshGeometry(Show({1, 0, 0, 1}).Mesh->Geometry()));
  SceneObject& object = game_.Create("Figure");
  const FigureRenderer& figure = object.Add<FigureRenderer>([&](FigureRenderer& body) { body.Mesh = mesh.get(); });
  game_.Frames(2);
  // The shadow is asked for while the figure lives, and both figure and mesh are gone before the
  // frame that would draw it. That frame must not follow the old pointer.
  renderer->DrawBlob({.Figure = &figure});
  Destroy(&object);
  mesh.reset();  // as when the home is left for the map
  EXPECT_NO_THROW(game_.Frames(1));
}

TEST_F(Drawing, TheSkyReachesTheEdgesOfAWideView) {
  renderer->SetTheme(assets->Find<Theme>("themes/mossvale"));
  camera_->Clear = ClearMode::Sky;
  camera_->FieldOfView = 130;
  // Left edge, middle and right edge are each expected to be bright in all three channels, hence
  // "rgb" three times.
  EXPECT_EQ(At(0.02f, 0.6f) + At(0.5f, 0.6f) + At(0.98f, 0.6f), "rgbrgbrgb");
}

TEST_F(Drawing, OneLandGivesWayToTheNextOnceAllIsPainted) {
  const auto *const here = assets->Find<Theme>("themes/mossvale"), *const next =
                                                                       assets->Find<Theme>("themes/cindergorge");
  const auto blueOfTheSky = [&] { return renderer->TakePicture().At(32, 2)[2]; };
  renderer->SetTheme(const_cast<Theme*>(here));
  camera_->Clear = ClearMode::Sky;
  game_.Frames(1);
  const int before = blueOfTheSky();
  renderer->ChangeTheme(const_cast<Theme*>(next), 1);
  // The change has been asked for, but until the new sky is painted both fog and sky must stay
  // those of the old land.
  game_.Frames(5);
  EXPECT_EQ(renderer->Surroundings.FogBlueness, here->FogBlueness);
  EXPECT_EQ(blueOfTheSky(), before);
  // Counts the frames until the fog first moves. The limit makes a change that never begins fail
  // instead of hanging the test.
  int painting = 0;
  while (renderer->Surroundings.Fog == here->Fog && painting < 1000) game_.Frames(1), ++painting;
  // The loop ended with the first frame of the change. With 29 more it is at 30 of the 60 frames
  // of one second, which is halfway.
  game_.Frames(29);
  EXPECT_NEAR(renderer->Surroundings.Fog.R, (here->Fog.R + next->Fog.R) / 2, 0.02f);
  const int between = blueOfTheSky();
  game_.Frames(32);
  EXPECT_EQ(renderer->Surroundings.Fog, next->Fog);
  EXPECT_EQ(renderer->Sky(), next);
  const int after = blueOfTheSky();
  // The skies must differ by more than 20, or the next check would prove little. With 200 before
  // and 150 after, the sky halfway must lie within 6 of 175.
  EXPECT_LT(after + 20, before);
  EXPECT_NEAR(between, (before + after) / 2, 6);
}

// Painting a sky costs draw calls, and each sky 23 MB.
TEST_F(Drawing, ASkyIsPaintedAheadOnceAndForgottenWithItsRoad) {
  const Ref<Theme> here = assets->Find<Theme>("themes/mossvale"), next = assets->Find<Theme>("themes/cindergorge");
  // A still scene needs the same number of calls in each frame, so a difference between the fewest
  // and the most means that some frames did extra work.
  const auto paints = [this] {  // skies painted within two seconds
    int least = 1000, most = 0;
    for (int frame = 0; frame < 120; ++frame) {
      game_.Frames(1);
      least = std::min(least, renderer->LastDrawn().Calls);
      most = std::max(most, renderer->LastDrawn().Calls);
    }
    return most > least;
  };
  const auto textures = [] {
    int count = 0;
    // glIsTexture gives 1 for the name of an existing texture and 0 otherwise, so the sum counts
    // the textures among names 1 to 999.
    for (GLuint name = 1; name < 1000; ++name) count += glIsTexture(name);
    return count;
  };
  camera_->Clear = ClearMode::Sky;
  renderer->SetTheme(here);
  // Waits until two whole seconds pass without painting, so that the count below belongs to one
  // finished sky.
  while (paints()) {
  }
  const int withOneSky = textures();

  renderer->PrepareSky(next);
  while (paints()) {
  }
  EXPECT_GT(textures(), withOneSky);
  renderer->ChangeTheme(next, 0.1f);
  // Ten frames are about 0.17 seconds: enough for a change of 0.1, but with little left over for
  // painting a sky first.
  game_.Frames(10);
  EXPECT_EQ(renderer->Sky(), next.Get()) << "it was there already";
  renderer->ChangeTheme(here, 0.1f);
  while (renderer->Sky() != here.Get()) game_.Frames(1);
  // Back in the first land, its sky must not be painted anew, and the textures of the other must
  // be gone.
  EXPECT_FALSE(paints()) << "the land left behind";
  EXPECT_EQ(textures(), withOneSky);

  // This time the prepared sky is not used at all. Setting the theme must end its painting and
  // free what it took.
  renderer->PrepareSky(next);
  game_.Frames(30);
  renderer->SetTheme(here);  // as at the start of a new run
  EXPECT_FALSE(paints());
  EXPECT_EQ(textures(), withOneSky);
}

TEST_F(Drawing, TheFarWorldFadesOutAndIn) {
  const Ref<Theme> land = assets->Find<Theme>("themes/mossvale"), other = assets->Find<Theme>("themes/cindergorge");
  camera_->Clear = ClearMode::Sky;
  const auto seen = [&](Ref<Theme> theme) {
    renderer->SetTheme(theme);
    game_.Frames(1);
    return renderer->TakePicture().Pixels;
  };
  // Takes the far world out of the theme for one picture, to learn what the land looks like
  // without it. It is put back below, before the land is set again.
  const Ref<Mesh> farWorld = std::exchange(land->FarWorld, nullptr);
  const auto open = seen(land);
  // The other land comes in between, so that the land is set anew with its far world.
  seen(other);
  land->FarWorld = farWorld;
  const auto whole = seen(land);

  const auto unlike = [](const std::vector<std::uint8_t>& a, const std::vector<std::uint8_t>& b) {
    int count = 0;  // clouds drift a little meanwhile
    // Counts single channel values, not pixels, and lets differences of up to 12 pass.
    for (std::size_t i = 0; i < a.size(); ++i) count += std::abs(a[i] - b[i]) > 12;
    return count;
  };
  const auto after = [&](float to) {
    renderer->FadeFarWorld(to, 0.2f);
    // Two seconds for a fade of 0.2, so the picture shows its end and not a step on the way.
    game_.Frames(120);
    return renderer->TakePicture().Pixels;
  };
  // The number of values that the far world changes is the measure for the rest: with 1000 of
  // them, fewer than 50 may differ after a fade.
  const int hidden = unlike(open, whole);
  ASSERT_GT(hidden, 100);
  EXPECT_LT(unlike(after(0), open), hidden / 20);
  EXPECT_LT(unlike(after(1), whole), hidden / 20);
  // Hides the far world once more and leaves the land in that state. When the land returns, it
  // must be whole without a fade back.
  after(0);
  seen(other);
  EXPECT_LT(unlike(seen(land), whole), hidden / 20) << "what was hidden in one land is missing in the next";
}

TEST_F(Drawing, NightFallsOverThePaintedSky) {
  renderer->SetTheme(assets->Find<Theme>("themes/mossvale"));
  camera_->Clear = ClearMode::Sky;
  EXPECT_EQ(At(0.9f, 0.05f), "gb");
  // 0.3 of 255 is about 77, below what At counts, so a sky in this blue reads as empty.
  renderer->Globals.SetColour("_TopColor", {0, 0, 0.3f, 1});
  renderer->Globals.SetColour("_BottomColor", {0, 0, 0.3f, 1});
  EXPECT_EQ(At(0.9f, 0.05f), "");
}

TEST_F(Drawing, CloudsDriftButNotInAPause) {
  renderer->SetTheme(assets->Find<Theme>("themes/mossvale"));
  camera_->Clear = ClearMode::Sky;
  // Tilts the camera 20 degrees upwards, so that sky fills more of the picture.
  camera_->Owner().SetRotation(AngleAxis(-20, Right));
  const auto sky = [&](int frames) {
    game_.Frames(frames);
    return renderer->TakePicture().Pixels;
  };
  const auto before = sky(1);
  EXPECT_NE(sky(300), before);
  Time::SetScale(0);
  // The clouds moved on during the 300 frames above, so the pause needs a picture of its own to
  // compare with. Here the bytes must be equal.
  const auto paused = sky(1);
  EXPECT_EQ(sky(300), paused);
}

TEST_F(Drawing, EtherealMeshesBlinkBeforeTheyGoButNotUnderThePlayer) {
  const auto ethereal = MakeOwned<Material>(Shader::Ethereal);
  Show({1, 0, 0, 1}).SetMaterials({ethereal.get()});
  ShaderValues& globals = renderer->Globals;
  globals.SetFloat("FlashThreshold_", 3);
  const auto redsIn = [&](float from, float to) {
    int reds = 0;
    for (int i = 0; i < 30; ++i) {
      // Runs from the first value to just short of the second. From 5 to 3 the last step is 3.07,
      // still above the threshold of 3, so no blinking is allowed there.
      globals.SetFloat("TimeLeft_", from + (to - from) * static_cast<float>(i) / 30);
      reds += At(0.5f, 0.5f) == "r";
    }
    return reds;
  };
  globals.SetVector("PlayerPosition_", {0, 0, -20, 0});
  EXPECT_EQ(redsIn(5, 3), 30);
  const int blinking = redsIn(3, 0.1f);
  // Blinking must show in both states: at least 9 frames with the square and at least 3 without.
  EXPECT_TRUE(blinking > 8 && blinking < 28) << blinking;
  // With the player close to the square, the same run of time must leave it solid in all 30
  // frames.
  globals.SetVector("PlayerPosition_", {0, 0, 1, 0});
  EXPECT_EQ(redsIn(3, 0.1f), 30);

  MeshRenderer& faint = Show({0, 1, 0, 1});
  faint.Owner().SetPosition({0, 0, -1});
  // A tenth of green in front of the red square stays below what At counts, so red is still what
  // is seen.
  faint.Tint.A = 0.1f;
  faint.SetMaterials({ethereal.get()});
  EXPECT_EQ(At(0.5f, 0.5f), "r");
  globals.SetFloat("_EtherealPlatformAlpha", 10);
  EXPECT_EQ(At(0.5f, 0.5f), "rgb");  // a flash
}

TEST_F(Drawing, MirroredThingsAreNotTurnedInsideOut) {
  // A negative scale reverses the winding of the triangles. If the renderer took them for back
  // sides, the blue background would show.
  Show({1, 0, 0, 1}).Owner().SetLocalScale({-1, 1, 1});
  EXPECT_EQ(At(0.5f, 0.5f), "r");
}

TEST_F(Drawing, ChangingASharedMaterialShowsOnAllAndOnesOwnOnOne) {
  const auto glass = MakeOwned<Material>(Shader::Glass, Blend::Alpha);
  glass->Values.SetFloat("_Alpha", 1);
  MeshRenderer &left = Show({1, 0, 0, 1}), &right = Show({1, 0, 0, 1});
  // At -3.2 and 3.2 the squares leave a gap of 0.4 between them, so each point looked at belongs
  // to one square.
  left.Owner().SetPosition({-3.2f, 0, 0});
  right.Owner().SetPosition({3.2f, 0, 0});
  left.SetMaterials({glass.get()});
  right.SetMaterials({glass.get()});
  EXPECT_EQ(At(0.2f, 0.5f) + At(0.8f, 0.5f), "rr");
  // Asking for its own material parts the left square from the shared one, so this change must not
  // reach the right square.
  left.OwnMaterial().Values.SetFloat("_Alpha", 0);
  EXPECT_EQ(At(0.2f, 0.5f) + At(0.8f, 0.5f), "br");
  left.ShareMaterials();
  glass->Values.SetFloat("_Alpha", 0);
  EXPECT_EQ(At(0.2f, 0.5f) + At(0.8f, 0.5f), "bb");
}

TEST_F(Drawing, InterfaceLiesOverTheWorldAndBodiesBetweenItsLayers) {
  Show({1, 0, 0, 1}).Owner().SetLayer(5);
  // The main camera leaves out layer 5, so the square can only come from the second camera below.
  camera_->Layers = ~(1u << 5);
  TriangleList below, above;
  const auto fill = [](TriangleList& list, Colour colour, float from, float to) {
    const std::uint32_t c = colour.Bytes();
    // Corners run from 0 to 1, as the lists are drawn with a size of {1, 1}.
    list.Clear();
    list.AddQuad({}, {{{from, 0, 0}, {}, c}, {{from, 1, 0}, {}, c}, {{to, 1, 0}, {}, c}, {{to, 0, 0}, {}, c}});
  };
  SceneObject& eye = game_.Create("Body eye");
  eye.SetPosition({0, 0, -5});
  eye.Add<Camera>([](Camera& camera) {
    camera.Order = 5;
    // Clears the depth but not the colours, so what was drawn with a lower order stays visible
    // around the body.
    camera.Clear = ClearMode::Depth;
    camera.Layers = 1u << 5;
    // At a distance of 5 the view reaches 5 to each side and the square 3, so it covers about 0.2
    // to 0.8 of the picture. The corner shows the green list, and 0.7 lies where blue covers red.
    camera.FieldOfView = 90;  // the field of view reaches past the square
  });
  struct Painter : Component {};
  fill(below, {0, 1, 0, 1}, 0, 1);
  fill(above, {0, 0, 1, 1}, 0.6f, 1);
  const auto look = [&](float x, float y) {
    // The upper list is handed over first on purpose: 0, 5 and 10 must decide the order, not the
    // sequence of calls.
    renderer->DrawOnScreen(above, {1, 1}, 10);
    renderer->DrawOnScreen(below, {1, 1}, 0);
    return At(x, y);
  };
  EXPECT_EQ(look(0.5f, 0.5f), "r");
  EXPECT_EQ(look(0.02f, 0.02f), "g");
  EXPECT_EQ(look(0.7f, 0.5f), "b");
}

TEST_F(Drawing, MasksLetThroughOnlyTheirOwnSide) {
  TriangleList list;
  const auto quad = [&](Mask mask, Colour colour, float from, float to) {
    FlatBatch look;
    look.Mask = mask;
    const std::uint32_t c = colour.Bytes();
    list.AddQuad(look, {{{from, 0, 0}, {}, c}, {{from, 1, 0}, {}, c}, {{to, 1, 0}, {}, c}, {{to, 0, 0}, {}, c}});
  };
  // The mask comes first in the list, because it applies to the quads after it. It must not show
  // itself, or the middle would be white.
  quad(Mask::Add, {1, 1, 1, 1}, 0.4f, 0.6f);
  quad(Mask::Outside, {0, 1, 0, 1}, 0, 1);
  // Red is drawn last over the full width. If masks were ignored, both points would be red.
  quad(Mask::Inside, {1, 0, 0, 1}, 0, 1);
  const auto look = [&](float x) {
    renderer->DrawOnScreen(list, {1, 1}, 0);
    return At(x, 0.5f);
  };
  EXPECT_EQ(look(0.5f) + look(0.2f), "rg");
}

TEST_F(Drawing, InterfaceMaterialsShowTheirPart) {
  const struct {
    Shader Shader;
    std::vector<std::pair<const char*, float>> Values;
    const char *Middle, *Left;
  } cases[] = {
      {Shader::Plain, {}, "rg", "rg"},
      {Shader::Line, {{"_Progress", 0.3f}}, "b", "rg"},
      {Shader::Grey, {}, "rgb", "rgb"},
  };
  for (const auto& c : cases) {
    const auto material = MakeOwned<Material>(c.Shader, Blend::Alpha);
    for (const auto& [name, value] : c.Values) material->Values.SetFloat(name, value);
    FlatBatch look;
    look.Material = material.get();
    const std::uint32_t yellow = Colour{1, 1, 0, 1}.Bytes();
    TriangleList list;
    // The second coordinate of the picture runs against the height on the screen: the lower edge
    // has 1 and the upper 0.
    list.AddQuad(look, {{{0, 0, 0}, {0, 1}, yellow},
                        {{0, 1, 0}, {0, 0}, yellow},
                        {{1, 1, 0}, {1, 0}, yellow},
                        {{1, 0, 0}, {1, 1}, yellow}});
    const auto shown = [&](float x) {
      renderer->DrawOnScreen(list, {1, 1}, 0);
      return At(x, 0.5f);
    };
    EXPECT_EQ(shown(0.5f), c.Middle) << NameOf(c.Shader);
    EXPECT_EQ(shown(0.05f), c.Left) << NameOf(c.Shader);
  }
}

TEST_F(Drawing, AnImageWithoutAPictureIsASheetForItsMaterial) {
  const auto frame = MakeOwned<Material>(Shader::Frame, Blend::Alpha);
  // The frame takes a tenth at the edge, so 0.05 lies on it and 0.5 inside it.
  frame->Values.SetFloat("_FrameSize", 0.1f);
  SceneObject& canvas = game_.Create("Canvas");
  canvas.Add<Canvas>();
  Image& edge = game_.Create("Edge", &canvas).Add<Image>();
  edge.SetMaterial(frame.get());
  edge.SetColour({1, 0, 0, 1});
  game_.Frames(2);
  EXPECT_EQ(At(0.05f, 0.5f), "r");
  EXPECT_NE(At(0.5f, 0.5f), "r");
}

TEST_F(Drawing, AnImageCutsAHoleIntoThoseAfterIt) {
  SceneObject& canvas = game_.Create("Canvas");
  canvas.Add<Canvas>();
  const auto add = [&](Colour colour, std::string_view mask) {
    Image& image = game_.Create("Image", &canvas).Add<Image>();
    image.SetColour(colour);
    OverwriteFromJson(mask, image);
    return &image;
  };
  // Green also asks to be outside the mask but comes before it, so it stays whole and shows
  // through the hole in red. The hole spans 0.4 to 0.6 of the width.
  add({0, 1, 0, 1}, R"({"Mask": "Outside"})");
  OverwriteFromJson(R"({"Anchors": {"Min": [0.4, 0], "Max": [0.6, 1]}})",
                    add({1, 1, 1, 1}, R"({"Mask": "Add"})")->Rectangle());
  add({1, 0, 0, 1}, R"({"Mask": "Outside"})");
  game_.Frames(2);
  EXPECT_EQ(At(0.5f, 0.5f) + At(0.2f, 0.5f), "gr");
}

TEST_F(Drawing, EffectsChangeTheWorldButNotTheInterface) {
  TriangleList list;
  const std::uint32_t c = Colour{0, 0, 1, 1}.Bytes();
  list.AddQuad({}, {{{0, 0, 0}, {}, c}, {{0, 1, 0}, {}, c}, {{0.4f, 1, 0}, {}, c}, {{0.4f, 0, 0}, {}, c}});
  game_.Create("Effects").Add<PictureEffects>([](PictureEffects& effects) {
    // The first row makes the new red from the old blue, so the blue background turns red while
    // the blue quad must stay blue.
    effects.Mix = ColourMix{{0, 0, 1, 0}, {0, 1, 0, 0}, {1, 0, 0, 0}};  // swaps red and blue
  });
  renderer->DrawOnScreen(list, {1, 1}, 0);
  EXPECT_EQ(At(0.7f, 0.5f), "r");
  renderer->DrawOnScreen(list, {1, 1}, 0);
  EXPECT_EQ(At(0.2f, 0.5f), "b");
}

TEST_F(Drawing, AnEarlyPassChangesSolidSurfacesButNotWhatIsDrawnOverThem) {
  const auto swap = MakeOwned<Material>(Shader::Grade, Blend::Solid),
             glass = MakeOwned<Material>(Shader::Glass, Blend::Alpha);
  // The pass swaps red and blue once solid things are drawn. The solid square turns blue; the
  // glass pane comes later and stays red.
  swap->Values.SetVector("_Red", {0, 0, 1, 0});
  swap->Values.SetVector("_Blue", {1, 0, 0, 0});
  renderer->AddPass(swap.get(), PassMoment::AfterSolid);
  Show({1, 0, 0, 1});
  MeshRenderer& pane = Show({1, 0, 0, 1});
  pane.Owner().SetPosition({3.2f, 0, -1});
  pane.SetMaterials({glass.get()});
  for (int level = 0; level < quality->Count(); ++level) {
    quality->SetLevel(level);
    EXPECT_EQ(At(0.3f, 0.5f) + At(0.9f, 0.5f), "br") << quality->NameOf(level);
  }
  // The camera now fills the left half, so 0.25 is the middle of its view. The pass has to work in
  // a part of the picture too.
  camera_->AreaMax.x = 0.5f;
  EXPECT_EQ(At(0.25f, 0.5f), "b");
  renderer->RemovePass(swap.get());
  EXPECT_EQ(At(0.25f, 0.5f), "r");
}

TEST_F(Drawing, EveryQualityShowsTheSame) {
  Show({1, 0, 0, 1});
  for (int level = 0; level < quality->Count(); ++level) {
    quality->SetLevel(level);
    EXPECT_EQ(At(0.5f, 0.5f), "r") << quality->NameOf(level);
  }
  // A level beyond the last is brought down to the last one.
  quality->SetLevel(99);
  EXPECT_EQ(quality->Level(), quality->Count() - 1);
}

TEST_F(Drawing, TexturesGiveTheirPixelsBack) {
  Picture picture(2, 2);
  picture.Pixels = {255, 0, 0, 255, 0, 200, 0, 128, 9, 8, 7, 255, 0, 0, 0, 0};
  // The looks before and after check that making, filling and reading textures leaves the drawing
  // as it was.
  EXPECT_EQ(At(0.5f, 0.5f), "b");
  const Picture read = Texture(picture).Read();
  ASSERT_EQ(read.Pixels.size(), picture.Pixels.size());
  for (std::size_t i = 0; i < read.Pixels.size(); ++i) EXPECT_NEAR(read.Pixels[i], picture.Pixels[i], 1) << i;

  Texture glyph(1, 1, PixelFormat::Coverage);
  glyph.Update(0, 0, 1, 1, std::vector<std::uint8_t>{70});
  // A coverage texture holds one byte for each pixel. It reads back as white with that byte as
  // alpha.
  EXPECT_EQ(glyph.Read().Pixels, (std::vector<std::uint8_t>{255, 255, 255, 70}));
  EXPECT_EQ(At(0.5f, 0.5f), "b");
}

TEST(DrawingWithoutAScreen, CanAllBeAsked) {
  TestGame game;
  Texture texture(4, 4);
  texture.Update(0, 0, 1, 1, std::vector<std::uint8_t>{1, 2, 3, 4});
  // Two pixels from 3 on would end at 5 in a texture of 4. The 16 bytes fit 2 by 2 pixels, so it
  // is the place that is refused.
  EXPECT_THROW(texture.Update(3, 3, 2, 2, std::vector<std::uint8_t>(16)), OutOfRange);
  TriangleList list;
  renderer->DrawOnScreen(list, {1, 1}, 0);
  game.Add<Camera>("Eye");
  game.Frames(2);
  // Without a screen there is nothing to take a picture of, and the result is empty rather than an
  // error.
  EXPECT_TRUE(renderer->TakePicture().Empty());
}

TEST(ThemeChange, TakenBackBeforeItBeginsLeavesTheSkyAsItIs) {
  const Screen screen("Test", 64, 64);
  TestGame game;
  renderer->SetSize(64, 64);
  game.Add<Camera>();
  const Ref<Theme> here = assets->Find<Theme>("themes/mossvale");
  renderer->SetTheme(here);
  const auto green = [&](double seconds) {
    game.Run(seconds);
    return static_cast<int>(renderer->TakePicture().At(32, 6)[1]);
  };
  const int before = green(1);
  renderer->ChangeTheme(assets->Find<Theme>("themes/cindergorge"));
  green(0.3);  // the sky of this theme is still being painted
  // Going back has to cancel the waiting change. The five seconds of looks would catch one that
  // still began later.
  renderer->ChangeTheme(here);
  for (int second = 0; second < 5; ++second) EXPECT_NEAR(green(1), before, 4);
}

}  // namespace
}  // namespace engine
