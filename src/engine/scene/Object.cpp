#include "engine/scene/Object.h"

#include <fmt/format.h>

#include "engine/base/Errors.h"

namespace {

// Slot 0 is never handed out, so the empty id resolves to null without a test. All of this is constant-initialised and
// never freed: objects with static lifetime may come and go before and after main.
constexpr uint32_t kFirstSlotCount = 4096;
constinit ObjectId::Slot firstSlots[kFirstSlotCount] = {};
constinit uint32_t slotCapacity = kFirstSlotCount;
constinit uint32_t slotsInUse = 1;
constinit uint32_t firstFreeSlot = 0;

uint32_t TakeSlot() {
    if (firstFreeSlot != 0) return std::exchange(firstFreeSlot, ObjectId::table[firstFreeSlot].nextFree);
    if (slotsInUse == slotCapacity) {
        auto* grown = new ObjectId::Slot[slotCapacity * 2]();
        std::copy_n(ObjectId::table, slotCapacity, grown);
        if (ObjectId::table != firstSlots) delete[] ObjectId::table;
        ObjectId::table = grown;
        slotCapacity *= 2;
    }
    return slotsInUse++;
}

}  // namespace

constinit ObjectId::Slot* ObjectId::table = firstSlots;

Object::Object() {
    const uint32_t slot = TakeSlot();
    ObjectId::table[slot].object = this;
    objectId_ = {slot, ObjectId::table[slot].generation};
}

void Object::Expire() {
    if (!alive()) return;
    ObjectId::table[objectId_.slot] = {nullptr, objectId_.generation + 1, firstFreeSlot};
    firstFreeSlot = objectId_.slot;
}

void ThrowEmptyRef(std::string_view typeName) {
    throw GameError(fmt::format("an empty reference to {} was used", typeName));
}
