package com.vornal846.phone;

import android.Manifest;
import android.content.Intent;
import android.net.Uri;
import android.provider.Settings;
import android.webkit.GeolocationPermissions;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;

/** Inherits the operations that check and request the listed permissions. */
@CapacitorPlugin(
    name = "Permissions",
    permissions = {
        @Permission(alias = "notification", strings = { Manifest.permission.POST_NOTIFICATIONS }),
        @Permission(alias = "camera", strings = { Manifest.permission.CAMERA }),
        @Permission(alias = "microphone", strings = { Manifest.permission.RECORD_AUDIO }),
        @Permission(
            alias = "location",
            strings = { Manifest.permission.ACCESS_COARSE_LOCATION, Manifest.permission.ACCESS_FINE_LOCATION }
        ),
        @Permission(alias = "roughLocation", strings = { Manifest.permission.ACCESS_COARSE_LOCATION })
    }
)
public class PermissionsPlugin extends Plugin {

    /**
     * Lets the app's page use the position, for which the app itself requests the permission. Otherwise Capacitor
     * would request the precise position each time, even if the user only allows the approximate one.
     */
    @Override
    public void load() {
        GeolocationPermissions.getInstance().allow(getBridge().getLocalUrl());
    }

    @PluginMethod
    public void openAppSettings(PluginCall call) {
        Uri app = Uri.fromParts("package", getContext().getPackageName(), null);
        getActivity().startActivity(new Intent(Settings.ACTION_APPLICATION_DETAILS_SETTINGS, app));
        call.resolve();
    }

    @PluginMethod
    public void openLocationSettings(PluginCall call) {
        getActivity().startActivity(new Intent(Settings.ACTION_LOCATION_SOURCE_SETTINGS));
        call.resolve();
    }
}
