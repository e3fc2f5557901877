package com.vornal846.user;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
