package com.vornal846.phone;

import android.net.ConnectivityManager;
import android.net.Network;
import android.webkit.WebSettings;
import com.getcapacitor.Plugin;
import com.getcapacitor.annotation.CapacitorPlugin;

/** Without a network the app shows the pictures that its web view has kept, however old they are. */
@CapacitorPlugin(name = "KeptPictures")
public class KeptPicturesPlugin extends Plugin {

    private ConnectivityManager connections;

    private final ConnectivityManager.NetworkCallback changes = new ConnectivityManager.NetworkCallback() {
        @Override
        public void onAvailable(Network network) {
            follow(true);
        }

        @Override
        public void onLost(Network network) {
            follow(false);
        }
    };

    @Override
    public void load() {
        connections = getContext().getSystemService(ConnectivityManager.class);
        follow(connections.getActiveNetwork() != null);
        connections.registerDefaultNetworkCallback(changes);
    }

    @Override
    protected void handleOnDestroy() {
        connections.unregisterNetworkCallback(changes);
    }

    private void follow(boolean isOnline) {
        int mode = isOnline ? WebSettings.LOAD_DEFAULT : WebSettings.LOAD_CACHE_ELSE_NETWORK;
        getActivity().runOnUiThread(() -> getBridge().getWebView().getSettings().setCacheMode(mode));
    }
}
