package com.vornal846.phone;

import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.IOException;
import java.net.SocketTimeoutException;
import java.nio.charset.StandardCharsets;
import java.util.Arrays;
import java.util.Iterator;
import java.util.List;
import java.util.concurrent.TimeUnit;
import java.util.stream.Stream;
import okhttp3.Call;
import okhttp3.Callback;
import okhttp3.ConnectionPool;
import okhttp3.Dispatcher;
import okhttp3.EventListener;
import okhttp3.Headers;
import okhttp3.MediaType;
import okhttp3.OkHttpClient;
import okhttp3.Request;
import okhttp3.RequestBody;
import okhttp3.Response;
import okhttp3.ResponseBody;
import okio.BufferedSink;

/** Sends requests to any server. The body is returned as text, so that long numbers keep all digits. */
@CapacitorPlugin(name = "Http")
public class HttpPlugin extends Plugin {

    /**
     * Many servers close idle connections after five seconds. A POST on such a connection would fail, so the
     * client closes its idle connections earlier.
     */
    static final OkHttpClient client = new OkHttpClient.Builder()
        .connectionPool(new ConnectionPool(5, 4, TimeUnit.SECONDS))
        .build();

    static {
        // The default is five, so five slow requests would block all others.
        client.dispatcher().setMaxRequestsPerHost(client.dispatcher().getMaxRequests());
    }

    private static final List<String> methodsWithBody = Arrays.asList("POST", "PUT", "PATCH");

    /** Closes idle connections, which may be dead when the user returns. Requests on them would time out. */
    @Override
    protected void handleOnStop() {
        client.dispatcher().executorService().execute(client.connectionPool()::evictAll);
    }

    @PluginMethod
    public void request(PluginCall call) {
        Request request;
        try {
            String method = call.getString("method");
            request = requestTo(call).method(method, bodyOf(call, method)).tag(call.getInt("id")).build();
        } catch (IllegalArgumentException error) {
            call.reject(error.getMessage(), "ERR_NETWORK");
            return;
        }
        JSObject timeouts = call.getObject("timeouts");
        Phase phase = new Phase();
        client
            .newBuilder()
            .eventListener(phase)
            // A redirect could send the session's token to another server.
            .followRedirects(request.header("uToken") == null)
            .connectTimeout(timeouts.getInteger("connect"), TimeUnit.MILLISECONDS)
            .readTimeout(timeouts.getInteger("receive"), TimeUnit.MILLISECONDS)
            .writeTimeout(timeouts.getInteger("send"), TimeUnit.MILLISECONDS)
            .build()
            .newCall(request)
            .enqueue(
                new Callback() {
                    @Override
                    public void onResponse(Call sent, Response response) {
                        try (ResponseBody body = response.body()) {
                            call.resolve(toJson(response, body.string()));
                        } catch (IOException error) {
                            onFailure(sent, error);
                        }
                    }

                    @Override
                    public void onFailure(Call sent, IOException error) {
                        boolean isLate = error instanceof SocketTimeoutException;
                        call.reject(error.getMessage(), isLate ? phase.timeout : "ERR_NETWORK");
                    }
                }
            );
    }

    @PluginMethod
    public void cancel(PluginCall call) {
        Dispatcher requests = client.dispatcher();
        Stream.concat(requests.queuedCalls().stream(), requests.runningCalls().stream())
            .filter(sent -> call.getInt("id").equals(sent.request().tag()))
            .forEach(Call::cancel);
        call.resolve();
    }

    /** Finds the error code of a timeout, which depends on the phase of the request. */
    private static class Phase extends EventListener {

        volatile String timeout = "CONNECT_TIMEOUT";

        @Override
        public void requestHeadersStart(Call call) {
            timeout = "SEND_TIMEOUT";
        }

        @Override
        public void requestHeadersEnd(Call call, Request request) {
            timeout = "ETIMEDOUT";
        }

        @Override
        public void requestBodyStart(Call call) {
            timeout = "SEND_TIMEOUT";
        }

        @Override
        public void requestBodyEnd(Call call, long byteCount) {
            timeout = "ETIMEDOUT";
        }
    }

    /** Throws an IllegalArgumentException if the URL or a header is invalid. */
    static Request.Builder requestTo(PluginCall call) {
        Headers.Builder headers = new Headers.Builder();
        JSObject given = call.getObject("headers", new JSObject());
        for (Iterator<String> names = given.keys(); names.hasNext();) {
            String name = names.next();
            headers.addUnsafeNonAscii(name, given.getString(name, ""));
        }
        return new Request.Builder().url(call.getString("address", "")).headers(headers.build());
    }

    private static RequestBody bodyOf(PluginCall call, String method) {
        return methodsWithBody.contains(method) ? new SentOnce(call.getString("body", "")) : null;
    }

    /**
     * OkHttp resends other bodies by itself after a lost connection. If the server has received the first
     * request, it would then create a second order.
     */
    private static class SentOnce extends RequestBody {

        private final byte[] bytes;

        SentOnce(String text) {
            bytes = text.getBytes(StandardCharsets.UTF_8);
        }

        @Override
        public boolean isOneShot() {
            return true;
        }

        /** The request's headers contain it. */
        @Override
        public MediaType contentType() {
            return null;
        }

        @Override
        public long contentLength() {
            return bytes.length;
        }

        @Override
        public void writeTo(BufferedSink sink) throws IOException {
            sink.write(bytes);
        }
    }

    private static JSObject toJson(Response response, String text) {
        JSObject headers = new JSObject();
        for (String name : response.headers().names()) headers.put(name.toLowerCase(), response.header(name));
        return new JSObject()
            .put("status", response.code())
            .put("statusText", response.message())
            .put("headers", headers)
            .put("text", text);
    }
}
