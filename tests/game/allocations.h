#pragma once

// Counts allocations of memory in this process. Code that runs in every frame must make none:
//   const long before = allocations;
//   world.Step(Seconds{10});
//   EXPECT_EQ(allocations, before);
extern long allocations;
extern long releases;  // allocations - releases is the number of blocks in use
