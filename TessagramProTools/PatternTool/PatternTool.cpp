// Fills a closed shape with bricks or tiles at their true size.

#include "BMUtilities/SystemExtensions.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/AreaPicking.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Jiggle/NoiseChart.h"
#include "TessagramProTools/PatternTool/PatternJob.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/ClipCombine.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QPainter>

namespace {

// Press, preview and options share this one record. It is defined ahead of kStored, which takes it
// at construction, because objects in one file are initialized in the order of their definitions.
PatternToolRec gPattern;
const StoredSetting kStored("PatternRec", gPattern);

/// Returns the shape at this point or, if nothing is there, the unfilled shape around it.
PickedArea ShapeUnder(TGPtr<TGDB> db, TGPoint where)
{
    // A shape hit at the point itself wins over an unfilled one around it. The preview and
    // ToolDraw both pick through here, so the shape that is highlighted is the one that a press
    // fills.
    const PickedArea picked = PickArea(db, where, HoldsArea);
    return picked ? picked : PickShapeAround(db, where, HoldsArea);
}

constexpr double kTolerance = kOutlineTolerance / 25; // dimensions snap to bricks cut at an outline

/// Adds the shapes that count as doors and windows. A shape around the whole wall does not count, and neither
/// does an open shape that extends beyond the wall. Groups, such as furniture, only stand in front of the
/// wall, and are left out unless the bricks would hide them.
void AddOpenings(const T_clip_polygon& wall, const TGObject& object, bool isBehindBricks,
                 std::vector<TGPolygonRef>& openings)
{
    // The test of the bounds comes first because it spares the far slower polygon operations below
    // for objects that lie elsewhere on the layer.
    if (object.Deleted() || object.Hidden() || !MayMeet(wall.Bounds(), object.Bounds()))
        return;
    // The recursion reaches shapes in nested groups. Brickwork is left out, or the single bricks
    // of an earlier fill would count as openings and punch holes in the new one.
    if (isBehindBricks && object.ObjectType() == TGObjectType::grp && !IsBrickwork(object))
        for (const TGObject& member : object.GroupList())
            AddOpenings(wall, member, isBehindBricks, openings);
    if (!IsShape(object))
        return;
    const TGPolygonRef outline = ClosedOutlineOf(object, kTolerance);
    const T_clip_polygon opening = AreaWithoutCuts(outline);
    // Take a wall of 100 x 100. A 20 x 20 window inside overlaps it and does not stick out, so it
    // is an opening even if it is not closed. A closed door that reaches 5 below the wall sticks
    // out but still counts, while an open shape there does not. A frame around the wall, or an
    // exact duplicate of it, leaves nothing of the wall in the second test and is dropped.
    const bool overlap = CombineAreas(TPolyOp::Intersection, wall, opening).NumContours() > 0;
    const bool holdsAll = CombineAreas(TPolyOp::Difference, wall, opening).NumContours() == 0;
    const bool sticksOut = CombineAreas(TPolyOp::Difference, opening, wall).NumContours() > 0;
    if (overlap && !holdsAll && (IsClosed(object) || !sticksOut))
        openings.push_back(outline);
}

/// Everything in front of the picked shape, or of its group, stays free of bricks. The bricks are placed
/// directly on the shape if that is on their layer and in no group; then they hide nothing else.
PatternArea AreaOf(const PickedArea& picked, const TGObjectList& layerOfBricks)
{
    PatternArea area{ClosedOutlineOf(picked.shape, kTolerance), {}};
    const T_clip_polygon wall = AreaWithoutCuts(area.outline);
    // Later entries of a list lie in front of earlier ones, so the search starts one after the
    // picked place. That also keeps the wall from being compared with itself.
    const auto addThoseBefore = [&](const TGObjectSpec& place, bool areBehindBricks) {
        for (long index = place.Index() + 1; index < long(place.List().size()); ++index)
            AddOpenings(wall, place.List()[size_t(index)], areBehindBricks, area.openings);
    };
    // If the outermost object is in the list that receives the bricks, they go directly on it and
    // groups in front stay visible. In any other list the bricks hide those groups, so their
    // members have to be searched too.
    addThoseBefore(picked.outermost, picked.outermost.List() != layerOfBricks);
    // For a shape within a group, the members that follow it in its own list are searched as well.
    // The bricks go outside that group and would hide them, hence the fixed true.
    if (picked.shape.List() != picked.outermost.List() && !IsSplineID(&*picked.outermost))
        addThoseBefore(picked.shape, true);
    return area;
}

// Handles a whole press within one call of ToolDraw: it picks the wall, builds the bricks, shows
// them until the button is released, and only then changes the drawing.
class PatternDraw : public BaseTool
{
public:
    using BaseTool::BaseTool;

