#pragma once

// How often this process has asked for memory. What runs in every frame asks for none:
//   const long before = allocations;
//   world.Step(Seconds{10});
//   EXPECT_EQ(allocations, before);
extern long allocations;
extern long releases;  // and how often it has given some back: the difference is what it holds
