/*
 * Places a marker labeled with its x, y or both at the clicked point. FernDimensionPointInfo
 * builds the object from the stored settings and the current text style; the preview and
 * DimensionPointDraw both use it, so what the pointer shows agrees with what a click creates. The
 * options dialog edits the same settings record, and objects built afterwards follow it.
 */
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/Tools/DimensionPoints/DimensionPointInfo.h"
#include "TessagramPro/Tools/DimensionPoints/DimensionPointKind.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "TessagramPro/Tools/Dimensions/DimensionTools.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/DB/TGDB.h"

using T = TGObjectType;

namespace {

// The order matches the labels in AddOwnRows, and the last enumerator is the upper bound in Keys.
// A new style at the end needs a change in both places.
enum class MarkerStyle { point, cross };
// Also in the order of its labels in the dialog, with its last value as a bound in Keys.
enum class Shown { x, y, both };

struct DimPointRec : SettingsRecord<DimPointRec>
{
    MarkerStyle TheMarker = MarkerStyle::point;
    Shown ShowXY = Shown::x;

    void Keys(SettingKeys& key)
    {
        key("MarkerStyle", TheMarker, 0, int(MarkerStyle::cross));
        key("ShowXY", ShowXY, 0, int(Shown::both));
    }
};
DimPointRec gDimPointSetting;
// Must follow the record it refers to, so that the record is constructed first.
const StoredSetting kStored("DimPointSetting", gDimPointSetting);

class FernDimensionPointInfo : public DimensionPointInfo
{
public:
    explicit FernDimensionPointInfo(TGPtr<TGDB> db)
        : DimensionPointInfo(db, CurrentToolTextStyle(), gDimLineSet)
    {
        // Each coordinate is left out only if the other one was chosen alone, so "both" turns on
        // the two of them.
        mData.ShowX = gDimPointSetting.ShowXY != Shown::y;
        mData.ShowY = gDimPointSetting.ShowXY != Shown::x;
        mData.StretchBaselines = true;
    }

private:
    // The marker style is read at this call, unlike the choice of coordinates, which the
    // constructor has already copied. For a point marker, the radius stays as the caller set it.
    TGObject CreateMarker(TGPoint point, double& radius) const override
    {
        TGObject marker;
        if (gDimPointSetting.TheMarker == MarkerStyle::point) {
            InitACrossPointObj(&marker);
            GetPointStyle(&marker);
            GetToolPen(&marker);
            marker.SetDataPoint(point);
            return marker;
        }
        radius = mStyle.FontSize();
        marker = TGObject(T::grp);
        // Each line extends by the radius to both sides: with a font size of 12, the lines are 24
        // long and cross at the point. This symmetry matters, because GetDimensionPointPt later
        // takes the middle of the cross as the measured point.
        for (const TGPoint& half : {TGPoint(0, radius), TGPoint(radius, 0)}) {
            TGObject line(T::line);
            GetHairlineStyleNoArrows(&line);
            GetToolPen(&line);
            line.SetLinePts(point - half, point + half);
            SelectAppendObj(line, marker.GroupList());
        }
        return marker;
    }
    // To the right of the point and above it, as v increases downward.
    TGPoint TextOffset() const override { return {mStyle.FontSize(), -mStyle.FontSize()}; }
};

/// The point and its coordinates follow the pointer.
class DimensionPointDraw : public BasicPointDraw
{
public:
    using BasicPointDraw::BasicPointDraw;

private:
    void InitOurObject() override
    {
        // The settings are read anew for each object. The object and mObjPt start at the same
        // point, so that they agree before the pointer moves.
        mOurObject = FernDimensionPointInfo(mDB).CreateObject(mFirstPt);
        mObjPt = mFirstPt;
    }
    void PlaceOurObject() override
    {
        PlaceDimensions(mDB, {mOurObject});
        mWorking = false;
    }
};

void AddOwnRows(FWDialog& dialog)
{
    // The rows work on the record that Edit returns, not on gDimPointSetting directly.
    DimPointRec& set = dialog.Edit(gDimPointSetting);
    dialog.choice({"mMarkerBtn", "Marker:"}, {"Point", "Cross"}, set.TheMarker);
    dialog.choice({"mShowXYBtn", "Coordinates:"}, {"X", "Y", "X and Y"}, set.ShowXY);
}

// Each click gets its own DimensionPointDraw, so nothing carries over from the previous label. The
// start entry installs the methods that keep placed labels up to date.
const ProceduralTool kDimensionPointTool({
    .id = TGUUID::Literal("0491497c-acbc-4b49-b1ed-2ba2dcda7243"),
    .name = "Dimension Point",
    .tip = "Click a point to label it with its coordinates. They update when you move the label, but not "
           "when you move the object beside it.",
    .row = ToolRow::dimensionPoints,
    .place = 1,
    .image = ":/TessagramPro/Tools/DimensionPoint.svg",
    .look = LookLikeAHairline,
    .capabilities = kControlsOfALine,
    .start = InstallDimensionPointMethods,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return DimensionPointDraw(db).ToolDraw(click); },
    .activate = ActivateDimensionTool,
    .style = &gPointStyleToolNum,
    .givesStyleBack = true,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // Uses the snapped pointer position, so that the label appears where the point would
            // go.
            DrawObj(db, env, FernDimensionPointInfo(db).CreateObject(db->SnappedPt()), kStrongFrameDraw);
        },
    .dock = DimensionDock,
    .dialog = [](TGPtr<TGDB> db) { DimensionDialog(db, AddOwnRows).RunDialog(); },
    .help = {.purpose =
                 "Labels survey points with their coordinates, measured from the drawing's zero point.",
             .steps = {"Click the point, or drag the label to it."},
             .keys = {"In the options, choose X, Y or both, in inches, metric or both.",
                      "To move a value, drag the end of its line. The values update when you drag the point.",
                      "Press Tab to type the coordinates."}},
});

} // namespace
