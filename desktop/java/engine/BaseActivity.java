package engine;

/** The engine's side of the activity. */
public class BaseActivity {
    public static native void surfaceReady(int width, int height);
    public static native void keyboardClosed();
}
