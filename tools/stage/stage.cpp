/*
 * Shows a single asset by its address, for a look from all sides. Ask stores the request before
 * the scene starts; OnStart puts the asset on the stage, lists its animation states and frames it
 * with the camera. Objects, meshes, clips and stretches of road each have their own way onto the
 * stage. A stretch is shown as part of a road with a RoadFlight that carries the camera, so it
 * skips the states and the framing. After that OnUpdate turns the camera and answers the keys.
 */
#include "tools/stage/stage.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/animation_player.h"
#include "engine/animation/animator_controller.h"
#include "engine/data/assets.h"
#include "engine/input/keyboard.h"
#include "engine/log/log.h"
#include "engine/loop/engine.h"
#include "engine/loop/time.h"
#include "engine/objects/world.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/theme.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "framework/menus/menu.h"
#include "game/run/coins/plotter/coin_plotter_functions.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace tools {

using namespace engine;
using namespace Ostrel::Nembra::RunnerMode;

// The position in this row is the index in states_: the first state gets 1, the tenth 0, the
// eleventh a. States after the 36th get no key.
static constexpr std::string_view StateKeys = "1234567890abcdefghijklmnopqrstuvwxyz";
static constexpr float FieldOfView = 40;  // degrees; the scene's camera has the same

// A static inside a function exists from its first use, so the request can be stored before there
// is a Stage.
static std::string& Asked() {
  static std::string what;
  return what;
}
void Stage::Ask(std::string what) { Asked() = std::move(what); }

void Stage::Describe(TypeBuilder<Stage>& type) {
  type.Field("Camera", &Stage::Camera_)
      .Field("Ground", &Stage::Ground_)
      .Field("Canvas", &Stage::Canvas_)
      .Field("Words", &Stage::Words_);
}

void Stage::OnStart() {
  renderer->SetTheme(assets->Find<Theme>("themes/mossvale"));
  const std::string& asked = Asked();
  // The request is an address, with a state after a colon if wanted: "actors/a:Run" gives
  // "actors/a" and later "Run". Without a colon, find returns npos and substr takes the whole
  // text.
  const std::string address = asked.substr(0, asked.find(':'));
  subject_ = Put(address);
  if (!subject_) {
    std::string text = "Nothing to show at \"" + address + "\".";
    for (const std::string& other : assets->Addresses()) {
      // Suggests addresses that contain the last part of the one asked for, so a wrong folder
      // still leads to the right name. Without a slash, rfind gives npos, and adding 1 wraps it to
      // 0, the whole address.
      if (Contains(other, address.substr(address.rfind('/') + 1))) text += "\n" + other;
    }
    LogError(text);
    return Engine::Quit(1);
  }
  flight_ = subject_->Find<RoadFlight>();
  // A flight moves the camera itself, so nothing is framed.
  if (flight_) return;
  effect_ = subject_->FindInChildren<FX>();
  animator_ = subject_->FindInChildren<Animator>();
  if (animator_) turn_ += 180;  // figures look ahead along z, so the camera turns to their front
  ListStates(asked.size() > address.size() ? asked.substr(address.size() + 1) : "");
  Frame();
}

// ---- what it shows ----

SceneObject* Stage::Put(const std::string& address) {
  Object* const what = assets->Find(address);
  if (auto* const tree = dynamic_cast<SceneObject*>(what)) {
    // What fills a screen asks for the player's things, which the stage does not have.
    if (auto* const screen = tree->Find<Ostrel::Nembra::GameCore::Menu>()) Destroy(screen);
    // Interface parts without a canvas of their own are put under the stage's canvas; everything
    // else stands at the top of the scene.
    return &Instantiate(*tree, tree->Find<RectTransform>() && !tree->Find<Canvas>() ? Canvas_.Get() : nullptr);
  }
  if (auto* const clip = dynamic_cast<AnimationClip*>(what)) return PutClip(*clip);
  if (dynamic_cast<TrackBlueprintTemplate*>(what)) return PutStretch(address);
  auto* const mesh = dynamic_cast<Mesh*>(what);
  if (!mesh) return nullptr;
  SceneObject& object = world->Create(address);
  const auto wear = [mesh](MeshRenderer& renderer) { renderer.Mesh = mesh; };
  // Meshes with joints need a FigureRenderer, others a plain MeshRenderer. Both are given the mesh
  // in the same way.
  if (mesh->Joints().empty()) {
    object.Add<MeshRenderer>(wear);
  } else {
    object.Add<FigureRenderer>(wear);
  }
  return &object;
}

