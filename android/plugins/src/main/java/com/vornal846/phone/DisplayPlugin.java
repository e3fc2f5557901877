package com.vornal846.phone;

import android.content.pm.ActivityInfo;
import android.graphics.Color;
import android.view.Display;
import android.view.View;
import android.view.Window;
import android.view.WindowManager;
import androidx.activity.EdgeToEdge;
import androidx.activity.SystemBarStyle;
import androidx.core.graphics.Insets;
import androidx.core.view.ViewCompat;
import androidx.core.view.WindowCompat;
import androidx.core.view.WindowInsetsCompat;
import androidx.core.view.WindowInsetsControllerCompat;
import com.getcapacitor.JSArray;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Controls the display and the system bars. The app extends behind the bars, and ends above the keyboard. */
@CapacitorPlugin(name = "Display")
public class DisplayPlugin extends Plugin {

    private volatile Insets insets = Insets.NONE;

    @Override
    public void load() {
        SystemBarStyle seeThrough = SystemBarStyle.light(Color.TRANSPARENT, Color.TRANSPARENT);
        EdgeToEdge.enable(getActivity(), seeThrough, seeThrough);
        // Ignores the phone's font size.
        getBridge().getWebView().getSettings().setTextZoom(100);

        int bars = WindowInsetsCompat.Type.systemBars() | WindowInsetsCompat.Type.displayCutout();
        View page = (View) getBridge().getWebView().getParent();
        ViewCompat.setOnApplyWindowInsetsListener(page, (view, all) -> {
            insets = all.getInsets(bars);
            int keyboard = all.getInsets(WindowInsetsCompat.Type.ime()).bottom;
            view.setPadding(0, 0, 0, Math.max(0, keyboard - insets.bottom));
            return WindowInsetsCompat.CONSUMED;
        });
    }

    /** Returns the heights of the system bars in CSS pixels. */
    @PluginMethod
    public void insets(PluginCall call) {
        float density = getContext().getResources().getDisplayMetrics().density;
        call.resolve(new JSObject().put("top", insets.top / density).put("bottom", insets.bottom / density));
    }

    @PluginMethod
    public void modes(PluginCall call) {
        Display display = getActivity().getWindowManager().getDefaultDisplay();
        JSArray modes = new JSArray();
        for (Display.Mode mode : display.getSupportedModes()) modes.put(asJson(mode));
        call.resolve(new JSObject().put("modes", modes).put("active", asJson(display.getMode())));
    }

    private static JSObject asJson(Display.Mode mode) {
        return new JSObject()
            .put("id", mode.getModeId())
            .put("width", mode.getPhysicalWidth())
            .put("height", mode.getPhysicalHeight())
            .put("refreshRate", mode.getRefreshRate());
    }

    @PluginMethod
    public void setMode(PluginCall call) {
        int id = call.getInt("id", 0);
        getActivity().runOnUiThread(() -> {
            Window window = getActivity().getWindow();
            WindowManager.LayoutParams attributes = window.getAttributes();
            attributes.preferredDisplayModeId = id;
            window.setAttributes(attributes);
            call.resolve();
        });
    }

    /** Allows both portrait or both landscape orientations. */
    @PluginMethod
    public void setOrientation(PluginCall call) {
        boolean isLying = call.getBoolean("isLying", false);
        getActivity().setRequestedOrientation(
            isLying ? ActivityInfo.SCREEN_ORIENTATION_SENSOR_LANDSCAPE : ActivityInfo.SCREEN_ORIENTATION_SENSOR_PORTRAIT
        );
        call.resolve();
    }

    @PluginMethod
    public void showBars(PluginCall call) {
        boolean top = call.getBoolean("top", true);
        boolean bottom = call.getBoolean("bottom", true);
        getActivity().runOnUiThread(() -> {
            WindowInsetsControllerCompat controller = systemBars();
            controller.setSystemBarsBehavior(WindowInsetsControllerCompat.BEHAVIOR_SHOW_TRANSIENT_BARS_BY_SWIPE);
            show(controller, WindowInsetsCompat.Type.statusBars(), top);
            show(controller, WindowInsetsCompat.Type.navigationBars(), bottom);
            call.resolve();
        });
    }

    @PluginMethod
    public void setBarStyle(PluginCall call) {
        boolean hasDarkIcons = call.getBoolean("darkIcons", true);
        boolean hasDarkButtons = call.getBoolean("darkButtons", true);
        getActivity().runOnUiThread(() -> {
            systemBars().setAppearanceLightStatusBars(hasDarkIcons);
            systemBars().setAppearanceLightNavigationBars(hasDarkButtons);
            call.resolve();
        });
    }

    private WindowInsetsControllerCompat systemBars() {
        Window window = getActivity().getWindow();
        return WindowCompat.getInsetsController(window, window.getDecorView());
    }

    private static void show(WindowInsetsControllerCompat controller, int bar, boolean isVisible) {
        if (isVisible) controller.show(bar);
        else controller.hide(bar);
    }
}
