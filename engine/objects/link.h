#pragma once

namespace engine {

// A node of an intrusive doubly linked ring. Its destructor takes it out of the ring.
struct Link {
  Link *Before = this, *After = this;

  Link() = default;
  Link(const Link&) = delete;
  ~Link() { Unlink(); }

  bool Linked() const { return After != this; }
  void Unlink() {
    Before->After = After;
    After->Before = Before;
    Before = After = this;
  }
  void JoinEndOf(Link& ring) {
    Unlink();
    Before = ring.Before;
    After = &ring;
    Before->After = this;
    ring.Before = this;
  }
};

// A link with a callback: EndAll calls End(What) for each bond in an object's ring when that object ends.
struct Bond : Link {
  void* What = nullptr;
  void (*End)(void* what) = nullptr;
};

void EndAll(Link& bonds);

}  // namespace engine
