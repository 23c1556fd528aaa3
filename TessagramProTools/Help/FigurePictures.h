#pragma once

#include "TessagramPro/Dialogs/HelpPicture.h"

// Shared by the help windows of the tools that move, rotate and repeat the selection.

/// Draws copies of a figure in a row, and the drag that created them.
void DrawRow(HelpPicture& picture, TGPoint step, int copies, TGPoint drag);
/// Draws copies around an apex, and the angle that created them.
void DrawFan(HelpPicture& picture, double step, int copies, double sweep);

inline constexpr const char* kHelpSelect =
    "Select the objects. If nothing is selected, click an object with the tool; Shift-click adds more.";
inline constexpr const char* kHelpStartVector = "Press or click where the distance starts.";
inline constexpr const char* kHelpTypeVector =
    "After the first click, press Tab to type the distance and the angle; Shift constrains the angle.";
inline constexpr const char* kHelpWheel = "Ctrl+wheel changes the number of copies while dragging.";
inline constexpr const char* kHelpApex = "Press or click at the center.";
inline constexpr const char* kHelpFirstRay = "Drag to a reference point, or click it.";
inline constexpr const char* kHelpTypeAngle =
    "After the first click, press Tab to type the angle; Shift constrains the angle.";
inline constexpr const char* kHelpKeepApex = "To use the last center again, choose Lock the Center at the "
                                             "bottom of the window. Then start with the reference point.";
inline constexpr const char* kHelpByArc = "Alt-click an arc of a circle to use its center and its angle.";
inline constexpr const char* kHelpUpright =
    "In the options, choose whether the copies rotate or stay as they are.";
inline constexpr const char* kHelpEscape = "Escape cancels.";
