// A plan is read, marked, tidied and cut with the advanced tools.

#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Marks/SectionLineFormat.h"
#include "TessagramPro/Tools/Measuring/MeasureDraw.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/ToolsInHand.h"

#include <random>

using T = TGObjectType;

namespace {

// Adds what the tests on plans share: reading the texts of a section mark, building a row of loose
// pieces and counting what is left of a picture.
class MarkingAPlan : public ProceduralScenario
{
protected:
    static QStringList Labels(const TGObject& section)
    {
        QStringList labels;
        // Looks at the direct members of the group in their order and skips those without text.
        for (const TGObject& member : section.GroupList())
            if (member.TextData())
                labels.append(member.TextData()->GetText());
        return labels;
    }
    static void AppendRow(TGPoint from, TGPoint to, int count, Shapes& shapes)
    {
        // Lines and half circles take turns. From 100 to 500 in 20 pieces each is 20 wide, so the
        // arcs have a radius of 10. A row may run leftwards, which makes the step negative, hence
        // the absolute value for the radius.
        const TGPoint step = (to - from) / count;
        for (int number = 0; number < count; ++number) {
            const TGPoint start = from + step * number;
            shapes.push_back(number % 2 ? ArcShape(start + step / 2, std::abs(step.h) / 2, 270, 180)
                                        : LineShape(start, start + step));
        }
    }
    static int VisiblePixels(const TGObject& bitmap)
    {
        const QImage image = bitmap.Image();
        int count = 0;
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x)
                count += qAlpha(image.pixel(x, y)) > 0;
        return count;
    }
};

} // namespace

TEST_F(MarkingAPlan, TheRulerIsReadAtEveryZoomAndLeavesNothing)
{
    Given({LineShape({100, 100}, {500, 100})});
    const quint64 place = UndoPlace();
    for (const double zoom : {0.25, 1.0, 16.0}) {
        Choose(selectionToolID);
        window->showView({90, 80}, zoom);
        Move({110, 110});
        // Taken with the selection tool and the pointer at rest, so a difference after the drag
        // comes from the ruler.
        const QImage before = Seen();
        Choose(kMeasureToolID);
        // The drag is shortened when zoomed in, to 25 units at 16, so that its end stays in view;
        // at 0.25 and 1 it is the full 400.
        Drag({100, 100}, TGPoint(100, 100) + TGPoint(400, 0) / std::max(zoom, 1.0));
        EXPECT_NE(Seen(), before);
        EXPECT_EQ(UndoPlace(), place);
    }
}

TEST_F(MarkingAPlan, TwoSectionsAreMarkedAndOneIsTurnedRound)
{
    Choose(fwSectionLineToolID);
    for (const auto& [number, v] : {std::pair("1", 150), {"2", 300}}) {
        Pressing({100, double(v)}).Move(At({250, double(v)}));
        // The texts are typed while the button is still held, before the release that finishes the
        // mark.
        Typing({number, "A4"}).Release(At({250, double(v)})).Run();
    }
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_EQ(Labels(Objects()[0]), QStringList({"1", "A4"}));
    EXPECT_EQ(Labels(Objects()[1]), QStringList({"2", "A4"}));

    Choose(selectionToolID);
    // Reads the mark anew at each call, as every drag changes it. The pointer is copied before the
    // first drag for the same reason.
    const auto second = [&] { return GetModSectInfo(Objects()[1]).value(); };
    const TGPoint pointer = second().pointer;
    EXPECT_LT(pointer.v, 300);
    // Dragging the pointer from above the line at 300 to below it turns the section round.
    Drag(pointer, {pointer.h, 340});
    EXPECT_GT(second().pointer.v, 300);
    // Moving the centre must leave the start at 100, so the line is stretched and not shifted, and
    // the texts stay.
    Drag(second().centre, {400, 300});
    EXPECT_TRUE(LiesAt(second().centre, {400, 300}, 1));
    EXPECT_TRUE(LiesAt(second().start, {100, 300}, 1));
    EXPECT_EQ(Labels(Objects()[1]), QStringList({"2", "A4"}));
}

TEST_F(MarkingAPlan, EachCornerOfARoomWithAColumnIsMarkedOnce)
{
    // One outline holds the room and the column, joined at a corner. Of its nine points, (100,
    // 100) occurs three times and (200, 120) twice, which leaves six different corners to mark.
    Given({PolyShape({{100, 100},
                      {300, 100},
                      {300, 200},
                      {100, 100},
                      {200, 120},
                      {250, 120},
                      {250, 150},
                      {200, 120},
                      {100, 100}})});
    Choose(fwMarkerToolID);
    player->KeyDown(Qt::Key_Alt);
    Clicking({170, 100}).KeyUp(Qt::Key_Alt).Run();
    EXPECT_EQ(Objects().size(), 1u + 6u);
}

