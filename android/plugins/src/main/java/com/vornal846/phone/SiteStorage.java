package com.vornal846.phone;

import android.content.Context;
import android.os.Handler;
import android.os.Looper;
import android.webkit.WebStorage;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import java.util.HashSet;
import java.util.Set;

/** Deletes the stored data of web sites, except cookies. */
class SiteStorage {

    /** Keeps the views from being garbage-collected until their page has loaded. */
    private static final Set<WebView> clearing = new HashSet<>();

    static void clear(String origin, Context context) {
        WebStorage.getInstance().deleteOrigin(origin);
        clearLocalStorage(origin, context);
    }

    /** Only pages of the origin can access its local storage, so this loads one in an invisible view. */
    private static void clearLocalStorage(String origin, Context context) {
        WebView view = new WebView(context);
        view.getSettings().setJavaScriptEnabled(true);
        view.getSettings().setDomStorageEnabled(true);
        view.setWebViewClient(
            new WebViewClient() {
                @Override
                public void onPageFinished(WebView page, String address) {
                    clearing.remove(page);
                    new Handler(Looper.getMainLooper()).post(page::destroy);
                }
            }
        );
        clearing.add(view);
        view.loadDataWithBaseURL(origin, "<script>localStorage.clear()</script>", "text/html", null, null);
    }
}
