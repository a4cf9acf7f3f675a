#include "shop/deals/DealModel.h"

#include "online/content/ContentRecords.h"
#include "shop/deals/DealsManager.h"
#include "state/tuning/GameVars.h"

void DealSave::RefreshSaveDictionary() {
    nbP = DealsManager::instance()->GetNumberOfPurchases(modelId).value_or(nbP);
    StoredContentSave::RefreshSaveDictionary();
}

DealModel::DealModel(const GvOnline::DealOnlineModel& record)
    : testCategory(record.test_category),
      tag(TryParseEnum<Type>(record.tag).value_or(Type::none)),
      iapProduct(IAPProduct::Create(IAPProductType::Chest, record.id, record.iap_id, record.title.GetString())) {
    Id = record.id;
    iapProduct->limit = record.purchase_limit;
    iapProduct->prettyExtraValue = record.pretty_extra_value;
    iapProduct->uiPrio = record.ui_priority;
}

bool DealModel::IsValidFromAbTest() const {
    return testCategory == 0 || testCategory == GameVars::dealsTestCategory.Value();
}

void DealModel::OnSaveLoaded(std::shared_ptr<DealSave> save) {
    save->modelId = Id;
    iapProduct->noPurchased = save->nbP;
    ContentModel::OnSaveLoaded(std::move(save));
}

Routine DealModel::PreloadAndCacheResources() {
    co_await NextFrame();
}
