#pragma once

#include "TessagramPro/Dialogs/HelpWindow.h"
#include "TessagramProTools/Help/FigurePictures.h"

/// Of Rotate and Spin.
inline constexpr ToolHelp kRotateHelp{
    .purpose =
        "Rotate turns the selection about an apex, by the angle between two rays. Spin turns each object "
        "about its own center by that angle.",
    .picture = [](HelpPicture& picture) { DrawFan(picture, 70, 1, 70); },
    .steps = {kHelpSelect, kHelpApex, kHelpFirstRay, "Click a point of the second ray."},
    .keys = {
        kHelpTypeAngle, kHelpByArc,
        "Rotate only: the padlock at the bottom of the sheet keeps the last apex; then drag from the first "
        "ray to the second. The options can keep objects upright, and give Shift steps of your own.",
        kHelpEscape}};
