#pragma once

#include "state/save/ContentSave.h"

namespace Markets {

// The purchases of one slot. The short names are those of the save file.
struct ItemSlotSave {
    int purchaseCount() const { return pc; }

    FIELDS(pc, no)

    int pc = 0;
    int no = 0;
};

// What the player has bought in the current run of one market.
class MarketSave : public StoredContentSave<MarketSave> {
public:
    using SlotSaves = List<std::shared_ptr<ItemSlotSave>>;

    // Leaves one entry for each of the slots. The counts of a market that had another number of slots are dropped.
    void FitSlots(const List<int>& slotNumbers);
    // Null when there is none.
    std::shared_ptr<ItemSlotSave> GetSlotSave(int slotNumber) const;
    const SlotSaves& slotSaves() const { return s; }

    DERIVED_FIELDS(ContentSave, s)

private:
    SlotSaves s;
};

}  // namespace Markets
