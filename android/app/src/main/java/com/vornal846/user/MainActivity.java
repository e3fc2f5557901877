package com.vornal846.user;

import android.content.Intent;
import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** Whoever comes back to the app doesn't follow the link again that once started it. New ones come as new intents. */
    @Override
    protected void onCreate(Bundle savedState) {
        boolean isFromHistory = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedState != null || isFromHistory) getIntent().setData(null);
        super.onCreate(savedState);
    }
}
