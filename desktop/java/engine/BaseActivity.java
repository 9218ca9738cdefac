package engine;

import java.util.ArrayDeque;
import java.util.ArrayList;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import java.util.Queue;

/**
 * The engine's side of the activity. On a PC it remembers what it was asked to do, and answers what a phone
 * might, or what a test has set.
 */
public class BaseActivity {
    static {
        System.load(System.getProperty("vesko.library"));
    }

    public static native void surfaceReady(int width, int height);
    public static native void keyboardClosed();

    private static final List<String> calls = new ArrayList<>();
    private static final Map<String, String> answers = new HashMap<>();
    private static final Queue<Runnable> waiting = new ArrayDeque<>();

    /** One line for each call since the last time: "webViewSetPos(10, 20)". */
    public static String takeCalls() {
        String taken = String.join("\n", calls);
        calls.clear();
        return taken;
    }

    /** What a method answers from now on. */
    public static void setAnswer(String method, String answer) { answers.put(method, answer); }

    /** Calls back into the game with what has become ready. The host does it between two frames. */
    public static void deliver() {
        for (int count = waiting.size(); count > 0; --count) waiting.remove().run();
    }

    protected static void later(Runnable callback) { waiting.add(callback); }
    static {
        later(() -> {}); // the first one takes Java longer than a frame
    }

    protected static void called(String method, Object... arguments) {
        List<String> texts = new ArrayList<>();
        for (Object argument : arguments) texts.add(String.valueOf(argument));
        calls.add(method + "(" + String.join(", ", texts) + ")");
    }

    protected static String answer(String method, String usual) {
        called(method);
        String set = answers.get(method);
        return set != null ? set : usual;
    }

    protected static int answer(String method, int usual) {
        return Integer.parseInt(answer(method, String.valueOf(usual)));
    }

    public static int isFirstEnterOnLine() { return answer("isFirstEnterOnLine", 0); }
    public static int isFirstPayment() { return answer("isFirstPayment", 0); }
    public static String getVersion() { return answer("getVersion", "1.0"); }
    public static String getMacAddress() { return answer("getMacAddress", "02:00:00:00:00:01"); }
    public static String getLanguage() { return answer("getLanguage", "ru"); }
    public static String getDeviceId() { return answer("getDeviceId", "desktop"); }

    public static void webViewSetPos(int x, int y) { called("webViewSetPos", x, y); }
    public static void webViewSetSize(int width, int height) { called("webViewSetSize", width, height); }
    public static void openWebView() { called("openWebView"); }
    public static void closeWebView() { called("closeWebView"); }
    public static void webViewLoadRequest(String url) { called("webViewLoadRequest", url); }
}
