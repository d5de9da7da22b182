/*
 * Checks the plain object pools that need no scene. An ObjectPool works through callbacks for
 * creating, getting, releasing and destroying, and lends objects as loans that return by
 * themselves when they end. ListPool lends vectors in the same way from one shared pool per
 * element type, and ObjectPoolGroup keeps pools by key and remembers which one an object came
 * from. Most tests count callbacks or idle objects around the end of a scope.
 */
#include <gtest/gtest.h>

#include "framework/pools/collection_pools.h"
#include "framework/pools/object_pool_group.h"

using namespace Ostrel::Nembra::GameCore;

namespace {

// Counts how often it was handed out, through OnGet below.
struct Spark {
  int Uses = 0;
};
using SparkPtr = std::unique_ptr<Spark>;

// A pool whose callbacks count into this object. They capture its address, so it must stay where
// it was made. The counters come before the pool and so outlive it, should its destruction still
// call them.
struct SparkPool {
  int Destroyed = 0, Returned = 0;
  ObjectPool<SparkPtr> Pool;
  explicit SparkPool(ObjectPool<SparkPtr>::Sizes sizes = {})
      : Pool({.Create = [] { return std::make_unique<Spark>(); },
              .OnGet = [](SparkPtr& spark) { ++spark->Uses; },
              .OnRelease = [this](SparkPtr&) { ++Returned; },
              .OnDestroy = [this](SparkPtr&) { ++Destroyed; }},
             sizes) {}
};

TEST(CollectionPool, HandsTheSameListOutAgainEmptyAndWithItsStorage) {
  const std::vector<int>* former;
  {
    auto list = ListPool<int>::Get();
    // Only the address is compared later, to recognise the same vector after its loan has ended.
    former = &*list;
    list->assign(1000, 7);
  }
  auto again = ListPool<int>::Get();
  EXPECT_EQ(&*again, former);
  EXPECT_TRUE(again->empty());
  // The elements are cleared but the storage is kept, which spares the next user the allocation.
  EXPECT_GE(again->capacity(), 1000u);
}

TEST(CollectionPool, KeepsEveryListOfTheBusiestMoment) {
  {
    // Pools are shared by element type, so short keeps this count apart from the int lists lent
    // above.
    std::vector<ListPool<short>::Loan> loans;
    for (int i = 0; i < 11; ++i) loans.push_back(ListPool<short>::Get());
  }
  // The 11 loans end together with the vector, and none of their lists is dropped.
  EXPECT_EQ(ListPool<short>::Pool().CountInactive(), 11);
}

TEST(ObjectPool, ReturnsALoanOnceHoweverItIsMovedAbout) {
  SparkPool sparks;
  {
    // The loan moves to b and back again. A moved-from loan returns nothing, and after Dispose the
    // end of the scope must not return the spark a second time.
    auto a = sparks.Pool.Borrow();
    auto b = std::move(a);
    a = std::move(b);
    a.Dispose();
  }
  EXPECT_EQ(sparks.Pool.CountInactive(), 1);
  EXPECT_EQ(sparks.Returned, 1);
  // One use from Borrow and one from this Get, which proves that it is the same spark.
  EXPECT_EQ(sparks.Pool.Get()->Uses, 2);
}

TEST(ObjectPool, DestroysTheSurplusOnlyWhenAskedTo) {
  SparkPool sparks({.MaxSize = 2, .Preallocated = 2});
  EXPECT_EQ(sparks.Pool.LargestObjectsCount(), 0);
  sparks.Pool.Release(std::make_unique<Spark>());
  // By default the surplus is kept: 2 made ahead and 1 released make 3, although MaxSize is 2.
  EXPECT_EQ(sparks.Pool.CountInactive(), 3);
  // From here a release into a full pool destroys the object it is given. That makes 1, and Clear
  // adds the 3 still held, giving 4.
  sparks.Pool.WillNotDestroyReturnedInstances = false;
  sparks.Pool.Release(std::make_unique<Spark>());
  EXPECT_EQ(sparks.Destroyed, 1);
  sparks.Pool.Clear();
  EXPECT_EQ(sparks.Destroyed, 4);
  EXPECT_EQ(sparks.Pool.CountAll(), 0);
}

TEST(ObjectPool, DestroysOnceAnObjectReturnedDuringClear) {
  std::vector<int> destroyed;
  // The callback needs the pool before it is constructed, so it goes through this pointer, which
  // is set before the first Clear.
  ObjectPool<std::shared_ptr<int>>* pool = nullptr;
  auto late = std::make_shared<int>(2);
  ObjectPool<std::shared_ptr<int>> ints({.Create = [] { return std::make_shared<int>(1); },
                                         .OnDestroy =
                                             [&](std::shared_ptr<int>& one) {
                                               destroyed.push_back(*one);
                                               // The exchange empties late before Release runs, so
                                               // the callback for the second object does not
                                               // release again.
                                               if (late) pool->Release(std::exchange(late, nullptr));
                                             }});
  pool = &ints;
  ints.PreAllocate(1);
  ints.Clear();
  // The object returned in the middle of Clear is destroyed as well, and just once.
  EXPECT_EQ(destroyed, (std::vector{1, 2}));
}

TEST(ObjectPoolGroup, KnowsWhereEachObjectCameFrom) {
  ObjectPoolGroup<std::string, std::shared_ptr<Spark>> group;
  for (const auto* key : {"red", "blue"}) {
    group.Add(key, std::make_unique<ObjectPool<std::shared_ptr<Spark>>>(ObjectPool<std::shared_ptr<Spark>>::Actions{
                       .Create = [] { return std::make_shared<Spark>(); }}));
  }
  // No key is given: the group finds the pool from the object itself.
  group.Release(group.Get("blue"));
  EXPECT_EQ(group.GetPool("blue").CountInactive(), 1);
  EXPECT_EQ(group.GetPool("red").CountInactive(), 0);
  // The loan lives until the end of the full expression, so the object is still out while the
  // group is asked about it.
  EXPECT_EQ(&group.GetPoolForManagedObject(group.Borrow("red").Get()), &group.GetPool("red"));  // returned at the end
  EXPECT_EQ(group.GetPool("red").CountInactive(), 1);
  // This spark was made outside the group, so no pool can claim it.
  EXPECT_THROW(group.Release(std::make_shared<Spark>()), engine::InvalidArgument);
  try {
    group.Get("green");
    FAIL();
  } catch (const engine::NotFound& error) {
    EXPECT_STREQ(error.what(), "Did not contain a pool for key: green. Please add one to this group.");
  }

  const auto lent = group.Borrow("red");  // returned at the end, to a pool that still exists
  // The group forgets its keys here while a loan is still open. Lent is destroyed before group,
  // since locals go in reverse order.
  group.Dispose();
  EXPECT_FALSE(group.HasPoolFor("red"));
}

}  // namespace
