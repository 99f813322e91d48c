package cn.norva.client.wxapi;

/** Where WeChat returns to. */
public class WXEntryActivity {
  public static native void wechatCallback(String code);
  public static native void wechatAppLoginCallback(String code);
}
