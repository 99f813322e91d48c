package probe;

import app.activity.AppActivity;

/** The far side of the bridge. */
public class Probe {
  public static void load() { System.loadLibrary("norva"); }

  public static String codePoints(String text) {
    StringBuilder all = new StringBuilder();
    text.codePoints().forEach(point -> all.append(Integer.toHexString(point)).append(' '));
    return all.toString();
  }
  public static String greeting() { return "中文😀!"; }
  public static String nothing() { return null; }
  public static int divide(int a, int b) { return a / b; }
  public static String refuse() { throw new IllegalStateException("不行😀"); }
  public static int threads() { return Thread.getAllStackTraces().size(); }

  public static void callBack(boolean withText) throws InterruptedException {
    Thread thread = new Thread(() -> AppActivity.SetDeviceidPartOf(withText ? greeting() : null));
    thread.start();
    thread.join();
  }
}
