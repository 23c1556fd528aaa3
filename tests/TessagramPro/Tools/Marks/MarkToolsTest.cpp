/*
 * Plays pointer and key gestures into a drawing window and checks what the marker, section line
 * and rubber stamp tools leave in the drawing. Calls such as Clicking and Pressing queue their
 * events on the player, and nothing is checked until a Run has played them. Results are read from
 * Objects(), where v grows downwards, and an Undo often follows to show that a gesture made one
 * step. The tool settings and the object held by the stamp live outside the drawing, so they carry
 * over from one gesture, and even one document, to the next.
 */
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "TessagramPro/Tools/Marks/CloneObject.h"
#include "TessagramPro/Tools/Marks/MarkerSettings.h"
#include "TessagramPro/Tools/Marks/SectionLineFormat.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/ToolsInHand.h"

#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

class MarkTools : public ProceduralScenario
{
protected:
    // The marker and section line settings are globals that outlive a test. Without this reset, a
    // centre mark chosen in one test would still be the marker shape in the next.
    ~MarkTools() override
    {
        g2DMkrToolSet = {};
        gStdSectChoices = {};
    }

    // Queues the key presses, then whatever the gesture queues, then the key releases, and plays
    // them all with one Run. The gesture therefore needs no Run of its own; one inside it would
    // play its events before the releases are queued.
    void With(const std::vector<Qt::Key>& keys, const std::function<void()>& gesture)
    {
        for (const Qt::Key key : keys)
            player->KeyDown(key);
        gesture();
        for (const Qt::Key key : keys)
            player->KeyUp(key);
        player->Run();
    }
    int Markers() const
    {
        // Objects that are not external groups are mapped to the zero UUID, so the marker UUID is
        // asked for only where the type fits. A marker placed as a plain group is not counted.
        return int(std::ranges::count(Objects(), XTNLObjectUUID::MarkerObjID, [](const TGObject& object) {
            return object.ObjectType() == T::xtnlGrp ? object.XTNLObjectUUID() : TGUUID::Zero();
        }));
    }
};

TEST_F(MarkTools, AMarkerGoesWhereItIsClickedOrDraggedAndOntoEveryCorner)
{
    Choose(fwMarkerToolID);
    Dragging({300, 300}, {400, 320}), player->Run();
    ASSERT_EQ(Markers(), 1);
    EXPECT_NEAR(LineLength(Objects()[0].Bounds().MidPt(), TGPoint(400, 320)), 0, 1);
    EXPECT_TRUE(Objects()[0].Selected());

    Given({PolyShape({{100, 100}, {200, 100}, {200, 200}, {100, 200}, {100, 100}}),
           LineShape({500, 50}, {500, 150})});
    // The outline has five points but four corners, as the last point repeats the first. With the
    // marker from the drag that makes 1 + 4 = 5.
    With({Qt::Key_Alt}, [&] { Clicking({150, 100}); });
    EXPECT_EQ(Markers(), 5);
    With({Qt::Key_Alt}, [&] { Clicking({500, 100}); });
    EXPECT_EQ(Markers(), 5);
    // One Undo removes all four corner markers. It also shows that the click on the line, which
    // has no corners to mark, left no step of its own.
    Undo();
    EXPECT_EQ(Markers(), 1);
}

TEST_F(MarkTools, TheCornersOfAPolygonOnALockedLayerAreMarkedOnTheCurrentOne)
{
    const auto plan = db->CurrentLayer();
    Given({PolyShape({{100, 100}, {200, 100}, {200, 200}})});
    db->AddLayer();
    SetLayerLocked(db, plan, true);
    Choose(fwMarkerToolID);
    With({Qt::Key_Alt}, [&] { Clicking({150, 100}); });
    // The locked layer still holds just its polygon, so the three markers, one for each corner,
    // went to the layer added after it.
    EXPECT_EQ(LiveObjects(plan->LayerList()).size(), 1);
    EXPECT_EQ(Markers(), 3);
}