// Plays the clip on the first body whose animator knows it.
SceneObject* Stage::PutClip(AnimationClip& clip) {
  for (const std::string& address : assets->Addresses()) {
    if (!address.starts_with("actors/") && !address.starts_with("animation/")) continue;
    const auto* const body = assets->Find<Animator>(address);
    if (!body || !body->Controller() || !body->Controller()->HasClip(clip.Name())) continue;
    SceneObject& object = Instantiate(body->Owner());
    // Switched off, or the animator and the player would both move the same body. ListStates also
    // passes over a disabled animator, so no state can be started against the clip.
    object.Find<Animator>()->SetEnabled(false);
    object.Add<AnimationPlayer>([&](AnimationPlayer& player) { player.Clip = &clip; });
    return &object;
  }
  return nullptr;
}

// A road that begins with the stretch and goes on with calm ones.
static TrackSystemConfiguration& RoadWith(const std::string& stretch) {
  // The texts refer to each other by address: the road names the way, the way the sequence, the
  // sequence the experience, and that the stretches. "{0}" is the stretch to show. It is also
  // among the road's blueprints, beside those for plain and widening road.
  const std::pair<const char*, const char*> parts[] = {
      {"stretches", R"("type": "SegmentSequence", "Sequence": ["{0}"])"},
      {"experience", R"("type": "SequencedSegmentExperience", "Settings": {"IsThemeGeneric": true},
                        "SegmentSequences": [{"SegmentSequences": [{"Sequence": "shown/stretches", "Weight": 1}]}])"},
      {"sequence", R"("type": "LinearExperienceSequence", "Entries": [
                        {"Experience": "shown/experience", "NumberOfExecution": 1},
                        {"Experience": "track/experiences/calm", "Length": 48}])"},
      {"way", R"("type": "TrackOrchestratorConfiguration", "ExperienceSequence": "shown/sequence",
                 "EndBehaviour": "UseLastExperience", "SegmentThemeAddressable": "track/themes/mossvale",
                 "DefaultDifficulty": "tags/easy",
                 "Junctions": {"LaneCountTransitionContract": "track/contracts/widen"})"},
      {"road", R"("type": "TrackSystemConfiguration", "OrchestratorConfig": "shown/way",
                  "DefaultTemplate": "track/stretches/plain_road", "MinimumDistanceAheadToEnsure": 150,
                  "BlueprintTemplates": ["{0}", "track/stretches/plain_road", "track/stretches/widen"])"}};
  // All texts are added before the road is fetched, since it leads to all the others. The outer
  // braces are put on after Format.
  for (const auto& [name, fields] : parts) {
    assets->AddText(std::string("shown/") + name, "{" + Format(fields, stretch) + "}");
  }
  return assets->Get<TrackSystemConfiguration>("shown/road");
}

SceneObject* Stage::PutStretch(const std::string& address) {
  SceneObject& object = world->Create(address);
  object.Add<RoadFlight>([&](RoadFlight& flight) {
    // Set while the component is being added, because the flight builds its road from these values
    // in OnStart. Speed is 0 until OnUpdate sees the key held.
    flight.Configuration = &RoadWith(address);
    flight.Speed = 0;
    flight.ShowsCoins = true;
  });
  Ground_->SetActive(false);
  // As a child of the flight's object the camera travels with it, 7.3 metres behind and 4.5 above,
  // looking 12 degrees down. The stage's ground is hidden because the road brings its own.
  Camera_->SetParent(&object);
  Camera_->SetLocalPose({0, 4.5f, -7.3f}, Euler({12, 0, 0}));
  Camera_->Find<Camera>()->FieldOfView = 62;
  return &object;
}

void Stage::ListStates(const std::string& first) {
  if (!animator_ || !animator_->Enabled() || !animator_->Controller()) return;
  std::string text;
  const auto& layers = animator_->Controller()->Structure().Layers;
  for (int layer = 0; layer < static_cast<int>(layers.size()); ++layer) {
    for (const auto& state : layers[layer].States) {
      // The state asked for may be given alone or with its layer, as "Run" or "Base.Run". The
      // plain name starts it in each layer that has it.
      if (state.Name == first || layers[layer].Name + "." + state.Name == first) {
        animator_->Play(state.FullPathHash, layer);
      }
      // Goes on instead of stopping, so that the state asked for is still found and played after
      // the keys have run out.
      if (states_.size() == StateKeys.size()) continue;
      text += std::string(1, StateKeys[states_.size()]) + "  " + state.Name + "\n";
      states_.emplace_back(layer, state.FullPathHash);
    }
  }
  Words_->SetText(text);
}

