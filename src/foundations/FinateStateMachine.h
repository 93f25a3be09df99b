#pragma once

#include <utility>

#include "foundations/Using.h"

namespace rosarium {

// States that are methods of one object. Each is told when it is entered, once a frame, and when it is left.
// For a game that turns back and forth between them; steps that follow each other are a routine.
//
//     void Scratching(FinateStateMachine<ScratchGame>::Case what);
//     FinateStateMachine<ScratchGame> _states{*this, &ScratchGame::Scratching};
template <class Owner>
class FinateStateMachine {
  public:
    enum class Case { Enter, Exec, Exit };
    using State = void (Owner::*)(Case);

    FinateStateMachine(Owner& owner, State first) : Next(first), _owner(owner) {}

    State Curr = nullptr;
    State Prev = nullptr;
    State Next = nullptr;

    // It is entered with the next Update.
    void ChangeState(State state) { Next = state; }
    void Update() {
        if (Next && Next != Curr) {
            Tell(Case::Exit);
            Prev = std::exchange(Curr, std::exchange(Next, nullptr));
            Tell(Case::Enter);
        }
        Tell(Case::Exec);
    }
    void Exit() {
        Tell(Case::Exit);
        Curr = Prev = Next = nullptr;
    }

  private:
    void Tell(Case what) {
        if (Curr) (_owner.*Curr)(what);
    }

    Owner& _owner;
};

}  // namespace rosarium
