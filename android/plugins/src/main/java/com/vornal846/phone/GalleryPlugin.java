package com.vornal846.phone;

import android.Manifest;
import android.content.ContentResolver;
import android.content.ContentValues;
import android.net.Uri;
import android.os.Build;
import android.provider.MediaStore.Images.Media;
import android.util.Base64;
import com.getcapacitor.PermissionState;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.getcapacitor.annotation.Permission;
import com.getcapacitor.annotation.PermissionCallback;
import java.io.IOException;
import java.io.OutputStream;

/** Saves pictures to the gallery. Since Android 10 this needs no permission. */
@CapacitorPlugin(
    name = "Gallery",
    permissions = @Permission(alias = "storage", strings = { Manifest.permission.WRITE_EXTERNAL_STORAGE })
)
public class GalleryPlugin extends Plugin {

    @PluginMethod
    public void save(PluginCall call) {
        boolean isAllowed = Build.VERSION.SDK_INT >= 29 || getPermissionState("storage") == PermissionState.GRANTED;
        if (isAllowed) add(call);
        else requestPermissionForAlias("storage", call, "add");
    }

    @PermissionCallback
    private void add(PluginCall call) {
        ContentValues about = new ContentValues();
        about.put(Media.DISPLAY_NAME, call.getString("name"));
        about.put(Media.MIME_TYPE, call.getString("type"));
        ContentResolver gallery = getContext().getContentResolver();
        try {
            Uri place = gallery.insert(Media.EXTERNAL_CONTENT_URI, about);
            if (place == null) throw new IOException("The gallery takes no picture");
            try (OutputStream to = gallery.openOutputStream(place)) {
                to.write(Base64.decode(call.getString("bytes", ""), Base64.DEFAULT));
            }
            call.resolve();
        } catch (IOException | SecurityException error) {
            call.reject(error.getMessage());
        }
    }
}
