package com.vornal846.phone;

import android.content.ActivityNotFoundException;
import android.content.Context;
import android.content.Intent;
import android.net.Uri;
import android.view.View;
import android.view.ViewGroup;
import android.webkit.CookieManager;
import android.webkit.WebChromeClient;
import android.webkit.WebResourceError;
import android.webkit.WebResourceRequest;
import android.webkit.WebSettings;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import android.widget.Toast;
import androidx.webkit.WebMessageCompat;
import androidx.webkit.WebViewCompat;
import androidx.webkit.WebViewFeature;
import com.getcapacitor.JSArray;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.Collections;
import java.util.HashMap;
import java.util.Map;
import java.util.function.Consumer;

/**
 * Shows web pages in views above the app's own web view, to which they have no access. The app assigns their
 * ids. A page can't navigate by itself: the plugin reports the URL, and the app loads it if that is allowed.
 */
@CapacitorPlugin(name = "WebPages")
public class WebPagesPlugin extends Plugin {

    /** Only accessed on the main thread. */
    private final Map<Integer, WebView> views = new HashMap<>();

    @Override
    protected void handleOnStart() {
        views.values().forEach(WebPagesPlugin::playIfVisible);
    }

    @Override
    protected void handleOnStop() {
        views.values().forEach(view -> setPlaying(view, false));
    }

    @Override
    protected void handleOnDestroy() {
        views.values().forEach(WebPagesPlugin::end);
    }

    /** Hidden pages are paused. */
    private static void playIfVisible(WebView view) {
        setPlaying(view, view.getVisibility() == View.VISIBLE);
    }

    private static void setPlaying(WebView view, boolean isPlaying) {
        if (isPlaying) view.onResume();
        else view.onPause();
        // Pausing a view doesn't stop its sound.
        if (WebViewFeature.isFeatureSupported(WebViewFeature.MUTE_AUDIO)) WebViewCompat.setAudioMuted(view, !isPlaying);
    }

    @PluginMethod
    public void create(PluginCall call) {
        int id = call.getInt("id");
        getActivity().runOnUiThread(() -> {
            WebView.setWebContentsDebuggingEnabled(call.getBoolean("debugging", false));
            WebView view = makeView(getActivity(), id, call.getString("channel"));
            views.put(id, view);
            ((ViewGroup) getBridge().getWebView().getParent()).addView(view, 0, 0);
            call.resolve();
        });
    }

    private WebView makeView(Context context, int id, String channel) {
        WebView view = new WebView(context);
        WebSettings settings = view.getSettings();
        settings.setJavaScriptEnabled(true);
        settings.setDomStorageEnabled(true);
        settings.setMediaPlaybackRequiresUserGesture(false);
        // For pages that are made for a fixed width.
        settings.setLayoutAlgorithm(WebSettings.LayoutAlgorithm.TEXT_AUTOSIZING);
        settings.setBuiltInZoomControls(true);
        settings.setDisplayZoomControls(false);
        settings.setAllowFileAccess(false);
        settings.setAllowContentAccess(false);
        Client client = new Client(id);
        view.setWebViewClient(client);
        view.setDownloadListener((address, agent, disposition, type, length) -> {
            openInBrowser(address);
            if (!client.hasPage) emit(id, "file", new JSObject());
        });
        view.setWebChromeClient(
            new WebChromeClient() {
                @Override
                public void onProgressChanged(WebView view, int percent) {
                    emit(id, "progress", new JSObject().put("percent", percent));
                }
            }
        );
        if (WebViewFeature.isFeatureSupported(WebViewFeature.WEB_MESSAGE_LISTENER)) {
            WebViewCompat.addWebMessageListener(view, channel, Collections.singleton("*"), (page, message, origin, isMain, reply) -> {
                // Ignores binary messages.
                if (message.getType() != WebMessageCompat.TYPE_STRING) return;
                emit(id, "message", new JSObject().put("text", message.getData()).put("origin", origin.toString()));
            });
        }
        return view;
    }

    private void openInBrowser(String address) {
        // Only the page itself can read others, such as "blob:".
        if (!address.startsWith("http")) return;
        // Finds only browsers. Otherwise this app would open files on its own link hosts again.
        Intent anyPage = new Intent(Intent.ACTION_VIEW, Uri.parse("https:")).addCategory(Intent.CATEGORY_BROWSABLE);
        Intent file = new Intent(Intent.ACTION_VIEW, Uri.parse(address));
        file.setSelector(anyPage);
        try {
            getActivity().startActivity(file);
        } catch (ActivityNotFoundException error) {
            // The phone has no browser.
        }
    }

