package cn.norva.client.ad;

/** Advertisements among the items of a list. */
public class InfoListAd {
  public static native void SetInfoListAdJson(String json);
}
