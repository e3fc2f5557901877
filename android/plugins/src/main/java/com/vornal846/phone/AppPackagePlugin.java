package com.vornal846.phone;

import android.content.Intent;
import android.content.pm.PackageInfo;
import android.content.pm.PackageManager;
import android.net.Uri;
import androidx.core.content.FileProvider;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.File;
import java.io.FileOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.util.Arrays;
import java.util.concurrent.TimeUnit;
import okhttp3.Call;
import okhttp3.Callback;
import okhttp3.OkHttpClient;
import okhttp3.Response;

/** Downloads and installs updates. In private storage no other app can replace a checked package. */
@CapacitorPlugin(name = "AppPackage")
public class AppPackagePlugin extends Plugin {

    private volatile Call download;

    /** Deletes the packages of earlier starts. */
    @Override
    public void load() {
        File[] packages = folder().listFiles();
        // Null if the folder couldn't be created, as on a full phone.
        if (packages != null) for (File file : packages) file.delete();
    }

    @Override
    protected void handleOnDestroy() {
        if (download != null) download.cancel();
    }

    @PluginMethod
    public void download(PluginCall call) {
        File file = new File(folder(), new File(call.getString("fileName", "")).getName());
        // A weak network can pause for longer than the usual ten seconds.
        OkHttpClient client = HttpPlugin.client.newBuilder().readTimeout(1, TimeUnit.MINUTES).build();
        try {
            download = client.newCall(HttpPlugin.requestTo(call).build());
        } catch (IllegalArgumentException error) {
            call.reject(error.getMessage());
            return;
        }
        download.enqueue(
            new Callback() {
                @Override
                public void onResponse(Call sent, Response response) {
                    try (response) {
                        if (!response.isSuccessful()) throw new IOException("HTTP " + response.code());
                        save(response, file);
                        call.resolve(new JSObject().put("path", file.getPath()));
                    } catch (IOException error) {
                        onFailure(sent, error);
                    }
                }

                @Override
                public void onFailure(Call sent, IOException error) {
                    call.reject(error.getMessage());
                }
            }
        );
    }

    @PluginMethod
    public void cancelDownload(PluginCall call) {
        if (download != null) download.cancel();
        call.resolve();
    }

    private File folder() {
        File folder = new File(getContext().getCacheDir(), "packages");
        folder.mkdirs();
        return folder;
    }

    private void save(Response response, File file) throws IOException {
        long total = response.body().contentLength();
        long received = 0;
        long percent = 0;
        byte[] part = new byte[1 << 18];
        try (InputStream from = response.body().byteStream(); OutputStream to = new FileOutputStream(file)) {
            for (int length; (length = from.read(part)) != -1;) {
                to.write(part, 0, length);
                received += length;
                if (total <= 0 || received * 100 / total == percent) continue;
                percent = received * 100 / total;
                notifyListeners("progress", new JSObject().put("share", percent / 100.0));
            }
        }
    }

    @PluginMethod
    public void install(PluginCall call) {
        File file = new File(call.getString("path", ""));
        if (!isOurs(file)) {
            call.reject("The package is not of this app");
            return;
        }
        Uri address = FileProvider.getUriForFile(getContext(), getContext().getPackageName() + ".fileprovider", file);
        Intent installer = new Intent(Intent.ACTION_VIEW)
            .setDataAndType(address, "application/vnd.android.package-archive")
            .addFlags(Intent.FLAG_GRANT_READ_URI_PERMISSION);
        getActivity().startActivity(installer);
        call.resolve();
    }

    /** Whether the package has the name and signer of this app. */
    private boolean isOurs(File file) {
        PackageManager packages = getContext().getPackageManager();
        try {
            PackageInfo own = packages.getPackageInfo(getContext().getPackageName(), PackageManager.GET_SIGNATURES);
            PackageInfo loaded = packages.getPackageArchiveInfo(file.getPath(), PackageManager.GET_SIGNATURES);
            return (
                loaded != null &&
                loaded.signatures != null &&
                loaded.packageName.equals(own.packageName) &&
                Arrays.equals(loaded.signatures, own.signatures)
            );
        } catch (PackageManager.NameNotFoundException error) {
            return false;
        }
    }
}
