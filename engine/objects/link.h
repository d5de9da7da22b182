#pragma once

namespace engine {

// A place in a ring of neighbours. Whoever leaves the scope leaves the ring.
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

// Something that ends together with another object, which keeps a ring of these.
struct Bond : Link {
  void* What = nullptr;
  void (*End)(void* what) = nullptr;
};

void EndAll(Link& bonds);

}  // namespace engine
