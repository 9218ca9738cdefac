package com.moonharbour.emberwatchsagahd;

import java.util.LinkedHashMap;
import java.util.Map;

/** The game's side of the activity, with a shop that sells everything and a social network that knows us. */
public class VeskoActivity extends engine.BaseActivity {
    public static native void onFbOLOLO(int mode, String email, String text);
    public static native void setProductInfo(
            String product, String title, String description, String localizedPrice, String price);
    /** result: 0 is a purchase, anything else a failure. */
    public static native void onPurchaseCompleted(int result, String purchase, String signature);

    /** Purchases that the game hasn't confirmed, with their signatures. */
    private static final Map<String, String> purchases = new LinkedHashMap<>();
    /** What the shop asks for them, in dollars; for any other product 0.99. */
    private static final Map<String, String> prices = Map.of("rubies60", "4.99", "rubies130", "9.99",
            "rubies300", "19.99", "coins5000", "4.49");
    private static long lastOrder = System.currentTimeMillis(); // the server remembers those of earlier days

    /** Framebuffer pixels that the soft keyboard leaves free. */
    public static int getVisibleWidth() { return answer("getVisibleWidth", 1024); }
    public static int getVisibleHeight() { return answer("getVisibleHeight", 768); }

    public static String getFbAccessToken() { return answer("getFbAccessToken", "token"); }
    public static String getFbTokenExpirationDate() {
        return answer("getFbTokenExpirationDate", "2037-12-31 00:00:00");
    }
    public static String getFpAppId() { return answer("getFpAppId", "1000"); }

    public static void showFbLogin(int mode, String text) {
        called("showFbLogin", mode, text);
        later(() -> onFbOLOLO(mode, "player@example.com", text));
    }

    public static void fbOpenGraph(String a, String b, String c, String d, String e) {
        called("fbOpenGraph", a, b, c, d, e);
    }

    public static void mobileAppTrackerEvent(String action) { called("mobileAppTrackerEvent", action); }
    public static void rateTheGame(String text) { called("rateTheGame", text); }

    public static boolean isBillingSupported() { return answer("isBillingSupported", 1) != 0; }

    public static void requestBillingItemInfo(String product) {
        called("requestBillingItemInfo", product);
        String price = prices.getOrDefault(product, "0.99");
        later(() -> setProductInfo(product, product, "", "$" + price, price));
    }

    public static void buyItem(String product) {
        called("buyItem", product);
        String purchase = "{\"orderId\":\"" + ++lastOrder + "\",\"productId\":\"" + product + "\"}";
        purchases.put(purchase, "signature" + lastOrder);
        later(() -> onPurchaseCompleted(0, purchase, purchases.get(purchase)));
    }

    public static void onValidatePurchase(String purchase) {
        called("onValidatePurchase", purchase);
        purchases.remove(purchase);
    }

    public static void restorePurchases() {
        called("restorePurchases");
        purchases.forEach((purchase, signature) -> later(() -> onPurchaseCompleted(0, purchase, signature)));
    }
}
