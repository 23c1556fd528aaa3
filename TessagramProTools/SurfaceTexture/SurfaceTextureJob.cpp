/*
 * Composes a surface texture symbol from polygons, lines, ovals and texts, either as a row of
 * triangles or as a check mark with texts around it. SetTextureObj starts a new group, and the
 * drawing methods append their parts to mParts. The texts at the right come before the check mark,
 * because DrawTextsAtRight returns where the bar has to end, and that becomes the last corner of
 * the polygon. Sizes are multiples of the text height, apart from small fixed gaps, and v grows
 * downward, so parts above the tip have smaller values.
 */
#include "TessagramProTools/SurfaceTexture/SurfaceTextureJob.h"

#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

constexpr double kArmSlope = 0.57735; ///< 30° from vertical
constexpr double kShortArm = 1.5;     ///< in text heights
constexpr double kLongArm = 3;
constexpr double kGap = 2;

TGObject PlainPart(T kind)
{
    TGObject part = NewObjectWithoutArrows(kind);
    part.SetFillPattern(kNonePat());
    return part;
}

TGObject OfCorners(const std::vector<TGPoint>& corners)
{
    TGObject polygon = PlainPart(T::poly);
    polygon.SetPolygonRef(TGPolygonRef(corners));
    return polygon;
}

} // namespace

void SurfaceTextureJob::SetTextureObj(TGObject& object, TGPoint tip)
{
    object = TGObject(T::grp);
    mParts = object.GroupList();
    if (mSet.TriangleMode()) {
        DrawTriangles(tip);
    } else {
        // With a text size of 10 and the tip at the origin, the short arm ends at (-8.66, -15) and
        // the long arm at (17.32, -30). onLongArm, at (8.66, -15), is the middle of the long arm,
        // level with the top of the short one.
        const double arm = kShortArm * mTextSize, across = kArmSlope * arm;
        const TGPoint shortTop = tip + TGPoint(-across, -arm), onLongArm = tip + TGPoint(across, -arm);
        const TGPoint longTop = tip + TGPoint(2 * across, -kLongArm * mTextSize);
        // Two thirds up the short arm's height, a circle with a radius of half a text height just
        // touches both arms: at size 10, its center is 10 above the tip and 5 away from each arm.
        if (mSet.TheMode == TextureForm::notMachined)
            SelectAppendObj(AllRoundCircle(tip - TGPoint(0, mTextSize)), mParts);
        if (mSet.UseHeightText())
            DrawHeightText(shortTop);
        DrawLaySymbol({longTop.h, tip.v});
        const double barEnd = DrawTextsAtRight(tip, longTop);
        if (mSet.TheMode == TextureForm::machined && mSet.ShowMachiningAllowance)
            DrawText(mSet.GetUnitString(mSet.MachiningAllowance), {shortTop.h, tip.v - 3}, kTextRight,
                     kTextBottom);

        std::vector<TGPoint> corners{shortTop, tip, longTop};
        // Starting on the long arm adds the crossbar that closes the triangle, and the mark
        // remains a single polygon.
        if (mSet.TheMode == TextureForm::machined)
            corners.insert(corners.begin(), onLongArm);
        if (barEnd > longTop.h)
            corners.push_back({barEnd + kGap, longTop.v});
        SelectAppendObj(OfCorners(corners), mParts);
    }
    // A symbol of one part, such as the triangles, is returned as that part without a group around
    // it.
    if (mParts.size() == 1)
        object = TGObject(mParts[0]);
}

TGObject SurfaceTextureJob::AllRoundCircle(TGPoint centre) const
{
    TGObject circle = PlainPart(T::oval);
    circle.SetDataRect(TGRect(centre, mTextSize / 2, mTextSize / 2));
    return circle;
}

void SurfaceTextureJob::DrawLine(TGPoint from, TGPoint to)
{
    TGObject line = PlainPart(T::line);
    line.SetLinePts(from, to);
    SelectAppendObj(line, mParts);
}

double SurfaceTextureJob::DrawText(const QString& text, TGPoint where, int hLoc, int vLoc)
{
    // hLoc is also the index into this array, so it must be 0 to 2 in the order left, center,
    // right.
    constexpr Platform::TextAlignment kAlignments[] = {
        Platform::TextAlignment::Left, Platform::TextAlignment::Center, Platform::TextAlignment::Right};
    aTextLocRec look;
    look.SetHVLoc(aHTextLoc(hLoc), aVTextLoc(vLoc));
    look.SetAlign(kAlignments[hLoc]);
    look.SetFontSize(mTextSize);
    TGObject object;
    GetFWTextLocObj(text, look, where, 1, object);
    SelectAppendObj(object, mParts);
    // The right edge lets DrawTextsAtRight place the next text and stretch the bar.
    return object.Bounds().right;
}

