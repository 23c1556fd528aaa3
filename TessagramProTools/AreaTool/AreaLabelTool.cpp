// Labels a rectangle that the user draws with its size and area, and a shape or a room with its area.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/AreaPicking.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "TessagramPro/Tools/Rectangles/RtRectDraw.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

namespace {

// Keys passes 0 and 1, the values of the first and last mode, as limits. A further mode needs a
// higher limit there.
enum class AreaMode : qint32 { diagonal, flood };

struct aAreaFloodRec : SettingsRecord<aAreaFloodRec>
{
    AreaMode TheMode = AreaMode::diagonal;
    bool DoArea = true;
    bool DoHghtWdth = true;

    void Keys(SettingKeys& key)
    {
        key("TheMode", TheMode, 0, 1);
        key("DoArea", DoArea);
        key("DoHghtWdth", DoHghtWdth);
        // Comes after the keys, so that it sees their values. If both options are off, the area is
        // switched on, and RectangleText has at least one line to write.
        DoArea = DoArea || !DoHghtWdth;
    }
};
aAreaFloodRec gAreaFlood;
// Refers to gAreaFlood, so it has to be defined after it.
const StoredSetting kStored("AreaFlood", gAreaFlood);

TGObject CentredText(const QString& text, TGPoint centre)
{
    aTextLocRec look;
    look.SetAlign(Platform::TextAlignment::Center);
    TGObject label;
    GetFWTextLocObj(text, look, centre, 1, label);
    return label;
}

/// Measures at the scale of the shape's layer.
TGObject AreaText(TGPtr<TGDB> db, const TGObject& shape, const TGObjectList& layerList, double beyondShape)
{
    TGUnitRecord units = GetUnitsSafe(db);
    units.SetScale(db->EffectiveScaleForList(layerList));
    // `beyondShape` is area that the outline itself doesn't cover; it is 0 for a picked shape.
    // Adding it before the conversion puts both parts at the same scale. The label goes to the
    // middle of the bounding box.
    return CentredText(AreaToString(units, ObjectArea(&shape) + beyondShape), shape.Bounds(db).MidPt());
}

// Serves upright and slanted rectangles. The sides come from UnRtRect, since the bounds of a
// turned rectangle would be larger than the rectangle.
TGObject RectangleText(TGPtr<TGDB> db, const TGObject& rectangle)
{
    const TGRect rect = rectangle.UnRtRect();
    // Unlike AreaText, this sets no layer scale, because a drawn frame belongs to no picked shape.
    const TGUnitRecord units = GetUnitsSafe(db);
    QStringList lines;
    if (gAreaFlood.DoHghtWdth)
        lines << UnitsToString(units, rect.Width()) + u" x "_qs + UnitsToString(units, rect.Height());
    // With both options on, the area becomes a second line, so sides of 4 and 3 give "4 x 3" above
    // an area of 12, in the drawing's units.
    if (gAreaFlood.DoArea)
        lines << AreaToString(units, rect.Width() * rect.Height());
    return CentredText(lines.join(u'\r'), rect.MidPt());
}

// With Alt, this tool draws a rectangle at any angle. The base classes would also draw from the center, so
// both overrides ignore Alt while dragging.

class UprightArea : public RectDraw
{
    using RectDraw::NewRectDrawMouse;
    using RectDraw::RectDraw;
    // Drops the flag and calls the overload that takes just the point. The using-declaration above
    // is needed for that, as this override would otherwise hide the overload.
    void NewRectDrawMouse(bool&, TGPoint& point) override { NewRectDrawMouse(point); }
};

class SlantedArea : public RtRectDraw
{
    using RtRectDraw::RtRectDraw;
    void GetNewLineMouse() override { GetNewLineMouse2(); }
};

/// The rectangle is only shown as a guide. What is placed is its label.
template <typename Base>
class AreaDraw : public Base
{
public:
    using Base::Base;

private:
    // The preview and PlaceOurObject both build the label with RectangleText, so the user sees the
    // text that will be placed. Keep them on the same function.
    void DrawOurObject() override
    {
        SayWhichScaleCounts(*this->mDB);
        this->mBuffer.Show([this](TGStrokeworks* env) {
            DrawObj(this->mDB, env, this->ourObject, kGuidelineDraw);
            DrawObj(this->mDB, env, RectangleText(this->mDB, this->ourObject), kStrongDraw);
        });
    }
    void PlaceOurObject(bool unselected) override
    {
        // mWorking becomes false only if the placement succeeds.
        this->mWorking = !PlaceDrawnObject(this->mDB, RectangleText(this->mDB, this->ourObject), unselected);
    }
};

/// Labels the clicked object, or the room around the clicked point, with its area. Locked objects can be
/// measured, too.
class AreaFloodDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    // Waits for the release, then tries a shape under the click, and the surrounding room only
    // after that. A shape inside a room therefore wins over the room.
    bool ToolDraw(TGPoint click) override
    {
        // Starts at the press time, and is handed to MouseDown on each round, so that the press
        // can be timed below.
        double releaseTime = mPressTime;
        do {
            TGPoint pointer;
            // The pointer is followed but not used: the search starts from the point of the press,
            // even if the mouse has moved since.
            mLoop.NewTGMouse(pointer);
        } while (mLoop.MouseDown(releaseTime));
        // The database is tested again after the loop, before anything below uses it.
        if (mLoop.Escaped() || !mDB)
            return false;
        if (const PickedArea picked = PickArea(mDB, click, HoldsArea))
            return Measure(picked.shape, picked.LayerList());
        if (MissedPick(mDB, click))
            return true;
        // No room is searched if this counts as a quick click.
        if (QuickToolClick(mPressTime, releaseTime))
            return false;
        const std::optional<FloodRegion> region = FindClosedArea(mDB, click, FloodDoors::closed);
        // The hint does not stop the measurement; a room that ends at a door still gets its label.
        if (region && region->endsAtDoor)
            SayUntilNextPress(kSwingBoundsRoom +
                              u": choose Drag a Frame, or trace the room with a polygon and click that"_qs);
        // Without a region the result is false, and Measure isn't called.
        return region && Measure(region->outline, region->layerList, region->areaBeyondChords);
    }

private:
    bool Measure(const TGObject& object, const TGObjectList& layerList, double beyondShape = 0)
    {
        // PickArea received the same test as its filter, but the outline of a room arrives here
        // without it. A refusal returns true although nothing is placed, while a failed placement
        // returns false.
        if (!HoldsArea(object)) {
            PlayMissedPickSnd();
            SayIfPictureIsInTheWay(object);
            return true;
        }
        mWorking = !PlaceDrawnObject(mDB, AreaText(mDB, object, layerList, beyondShape), false);
        return !mWorking;
    }
};

