#include "TessagramProTools/Styles/AttributeSample.h"

#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "Tessagramdb/Attributes/TGAttributeTables.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

TGPenRecord PenOf(double size)
{
    TGSharedResource<TGPenRecord> known;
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
    constexpr double kMargin = 26, kTextSize = 10, kGap = 1;
    const TGPoint middle(frame.center()), half(frame.width() / 2 - kMargin, 0);
    TGObject line(TGObjectType::line);
    line.SetAttributes(attributes);
    line.SetLineWidth(std::max(1.0, attributes.PenSize()));
    line.SetLinePts(middle - half, middle + half);
    NSDrawItem(line);

    const TGPenRecord pen = PenOf(attributes.PenSize());
    aTextLocRec look;
    look.SetFontSize(kTextSize);
    look.color = ColorOf(pen.PenUnit());
    look.SetHVLoc(kTextHCenter, kTextBottom);
    TGObject width;
    GetFWTextLocObj(pen.PenString(), look, middle - TGPoint(0, line.HalfPenSize() + kGap), 1, width);
    NSDrawItem(width);
}