TEST_F(MarkTools, ThePanesNameWhatTheyMakeAndShowItsLook)
{
    for (const auto& [tool, title] :
         {std::pair(fwSectionLineToolID, u"Edit - Section Line"_qs), {fwMarkerToolID, u"Edit - Marker"_qs}}) {
        Choose(tool);
        Dragging({100, 200}, {300, 200}), player->Run();
        const TGObject made = Objects()[0];
        // The white pen is set on a part inside the group, not on the group itself, so the pane
        // can show white only if it looks into the parts.
        made.GroupList()[0].SetPenColor(kWhiteColor());
        Undo();
        Given({made});
        Choose(selectionToolID);
        db->SelectAll();
        player->Run();
        ASSERT_TRUE(db->EditTitleField());
        EXPECT_EQ(db->EditTitleField()->text(), title);
        EXPECT_EQ(db->GetSelectionInfo()->Attributes().PenColor(), kWhiteColor());
        // Takes the given object out again, so that Objects()[0] is the new object in the next
        // round.
        Undo();
    }
}

TEST_F(MarkTools, AnyObjectBecomesAMarkerButALockedOne)
{
    Given({LineShape({300, 50}, {300, 150}), LineShape({500, 50}, {500, 150})});
    db->CurrentList().LastObject()->SetLocked(true);
    Choose(fwMarkerToolID);
    for (const TGPoint& place : {TGPoint(300, 100), TGPoint(500, 100)})
        With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking(place); });
    // The unlocked line was replaced, not added to: there are still two objects, one a marker that
    // holds the line unchanged and one the locked line.
    EXPECT_EQ(Markers(), 1);
    ASSERT_EQ(Objects().size(), 2);
    EXPECT_TRUE(SameShape(Objects()[0].GroupList()[0], LineShape({300, 50}, {300, 150})));
    Undo();
    EXPECT_EQ(Markers(), 0);
}

TEST_F(MarkTools, TheStampWorksInAnotherDrawingToo)
{
    Given({LineShape({100, 100}, {200, 100})});
    Choose(fwRubberStampToolID);
    Clicking({150, 100}), player->Run();
    Clicking({150, 200}), player->Run();
    // The line was picked up at its middle, (150, 100), so a click at (150, 200) puts the copy's
    // middle there and its ends at h 100 and 200.
    EXPECT_TRUE(
        SameShapes(Objects(), {LineShape({100, 100}, {200, 100}), LineShape({100, 200}, {200, 200})}));
    Show(NewDocument());
    // With snapping on, the click could be moved to a grid point and the copy would miss the exact
    // ends expected below.
    db->SetGridSnap(false);
    window->showView({0, 0}, 1);
    Clicking({350, 300}), player->Run();
    EXPECT_TRUE(SameShapes(Objects(), {LineShape({300, 300}, {400, 300})}));
    // An Alt-click picks up instead of stamping. Here it hits nothing, which empties the stamp.
    With({Qt::Key_Alt}, [&] { Clicking({600, 100}); });
    EXPECT_FALSE(CanGetCloneObject());
}

TEST_F(MarkTools, TheStampTakesBothValuesOfADualDimension)
{
    const QScopedValueRollback dimensions(gDimLineSet);
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    Clicking({100, 100}), Clicking({244, 100}).Run();
    Choose(fwRubberStampToolID);
    With({Qt::Key_Alt}, [&] { Clicking({120, 100}); });
    // Noted before stamping, so that a single Undo returning to this place proves both copies of
    // the pair were added in one step.
    const quint64 before = UndoPlace();
    Clicking({120, 300}), player->Run();
    ASSERT_EQ(Objects().size(), 4u);
    EXPECT_TRUE(OtherOfPair(db->CurrentList(), Objects()[3]));
    Undo();
    EXPECT_EQ(UndoPlace(), before);
}

TEST_F(MarkTools, TheBlackPartsOfAMarkerFollowItsPen)
{
    g2DMkrToolSet.PtMode = MarkerShape::centreMark;
    Choose(fwMarkerToolID);
    Click({300, 300});
    TGAttributeRec red;
    red.SetPenColor(kRedColor());
    // Only the pen colour is changed, yet the fill of the black part has to turn red with it.
    SetObjectAttr(db->CurrentList().LastObject(), kChangePenColor, red);
    const TGObject quarter = Objects()[0].GroupList()[1];
    EXPECT_EQ(quarter.PenColor(), kRedColor());
    EXPECT_EQ(quarter.FillColor(), kRedColor());
}

