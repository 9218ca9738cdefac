#pragma once

/// What the item window is about.
enum GUIItemInfoState : int { InfoStateInfo = 0, InfoStateSell = 1, InfoStateBuy = 2 };
