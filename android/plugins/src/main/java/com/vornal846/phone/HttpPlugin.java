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

/** Requests to any server. The answer's body stays a text, so that long numbers keep all their digits. */
@CapacitorPlugin(name = "Http")
public class HttpPlugin extends Plugin {

    static final OkHttpClient client = new OkHttpClient();

    static {
        // Usually it is five, and the next page would wait for five slow answers.
        client.dispatcher().setMaxRequestsPerHost(client.dispatcher().getMaxRequests());
    }

    private static final List<String> methodsWithBody = Arrays.asList("POST", "PUT", "PATCH");

    /** A connection that has slept with the phone may be dead. Whoever comes back would wait for it in vain. */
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
            // It would take the session's token along, to whatever server.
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
                            call.resolve(answer(response, body.string()));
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

    /** Ends a request that nobody waits for any more. */
    @PluginMethod
    public void cancel(PluginCall call) {
        Dispatcher requests = client.dispatcher();
        Stream.concat(requests.queuedCalls().stream(), requests.runningCalls().stream())
            .filter(sent -> call.getInt("id").equals(sent.request().tag()))
            .forEach(Call::cancel);
        call.resolve();
    }

    /** Knows how far a request has come, and so what has taken too long. */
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

    /** To the call's address, with its headers. Throws an IllegalArgumentException where they are none. */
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
     * Where a connection breaks, the client would send a usual body again by itself, and the server that has had the
     * first one would take a second order.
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

        /** The request's headers tell it. */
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

    private static JSObject answer(Response response, String text) {
        JSObject headers = new JSObject();
        for (String name : response.headers().names()) headers.put(name.toLowerCase(), response.header(name));
        return new JSObject()
            .put("status", response.code())
            .put("statusText", response.message())
            .put("headers", headers)
            .put("text", text);
    }
}
