/*
 * Draws the outlines, handles, highlights and marks that tools show while they work, and checks
 * the resulting pixels. OnScreen draws at a chosen zoom into an image, which is then compared with
 * another picture or measured with Inked. Sizes meant in pixels are divided by the zoom first, so
 * that one picture can serve several zooms. Some tests collect the points of a mark instead, or
 * compare objects before and after drawing. ShowingTool and ShiftedTool take the place of real
 * tools: one keeps items to draw them later, the other moves its results sideways.
 */
#include "../../Tessagramdb/DrawingPage.h"
#include "../../Tessagramdb/SampleObjects.h"
#include "Harness/Pictures.h"
#include "QuorCommon/TGAngles.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Feedback/ObjectOutlines.h"
#include "TessagramPro/Feedback/Protractor.h"
#include "TessagramPro/Feedback/ToolHandles.h"
#include "TessagramPro/Operations/LineCut.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/TGTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Drawing/TGDrawingContainer.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <gtest/gtest.h>

using T = TGObjectType;

namespace {

/// Only stores the items that it receives.
class ShowingTool : public TGTool
{
public:
    explicit ShowingTool(TGPtr<TGDB> db) : mDB(db) {}

    TGPtr<TGDB> db() const override { return mDB; }
    // The item is copied because the reference may be to a temporary, as in
    // addConstructionObjectRaw, which is gone before anything is drawn.
    void addConstructionItem(const TGConstructionItem& item) override { items.push_back(item.Copy()); }
    // The items are drawn at the zoom of the surface, but their bounds are taken at the zoom of
    // the database. The two must be equal for the bounds to fit what is drawn.
    TGRect drawConstructionItems(TGStrokeworks* env) const override
    {
        for (const auto& item : items)
            item->Draw(env, env->Zoom());
        return constructionItemBounds();
    }
    TGRect constructionItemBounds() const override
    {
        TGRect bounds;
        for (const auto& item : items)
            bounds |= item->Bounds(mDB->Zoom());
        return bounds;
    }

    // Reaching this method fails the running test without ending it. Feedback has to arrive
    // through the raw variant or as a finished item.
    void addConstructionObject(const TGObject&) override { ADD_FAILURE() << "It would turn red"; }
    void addConstructionObjectRaw(const TGObject& raw) override
    {
        addConstructionItem(TGConstructionTGObject(raw, true));
    }
    void clearConstructionItems() override {}
    void setNeedsDisplayInRect(const TGRect&) override {}
    void setToolID(const TGToolID&) override {}
    void enterNewMousePt() override {}
    void cycleToolLoop() override {}
    void completeEditing() override {}
    void cancelEditing() override {}
    bool allowsPicking() override { return false; }
    bool requiresSelection() override { return false; }
    bool tracking() const override { return false; }
    bool inEditingSession() const override { return false; }
    bool returnControlToTool() override { return false; }
    TGToolID toolID() const override { return {}; }
    TGPoint trackPt() const override { return {}; }
    TGPoint rawTrackPt() const override { return {}; }
    TGPoint savedLastClick() const override { return {}; }
    TGPoint dbSnappedPtFromEvent(const Platform::Event&) override { return {}; }
    TGDrawingPhase phase() const override { return {}; }
    // Both lists are the same vector, which this class itself never fills.
    std::vector<TGPoint>& pts() override { return mPoints; }
    std::vector<TGPoint>& rawPts() override { return mPoints; }
    const std::vector<Platform::Event>& rawEvents() const override { return mEvents; }

