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

/** WebSockets that carry headers, which a web view's can't. Each has an id that the app gives it. */
@CapacitorPlugin(name = "Socket")
public class SocketPlugin extends Plugin {

    /** Asks after the server, and so hears when a connection has died. No other server gets the headers. */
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

    /** What is sent before the connection stands waits for it. */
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
            tell("open", "");
        }

        @Override
        public void onMessage(WebSocket socket, String text) {
            tell("message", text);
        }

        @Override
        public void onClosing(WebSocket socket, int code, String reason) {
            socket.close(1000, null);
            end();
        }

        @Override
        public void onFailure(WebSocket socket, Throwable error, Response response) {
            tell("error", error.toString());
            end();
        }

        private void end() {
            sockets.remove(id);
            tell("end", "");
        }

        private void tell(String kind, String text) {
            notifyListeners("event", new JSObject().put("id", id).put("kind", kind).put("text", text));
        }
    }
}
