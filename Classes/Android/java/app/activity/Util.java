package app.activity;

import android.view.Surface;

/** What the device's services report and ask. */
public class Util {
  public static native void PopScene();
  public static native void SetNetworkState(int state);
  public static native boolean WhetherGaming();
  public static native void ClickQueueTips(int arena);
  public static native int GetHelperListenPort();
  public static native void SetJavaSurface(Surface surface);
  public static native boolean getBFModeValid();
  public static native int getGamepadMode();
  public static native void QuitVRMode();
  public static native void SetRemindQuitFalse();
}
