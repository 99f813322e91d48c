package app.activity;

/** The app's one activity. */
public class AppActivity {
  public static native void SavePath(String path);
  public static native void ConfigVersionInfo(int versionCode, String versionName, String channelName, String buildTime);
  public static native void HasCamera(boolean isPhone);
  public static native void HaveMic(boolean haveMic);
  public static native void StartSingleGame(int gameId, String nickname, String account);
  public static native void ShowSpotAdResult(int result);
  public static native void ClickSpotAd();
  public static native void SetDeviceidPartOf(String part);
  public static native void VolumeKeyCaptured(int key, boolean pressed);
  public static native void MediaCodecOmxName(String names);
}
