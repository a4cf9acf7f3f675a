#pragma once

#include <optional>
#include <string>

#include "engine/base/Random.h"
#include "engine/codec/Value.h"

// Damages data at random. Mostly it unwraps what it is given (gzip, the save's scrambling, MessagePack, JSON, JSON
// inside a text), changes a value and wraps it again, so that the damage gets past the checks on the outside.
class Mutator {
public:
    explicit Mutator(uint64_t seed) : random(seed) {}

    // The map or array that a text holds, if it does.
    static std::optional<Value> JsonInside(const Value& value);

    std::string Damage(std::string bytes);
    std::string DamageBytes(std::string bytes);
    bool OneIn(int cases) { return random.Range(0, cases) == 0; }

    template <class Items>
    auto Pick(const Items& items) {
        return std::data(items)[random.Range(0, static_cast<int>(std::size(items)))];
    }

    void Note(const std::string& change) { changes_.push_back(change); }
    const List<std::string>& changes() const { return changes_; }
    int mutations() const { return mutations_; }

private:
    void DamageSomewhere(Value& root);
    void DamageWithin(Value& value, const std::string& path);
    Value Replacement(const Value& value);
    Value OddNumber(const Value& value);
    Value OddText(const std::string& text);
    Value OddContainer(Value container);
    std::string Nested(std::string opening, std::string closing);
    void CollectTexts(const Value& value);

    RandomGenerator random;
    // An id that is real but belongs elsewhere gets further than one that nobody knows.
    List<std::string> textsSeen;
    List<std::string> changes_;
    int mutations_ = 0;
};