    std::vector<std::shared_ptr<TGConstructionItem>> items;

private:
    TGPtr<TGDB> mDB;
    std::vector<TGPoint> mPoints;
    std::vector<Platform::Event> mEvents;
};

using Drawing = std::function<void(TGStrokeworks*)>;

// The size is in pixels, and dividing it by the zoom gives the part of the page to draw. For
// example, 420 by 600 pixels at zoom 4 show 105 by 150 units, so the image keeps its size at any
// zoom.
QImage OnScreen(const QSizeF& pixels, double zoom, const Drawing& draw)
{
    return DrawnOnPage({{0, 0}, pixels / zoom}, zoom, draw);
}

// Returns the smallest box around all pixels that are not pure white, so even a faint edge pixel
// counts. An entirely white picture gives a null rectangle, with width and height 0.
QRect Inked(const QImage& picture)
{
    QRect box;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            if (picture.pixel(x, y) != qRgb(255, 255, 255))
                box |= QRect(x, y, 1, 1);
    return box;
}

// Takes both angles in degrees, while the object stores radians. A negative sweep runs the other
// way.
TGObject Arc(const TGRect& circle, double start, double sweep)
{
    TGObject arc(T::arc);
    arc.SetUnRtRect(circle);
    arc.SetStartAngle(DegToRad(start));
    arc.SetArcAngle(DegToRad(sweep));
    return arc;
}

/// A row of objects that looks the same at any zoom.
std::vector<TGObject> Row(double top, double zoom)
{
    std::vector<TGObject> row;
    // The cell depends on how many objects the row already has, so each one lands 60 pixels to the
    // right of the one before. The third starts at 10 + 120 = 130 pixels, which is 32.5 units at
    // zoom 4.
    const auto cell = [&] { return TGRect(10, 8, 50, 32) + TGPoint(60.0 * double(row.size()), top); };
    const auto add = [&](T type, double pen, const auto& shape) {
        TGObject object(type);
        // The shape comes first because it may replace the whole object, as the arc does. A pen or
        // fill set earlier would be lost.
        shape(object, cell() / zoom);
        object.SetLineWidth(pen / zoom);
        object.SetFillPattern(kBlackPat());
        object.SetFillColor(kGreenColor());
        row.push_back(object);
    };
    const auto turned = [](TGObject& object, const TGRect& box) {
        object.SetUnRtRect(box);
        object.SetRotationAngle(0.2);
    };
    add(T::line, 7, [](TGObject& line, const TGRect& box) {
        line.SetLine({box.BottomLeft(), box.TopRight()});
    });
    add(T::rect, 1, [](TGObject& rect, const TGRect& box) { rect.SetDataRect(box); });
    add(T::rrect, 1, [&](TGObject& rect, const TGRect& box) {
        turned(rect, box);
        rect.SetOvalRad(16 / zoom);
    });
    add(T::rOval, 1, turned);
    // This oval has a fill but no pen, so the sheet also shows what each flavor makes of an object
    // without an outline.
    row.back().SetPenPattern(kNonePat());
    add(T::arc, 1, [](TGObject& arc, const TGRect& box) { arc = Arc(box, 20, 250); });
    add(T::smooth, 1, [](TGObject& curve, const TGRect& box) {
        curve.SetPolygonRef(TGPolygonRef({box.BottomLeft(), box.TopLeft(), box.TopRight(), box.BottomMid()}));
    });
    add(T::bits, 1, [&](TGObject& bitmap, const TGRect& box) {
        QImage image(2, 2, QImage::Format_RGB32);
        image.fill(Qt::lightGray);
        bitmap.SetImage(image);
        bitmap.SetDestRect(box);
        bitmap.SetCropRect(box);
        bitmap.SetRotationAngle(0.2);
    });
    return row;
}

void DrawFlavorSheet(const FeedbackTarget& target)
{
    // Each flavor has a row of its own, 40 pixels below the previous one, and a row of seven
    // objects is 420 pixels wide.
    for (int flavor = kNormalDraw; flavor <= kFaintGuidelineDraw; ++flavor)
        for (const TGObject& object : Row(40 * flavor, target.Zoom()))
            DrawObj(target, object, aDrawFlavor(flavor));
}

void DrawMarkSheet(TGStrokeworks* env)
{
    const double zoom = env->Zoom();
    const auto at = [zoom](double x, double y) { return TGPoint(x, y) / zoom; };
    env->SetFillColor(Platform::Colors::LightGray);
    // On gray, any white parts of the handles show up too, which they would not on the white page.
    env->FillRect({at(0, 0), at(240, 30)});
    double x = 15.3;
    // The exchange hands out the old x and then moves on by 22, so the handles lie at 15.3, 37.3
    // and so on up to 147.3. The fractions put them between whole pixels.
    for (const HandlePainter& draw : {DrawStdHndl, DrawLrgStdHndl, DrawCornerHndl, DrawEditHandle,
                                      DrawBezCtlHndl, DrawLrgBezCtlHndl, DrawCenterHndl})
        draw(env, at(std::exchange(x, x + 22), 15.8));
    DrawExplodePt(env, at(180.3, 15.8));
    ExplodePts(nullptr, env, at(205, 15), at(211, 17));

    DrawScreenLine(nullptr, env, at(10, 40), at(70, 50));
    DrawScreenGuideLine(nullptr, env, at(10, 50), at(70, 60));
    DrawGrayScreenLine(nullptr, env, at(10, 60), at(70, 70));
    YellowHiliteLine(nullptr, env, at(10, 80), at(70, 90));
    FrameArcStartEndLines(nullptr, env, Arc({at(40, 130), 25 / zoom, 25 / zoom}, 0, 120));
    DrawPerpSnapMark(env, {at(20, 160), at(60, 150)});
    DrawTangSnapMark(env, {at(50, 160), at(90, 150)});
    DrawProtractor(env, at(90, 160), at(210, 160), at(400, 0), Arc({at(0, 0), at(9, 9)}, 90, -75));
}

TEST(Feedback, FlavorsLookTheSameAtAnyZoom)
{
    for (const double zoom : {1, 4})
        EXPECT_TRUE(
            MatchesPicture(OnScreen({420, 600}, zoom, DrawFlavorSheet), "Flavors", {48, kEveryStroke.share}))
            << zoom;
}

TEST(Feedback, MarksLookTheSameAtAnyZoom)
{
    for (const double zoom : {1.0, 4.0, 0.5})
        EXPECT_TRUE(MatchesPicture(OnScreen({240, 180}, zoom, DrawMarkSheet), "Marks", kEveryStroke)) << zoom;
}

TEST(Feedback, AToolShowsWhatASurfaceShows)
{
    TGDB db;
    db.SetWYSIWYG(true);
    db.SetZoom(4);
    const auto draw = [](const FeedbackTarget& target) {
        for (const aDrawFlavor flavor :
             {kStrokeDraw, kHiliteFillDraw, kYellowHiliteDraw, kFaintGuidelineDraw})
            for (const TGObject& object : Row(10 * flavor - 20, 4))
                DrawObj(target, object, flavor);
        DrawCornerHndl(target, {2.1, 2.1});
        DrawExplodePt(target, {10.1, 2.1});
    };
    ShowingTool tool(&db);
    // Here the tool only collects items. They reach a surface in drawConstructionItems, and the
    // result has to equal what the same calls draw directly.
    draw(&tool);
    const QImage shown =
        OnScreen({440, 180}, 4, [&](TGStrokeworks* env) { tool.drawConstructionItems(env); });
    EXPECT_TRUE(SamePicture(shown, OnScreen({440, 180}, 4, draw), "ToolTwin", {0, 0}));
    // The bounds are in drawing units, so 4 times their size gives pixels. Ink outside them would
    // be left behind by a redraw that is limited to the bounds.
    EXPECT_TRUE(QRectF(tool.constructionItemBounds() * 4).contains(Inked(shown)));
}

TEST(Feedback, NoFlavorChangesTheObjectOrTheSurface)
{
    TGDB db;
    std::vector<TGObject> objects = SampleObjects();
    // The text is made in place, in the new last element of the list.
    CreateTextObject("Hall", 12, false, false, 0, {20, 20}, objects.emplace_back());
    OnScreen({60, 60}, 1, [&](TGStrokeworks* env) {
        // A width of 17 is unlikely to be set by any drawing, so a flavor that doesn't restore the
        // width is noticed below.
        env->SetLineWidth(17);
        for (const TGObject& object : objects) {
            const QByteArray before = object.Flatten();
            // The numbers are cast whether or not a flavor has that value, so unknown ones must
            // leave the object alone as well.
            for (int flavor = -1; flavor <= 15; ++flavor)
                DrawObj(&db, env, object, aDrawFlavor(flavor));
            EXPECT_EQ(object.Flatten(), before) << int(object.ObjectType());
        }
        EXPECT_EQ(env->Context()->LineWidth(), 17);
        EXPECT_TRUE(env->SimulateThinLines());
    });
}

TEST(Feedback, ADimensionWithoutItsValueLiesOnYellow)
{
    TGObject dimension(T::dimLine);
    dimension.SetLine({{0, 70}, {100, 70}});
    dimension.SetTextRect({20, 20, 80, 40});
    // Text and units are set anew in each call, so the cases share one dimension without depending
    // on their order.
    const auto pixel = [&](const char* text, int units, aDimLineBox box, QPoint where) {
        dimension.SetDimText(text);
        dimension.SetUnits(units);
        return OnScreen({100, 80}, 1, [&](TGStrokeworks* env) { StrongDrawDimLineObj(env, dimension, box); })
            .pixelColor(where);
    };
    // The point (19, 30) lies just left of the text, which starts at 20. It is yellow if the text
    // lacks the markers around its value, and white if it has them.
    EXPECT_EQ(pixel("1", 6, kNoDimBox, {19, 30}), QColor(Qt::yellow));
    EXPECT_EQ(pixel("^1^", 6, kNoDimBox, {19, 30}), QColor(Qt::white));
    EXPECT_EQ(pixel("^1^", 6, kThinDimBox, {19, 30}), QColor(0, 128, 0));
    // The thin box covers 19 but not 17, while the bold one reaches 17.
    EXPECT_EQ(pixel("^1^", 6, kThinDimBox, {17, 30}), QColor(Qt::white));
    EXPECT_EQ(pixel("^1^", -7, kBoldDimBox, {17, 30}), QColor(164, 29, 30));
}

TEST(Feedback, AGuideLineCrossesTheDrawing)
{
    TGDB db;
    TGObject guide(T::guideLine);
    guide.SetLine({{20, 10}, {30, 10}});
    const QImage picture = OnScreen({80, 20}, 1, [&](auto env) { DrawObj(&db, env, guide, kBoldRedDraw); });
    // The guide is given from 20 to 30 but inks the full width of 80, so its two points only set
    // its direction.
    EXPECT_EQ(Inked(picture).width(), 80);
}

TEST(Feedback, TheKnifeShowsWhatItWouldCutAndChangesNothing)
{
    TGObject locked = LineShape({10, 60}, {90, 60});
    locked.SetLocked(true);
    // The knife runs down at 40. It crosses the first line, passes the second, which starts at 50,
    // and crosses the third, which is locked.
    Scene scene({}, {LineShape({20, 30.5}, {70, 30.5}), LineShape({50, 45}, {90, 45}), locked});
    const auto shown = [&](bool selectedOnly) {
        const LineCut knife(&scene.db, {40, 5}, {40, 75}, selectedOnly, false);
        return Inked(OnScreen({100, 80}, 1, [&](TGStrokeworks* env) { knife.DrawLiveList(env); }));
    };
    EXPECT_TRUE(shown(false).contains(QRect(20, 26, 50, 9))) << "the first line, and a star on it";
    // The box ends above 45, so it also proves that neither the other two lines nor the knife's
    // own path is drawn.
    EXPECT_TRUE(QRect(18, 24, 54, 13).contains(shown(false)));
    // Nothing has been selected here, so a knife for selected objects only has nothing to show.
    EXPECT_TRUE(shown(true).isNull());
    EXPECT_TRUE(scene.Unchanged());
}

TEST(Feedback, ALegIsHighlightedInThePenOfItsObject)
{
    TGObject bitmap(T::bits), box(T::rect);
    bitmap.SetLineWidth(9);
    box.SetLineWidth(3);
    Scene scene({}, {box, bitmap});
    PickInfoRec pick(&scene.db);
    // At 20.5 the line runs through the middle of pixel row 20. A pen of 1 then fills just that
    // row and a pen of 3 the rows 19 to 21, which makes the heights below exact.
    const TGPoint a(20, 20.5), b(60, 20.5);
    // The pick is captured by reference, so each call draws with the object picked last.
    const auto leg = [&] {
        return OnScreen({80, 40}, 1, [&](TGStrokeworks* env) { HiliteLine(env, a, b, pick); });
    };
    EXPECT_EQ(Inked(leg()).height(), 1) << "nothing is picked";
    pick.SetTheObjS(scene[0]);
    EXPECT_EQ(Inked(leg()).height(), 3);
    EXPECT_NEAR(leg().pixelColor(40, 20).redF(), TGUserDefaults::HiliteColor().Red(), 0.01);
    pick.SetTheObjS(scene[1]);
    EXPECT_EQ(Inked(leg()).height(), 1) << "a picture has no pen";
    // The end marks are 4 pixels wide and reach 2 beyond the points, from 18 up to 62, which gives
    // the width of 44.
    EXPECT_EQ(Inked(OnScreen({80, 40}, 1, [&](TGStrokeworks* env) { HiliteLinePts(env, a, b, pick); })),
              QRect(18, 18, 44, 4));
}

/// Shows its results farther to the right.
struct ShiftedTool : BaseTool
{
    using BaseTool::BaseTool;
    bool ToolDraw(TGPoint) override { return false; }
    void MapPoint(TGPoint& point) const override { point.h += shift; }
    // Objects must move by the same distance as points, or marks made from both would come apart.
    void MapObject(TGObject& object) const override { object.Offset(mDB, {shift, 0}); }
    double shift = 30;
};

TEST(Feedback, DoesNotWaitUntilAPageIsRendered)
{
    TGDrawingContainer blank({0, 0, 40, 30}, 1, true, 0.1);
    blank.BeginRecording();
    blank.EndRecording();
    TGObject page;
    ASSERT_TRUE(CreatePDF(blank.PDFData(), page));
    const QImage picture =
        OnScreen({60, 50}, 1, [&](TGStrokeworks* env) { DrawObj(env, page, kNormalDraw); });
    EXPECT_EQ(Inked(picture), QRect(0, 0, 40, 30)) << "a grey area stands in for it";
}

TEST(Feedback, AToolShowsItsMarksWhereItsPlaneLies)
{
    TGDB db;
    ShiftedTool tool(&db);
    // The view starts at the given left edge. With a shift of 30 a point at 10 is drawn at 40, and
    // in a view from 30 it shows at 10 again, just as without shift in a view from 0.
    const auto sheet = [&](double left) {
        return DrawnOnPage({left, 0, 230, 120}, 1, [&](TGStrokeworks* env) {
            tool.DrawAGuideline(env, {10, 10}, {60, 20});
            tool.DrawPerpSnapAtA(true, env, {{10, 30}, {60, 40}});
            tool.DrawTangSnapAtA(true, env, {{30, 30}, {60, 40}});
            tool.DrawProtractor(env, {10, 110}, {70, 110}, {200, 0}, Arc({0, 0, 9, 9}, 90, -60));
            tool.ShowAngleTipInfo(env, {90, 30}, {100, 30}, 60);
            tool.ShowNumberTimesAngleTipInfo(env, {190, 80}, {180, 80}, 3, 20);
        });
    };
    const QImage shifted = sheet(30);
    tool.shift = 0;
    EXPECT_TRUE(SamePicture(shifted, sheet(0), "ToolPlane"));
    EXPECT_TRUE(MatchesPicture(shifted, "ToolMarks"));
}

TEST(Handles, AreHitWhereTheyAreSeen)
{
    TGDB db;
    // The side is in pixels: 4 up to a zoom of 5.5, and 8 at 6.
    for (const auto& [zoom, side] : {std::pair(1.0, 4), {4.0, 4}, {5.5, 4}, {6.0, 8}}) {
        db.SetZoom(zoom);
        const TGPoint point = TGPoint(22, 22) / zoom;
        TGRect hit;
        CalcScaledHndl(&db, hit, point);
        const QRect seen =
            Inked(OnScreen({44, 44}, zoom, [&](TGStrokeworks* env) { DrawScaledHndl(env, point); }));
        EXPECT_EQ(seen, QRect(22 - side / 2, 22 - side / 2, side, side)) << zoom;
        // The hit area is in drawing units and has to be scaled to match the pixels exactly.
        EXPECT_EQ(QRectF(hit * zoom), QRectF(seen)) << zoom;
    }

    db.SetZoom(2);
    short index = -1;
    // At zoom 2 half a handle of 4 pixels is 1 unit. A distance of 1 still hits, 1.01 misses, and
    // a miss leaves the index as it was.
    EXPECT_FALSE(IsGoodPolyHandle(&db, {11.01, 10}, {10, 10}, 3, index));
    EXPECT_EQ(index, -1);
    EXPECT_TRUE(IsGoodPolyHandle(&db, {11, 10}, {10, 10}, 3, index));
    EXPECT_EQ(index, 3);
}

TEST(Handles, ARecordShowsWhatItsKindAsks)
{
    struct Case
    {
        EditHandleRec record;
        int bezier, node, polygon; // the width of what is drawn
    };
    // An empty record draws nothing. Node handles appear in all three ways of drawing, control
    // handles never on a polygon, and on a Bézier curve only if their second value is true.
    for (const Case& test : {Case{{}, 0, 0, 0},
                             {{kNodeHdl, false}, 4, 4, 4},
                             {{kNodeHdl, true}, 6, 6, 6},
                             {{kControlHdl, false}, 0, 6, 0},
                             {{kControlHdl, true}, 6, 6, 0}}) {
        const auto width = [](const Drawing& draw) { return Inked(OnScreen({20, 20}, 1, draw)).width(); };
        const TGPoint point(10, 10);
        EXPECT_EQ(width([&](auto env) { test.record.DrawBezHdl(nullptr, env, point, false); }), test.bezier);
        EXPECT_EQ(width([&](auto env) { test.record.DrawNodeHdl(nullptr, env, point); }), test.node);
        EXPECT_EQ(width([&](auto env) { test.record.DrawPolyHdl(nullptr, env, point); }), test.polygon);
    }
}

/// The end points of all ticks, alternating between inner and outer ones.
std::vector<TGPoint> Ticks(double sweep, const TGPoint& pointer, double zoom = 1)
{
    std::vector<TGPoint> ends;
    OnScreen({8, 8}, zoom, [&](TGStrokeworks* env) {
        // The arc only supplies the sweep, since the radius comes from the first two points: here
        // it is 100, although the arc's is 1. The callback sees both ends of each tick and leaves
        // them unchanged.
        DrawProtractor(env, {0, 0}, {100, 0}, pointer, Arc({-1, -1, 1, 1}, 90, -sweep),
                       {.mapPoint = [&](TGPoint& point) { ends.push_back(point); }});
    });
    return ends;
}

TEST(Protractor, HasATickForEachDegree)
{
    for (const double sweep : {35, -35}) {
        // A sweep of 35 degrees has ticks from 0 to 35, both included, hence 36 ticks with two
        // ends each.
        const std::vector<TGPoint> ends = Ticks(sweep, {500, 0}, 4);
        ASSERT_EQ(ends.size(), 2 * 36u);
        // A tick is 3 pixels long, or 7 at every tenth degree. At zoom 4 the outer ends therefore
        // lie at 100.75 and 101.75.
        for (std::size_t degree = 0; degree <= 35; ++degree)
            EXPECT_NEAR(ends[2 * degree + 1].Length(), 100 + (degree % 10 ? 3 : 7) / 4.0, 1e-9);
        EXPECT_NEAR(RadToDeg(ends.back().Angle()), -sweep, 1e-9);
    }
}

TEST(Protractor, StaysClearOfThePointer)
{
    // The ticks keep 20 pixels inside the pointer's distance but never go beyond 100: a pointer at
    // 130 allows the full 100, one at 110 gives 90 and one at 26 gives 6. At 25 too little would
    // be left, and they return to 100. The first tick lies on the horizontal axis, so its h is the
    // radius.
    for (const auto& [pointer, radius] : {std::pair(130, 100), {110, 90}, {26, 6}, {25, 100}})
        EXPECT_NEAR(Ticks(10, TGPoint(0, pointer)).front().h, radius, 1e-9);
    // At zoom 4 the gap of 20 pixels is 5 units, so a pointer at 50 gives 45.
    EXPECT_NEAR(Ticks(10, {0, 50}, 4).front().h, 45, 1e-9);
}

TEST(Protractor, ASweepWithoutEndDrawsNothing)
{
    // With a tick for each degree, an infinite sweep would have no last tick, and a sweep that is
    // not a number has no count at all.
    for (const double sweep : {INFINITY, NAN}) {
        const QImage picture = OnScreen({60, 60}, 1, [&](TGStrokeworks* env) {
            DrawProtractorTicks(env, 7, 3, {30, 30}, {50, 30}, sweep);
            DrawProtractor(env, {30, 30}, {50, 30}, {500, 0}, Arc({0, 0, 1, 1}, 0, sweep));
        });
        EXPECT_TRUE(Inked(picture).isNull());
    }
}

} // namespace
