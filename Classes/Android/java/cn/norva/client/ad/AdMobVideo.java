package cn.norva.client.ad;

/** The same from AdMob. */
public class AdMobVideo {
  public static native void VideoLoading();
  public static native void VideoLoadFinish();
  public static native void VideoLoadFaile();
}