// Plots the way of a runner who comes from the front and jumps all that can be jumped.
void Stage::PlotCoins() {
  constexpr float FromMiddle = 7, Apart = 2;  // metres
  const float length = 2 * FromMiddle;
  // The path starts 7 metres before the subject and is 14 metres long, so it ends as far behind
  // it.
  CoinPlotter plotter({.PredictiveAction = CoinPlotterFunctions::PredictiveAction,
                       .ForwardTravelDistance = length,
                       .WorldStart = {0, 0, -FromMiddle}});
  std::string path;
  float next = -FromMiddle;
  for (const CoinPlotterPoint& point : plotter.PlotPoints()) {
    // Thins the plotted points to one every 2 metres: the first at or beyond -7, then at or beyond
    // -5, and so on. The mark moves by a fixed step and not from the point taken, so small
    // overshoots don't add up.
    if (point.Position.z < next) continue;
    next += Apart;
    path += Format(R"({{"Position": [{0:0.##}, {1:0.##}, {2:0.##}], "IsAlive": {3}}}, )", point.Position.x,
                   point.Position.y, point.Position.z, point.IsAlive ? "true" : "false");
    // Points that aren't alive are logged with the others but get no coin.
    if (point.IsAlive) {
      SceneObject& coin = world->Create("Coin", subject_.Get());
      coin.SetPosition(point.Position + 0.75f * Up);
      coin.Add<MeshRenderer>([](MeshRenderer& look) { look.Mesh = assets->Find<Mesh>("models/signs/coin"); });
    }
  }
  Log("FrozenPlotPoints: " + path);
  // The coins are children of the subject and enlarge its bounds, so the camera has to be placed
  // again.
  Frame();
}

// ---- how one sees it ----

void Stage::Frame() {
  const std::vector<MeshRenderer*> meshes = subject_->FindAllInChildren<MeshRenderer>();
  // Starts from the first mesh and not from an empty box, which would draw the origin into the
  // picture. With no meshes at all, a box around a point one metre up stands in.
  around_ = meshes.empty() ? Bounds{Up, One} : meshes[0]->WorldBounds();
  for (const MeshRenderer* const mesh : meshes) around_.Encapsulate(mesh->WorldBounds());
  constexpr float LargestOnTheRoad = 8;  // metres
  // Interface parts and very large things get no ground. Below, a model with its centre at 0 and
  // extents of 1 has the ground lowered to -1, while one that stands on the ground, with its
  // centre at 1, leaves it where it is.
  Ground_->SetActive(!subject_->Find<RectTransform>() && Length(around_.Extents) < LargestOnTheRoad);
  // A model whose origin is its middle, such as a gift's look, would stand half in the ground.
  if (around_.Centre.y < around_.Extents.y / 2) Ground_->SetPosition(Up * around_.Min().y);
  Look();
}

void Stage::Look() const {
  // Below 1 only for windows taller than wide, where the width limits the view: 900 by 1600 gives
  // 0.56.
  const float narrow = std::min(static_cast<float>(renderer->Width()) / static_cast<float>(renderer->Height()), 1.f);
  // The distance at which half the field of view covers the half diagonal of the bounds, so the
  // subject fits at any turn. For a half diagonal of 1 metre that is 1 / tan(20 degrees), about
  // 2.75 metres, and twice that in a window half as wide as it is high.
  const float away = Length(around_.Extents) / (std::tan(FieldOfView / 2 * ToRadians) * narrow);
  const Quat direction = Euler({14, turn_, 0});
  Camera_->SetPose(around_.Centre - direction * Forward * (away + 0.5f), direction);
}

void Stage::OnUpdate() {
  // Still null after a failed start, until the engine has quit.
  if (!subject_) return;
  if (flight_) {
    flight_->Speed = keyboard->IsDown(Key::UpArrow) ? 12 : 0;
    return;
  }
  // Starts the effect again whenever it is ready, so that it can be watched repeatedly.
  if (effect_ && effect_->ReadyToPlay()) effect_->Play();
  // Both keys held cancel each other out.
  const int turns = keyboard->IsDown(Key::LeftArrow) - keyboard->IsDown(Key::RightArrow);
  if (turns != 0) {
    // A quarter turn a second in unscaled time, so the camera also turns while game time is slowed
    // or stopped.
    turn_ += static_cast<float>(turns) * 90 * Time::UnscaledDelta();
    Look();
  }
  // C is also one of the state keys. Coins are therefore plotted only for subjects without an
  // animator, and the states below need one.
  if (!animator_ && keyboard->WasPressed(Key::C)) PlotCoins();
  for (std::size_t i = 0; animator_ && i < states_.size(); ++i) {
    const auto key = KeyNamed(StateKeys.substr(i, 1));
    if (key && keyboard->WasPressed(*key)) animator_->Play(states_[i].second, states_[i].first);
  }
}

}  // namespace tools
