#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace core {
class Amf;
}

/// A purchase as the player's device and the game server know it.
struct PaymentTransaction {
    /// This device tells nothing of a purchase before it is paid or has failed.
    enum State { Unknown, Processing, Failed, Canceled, Purchased, Validating, Completed, NotValid };

    State state = Failed;
    /// Empty for a purchase of an earlier start of the game.
    std::string productId;
    /// The hero who has bought it, if that was since the start of the game.
    std::optional<long> buyer;

    /// For the player to read.
    std::string getStringStatus() const;
};

/// Purchases for real money. The activity sells; the game server checks each purchase and credits it. What
/// happens is announced by EvtProductsLoaded and EvtPurchaseState.
class VeskoStore {
public:
    static VeskoStore* sharedInstance();

    bool isAvailable() const;

    /// Asks for the prices that aren't known yet.
    void requestProducts(const std::vector<std::string>& productIds);
    /// As the player reads it: "$0.99". Empty until the activity has told it.
    std::string getLocalizedPrice(const std::string& productId) const;

    bool purchaseProduct(const std::string& productId);
    /// Has the activity report again every purchase that the game server hasn't confirmed.
    void beginTransactions();

    // A transaction is known by the text that describes its purchase.
    /// Null when there is none.
    const PaymentTransaction* getTransaction(const std::string& transactionId) const;
    bool isTransactionComplete(const std::string& transactionId) const;
    /// Empty for a purchase of an earlier start of the game.
    std::string getProductIdByTransactionId(const std::string& transactionId) const;

    // The answers of the activity and of the game server.
    void setProductInfo(const std::string& productId, const std::string& localizedPrice);
    void addTransaction(const std::string& transactionId, const std::string& signature, bool succeeded);
    /// answer: "transactionId", and the "status", which is "ok" for a good purchase.
    void onValidateResult(const core::Amf& answer);

private:
    std::map<std::string, std::string> prices;  // by product
    std::map<std::string, PaymentTransaction> transactions;
    /// The activity doesn't say who has bought what.
    PaymentTransaction asked;
};
