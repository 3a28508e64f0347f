package org.gantrel.cpp;

/** An activity as small as the tests need it. */
public class AppActivity {
    static String heard = "";

    static void loadGame(String library) {
        System.load(library);
    }

    // What the game asks.
    static String getVerCode() {
        return "123 \uD83C\uDFB0 é";
    }

    static int canPlayVideo() {
        return 1;
    }

    static String getItemPrice(String item) {
        return item + " costs $5";
    }

    static void buttonEvent(String button, String version) {
        heard = button + "|" + version;
    }

    static String getDeviceInfo() {
        throw new IllegalStateException("thrown for the test");
    }

    static String heard() {
        return heard;
    }

    // What it tells the game.
    static native void sendverification(int result, String data, String signature, String billing);

    static native void ComsumeTJ(String name, String value);

    static native void PaySurvery(String first, String second);

    static native void ADCallback(int result);

    static native void SendMyIP(String address);

    static void tellEverything() throws InterruptedException {
        sendverification(2, "data", "signature", "coins_\uD83C\uDFB0");
        ComsumeTJ("name", "value");
        PaySurvery("first", "second");
        ADCallback(0);
        Thread other = new Thread(() -> SendMyIP("10.0.0.1"));
        other.start();
        other.join();
    }
}
