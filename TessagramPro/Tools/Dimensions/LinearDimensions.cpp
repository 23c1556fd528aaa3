/*
 * Builds linear dimensions in steps and stores them. SpanOf projects two measured points onto the
 * dimension line, MakeDimensions turns the span into a line with up to two extension lines, and
 * LinesToDimensionGrp makes the finished object, once for a single and twice for a dual dimension.
 * PlaceDimensions stores copies of the results. The layer found through gDimSmartLayer gives both
 * the scale for measuring and the list where dimensions go. The functions at the end change the
 * points, text and alignment of single dimension lines.
 */
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"

#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

// Without a drawing, this returns the list as constructed.
TGObjectList ListOfNewDimensions(const TGPtr<TGDB>& db)
{
    TGObjectList list;
    int index = 0;
    if (db)
        GetListToPlace(db, gDimSmartLayer, list, index);
    return list;
}

} // namespace

void SetExtLinePts(TGPoint from, TGPoint to, double gap, double extend, TGObject& line)
{
    // The points must differ to give a direction, which ExtensionLine checks beforehand. From 0,0
    // to 0,50 with a gap of 4 and an extension of 6, the line runs from 0,4 to 0,56.
    const TGPoint along = (to - from).Normalized();
    line.SetLinePts(from + along * gap, to + along * extend);
}

void LinesToDimensionGrp(TGPtr<TGDB> db, const aDimLineRec& settings, aLineRequest request,
                         const TGObject& line, const TGObject& firstExtension,
                         const TGObject& secondExtension, TGObject& dimension)
{
    aDimInfoRec info(db, settings, request, kLineForLinear);
    info.CheckArrowsIn(line);
    TGObject measuring;
    info.LineToDimLine(line, measuring);
    if (request == kLowerLineRequest)
        measuring.SetPenPattern(kNonePat());
    if (firstExtension.EmptyObject() && secondExtension.EmptyObject()) {
        dimension = measuring;
        return;
    }
    dimension = TGObject(T::grp);
    dimension.SetSpecialGroupKind(TGGroupType::linearDim);
    // An empty extension line still takes its place, so each part has the same position in all of
    // these groups. The pen is removed only from parts that exist.
    for (TGObject part : {measuring, firstExtension.Copy(), secondExtension.Copy(), NewToolObject(T::empty),
                          NewToolObject(T::empty)}) {
        // Drawn again over the lines of the upper dimension, these lines would look bolder.
        if (request == kLowerLineRequest && part.NotEmptyObject())
            part.SetPenPattern(kNonePat());
        SelectAppendObj(part, dimension.GroupList());
    }
}

std::vector<TGObject> MakeDimensions(TGPtr<TGDB> db, const aDimLineRec& settings, const TGObject& line,
                                     const TGObject& firstExtension, const TGObject& secondExtension)
{
    std::vector<TGObject> dimensions;
    const auto make = [&](aLineRequest request) {
        // The new element is filled in place, so the upper dimension always precedes the lower one
        // in the result.
        LinesToDimensionGrp(db, settings, request, line, firstExtension, secondExtension,
                            dimensions.emplace_back());
    };
    if (!settings.DualDims) {
        make(kSingleLineRequest);
    } else {
        make(kUpperLineRequest);
        make(kLowerLineRequest);
    }
    return dimensions;
}

DimensionSpan SpanOf(TGPoint p1, TGPoint p2, TGPoint place, TGPoint away)
{
    // Each point moves along `away` until it is level with `place`. For 0,0 and 30,10 with `place`
    // at 5,40 and `away` 0,1, the line runs from 0,40 to 30,40 and measures 30. `away` must have a
    // length of 1: with a length of 2, the points would move four times as far.
    const TGPoint start = p1 + away * (place - p1).Dot(away), end = p2 + away * (place - p2).Dot(away);
    return {{start, end}, {p1, start}, {p2, end}};
}

