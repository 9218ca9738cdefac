#include "game/app/vesko_store.h"

#include "engine/jvm.h"
#include "game/app/vesko_platforms.h"
#include "game/app/world.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/money.h"
#include "game/net/vesko_server.h"

using engine::Jvm;

namespace {

constexpr char Activity[] = "com/moonharbour/emberwatchsagahd/VeskoActivity",
               TakesText[] = "(Ljava/lang/String;)V";

void announceProducts(bool success) {
    Model::sharedInstance()->scheduleEvent(EvtProductsLoaded, {{"success", success}});
}

void announceState(const std::string& transactionId) {
    Model::sharedInstance()->scheduleEvent(EvtPurchaseState, {{"transactionId", transactionId}});
}

}  // namespace

VeskoStore* VeskoStore::sharedInstance() {
    static VeskoStore instance;
    return &instance;
}

bool VeskoStore::isAvailable() const { return Jvm::callBool(Activity, "isBillingSupported", "()Z"); }

// Products

void VeskoStore::requestProducts(const std::vector<std::string>& productIds) {
    announceProducts(false);
    for (const std::string& id : productIds)
        if (!prices.contains(id)) Jvm::callVoid(Activity, "requestBillingItemInfo", TakesText, id);
}

void VeskoStore::setProductInfo(const std::string& productId, const std::string& localizedPrice) {
    prices[productId] = localizedPrice;
    announceProducts(true);
}

std::string VeskoStore::getLocalizedPrice(const std::string& productId) const {
    const auto price = prices.find(productId);
    return price == prices.end() ? "" : price->second;
}

// Purchases

bool VeskoStore::purchaseProduct(const std::string& productId) {
    asked.productId = productId;
    asked.buyer = VeskoServer::shared()->getCurrentUidOptional();
    Jvm::callVoid(Activity, "buyItem", TakesText, productId);
    return true;
}

void VeskoStore::beginTransactions() { Jvm::callVoid(Activity, "restorePurchases", "()V"); }

void VeskoStore::addTransaction(const std::string& transactionId, const std::string& signature,
                                bool succeeded) {
    const auto [entry, isNew] = transactions.try_emplace(transactionId);
    PaymentTransaction& transaction = entry->second;
    if (transaction.state == PaymentTransaction::Completed) return;
    // Purchases of earlier days are reported in between; the text of each names its product.
    const std::string& product = asked.productId;
    if (isNew && !product.empty() && transactionId.find('"' + product + '"') != std::string::npos)
        transaction = std::exchange(asked, {});
    // It waits for its buyer while another hero plays.
    if (transaction.buyer && transaction.buyer != VeskoServer::shared()->getCurrentUidOptional()) return;
    transaction.state = succeeded ? PaymentTransaction::Validating : PaymentTransaction::Failed;
    if (succeeded) VeskoServer::shared()->validatePurchase("", "", transactionId, signature);
    announceState(transactionId);
}

void VeskoStore::onValidateResult(const core::Amf& answer) {
    const std::string status = answer["status"], id = answer["transactionId"];
    const auto transaction = transactions.find(id);
    if (transaction == transactions.end() || transaction->second.state != PaymentTransaction::Validating)
        return;
    if (status == "ok") {
        transaction->second.state = PaymentTransaction::Completed;
        if (World::sharedInstance()->iosPayments.get(transaction->second.productId))
            VeskoPlatforms::payment();
        Jvm::callVoid(Activity, "onValidatePurchase", TakesText, id);
    } else {
        transaction->second.state = PaymentTransaction::NotValid;
    }
    announceState(id);
}

const PaymentTransaction* VeskoStore::getTransaction(const std::string& transactionId) const {
    const auto transaction = transactions.find(transactionId);
    return transaction == transactions.end() ? nullptr : &transaction->second;
}

bool VeskoStore::isTransactionComplete(const std::string& transactionId) const {
    const PaymentTransaction* const transaction = getTransaction(transactionId);
    return transaction && transaction->state == PaymentTransaction::Completed;
}

std::string VeskoStore::getProductIdByTransactionId(const std::string& transactionId) const {
    const PaymentTransaction* const transaction = getTransaction(transactionId);
    return transaction ? transaction->productId : "";
}

std::string PaymentTransaction::getStringStatus() const {
    switch (state) {
        case Unknown: return "Unknow";
        case Processing: return "AppStore: processing...";
        case Failed: return "AppStore: failed";
        case Canceled: return "AppStore: canceled";
        case Purchased: return "AppStore: purchased";
        case Validating: return "Validating...";
        case Completed: return "Comleted";
        case NotValid: return "Not valid";
    }
    return {};
}
