#pragma once

#include <memory>

#include "engine/base/List.h"
#include "engine/routines/Task.h"

// Lets one task at a time through, in the order of asking: `const auto turn = co_await lock.Acquire();`
// The turn ends with its scope, also when the task is dropped or is still waiting. Not re-entrant.
class AsyncLock {
    using Queue = List<const void*>;

public:
    class Ticket {
    public:
        explicit Ticket(std::shared_ptr<Queue> queue) : queue(std::move(queue)) { this->queue->push_back(this); }
        Ticket(const Ticket&) = delete;
        ~Ticket() { queue->Remove(this); }

        bool first() const { return queue->front() == this; }

    private:
        std::shared_ptr<Queue> queue;
    };
    using Turn = std::unique_ptr<Ticket>;

    Task<Turn> Acquire() { return WaitForTurn(std::make_unique<Ticket>(queue)); }
    bool held() const { return !queue->empty(); }

private:
    static Task<Turn> WaitForTurn(Turn turn) {
        co_await Until([&] { return turn->first(); });
        co_return std::move(turn);
    }

    // Shared with the tickets, which may outlive the lock.
    std::shared_ptr<Queue> queue = std::make_shared<Queue>();
};
