/*
 * Holds the current picture frame, names its fields for the settings, and answers two questions
 * about a frame: how round its opening is, and whether it looks like another. Keys passes limits
 * along with some fields, and the highest style comes from kFrameStyleCount.
 */
#include "TessagramProTools/PictureFrame/PictureFrameRec.h"

PictureFrameRec gPictureFrame;

void PictureFrameRec::Keys(SettingKeys& key)
{
    key("FrameStyle", FrameStyle, 0, kFrameStyleCount - 1);
    key("MatSize", MatSize, kLeastWidth);
    key("CoreSize", CoreSize, kLeastWidth);
    key("NbrRuledLines", NbrRuledLines, 0, 2);
    key("SizeUnit", SizeUnit);
    key("UseShadow", UseShadow);
    key("UseCore", UseCore);
    key("MatColor", MatColor);
    key("CoreColor", CoreColor);
    key("MatColor1Choice", MatColor1Choice);
    key("MatColor2Choice", MatColor2Choice);
    key("MatPrismaChoice", MatPrismaChoice);
    key("CoreColor1Choice", CoreColor1Choice);
    key("CoreColor2Choice", CoreColor2Choice);
    key("CorePrismaChoice", CorePrismaChoice);
    key("MatPickerView", MatPickerView);
    key("CorePickerView", CorePickerView);
}

double PictureFrameRec::CornerDiameter(const TGRect& rect) const
{
    constexpr double kShares[] = {0.25, 0.5, 0.75, 1};
    // Counting from the first style of its own group lets frames and mats share one table. Styles
    // 2 and 7 both give 1, a share of 0.5, so a rectangle of 100 by 60 gets a diameter of 30.
    // Ovals give 4, outside the table, and take the whole shorter side.
    const int corners = FrameStyle - (FrameStyle < kFirstRoundedMat ? kFirstRoundFrame : kFirstRoundedMat);
    const double share = corners >= 0 && corners < 4 ? kShares[corners] : 1;
    return share * std::min(rect.Width(), rect.Height());
}

bool SamePictureFrame(const PictureFrameRec& a, const PictureFrameRec& b)
{
    const auto look = [](const PictureFrameRec& frame) {
        return std::tuple(frame.FrameStyle, frame.NbrRuledLines, frame.MatSize, frame.UseShadow,
                          frame.UseCore, frame.MatColor.red, frame.MatColor.green, frame.MatColor.blue);
    };
    // The core colors count only if there is a core; look has already compared UseCore, so testing
    // a is enough. The unit and the dialog's color choices are left out.
    return look(a) == look(b) && a.CoreSize == b.CoreSize && (!a.UseCore || a.CoreColor == b.CoreColor);
}