TEST_F(MarkTools, AHeldTextIsSeenAtThePointer)
{
    TGObject text;
    CreateTextObject(u"Oak"_qs, 24, false, false, 0, {100, 100}, text);
    Given({text});
    Choose(fwRubberStampToolID);
    Clicking(Objects()[0].Bounds().MidPt()), player->Run();
    // Selection marks would otherwise be in the picture and could make the two views differ
    // without the held text.
    db->UnselectAll();
    Move({900, 400});
    // The first view is taken with the pointer far off at (900, 400), the second with it inside
    // this area, so the held text is what can change the pixels.
    const QRect place(At({350, 250}).toPoint(), QSize(200, 100));
    const QImage paper = Seen().copy(place);
    Move({400, 300});
    EXPECT_NE(Seen().copy(place), paper);
}

TEST_F(MarkTools, ATypedNumberIsForOneSectionLineOnly)
{
    Choose(fwSectionLineToolID);
    for (const char* number : {"7", "1"}) {
        Pressing({100, 200}).Move(At({300, 200}));
        // If the settings already hold the wanted number nothing is typed, and the label has to
        // take it from them.
        if (gStdSectChoices.DetStr != QLatin1String(number))
            Typing({number});
        Releasing({300, 200}), player->Run();
        ASSERT_EQ(Objects().size(), 1);
        const TGObjectList parts = Objects()[0].GroupList();
        // The number is the last part but one, so it is found by counting from the back.
        EXPECT_EQ(parts[parts.size() - 2].TextData()->GetText(), number);
        Undo();
    }
}

TEST_F(MarkTools, ASectionLineWhoseNumberComesFirstWaitsForItsEnd)
{
    Choose(fwSectionLineToolID);
    // The number is typed before the end is placed: between two clicks with and without Return,
    // and during a drag. Return may end the typing but not the line, whose bubble must still land
    // on the last point.
    const std::function<void()> gestures[] = {
        [&] {
            Clicking({100, 200}), Tapping(Qt::Key_Tab).Type("7"), Tapping(Qt::Key_Return),
                Clicking({300, 200});
        },
        [&] {
            Clicking({100, 200}), Tapping(Qt::Key_Tab).Type("7"), Clicking({300, 200});
        },
        [&] {
            Pressing({100, 200}), Tapping(Qt::Key_Tab).Type("7"), Tapping(Qt::Key_Return),
                Releasing({300, 200});
        },
    };
    for (const auto& gesture : gestures) {
        gesture();
        player->Run();
        ASSERT_EQ(Objects().size(), 1) << &gesture - gestures;
        EXPECT_TRUE(LiesAt(GetModSectInfo(Objects()[0])->centre, {300, 200}));
        const TGObjectList parts = Objects()[0].GroupList();
        EXPECT_EQ(parts[parts.size() - 2].TextData()->GetText(), u"7");
        Undo();
    }
}

TEST_F(MarkTools, ASectionLineStandsWithTheNumberThatIsBeingTyped)
{
    Choose(fwSectionLineToolID);
    Clicking({100, 200}).Move(At({300, 200}));
    // The tool is changed from within the queue, while the number is still being typed. That must
    // finish the line with the 7 instead of dropping it.
    Tapping(Qt::Key_Tab).Type(u"7"_qs).Do([] { Choose(selectionToolID); }).Run();
    ASSERT_EQ(Objects().size(), 1);
    const TGObjectList parts = Objects()[0].GroupList();
    EXPECT_EQ(parts[parts.size() - 2].TextData()->GetText(), u"7");
}

TEST_F(MarkTools, ASectionLineTurnsItsArrowsAndReplacesAPlainLine)
{
    Choose(fwSectionLineToolID);
    for (const bool turned : {false, true}) {
        Pressing({300, 200}).Move(At({200, 200}));
        if (turned)
            Tapping(Qt::Key_Alt);
        Releasing({100, 200}), player->Run();
        ASSERT_EQ(Objects().size(), 1);
        const auto info = GetModSectInfo(Objects()[0]);
        ASSERT_TRUE(info);
        // A tap on Alt during the drag moves the tail to the other side; v above 200 means below
        // the line.
        EXPECT_EQ(info->tailEnd.v > 200, turned);
        Undo();
    }
    // A drag of 20 is too short for a section line and leaves nothing.
    Dragging({100, 300}, {120, 300}), player->Run();
    EXPECT_TRUE(Objects().empty());

    Given({LineShape({100, 300}, {300, 300})});
    With({Qt::Key_Alt, Qt::Key_Shift}, [&] { Clicking({200, 300}); });
    ASSERT_EQ(Objects().size(), 1);
    EXPECT_TRUE(GetSectionInfo(Objects()[0]));
}

} // namespace
