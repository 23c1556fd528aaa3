#pragma once

/// Gives section lines handles of their own, and hands attributes on to the members that may take them. A
/// damaged one is a plain group.
void InstallSectionLineMethods();
