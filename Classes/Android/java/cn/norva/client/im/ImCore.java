package cn.norva.client.im;

/** The messaging service. */
public class ImCore {
  public static native void LoginSuccess();
  public static native void LoginError(int code, String text);
  public static native void LogOutError(int code, String text);
  public static native void ClearConverstationList();
  public static native void OnForceOffline();
  public static native void UserSigExpired();
  public static native void UpdateSendMsgStatus(String messageId, int status, String text);
  public static native void MessageJson(String json);
  public static native void ConverstionAndHistory(String conversations, String history, boolean queryStatus);
}
