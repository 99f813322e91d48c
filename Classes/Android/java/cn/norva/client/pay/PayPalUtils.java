package cn.norva.client.pay;

/** The PayPal kit. */
public class PayPalUtils {
  public static native void PayPalSdkPaySuccessCallback(String paymentId, String orderId);
}
