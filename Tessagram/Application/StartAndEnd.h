#pragma once

/// Brings the program up, step by step in a fixed order, to its first window; the event loop comes after. The
/// program is taken down in the same way when the application is about to quit.
void StartTessagram();
/// From now on the program asks about what is not saved when the system wants to end it. Only a program whose
/// event loop runs can do that; any other would never end.
void EndWithTheSession();