TEST_F(MarkingAPlan, LampsAreStampedAlsoIntoAnotherDrawingThenSelectedAndCounted)
{
    TGDB library;
    TGSymbolDataRef lamp;
    lamp.List().Append(&library, CircleShape({0, 0}, 10));
    library.AddSymbol(lamp);
    SetCurrentSymbol(&library, library.SymbolList()[0]);
    Given({MakeSymbol(db, {100, 100}, true)});
    // With no current symbol, the stamp has to take its lamp from the drawing.
    SetCurrentSymbol(nullptr, TGObject());

    TGDrawingDocument* const plan = document;
    Choose(fwRubberStampToolID);
    // The first click picks up the lamp at 100 by its edge, 10 to the right of its middle. The
    // next two therefore put lamps at 200 and 300, not at 210 and 310.
    Clicking({110, 100}), Clicking({210, 100}), Clicking({310, 100}).Run();
    Show(NewDocument());
    db->SetGridSnap(false);
    window->showView({0, 0}, 1);
    Clicking({210, 200}).Run();
    TGDB saved;
    // Writing and reading back shows that the second drawing has its own definition of the lamp.
    // The offset of 10 still holds, so a click at 210 gives a middle at 200.
    OpenFileTX10(&saved, WriteTX10File(db));
    EXPECT_EQ(saved.SymbolList().size(), 1);
    ASSERT_EQ(LiveObjects(saved.CurrentList()).size(), 1);
    EXPECT_TRUE(LiesAt(LiveObjects(saved.CurrentList())[0].Bounds().MidPt(), {200, 200}, 0.01));

    Show(plan);
    Choose(fwMarqueeToolID);
    Dragging({70, 85}, {225, 70}), Clicking({230, 135}).Run();
    EXPECT_EQ(Selected(), "xx-");
    Choose(fwPolygonMarqueeToolID);
    Dragging({180, 80}, {330, 80}), Clicking({330, 130}), Clicking({180, 130}), Clicking({180, 80}).Run();
    EXPECT_EQ(Selected(), "-xx");
    Choose(fwFingerToolID);
    Drag({250, 60}, {330, 125});
    EXPECT_EQ(Selected(), "--x");

    Choose(TGPickboard::GetToolByToolName("Count")->ToolID());
    const auto count = [this] {
        int shown = -1;
        ChangeOptions(-15, [&](QDialog& dialog) { shown = dialog.findChild<QLineEdit*>()->text().toInt(); });
        return shown;
    };
    // The counter is read first and the difference compared, so a number left from before does not
    // matter.
    const int before = count();
    Drag({60, 104}, {340, 104});
    EXPECT_EQ(count() - before, 3);
}

TEST_F(MarkingAPlan, StraysComeOntoOneLayerWithTheTextStillOnItsBox)
{
    db->AddLayer();
    const std::shared_ptr<TGLayer> plan = db->GetLayer(0), strays = db->GetLayer(1);
    db->SetCurrentLayerIndex(1);
    Given({BoxShape(T::rect, {200, 100, 300, 160}), LineShape({210, 130}, {290, 130})});
    db->SetCurrentLayerIndex(0);
    Choose(fwTornadoToolID);
    // The current layer is empty and the shapes are on the other one; the drag round them must
    // bring them over in their old order, with the line in front of the box.
    Drag({150, 50}, {350, 200});
    EXPECT_TRUE(LiveObjects(strays->LayerList()).empty());
    EXPECT_TRUE(
        SameShapes(Objects(), {BoxShape(T::rect, {200, 100, 300, 160}), LineShape({210, 130}, {290, 130})}));
    EXPECT_EQ(Objects().back().ObjectType(), T::line) << "it lies in front";
}

TEST_F(MarkingAPlan, FortyLooseLinesAndArcsBecomeOneOutline)
{
    Shapes loose = {LineShape({500, 100}, {500, 300}), LineShape({100, 300}, {100, 100})};
    AppendRow({100, 100}, {500, 100}, 20, loose);
    AppendRow({500, 300}, {100, 300}, 18, loose);
    ASSERT_EQ(loose.size(), 40);
    // The fixed seed repeats the same shuffled order, so the join cannot rely on neighbours being
    // listed together and a failure can be reproduced.
    std::ranges::shuffle(loose, std::mt19937(1));
    Given(loose);
    Choose(fwJoinToolID);
    // The drag at 200 meets just the two upright lines; the other 38 pieces must be found through
    // their ends.
    Pressing({500, 200}).KeyDown(Qt::Key_Shift), Releasing({100, 200}).KeyUp(Qt::Key_Shift).Run();
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(Objects()[0].Closed());
    // The top is at 90 because the arcs of the upper row rise by their radius of 10 above 100.
    EXPECT_TRUE(LiesAt(Objects()[0].Bounds().TopLeft(), {100, 90}, 0.1));
    Undo();
    EXPECT_TRUE(SameShapes(Objects(), loose));
}

TEST_F(MarkingAPlan, APictureIsCutAlongAFreeLineWithoutLosingAPixel)
{
    QImage image(200, 150, QImage::Format_ARGB32);
    image.fill(Qt::darkBlue);
    TGObject picture(T::bits);
    picture.SetImage(image);
    // The picture is 200 by 150 pixels in a frame of the same size, so each unit of the drawing is
    // one pixel.
    picture.SetDestRect({100, 100, 300, 250});
    picture.SetCropRect({100, 100, 300, 250});
    Given({picture});
    Choose(TGPickboard::GetToolByToolName("Freehand Knife")->ToolID());
    Pressing({90, 160});
    // The cut waves between 140 and 200, inside the picture's height, and starts and ends outside
    // its sides, so it divides the picture fully.
    for (double h = 100; h <= 310; h += 10)
        player->Move(At({h, 170 + 30 * std::sin(h / 20)}));
    player->Release(At({310, 170})).Run();
    ASSERT_EQ(Objects().size(), 2);
    // The visible pixels of both parts must add up to 30000: a lost one would make the sum
    // smaller, one kept in both parts larger.
    EXPECT_EQ(VisiblePixels(Objects()[0]) + VisiblePixels(Objects()[1]), 200 * 150);
    EXPECT_GT(VisiblePixels(Objects()[0]), 5000);
    EXPECT_GT(VisiblePixels(Objects()[1]), 5000);
}
