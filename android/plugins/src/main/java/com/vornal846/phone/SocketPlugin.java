package com.vornal846.phone;

import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.TimeUnit;
import okhttp3.OkHttpClient;
import okhttp3.Response;
import okhttp3.WebSocket;
import okhttp3.WebSocketListener;

/** WebSockets with headers, which web views don't support. The app assigns their ids. */
@CapacitorPlugin(name = "Socket")
public class SocketPlugin extends Plugin {

    /** Pings detect dead connections. A redirect could send the headers to another server. */
    private static final OkHttpClient client = HttpPlugin.client
        .newBuilder()
        .pingInterval(10, TimeUnit.SECONDS)
        .followRedirects(false)
        .build();

    private final Map<String, WebSocket> sockets = new ConcurrentHashMap<>();

    @Override
    protected void handleOnDestroy() {
        sockets.values().forEach(WebSocket::cancel);
    }

    @PluginMethod
    public void open(PluginCall call) {
        String id = call.getString("id");
        try {
            sockets.put(id, client.newWebSocket(HttpPlugin.requestTo(call).build(), new Listener(id)));
            call.resolve();
        } catch (IllegalArgumentException error) {
            call.reject(error.getMessage());
        }
    }

    /** OkHttp queues messages until the connection is open. */
    @PluginMethod
    public void send(PluginCall call) {
        WebSocket socket = sockets.get(call.getString("id"));
        if (socket != null) socket.send(call.getString("text"));
        call.resolve();
    }

    @PluginMethod
    public void close(PluginCall call) {
        WebSocket socket = sockets.remove(call.getString("id"));
        if (socket != null) socket.close(1000, null);
        call.resolve();
    }

    private class Listener extends WebSocketListener {

        private final String id;

        Listener(String id) {
            this.id = id;
        }

        @Override
        public void onOpen(WebSocket socket, Response response) {
            emit("open", "");
        }

        @Override
        public void onMessage(WebSocket socket, String text) {
            emit("message", text);
        }

        @Override
        public void onClosing(WebSocket socket, int code, String reason) {
            socket.close(1000, null);
            end();
        }

        @Override
        public void onFailure(WebSocket socket, Throwable error, Response response) {
            emit("error", error.toString());
            end();
        }

        private void end() {
            sockets.remove(id);
            emit("end", "");
        }

        private void emit(String kind, String text) {
            notifyListeners("event", new JSObject().put("id", id).put("kind", kind).put("text", text));
        }
    }
}
