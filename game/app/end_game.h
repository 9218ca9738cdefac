#pragma once

/// Everything ends that the end of the process would end, in a sound order; what was saved stays. The next
/// game of this process begins like the first.
void endGame();
