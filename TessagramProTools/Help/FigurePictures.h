#pragma once

#include "TessagramPro/Dialogs/HelpPicture.h"

// What the help windows of the tools that move, turn and repeat the selection share.

/// Copies of a figure in a row, and the drag that made them.
void DrawRow(HelpPicture& picture, TGPoint step, int copies, TGPoint drag);
/// Copies round an apex, and the sweep that made them.
void DrawFan(HelpPicture& picture, double step, int copies, double sweep);

inline constexpr const char* kHelpSelect =
    "Select the objects. While nothing is selected, a click with the tool selects; "
    "Shift-click adds to the selection.";
inline constexpr const char* kHelpStartVector = "Press or click where the distance begins.";
inline constexpr const char* kHelpTypeVector =
    "Once you have begun, Tab lets you type the distance and the angle, and Shift holds the angle.";
inline constexpr const char* kHelpWheel = "Ctrl with the wheel changes the number of copies while you drag.";
inline constexpr const char* kHelpApex = "Press or click at the apex, the center of the turn.";
inline constexpr const char* kHelpFirstRay = "Drag to a point of the first ray, or click it.";
inline constexpr const char* kHelpTypeAngle =
    "Once you have begun, Tab lets you type the angle, and Shift holds the ray to the allowed angles.";
inline constexpr const char* kHelpKeepApex = "The padlock at the bottom of the sheet keeps the last apex: "
                                             "then drag from the first ray to the second.";
inline constexpr const char* kHelpByArc = "Alt-click on an arc of a circle takes its center and its angle.";
inline constexpr const char* kHelpUpright =
    "The options say whether the copies turn as they go round, or stay upright.";
inline constexpr const char* kHelpEscape = "Escape cancels.";
