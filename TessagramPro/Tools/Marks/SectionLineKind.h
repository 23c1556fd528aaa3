#pragma once

/// Registers the methods of section lines. They have their own handles, and pass attributes on to the members
/// that can use them. A damaged section line is a plain group.
void InstallSectionLineMethods();
