package com.moonharbour.emberwatchsagahd;

/** The game's side of the activity. */
public class VeskoActivity extends engine.BaseActivity {
}
