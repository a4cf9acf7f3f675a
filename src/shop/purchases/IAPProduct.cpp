#include "shop/purchases/IAPProduct.h"

#include "engine/platform/Platform.h"

std::shared_ptr<IAPProduct> IAPProduct::Create(IAPProductType type, std::string_view inGameId, std::string_view sku,
                                               std::string_view name) {
    const auto product = std::make_shared<IAPProduct>();
    product->type = type;
    product->InGameID = inGameId;
    product->simpleID = sku;
    product->iap_ID = fmt::format("{}.{}", Platform::kAppIdentifier, sku);
    product->reffrenceName = name;
    return product;
}
