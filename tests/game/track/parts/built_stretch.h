/*
 * Builds a piece of road at once, from parts chosen by a test, with the theme, voxel grid and look
 * orders of the real road. The constructor loads the theme and makes the pools, Put collects
 * parts, and Build turns them into looks under the segment's object. Parts, Voxels, Random and
 * Orders are shared between the steps, and what the steps put in Orders is worked off by Run.
 * PlaceDividers reads the finished grid, so it comes after Build.
 */
#pragma once
#include "engine/data/assets.h"
#include "framework/objects/service_locator.h"
#include "framework/pools/game_object_pool.h"
#include "framework/random/system_random.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_grid_builder.h"
#include "game/track/building/voxel_orders.h"
#include "game/track/parts/part_instance.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/segment_theme.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {

// A few parts of Mossvale, built at once, and a runner before them:
//   stretch.Put("surface_3", {0, 0, 0});
//   stretch.Build();
//   stretch.World.Step(Seconds{1});
class BuiltStretch {
 public:
  BuiltStretch() {
    ServiceLocator& services = Services();
    services.Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    theme_ = assets->Find<SegmentTheme>("track/themes/mossvale");
    // Follows the chain of fallback themes until one has none. The callback writes to a local of
    // the same pass, so the frames give it time to arrive before the next pass is chosen.
    for (SegmentTheme* next = theme_.Get(); next;) {
      SegmentTheme* fallback = nullptr;
      next->LoadFallbackTheme([&](SegmentTheme* found) { fallback = found; });
      World.Frames(3);
      next = fallback;
    }
    theme_->LoadStyles();
    LookTemplates looks;
    theme_->GetAllPossibleStyledObjects(looks);
    // Each look the theme can give gets a pool here, because Run asks every order whether these
    // pools can serve it.
    for (const auto& look : looks) pools_.RegisterPoolFor(*look, std::make_unique<LookPool>(*look, false, 4, 64, 0));
    Node->SegmentBlueprint = Blueprint;
    Node->Segment = &World.game.Create("Stretch").Add<TrackSegment>();
  }

  PartInstance& Put(const std::string& part, Vec3 position, float turn = 0) {
    const Ref<PartTemplate> kind = assets->Find<PartTemplate>("track/parts/" + part);
    const PartInitializationData data{.Part = kind, .Position = position, .Rotation = AngleAxis(turn, Up)};
    // The vector holds shared pointers, so the returned reference stays valid when more parts are
    // put.
    return *Parts.emplace_back(kind->CreatePartInstance(data, Node->Segment->Owner()));
  }

  void Put(const TrackBlueprintTemplate& stretch) {  // without its gutters and scenery
    for (const PartInitializationData& piece : stretch.Parts()) {
      Parts.push_back(piece.Part->CreatePartInstance(piece, Node->Segment->Owner()));
    }
  }

  void Build() {
    // The range ends at the x where gutters of a road of full width are put, 5.25 to either side.
    TrackSegmentVoxelGridBuilder::Ground ground{.MinX = -5.25f, .MaxX = 5.25f};
    for (const auto& part : Parts) {
      // Parts outside the voxel grid are left out of the ground but still get their theme and look
      // below.
      if (part->OccupiesVoxelGrid()) ground.Pieces.push_back(part);
    }
    Voxels.SetUpFor(*Node, ground, {}, 0);
    for (const auto& part : Parts) {
      const PartTemplate& kind = part->Template();
      kind.ApplyTheme(*part, *Blueprint, *theme_, true, kind.TagCollection().TagBitfield());
    }
    // Runs as a second loop, so every part has its theme before the first look is ordered.
    for (const auto& part : Parts) part->EnqueueLookInstanceOrdering(*Node, Random, Orders, Voxels);
    Voxels.FillToBottom();
    Voxels.PlanVoxels();
    std::vector<ExpoVoxelCreationOrder> corners;
    ExpoSubvoxelInstantiationOrderPlanner::PlanInstantiationOrdersFor(*Node, *Node->Segment, Orders, corners);
    Run();
    World.runner().SetTrackLaneFollower(std::make_shared<StraightRoad>());  // back onto the road after a fall
  }

  // As on the real road, dividers are placed once the ground is known. Returns their number.
  int PlaceDividers() {
    // A part can fill several cells, and asked makes sure that it is asked for dividers only from
    // the first of them. The set placed is handed to all calls of this pass.
    std::set<const PartInstance*> asked, placed;
    for (const auto& [cell, voxel] : *Node->Segment->VoxelGrid) {
      PartInstance* part = voxel.GridElement.get();
      if (!part || !part->DoesPlaceDividers(*Node) || !asked.insert(part).second) continue;
      part->EnqueueLaneDividerInstanceOrdering(*Node, cell, *Node->Segment->VoxelGrid, placed, Random, Orders);
    }
    // Taken before Run, which empties the queue. It counts the orders, and Build has left none of
    // its own behind.
    const int count = static_cast<int>(Orders.size());
    Run();
    return count;
  }

  // Members are initialised from top to bottom, so the world is there before Blueprint looks up
  // its asset, and it is destroyed after the parts.
  RunnerWorld World{{.Ground = false}};
  std::shared_ptr<TrackBlueprintInstance> Blueprint =
      std::make_shared<TrackBlueprintInstance>(assets->Find<TrackBlueprintTemplate>("track/stretches/start_gate"));
  const std::shared_ptr<TrackLayoutNode> Node = std::make_shared<TrackLayoutNode>();
  std::vector<std::shared_ptr<PartInstance>> Parts;
  // The fixed seed makes each run of a test draw the same numbers.
  SystemRandomRandomNumberGenerator Random{7};
  LookInstantiationOrders Orders;
  TrackSegmentVoxelGridBuilder Voxels;

 private:
  void Run() {
    // An order may add further orders while it runs, so it is moved out and popped first, and the
    // loop goes on until the queue is empty. An order that cannot be instanced is dropped, not
    // tried again.
    while (!Orders.empty()) {
      const auto order = std::move(Orders.front());
      Orders.pop_front();
      if (order->CanBeInstanced(pools_)) order->Instance(pools_, Orders);
    }
  }

  Ref<SegmentTheme> theme_;
  GameObjectPoolCollection pools_{false};
};

}  // namespace Ostrel::Nembra::RunnerMode