/// Draws the triangles side by side, below a common line.
void SurfaceTextureJob::DrawTriangles(TGPoint tip)
{
    // TheTrgUnit must stay within 0 to 3 to give four to one triangles. The row is centered on the
    // tip, so an odd count has a triangle pointing at it, and an even count has it between two
    // triangles.
    const int count = 4 - mSet.TheTrgUnit;
    const double height = kShortArm * mTextSize, width = 2 * kArmSlope * height;
    const double left = tip.h - count * width / 2, top = tip.v - height;
    // The path draws the common line from right to left and then zigzags back to its start. For
    // two triangles of width 17.32, it begins 17.32 right of the tip and ends there.
    std::vector<TGPoint> corners{{left + count * width, top}, {left, top}};
    for (int triangle = 0; triangle < count; ++triangle) {
        corners.push_back({left + (triangle + 0.5) * width, tip.v});
        corners.push_back({left + (triangle + 1) * width, top});
    }
    SelectAppendObj(OfCorners(corners), mParts);
}

void SurfaceTextureJob::DrawHeightText(TGPoint where)
{
    QString text = mSet.UnitHeightStr(mSet.mTheUnit);
    // The coarser grade goes on the line above the finer one: grades 13 and 16 in microinches give
    // 63 over 32.
    if (mSet.mTheStyle == aTextureStyle::range)
        text.prepend(mSet.UnitHeightStr(mSet.mOtherUnit) + u'\r');
    DrawText(text, where - TGPoint(0, 1), kTextHCenter, kTextBottom);
}

void SurfaceTextureJob::DrawLaySymbol(TGPoint foot)
{
    constexpr double kAboveSurface = 6;
    const double base = foot.v - kAboveSurface, half = mTextSize / 2, wide = kShortArm * half;
    switch (mSet.TheLay) {
    case TextureLay::none:
        return;
    case TextureLay::parallel:
        DrawLine({foot.h - wide, base}, {foot.h + wide, base});
        return DrawLine({foot.h - wide, base - half}, {foot.h + wide, base - half});
    case TextureLay::perpendicular:
        DrawLine({foot.h - wide, base}, {foot.h + wide, base});
        // The top is measured from the foot, not from the base, so at size 10 the line runs from 6
        // to 15 above the surface and ends level with the short arm.
        return DrawLine({foot.h, base}, {foot.h, foot.v - kShortArm * mTextSize});
    case TextureLay::crossed:
        DrawLine({foot.h - half, base}, {foot.h + half, base - mTextSize});
        return DrawLine({foot.h + half, base}, {foot.h - half, base - mTextSize});
    default:
        // The letters follow the order of TextureLay from multidirectional on, so circular, two
        // places later, gives C. A new value in the enumeration needs a letter at the same place.
        const int letter = int(mSet.TheLay) - int(TextureLay::multidirectional);
        DrawText(QString(u"MPCR"[letter]), foot - TGPoint(0, 3), kTextHCenter, kTextBottom);
    }
}

double SurfaceTextureJob::DrawTextsAtRight(TGPoint tip, TGPoint top)
{
    double barEnd = top.h, start = top.h + kGap;
    if (mSet.ShowAllAround) {
        SelectAppendObj(AllRoundCircle(top), mParts);
        barEnd += kLongArm * mTextSize;
    }
    // The circle and the lay symbol are both centered below or at the top of the long arm, so one
    // shift clears either of them.
    if (mSet.ShowAllAround || mSet.TheLay != TextureLay::none)
        start += mTextSize;

    if (mSet.WaveHWChoice != TextureWaviness::none) {
        QString text = mSet.GetUnitString(mSet.WavinessHgt);
        if (mSet.WaveHWChoice == TextureWaviness::heightAndWidth)
            text += u" – "_qs + mSet.GetUnitString(mSet.WavinessWidth);
        barEnd = std::max(barEnd, DrawText(text, {start, top.v}, kTextLeft, kTextBottom));
    }
    double textsEnd = start;
    // textsEnd includes a gap after the longer of the two texts, where the note begins. The gap is
    // taken off again for the bar.
    if (mSet.ShowWaveWidthCutoff)
        textsEnd =
            DrawText(mSet.GetUnitString(mSet.WavinessWidthCutoff), {start, top.v}, kTextLeft, kTextTop) +
            kGap;
    if (mSet.ShowRoughnessWidth)
        textsEnd = std::max(textsEnd, DrawText(mSet.GetUnitString(mSet.RoughnessWidth), {start, tip.v - 3},
                                               kTextLeft, kTextBottom) +
                                          kGap);
    const bool hasTexts = mSet.ShowWaveWidthCutoff || mSet.ShowRoughnessWidth;
    if (hasTexts)
        barEnd = std::max(barEnd, textsEnd - kGap);
    if (mSet.ShowNote && !mSet.Note.isEmpty()) {
        const double end = DrawText(mSet.Note, {textsEnd, tip.v - mTextSize}, kTextLeft, kTextBottom);
        // The bar covers the note only if no other text stands below it; otherwise the note may
        // reach beyond the bar.
        barEnd = hasTexts ? barEnd : std::max(barEnd, end);
    }
    // The exact comparison works because barEnd is still the unchanged copy of top.h if nothing
    // has stretched it. At size 10, the empty bar is then 30 long, before the caller adds its gap.
    return mSet.OverbarChoice && barEnd == top.h ? barEnd + kLongArm * mTextSize : barEnd;
}
