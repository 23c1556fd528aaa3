#pragma once

#include "TessagramPro/Dialogs/HelpWindow.h"
#include "TessagramProTools/Help/FigurePictures.h"

/// The help of Rotate and Spin.
inline constexpr ToolHelp kRotateHelp{
    .purpose =
        "Rotate rotates the selection around one center. Spin rotates each object around its own center.",
    .picture = [](HelpPicture& picture) { DrawFan(picture, 70, 1, 70); },
    .steps = {kHelpSelect, kHelpApex, kHelpFirstRay, "Click where the reference point goes."},
    .keys = {kHelpTypeAngle, kHelpByArc,
             "Rotate only: to use the last center again, choose Lock the Center at the bottom of the window. "
             "Then start with the reference point. In the options, choose whether the objects themselves "
             "rotate, and to which angles Shift snaps.",
             kHelpEscape}};
