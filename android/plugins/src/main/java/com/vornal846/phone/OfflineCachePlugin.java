package com.vornal846.phone;

import android.net.ConnectivityManager;
import android.net.Network;
import android.webkit.WebSettings;
import com.getcapacitor.Plugin;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Lets the web view use expired cache entries, such as pictures, while there is no network. */
@CapacitorPlugin(name = "OfflineCache")
public class OfflineCachePlugin extends Plugin {

    private ConnectivityManager connections;

    private final ConnectivityManager.NetworkCallback changes = new ConnectivityManager.NetworkCallback() {
        @Override
        public void onAvailable(Network network) {
            setCacheMode(true);
        }

        @Override
        public void onLost(Network network) {
            setCacheMode(false);
        }
    };

    @Override
    public void load() {
        connections = getContext().getSystemService(ConnectivityManager.class);
        setCacheMode(connections.getActiveNetwork() != null);
        connections.registerDefaultNetworkCallback(changes);
    }

    @Override
    protected void handleOnDestroy() {
        connections.unregisterNetworkCallback(changes);
    }

    private void setCacheMode(boolean isOnline) {
        int mode = isOnline ? WebSettings.LOAD_DEFAULT : WebSettings.LOAD_CACHE_ELSE_NETWORK;
        getActivity().runOnUiThread(() -> getBridge().getWebView().getSettings().setCacheMode(mode));
    }
}
