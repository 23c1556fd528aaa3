/*
 * Works out where a label goes beside the tip of an arrow or the end of a line, and turns it so
 * that it isn't upside down. PlaceSectionLabel straightens and measures the label, gets its place
 * and angle from GetTextLocAndAng, then shifts and rotates it.
 */
#include "TessagramPro/Tools/Marks/SectionLabels.h"

#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

// Directions near horizontal put the text in line with the direction, and those near vertical put
// it across. For direction 90, the lower edge is at the anchor and the angle is 0. For 180, the
// angle is turned by half a circle to keep the text upright.
void GetTextLocAndAng(double width, double height, double direction, TGPoint anchor, TGPoint& place,
                      double& readAngle)
{
    constexpr double kGap = 3;
    constexpr double kFirstQuarter = 45.1; // exactly 45° counts as horizontal
    const auto beside = [&](double down) {
        return RadialPt(RadialPt(anchor, direction, width / 2 + kGap), down, height / 2);
    };
    if (direction <= kFirstQuarter || direction > kFirstQuarter + 270) {
        place = beside(direction - 90);
        readAngle = direction;
    } else if (direction <= kFirstQuarter + 90) {
        place = anchor;
        readAngle = Zeroto360(direction - 90);
    } else if (direction <= kFirstQuarter + 180) {
        place = beside(direction + 90);
        readAngle = Zeroto360(direction + 180);
    } else {
        // The text hangs below the anchor here, so its lower edge is a whole text height further
        // away.
        place = RadialPt(anchor, direction, height + kGap);
        readAngle = Zeroto360(direction + 90);
    }
}

void PlaceSectionLabel(aSectType type, TGPoint end, TGPoint tip, TGObject& label)
{
    const TGText* const text = label.TextData();
    if (!text)
        return;
    // Reversing the direction makes the end of the cutting line the anchor, on the side away from
    // the arrow.
    if (type == kSectLabelsAtEnds)
        std::swap(end, tip);
    // The old rotation must go first, or the width and height would be those of a slanted box.
    RotateTheObj(nullptr, &label, -GetRotAngle(label), text->Bounds().MidPt());
    const TGRect box = label.TextData()->Bounds();
    TGPoint place;
    double readAngle = 0;
    GetTextLocAndAng(box.Width(), box.Height(), GetAngle(end, tip), tip, place, readAngle);
    label.Offset(nullptr, place - box.BottomMid());
    RotateTheObj(nullptr, &label, -readAngle, place);
}