    bool ToolDraw(TGPoint click) override;
};

/// What is shown while the button is held is exactly what will be placed.
bool PatternDraw::ToolDraw(TGPoint click)
{
    const PickedArea wall = ShapeUnder(mDB, click);
    if (!wall)
        return MissedPick(mDB, click);
    // The preview makes the same test, so a shape that is not highlighted is not filled either.
    if (!HoldsArea(*wall.shape)) {
        BMU::TGSysBeep();
        return true;
    }
    Platform::SetCursor(Fernworks::watchCsr());
    TGObject bricks;
    // The target list has to be known before AreaOf runs, which compares it with the list of the
    // wall. The same list receives the bricks at the end, so the openings match the place where
    // the bricks go.
    const TGObjectList target = ListForResult(mDB, mDB->CurrentList(), wall.LayerList());
    WorkOn(target);
    const PatternJob::Result result =
        PatternJob(gPattern).CreatePatternObj(mDB, AreaOf(wall, target), bricks);
    // Too many bricks and an empty result both end with a beep. After a cancel there is none,
    // since the user asked for it. The group is looked at only if the job is done.
    if (result != PatternJob::Result::done || bricks.GroupList().empty()) {
        if (result != PatternJob::Result::cancelled)
            BMU::TGSysBeep();
        return true;
    }
    Platform::SetCursor(Fernworks::smallPlusCsr());
    TGRect shownView;
    TGPoint pointer;
    // The body runs before the button is tested, so even a quick click goes through it once.
    do {
        mLoop.Scroll();
        // The exchange stores the current view and returns the one before, so the bricks are drawn
        // again only after the view has changed. With up to thousands of bricks, drawing them on
        // each pass would be slow.
        if (std::exchange(shownView, mDB->ViewRect()) != mDB->ViewRect())
            mBuffer.Show([&](TGStrokeworks* env) { DrawObj(mDB, env, bricks, kNormalDraw); });
        mLoop.NewTGMouse(pointer);
    } while (mLoop.MouseDown() && mDB);
    // The drawing can go away during the loop, so mDB is tested again before it is used. Up to
    // here nothing in the drawing has changed, and Escape leaves no undo step behind.
    if (mLoop.Escaped() || !mDB)
        return false;
    mDB->UnselectAll();
    mDB->SetUndo();
    // The remark applies only to a shape with both a fill and a pen line. Bricks lie in front of a
    // filled shape and end at the middle of its line, so they cover the inner half of it.
    SayUntilNextPress(
        u"The bricks cover half the outline. To see all of it, undo, remove the shape's fill, and click again"_qs,
        wall.shape->Filled() && wall.shape->PenPattern());
    SetObjectsInOutline({bricks.Copy()}, mDB, target, wall.outermost);
    mWorking = false;
    return true;
}

// The options

/// Draws the bricks on white joints. `millimetres` is the width of the pattern to show.
void DrawPattern(QPainter& painter, const QRectF& place, const aFernPattern& pattern,
                 const PatternToolRec& settings, double millimetres)
{
    // There has to be at least one color, since the index below is taken modulo their number.
    const std::vector<FernColor> colors = PatternJob(settings).Colors();
    // Pixels per millimetre: a view 300 pixels wide that shows 1200 mm has a scale of 0.25, so a
    // brick of 240 mm is 60 pixels long.
    const double scale = place.width() / millimetres;
    painter.save();
    painter.setClipRect(place);
    painter.fillRect(place, Qt::white);
    painter.translate(place.topLeft());
    // A slanted pattern is turned about the center of the place. The origin then moves back by one
    // width in both directions, and the doubled reach below covers a square of two widths around
    // the center. For 300 x 170 the corners are about 172 pixels from the center, well within the
    // 300 that are covered at any angle.
    if (pattern.isAslant) {
        painter.translate(place.width() / 2, place.height() / 2);
        painter.rotate(45);
        painter.translate(-place.width(), -place.width());
    }
    const double reach = (pattern.isAslant ? 2 : 1) * place.width();
    size_t shade = 0;
    // Both loops start one repeat early, so that bricks that extend beyond their repeat also fill
    // the top and left edges; the clip removes the excess. The width and height of a pattern must
    // be above zero, or the loops would not end. An upright pattern is laid only as far down as
    // the place is wide, so the place must not be taller than wide.
    for (double top = -pattern.height * scale; top < reach; top += pattern.height * scale)
        for (double left = -pattern.width * scale; left < reach; left += pattern.width * scale)
            for (const aBrick& brick : pattern.bricks) {
                // The count runs on from one repeat to the next, so the colors do not start over
                // with each repeat.
                const FernColor color = colors[shade++ % colors.size()];
                painter.fillRect(QRectF(left + brick.x * scale, top + brick.y * scale, brick.width * scale,
                                        brick.height * scale),
                                 QColor(color.Red8Bit(), color.Green8Bit(), color.Blue8Bit()));
            }
    painter.restore();
}

// The large sample in the options. It keeps a reference to the edited record, which must outlive
// it, and reads the choices anew whenever it is painted, so a change needs only an update().
class PatternView : public QWidget
{
public:
    explicit PatternView(const PatternToolRec& settings) : mSettings(settings) { setFixedSize(300, 170); }

protected:
    void paintEvent(QPaintEvent*) override
    {
        const aFernPattern& pattern = BrickPatterns()[size_t(mSettings.mPatternStyle)];
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        // Shows at least 1200 mm, and at least two and a half repeats: a pattern 240 mm wide
        // appears five times, while one 600 mm wide gets 1500 mm.
        DrawPattern(painter, rect(), pattern, mSettings, std::max(1200.0, 2.5 * pattern.width));
    }

private:
    const PatternToolRec& mSettings;
};

// The index of a pattern is the value that goes into mPatternStyle, so a new order in
// BrickPatterns() would give stored settings another pattern.
FormChoices PatternChoices()
{
    constexpr QSize kSample(48, 24);
    FormChoices choices;
    for (int index = 0; index < kBrickPatterns; ++index) {
        const aFernPattern& pattern = BrickPatterns()[size_t(index)];
        FormChoice choice(GetLocalizedNSString(QString::fromUtf8(pattern.name)), index);
        QImage sample(kSample, QImage::Format_ARGB32_Premultiplied);
        QPainter painter(&sample);
        painter.setRenderHint(QPainter::Antialiasing);
        // A fresh record has the default color and no noise, so the small samples differ only in
        // their pattern, whatever the user has chosen.
        PatternToolRec plain;
        plain.mPatternStyle = index;
        DrawPattern(painter, sample.rect(), pattern, plain, std::max(600.0, 1.5 * pattern.width));
        // Painting ends before the image is copied, so that the choice gets a finished sample that
        // no painter is still using.
        painter.end();
        choice.sample = sample;
        choices.push_back(choice);
    }
    return choices;
}

void ShowOptions(FWDialog& dialog)
{
    // The rows and the view all work on this one record by reference, so there is nothing to copy
    // back after an edit.
    PatternToolRec& set = dialog.Edit(gPattern);
    auto* const view = new PatternView(set);
    dialog.custom({"mSampleBox", {}}, view, [view] { view->update(); });
    dialog.choice({"mPatternStyle", "Pattern:"}, PatternChoices(), set.mPatternStyle);
    AddColorSourceRow(
        dialog, u"m"_qs, u"Color:"_qs,
        {set.TheColor, set.ThePickerView, set.Color1Choice, set.Color2Choice, set.PrismaChoice});
    // The check box knows only two states: any mode other than fill shows as off, and switching it
    // off stores none.
    dialog.check(
        {"mNoiseModeBtn", "Vary the color from brick to brick"},
        [&set] { return set.ColorNoiseMode == aColorNoiseMode::fill; },
        [&set](bool varies) { set.ColorNoiseMode = varies ? aColorNoiseMode::fill : aColorNoiseMode::none; });
    AddNoiseChart(dialog, set.ColorNoiseMode, set.NoiseAmt, set.BrightnessNoiseAmt,
                  [&set] { return FernColor(set.TheColor); });
}

// Registers the tool. Press and preview both use the unsnapped point, since a snapped one could
// land on a neighboring shape, and the press would then fill something other than what was
// highlighted.
const ProceduralTool kPatternTool({
    .id = fwPatternToolID,
    .name = "Bricks and Tiles",
    .tip = "Click a closed shape to fill it with bricks or tiles at their true size. Single shapes on it, "
           "such as windows, stay free; a group only covers the bricks.",
    .row = ToolRow::needles,
    .place = 3,
    .image = ":/TessagramProTools/Tools/Bricks.svg",
    .needs = ToolNeeds::object,
    .press = [](TGPtr<TGDB> db, TGPoint) { return PatternDraw(db).ToolDraw(db->UnsnappedPt()); },
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            if (const PickedArea wall = ShapeUnder(db, db->UnsnappedPt()); wall && HoldsArea(*wall.shape))
                DrawObj(db, env, *wall.shape, kHiliteFillDraw);
        },
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .options = ShowOptions,
    .help = {.purpose = "Fills elevations and floors with bricks, blocks and tiles at their true size.",
             .steps = {"Draw the outline of the wall. Draw its doors and windows on it, as closed shapes.",
                       "Choose the pattern in the options.",
                       "Click the wall. To see the result first, hold the mouse button; Escape cancels."},
             .keys = {"The bricks are grouped behind the outline, or in front of it if it is filled.",
                      "One outline can hold up to 200,000 bricks."}},
});

} // namespace
