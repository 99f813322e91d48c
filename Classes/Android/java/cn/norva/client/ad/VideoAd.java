package cn.norva.client.ad;

/** Videos that bring the user a reward. */
public class VideoAd {
  public static native void ShowVideoAdCallback();
  public static native void VideoAdAwardCallback(int subType);
  public static native void DownVideoAdApkCallback();
  public static native void CloseVideoAdCallback();
  public static native void NoVideoAd();
}
