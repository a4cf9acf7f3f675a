#pragma once

#include "online/content/ContentModel.h"
#include "shop/purchases/IAPProduct.h"
#include "state/save/ContentSave.h"

namespace GvOnline {
struct DealOnlineModel;
}

// How often a deal was bought in one run.
struct DealSave : StoredContentSave<DealSave> {
    // Takes the count from the deal's product first, as long as the server still has the deal.
    void RefreshSaveDictionary() override;

    DERIVED_FIELDS(ContentSave, nbP)

    int nbP = 0;
    std::string modelId;
};

// A store product that is on offer for a time. Its goods are the chest of the same id.
class DealModel : public ContentModel<DealSave> {
public:
    NESTED_ENUM(Type, none, special, daily, monthly, weekly);

    explicit DealModel(const GvOnline::DealOnlineModel& record);

    bool IsValidFromAbTest() const;
    void OnSaveLoaded(std::shared_ptr<DealSave> save) override;
    Routine PreloadAndCacheResources() override;

    int testCategory = 0;
    Type tag = Type::none;
    std::shared_ptr<IAPProduct> iapProduct;
};
