/*
 * Draws the same box three times, side by side: whole with clicks 1 and 2 on its top side, then
 * with a gap there, then with a guide line across that gap. The clicks mark where the gap will
 * begin and end.
 */
#include "TessagramProTools/Scissors/ScissorsHelp.h"

#include "TessagramPro/Dialogs/HelpPicture.h"
#include "TessagramPro/Docks/DockLook.h"

void DrawScissorsHelp(HelpPicture& picture)
{
    constexpr double kTop = 45, kBottom = 145, kHalf = 55, kGap = 25;
    FernQuartzEnv& env = picture.Env();
    // The box around 80 reaches from 25 to 135, and its gap from 55 to 105. The marks after the
    // loop repeat the centers 80 and 360, so change them together.
    for (const double middle : {80.0, 220.0, 360.0}) {
        const bool isBefore = middle == 80;
        env.SetStdPenSize();
        env.SetPenColor(isBefore ? Platform::Colors::Black : DockLook::kBlue);
        env.DrawLine({middle - kHalf, kTop}, {middle - kHalf, kBottom});
        env.DrawLine({middle - kHalf, kBottom}, {middle + kHalf, kBottom});
        env.DrawLine({middle + kHalf, kBottom}, {middle + kHalf, kTop});
        env.DrawLine({middle - kHalf, kTop}, {middle - kGap, kTop});
        env.DrawLine({middle + kGap, kTop}, {middle + kHalf, kTop});
        if (isBefore)
            env.DrawLine({middle - kGap, kTop}, {middle + kGap, kTop});
    }
    picture.Guide({360 - kGap, kTop}, {360 + kGap, kTop});
    picture.Click({80 - kGap, kTop}, 1);
    picture.Click({80 + kGap, kTop}, 2);
}