bool DrawAreaTool(TGPtr<TGDB> db, TGPoint click)
{
    // Uses the unsnapped point, since a snapped one could lie on a wall instead of inside the
    // room.
    if (gAreaFlood.TheMode == AreaMode::flood)
        return AreaFloodDraw(db).ToolDraw(db->UnsnappedPt());
    // Alt must be the only modifier; Alt with Shift draws an upright frame. The choice is made
    // once at the press and holds for the whole drag.
    return GetModKeys() == kOptionOnly ? AreaDraw<SlantedArea>(db).ToolDraw(click)
                                       : AreaDraw<UprightArea>(db).ToolDraw(click);
}

void ShowOptions(FWDialog& dialog)
{
    aAreaFloodRec& set = dialog.Edit(gAreaFlood);
    dialog.Segments({"mModeButton", "Measures:"}, kAreaDiagonalOrFlood, set.TheMode);
    // At least one of the two stays checked.
    const auto isDiagonal = [&set] { return set.TheMode == AreaMode::diagonal; };
    // Each box is enabled only while the other is checked, so the last checked one can't be
    // cleared. Both are disabled in flood mode, where AreaText ignores them. `isDiagonal` is a
    // local, so the callbacks hold a copy of it.
    dialog.check({"mWidthHeightBtn", "Width and height"}, set.DoHghtWdth).EnabledWhen([&set, isDiagonal] {
        return isDiagonal() && set.DoArea;
    });
    dialog.check({"mAreaBtn", "Area"}, set.DoArea).EnabledWhen([&set, isDiagonal] {
        return isDiagonal() && set.DoHghtWdth;
    });
}

// The press and cursor callbacks read the mode from gAreaFlood when they run, so a change of mode
// applies from the next press.
const ProceduralTool kAreaLabelTool({
    .id = TGUUID::Literal("7d2f8e0a-9a3c-4d6e-8b1f-2c5a7e9b3d61"),
    .name = "Area Label",
    .tip = "Drag from corner to corner of a room to write its size and area into it; Alt draws the frame at "
           "any angle. To click a shape or a closed room, choose Click an Area at the bottom of the window. "
           "For numbers that update, use Object ▸ Construct ▸ Live Area.",
    .row = ToolRow::measure,
    .place = 3,
    .image = ":/TessagramProTools/Tools/AreaLabel.svg",
    .press = DrawAreaTool,
    .cursor =
        [] {
            SetToolCursor(gAreaFlood.TheMode == AreaMode::flood ? Fernworks::targetCsr()
                                                                : Fernworks::smallPlusCsr());
        },
    .dock = [] { return std::vector{ToolDock::Segments(kAreaDiagonalOrFlood, gAreaFlood.TheMode)}; },
    .options = ShowOptions,
    .help = {.purpose = "Writes the size and the area of rooms and shapes.",
             .steps = {"Drag from one corner of a room to the opposite corner.",
                       "Or choose Click an Area at the bottom of the window, and click a shape or inside a "
                       "closed room. Doors on hinges count as closed."},
             .keys = {"Press with Alt held to draw the frame at any angle.",
                      "In the options, choose the size, the area or both."}},
});

} // namespace
