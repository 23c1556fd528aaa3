/*
 * Draws a row for a dialog: the pen's size as text at the left, colored by its unit, and the line
 * itself to the right of it. Both are centered on the same height.
 */
#include "TessagramProTools/Styles/AttributeSample.h"

#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

TGPenRecord PenOf(double size)
{
    TGSharedResource<TGPenRecord> known;
    // A pen from the table is preferred to a new record that is built from the bare size.
    return PenSizeExists(size, GPenTable(), known) ? *known : TGPenRecord(size);
}

FernColor ColorOf(EPenUnit unit)
{
    return unit == EPenUnit::millimeters ? KFernMetricMeasure()
           : unit == EPenUnit::inches    ? KFernEngishMeasure()
                                         : KFernBlack();
}

} // namespace

void DrawAttributeSample(const TGAttributeRec& attributes, const QRectF& frame)
{
    constexpr double kMargin = 10, kTextSize = 10, kTextWidth = 45;
    const TGPoint start(frame.left() + kMargin, frame.center().y());
    TGObject line(TGObjectType::line);
    line.SetAttributes(attributes);
    // At least 1, so that very thin lines remain visible. The text below still gives the true
    // size.
    line.SetLineWidth(std::max(1.0, attributes.PenSize()));
    // In a frame from 0 to 260, the text starts at 10 and the line runs from 55 to 250.
    line.SetLinePts(start + TGPoint(kTextWidth, 0), {frame.right() - kMargin, start.v});
    NSDrawItem(line);

    const TGPenRecord pen = PenOf(attributes.PenSize());
    aTextLocRec look;
    look.SetFontSize(kTextSize);
    look.color = ColorOf(pen.PenUnit());
    look.SetHVLoc(kTextLeft, kTextVCenter);
    TGObject width;
    GetFWTextLocObj(pen.PenString(), look, start, 1, width);
    NSDrawItem(width);
}
