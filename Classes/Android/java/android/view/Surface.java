package android.view;

/** Stands in for the system's own class where there is no Android SDK. */
public class Surface {}
