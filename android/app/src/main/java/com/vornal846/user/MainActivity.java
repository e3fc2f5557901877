package com.vornal846.user;

import android.content.Intent;
import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** Removes the link from a restored intent, so that returning to the app doesn't open it again. */
    @Override
    protected void onCreate(Bundle savedState) {
        boolean isFromHistory = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedState != null || isFromHistory) getIntent().setData(null);
        super.onCreate(savedState);
    }
}