    private class Client extends WebViewClient {

        private final int id;
        private boolean hasFailed;
        boolean hasPage;

        Client(int id) {
            this.id = id;
        }

        @Override
        public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
            String address = request.getUrl().toString();
            // Frames may load web pages. Some pages request the bridge in a frame.
            boolean requestsBridge = address.contains("__bridge_loaded__");
            if (!request.isForMainFrame() && !requestsBridge && address.matches("(?i)(https?|about|blob|data):.*")) return false;
            emit(id, "navigation", new JSObject().put("address", address).put("byTap", request.hasGesture()));
            return true;
        }

        @Override
        public void onPageCommitVisible(WebView view, String address) {
            hasPage = true;
        }

        @Override
        public void onPageFinished(WebView view, String address) {
            // After an error the system shows a page that has a title too.
            if (!hasFailed) {
                view.evaluateJavascript("document.title", title -> emit(id, "finished", new JSObject().put("title", title)));
            }
            hasFailed = false;
        }

        @Override
        public void onReceivedError(WebView view, WebResourceRequest request, WebResourceError error) {
            if (!request.isForMainFrame()) return;
            hasFailed = true;
            emit(id, "error", new JSObject().put("error", error.getDescription().toString()));
        }
    }

    private void emit(int id, String kind, JSObject event) {
        notifyListeners("event", event.put("id", id).put("kind", kind));
    }

    @PluginMethod
    public void load(PluginCall call) {
        with(call, view -> {
            // Some pages, such as those for payments, require a referrer.
            Map<String, String> headers = new HashMap<>();
            if (view.getUrl() != null) headers.put("Referer", siteOf(view.getUrl()));
            view.loadUrl(call.getString("address", ""), headers);
        });
    }

    private static String siteOf(String address) {
        Uri page = Uri.parse(address);
        return page.getScheme() + "://" + page.getAuthority() + "/";
    }

    @PluginMethod
    public void runScript(PluginCall call) {
        with(call, view -> view.evaluateJavascript(call.getString("script", ""), null));
    }

    @PluginMethod
    public void canGoBack(PluginCall call) {
        getActivity().runOnUiThread(() -> {
            WebView view = views.get(call.getInt("id"));
            call.resolve(new JSObject().put("value", view != null && view.canGoBack()));
        });
    }

    @PluginMethod
    public void goBack(PluginCall call) {
        with(call, WebView::goBack);
    }

    /** In CSS pixels. Hides the view if there is no width. */
    @PluginMethod
    public void place(PluginCall call) {
        float density = getContext().getResources().getDisplayMetrics().density;
        with(call, view -> {
            view.setX(call.getFloat("left", 0f) * density);
            view.setY(call.getFloat("top", 0f) * density);
            ViewGroup.LayoutParams size = view.getLayoutParams();
            size.width = Math.round(call.getFloat("width", 0f) * density);
            size.height = Math.round(call.getFloat("height", 0f) * density);
            view.setLayoutParams(size);
            view.setVisibility(size.width > 0 ? View.VISIBLE : View.GONE);
            playIfVisible(view);
        });
    }

    /** Shows a native toast, because the views cover the app's own. */
    @PluginMethod
    public void showToast(PluginCall call) {
        String text = call.getString("text");
        getActivity().runOnUiThread(() -> Toast.makeText(getContext(), text, Toast.LENGTH_SHORT).show());
        call.resolve();
    }

    /** Deletes all cookies, and the stored data of these origins. */
    @PluginMethod
    public void forget(PluginCall call) {
        JSArray origins = call.getArray("origins", new JSArray());
        getActivity().runOnUiThread(() -> {
            CookieManager.getInstance().removeAllCookies(null);
            for (int i = 0; i < origins.length(); i++) SiteStorage.clear(origins.optString(i), getContext());
            call.resolve();
        });
    }

    @PluginMethod
    public void remove(PluginCall call) {
        with(call, view -> {
            views.remove(call.getInt("id"));
            end(view);
        });
    }

    private static void end(WebView view) {
        ((ViewGroup) view.getParent()).removeView(view);
        view.destroy();
    }

    private void with(PluginCall call, Consumer<WebView> use) {
        getActivity().runOnUiThread(() -> {
            WebView view = views.get(call.getInt("id"));
            if (view != null) use.accept(view);
            call.resolve();
        });
    }
}