TGObject ExtensionLine(TGPtr<TGDB> db, const TGLine& way)
{
    // This happens when the dimension line runs through the measured point itself.
    if (NearlyEqualPt(way.p1, way.p2))
        return {};
    TGObject line = NewObjectWithoutArrows(T::line);
    SetExtLinePts(way.p1, way.p2, db->DimensionSetup().WitShort(), db->DimensionSetup().WitnessExtend(),
                  line);
    return line;
}

std::vector<TGObject> MakeDimensions(TGPtr<TGDB> db, const aDimLineRec& settings, const DimensionSpan& span)
{
    // This lives until the return expression is complete, so the dimension lines are measured
    // before the layer is given back.
    const StLayerOfList layer = LayerOfNewDimensions(db);
    TGObject line = NewToolLine(span.measure.p1, span.measure.p2);
    return MakeDimensions(db, settings, line, ExtensionLine(db, span.firstWay),
                          ExtensionLine(db, span.secondWay));
}

void PlaceDimensions(TGPtr<TGDB> db, const std::vector<TGObject>& dimensions)
{
    db->UnselectAll();
    // Called once before the loop, so that all the dimensions share one undo step.
    db->SetUndo();
    const TGObjectList list = ListOfNewDimensions(db);
    for (const TGObject& dimension : dimensions) {
        // Measuring again changes the object, so it is done on a copy and the caller's object
        // stays as it is.
        TGObject placed = dimension.Copy();
        // A dimension point was measured at the scale of the current layer while it followed the pointer.
        if (placed.ObjectType() == T::xtnlGrp) {
            RemeasureDimensions(placed, db->CurrentList(), list);
            SayWhichScaleCounts(*db, db->EffectiveScaleForList(list));
        }
        SetSmartObj(db, gDimSmartLayer, placed);
    }
}

StLayerOfList LayerOfNewDimensions(TGPtr<TGDB> db)
{
    const TGObjectList list = ListOfNewDimensions(db);
    if (db)
        SayWhichScaleCounts(*db, db->EffectiveScaleForList(list));
    return {db, list};
}

void SetLineOrDimLinePts(TGPtr<TGDB> db, TGPoint p1, TGPoint p2, TGObject& line)
{
    if (line.ObjectType() != T::dimLine)
        return line.SetLinePts(p1, p2);
    // The plain line takes the attributes and the new points, while `info` reads the settings from
    // the old dimension line. Both must exist before the last call overwrites `line`.
    TGObject plain = NewLineLike(line, p1, p2);
    aDimInfoRec info(db, line, db->EffectiveUnits().Scale());
    info.CheckArrowsIn(plain);
    info.LineToDimLine(plain, line);
}

void StripOutUpCarets(TGObject& dimension)
{
    dimension.SetDimText(StringWithDimensionSymbolsRemoved(dimension.DimText()));
}

void SetDimsionLineText(TGPtr<TGDB> db, const QString& value, const QString& prefix, bool bracketed,
                        TGObject& dimension)
{
    // The markers enclose only the value, which sets it apart from the prefix or the brackets. A
    // bracketed text leaves out the prefix.
    const QString marked = dimensionMarker + value + dimensionMarker;
    dimension.SetDimText(bracketed ? u'[' + marked + u']' : prefix + marked);
    RecalDimTextRect(db, dimension);
}

void AlignBaseLineTextRects(TGPoint p1, TGPoint p2, TGObject& a, TGObject& b)
{
    // If both are equally wide, the first one moves.
    const bool moveA = DimObjDX(a) <= DimObjDX(b);
    // Only rotated text on a line that isn't horizontal is aligned vertically.
    const bool isLevel = IsHorizontal(p1, p2) || !a.DimFlag(TGDimensionDataRef::rotatedText);
    (isLevel ? AdoptCenterPointH : AdoptCenterPointV)(moveA ? b : a, moveA ? a : b);
}
