/*
 * Plays clicks, drags, key presses and menu commands against the dimension tools and checks the
 * objects, texts, prompts and undo steps that come of them. A typical test lays out shapes with
 * Given, adjusts gDimLineSet, picks a tool with ChooseNamed, plays its points and reads the
 * drawing back through Values, Measures and Objects. The settings have to be in place before the
 * clicks, because they decide what is drawn. Expected texts rest on 72 points to the inch, so 144
 * points read 2.0 or 50.8. With DualDims on, one dimension is a pair of objects, millimeters first
 * and bracketed inches second, and many tests check that the pair acts as one.
 */
#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "TessagramPro/DimensionScenario.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Tools/Dimensions/ChainDimensionDraw.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Edit/Gestures/DraggedSelection.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Operations/RotateSelection.h"
#include "Tessagramdb/Selection/TGHandles.h"

#include <QAbstractButton>

namespace {

using LinearTools = DimensionScenario;

} // namespace

// Runs the tools over one scene and takes each result back with a single Undo, so that a case
// starts from the same drawing as the one before. A tool that recorded two steps for one dimension
// would miss the earlier UndoPlace.
TEST_F(LinearTools, MeasureWhatIsClickedInOneStep)
{
    // In the second row 108 across and 144 down make 180 points, hence 2.5. In a chain the third
    // click places the line and later ones add spans, so 100, 172, 316 and 388 give 1.0, 2.0 and
    // 1.0; clicking the last point twice ends it. A stack measures from its first point, so 316
    // gives 3.0. A baseline pulled down reads the h of its point, 144 or 2.0; pulled sideways it
    // reads the v, 216 or 3.0.
    const std::tuple<const char*, std::vector<TGPoint>, QStringList> cases[] = {
        {"Dual Dimension, Line", {{100, 100}, {244, 100}}, {"2.0"}},
        {"Dual Dimension, Line", {{100, 100}, {208, 244}}, {"2.5"}},
        {"Dual Dimension, Witness", {{100, 100}, {244, 100}, {244, 160}}, {"2.0"}},
        {"Dual Dimension, Chain",
         {{100, 100}, {172, 100}, {172, 160}, {316, 120}, {388, 110}, {388, 110}},
         {"1.0", "2.0", "1.0"}},
        {"Dual Dimension, Chain", // two corners straight behind each other
         {{100, 100}, {172, 100}, {172, 160}, {316, 120}, {316, 80}, {388, 110}, {388, 110}},
         {"1.0", "2.0", "1.0"}},
        {"Dual Dimension, Stack",
         {{100, 100}, {172, 100}, {172, 160}, {316, 120}, {316, 120}},
         {"1.0", "3.0"}},
        {"Dual Dimension, Face", {{400, 300}, {400, 340}}, {"4.0"}},
        {"Dual Dimension, Baseline", {{144, 216}, {144, 260}}, {"2.0"}},
        {"Dual Dimension, Baseline", {{144, 216}, {200, 216}}, {"3.0"}},
        {"Dimension, Running", {{100, 100}, {244, 100}, {244, 160}}, {"2.0"}},
        {"Dual Dimension, Radius", {{572, 200}, {640, 200}}, {"1.0R"}},
        {"Dual Dimension, Diameter", {{572, 200}, {540, 200}}, {"2.0Ø"}},
        {"Fillet Radius", {{572, 200}, {640, 230}}, {"1.0 R"}},
    };
    // The line is 288 points long, which the face case reads as 4.0. The circle's radius of 72
    // gives 1.0R and 2.0Ø, and its cases first click (572, 200), the rightmost point of the
    // circle.
    const std::vector<TGObject> scene{LineShape({300, 300}, {588, 300}), CircleShape({500, 200}, 72)};
    Given(scene);
    for (const auto& [name, points, values] : cases) {
        SCOPED_TRACE(name);
        const quint64 before = UndoPlace();
        ChooseNamed(name);
        ClickThrough(points);
        EXPECT_EQ(Values(), values);
        for (const TGObject& measure : Measures())
            EXPECT_EQ(measure.FillPattern(), kWhitePat()) << "no line runs through a value";
        // A tool still waiting for a click would take the first point of the next case as part of
        // this dimension.
        EXPECT_FALSE(InEntry());
        Undo();
        EXPECT_EQ(UndoPlace(), before);
        // UndoPlace only tells which step the document is at; comparing shapes also catches an
        // object that was altered and not put back.
        EXPECT_TRUE(SameShapes(Objects(), scene));
    }
}

TEST_F(LinearTools, ATapOfShiftTurnsTheLineAndNoMeasuredPoint)
{
    // The points lie 144 across and 36 down from each other. Along them that is about 148.4
    // points, which rounds to 2.1; upright only the 36 count, which is .5. The third click places
    // the line and has no part in the value.
    const auto measure = [this] {
        ClickThrough({{100, 100}, {244, 136}, {400, 118}});
        return Values();
    };
    ChooseNamed("Dual Dimension, Witness");
    EXPECT_EQ(measure(), QStringList("2.1")) << "along the points";
    Undo();
    gExtDimLnToolMode.SetMode(0);
    EXPECT_EQ(measure(), QStringList(".5")) << "upright";
    // The mode is held outside the drawing, so it is set to 1 by hand here and not left at 0 for
    // whatever is drawn next.
    gExtDimLnToolMode.SetMode(1);
}

// The clicks fall on one layer and the results land on another with a scale of 10. The text has to
// follow the layer that receives the dimension: 144 points are 2.0 on paper and 20.0 there.
TEST_F(LinearTools, ALayerOfTheirOwnHasItsOwnScale)
{
    // The second click at (172, 160) ends the chain after one span. The point reads its h, 144
    // points or 2 inches, as 20. The datum reads its v, 216 points or 3 inches, as -30, negative
    // because v grows downward from the zero point.
    const std::tuple<const char*, std::vector<TGPoint>, QString> cases[] = {
        {"Dual Dimension, Line", {{100, 100}, {244, 100}}, "20.0"},
        {"Dual Dimension, Chain", {{100, 100}, {172, 100}, {172, 160}, {172, 160}}, "10.0"},
        {"Dual Dimension, Face", {{400, 300}, {400, 340}}, "40.0"},
        {"Dual Dimension, Baseline", {{144, 216}, {144, 260}}, "20.0"},
        {"Dimension, Running", {{100, 100}, {244, 100}, {244, 160}}, "20.0"},
        {"Dual Dimension, Radius", {{572, 200}, {640, 200}}, "10.0R"},
        {"Fillet Radius", {{572, 200}, {640, 230}}, "10.0 R"},
        {"Dimension Point", {{144, 216}}, "20"},
        {"Datum", {{144, 216}}, "El.-30"},
    };
    Given({LineShape({300, 300}, {588, 300}), CircleShape({500, 200}, 72)});
    const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
    const auto plan = db->CurrentLayer(), details = db->AddLayer(u"Details"_qs);
    details->SetEffectiveScale(10);
    // The plan is current again before the tools are used, so that a result on the other layer can
    // only be due to gDimSmartLayer.
    db->ChangeCurrentLayer(plan);
    gDimSmartLayer = {true, u"Details"_qs};
    for (const auto& [name, points, value] : cases) {
        ChooseNamed(name);
        ClickThrough(points);
        EXPECT_TRUE(window->toolSettingsController()->prompt().startsWith("Measured at 1 : 10")) << name;
        // The results are read with their own layer current. The plan comes back before Undo, so
        // that the next case is clicked there again.
        db->ChangeCurrentLayer(details);
        // simplified() turns runs of white space, line breaks included, into single spaces, so the
        // layout of a text does not matter here.
        EXPECT_EQ(Values().join(' ').simplified(), value) << name;
        db->ChangeCurrentLayer(plan);
        Undo();
    }
}

TEST_F(LinearTools, TheStripNamesTheLayerThatIsNotThere)
{
    const std::pair<const char*, std::vector<TGPoint>> cases[] = {
        {"Dual Dimension, Line", {{100, 100}, {244, 100}}},
        {"Dual Dimension, Diameter", {{572, 200}, {640, 200}}},
        {"Dimension Point", {{144, 216}}},
    };
    Given({CircleShape({500, 200}, 72)});
    // The setting is switched on but names a layer that has not been added. The dimension must
    // still be drawn, and the prompt must say where it went.
    gDimSmartLayer = {true, u"Dimensions"_qs};
    for (const auto& [name, points] : cases) {
        ChooseNamed(name);
        ClickThrough(points);
        // The circle and the one dimension make two objects, so nothing was lost for want of the
        // layer.
        EXPECT_EQ(Objects().size(), 2) << name;
        EXPECT_EQ(window->toolSettingsController()->prompt(),
                  u"There is no layer “Dimensions”, so the result is on the current layer"_qs);
        Undo();
    }
}

TEST_F(LinearTools, InBothSystemsTheLowerValueHasNoLineOfItsOwn)
{
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Witness");
    ClickThrough({{100, 100}, {244, 100}, {244, 160}});
    EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]"}));
    const std::vector<TGObject> measures = Measures();
    // Stops the test here when a half is missing, because measures[1] would then reach past the
    // end of the vector.
    ASSERT_EQ(measures.size(), 2);
    EXPECT_TRUE(measures[0].PenPattern());
    // Both halves have a line in the same place. Only the first has a pen pattern, otherwise that
    // line would be drawn twice.
    EXPECT_FALSE(measures[1].PenPattern());
    // v grows downward, so the smaller v means that the millimeters stand above the inches.
    EXPECT_LT(measures[0].TextRect().MidPt().v, measures[1].TextRect().MidPt().v);
}

// Sends one value through scaling, a new justification and several kinds of tolerance. After each
// stage the number of decimals, the system and the unit must be those it was drawn with.
TEST_F(LinearTools, AValueThatFollowsIsWordedAsBefore)
{
    const struct
    {
        bool isEnglish, showsUnit;
        const char *before, *after;
    } cases[] = {
        {true, false, "2.0", "3.0"},
        {true, true, "2.0\"", "3.0\""},
        {false, false, "50.8", "76.2"},
        {false, true, "50.8mm", "76.2mm"},
    };
    // The factor of 1.5 takes 144 points to 216, so 2.0 becomes 3.0 and 50.8 becomes 76.2, with or
    // without a unit behind it.
    for (const auto& [isEnglish, showsUnit, before, after] : cases) {
        gDimLineSet.IsEngMeas = isEnglish;
        gDimLineSet.ShowUnit = showsUnit;
        ChooseNamed("Dual Dimension, Line");
        ClickThrough({{100, 100}, {244, 100}});
        EXPECT_EQ(Values(), QStringList(before));
        db->ScaleSelection(false, 1.5, 1.5, {100, 100});
        EXPECT_EQ(Values(), QStringList(after));
        // Only the justification is named as changed in the call below. The kInches given here
        // must therefore not turn the metric cases into inches.
        const DimDefaults toTheRight(0, 0, kTextBeyondRight, kInches, 0);
        ChangeDimension(db, TGObjectSpec(0, db->CurrentList()), toTheRight, {}, {.justification = true});
        EXPECT_EQ(Values(), QStringList(after));
        // The list ends with kNoTolerance, so the text has to come back to the bare value after
        // two kinds of tolerance have been written into it.
        for (const ToleranceKind kind : {kOneTolerance, kLimits, kNoTolerance}) {
            const DimDefaults asTyped(kind, 0, 0, kInches, 1 << TGDimensionDataRef::literalTolerances);
            ChangeDimension(db, TGObjectSpec(0, db->CurrentList()), asTyped, {},
                            {.numTolerances = true, .flags = asTyped.Flags()});
        }
        EXPECT_EQ(Values(), QStringList(after));
        // Empties the drawing, so that object 0 in the next round is the new dimension and Values
        // holds a single text.
        db->Clear();
    }
    // The last row of the table still applies, as does the chosen tool, so this part draws a line
    // dimension in millimeters with the unit shown.
    gDimLineSet.DimStyle = kTwoTolerances;
    gDimLineSet.Tol1 = Millimeters2Points(0.5);
    gDimLineSet.Tol2 = Millimeters2Points(-0.2);
    ClickThrough({{100, 100}, {244, 100}});
    EXPECT_EQ(Values(), QStringList(u"50.8mm|+.5mm||–.2mm|"_qs));
    db->ScaleSelection(false, 1.5, 1.5, {100, 100});
    // Only the measured value grows with the line, from 50.8 to 76.2. The tolerances are given
    // amounts and stay at .5 and .2.
    EXPECT_EQ(Values(), QStringList(u"76.2mm|+.5mm||–.2mm|"_qs));
}

TEST_F(LinearTools, InBothSystemsTheOtherValueFollowsWhenAnEndIsDragged)
{
    gDimLineSet.DualDims = true;
    const auto draw = [this] {
        ChooseNamed("Dual Dimension, Witness");
        ClickThrough({{100, 100}, {244, 100}, {244, 160}});
        Choose(selectionToolID);
        // A click on empty paper drops the selection that drawing left behind, so that the next
        // click alone decides what is selected.
        ClickThrough({{600, 400}});
    };
    const auto drag = [this](const TGPoint& from, const TGPoint& to) {
        ClickThrough({{130, 160}});
        // One mark for a pair of two objects: a click selects a single half, and the other has to
        // follow the drag without being selected.
        EXPECT_EQ(std::ranges::count(Selected(), 'x'), 1);
        Drag(from, to);
    };
    draw();
    // The drag takes the right end from 244 to 388, so the length doubles from 144 to 288 points
    // and both texts must be worked out anew.
    drag({244, 104.5}, {388, 100});
    EXPECT_EQ(Values(), (QStringList{"101.6", "[4.0\"]"}));
    // This drag takes hold of the dimension line and not of a measured point, so the line of both
    // halves moves from v 160 to 200.
    drag({100, 160}, {100, 200});
    for (const TGObject& measure : Measures())
        EXPECT_NEAR(measure.Line().p1.v, 200, 1);
    // Two drags were made and each counts as one step, so two Undos bring back the first values.
    Undo();
    Undo();
    EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]"}));
}

TEST_F(LinearTools, InBothSystemsBothValuesOfARadiusCanAlwaysBeRead)
{
    gDimLineSet.DualDims = true;
    Given({CircleShape({300, 250}, 72)});
    ChooseNamed("Dual Dimension, Radius");
    ClickThrough({{372, 250}, {440, 250}});
    Choose(selectionToolID);
    ClickThrough({{600, 450}, {400, 250}});
    // The steps run in this order on the same dimension, each starting from what the last one
    // left. Leaving one out or moving it changes what the later ones test.
    const std::function<void()> changes[] = {
        [this] {
            Drag({440, 250}, {330, 270});
        }, // into the circle
        [this] {
            // The step before has moved the end of the leader, so the place to take hold of is
            // read from the drawing.
            Drag(Measures()[0].Line().p2, {150, 200});
        },                                                  // and out again
        [this] { RotateLeft(db); },                         // side by side
        [this] { db->ScaleSelection(true, 0.3, 0.3, {}); }, // close together
        [this] {
            MirrorSelection(db, {300, 300}, {310, 310}, false);
        }, // side by side again
    };
    for (const auto& change : changes) {
        change();
        const std::vector<TGObject> halves = Measures();
        ASSERT_EQ(halves.size(), 2);
        EXPECT_TRUE(SamePoint(halves[0].Line().p2, halves[1].Line().p2));
        const TGRect upper = halves[0].TextRect(), lower = halves[1].TextRect();
        const TGPoint apart = upper.MidPt() - lower.MidPt();
        const bool isLevel = !halves[0].DimFlag(TGDimensionDataRef::rotatedText);
        // Level texts are readable when one stands a text height above the other, whatever their
        // sideways offset, so only v counts. For turned texts the distance between the centers
        // counts. One point of slack is allowed, and a failure prints the index of the step.
        EXPECT_GE(isLevel ? std::abs(apart.v) : apart.Length(), upper.Height() - 1) << &change - changes;
    }
}

// Only one half is selected throughout, and the commands are called directly on the document. The
// other half has to be taken along by the commands themselves.
TEST_F(LinearTools, InBothSystemsTheOtherHalfOfWhatIsSelectedIsTurnedAndScaled)
{
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    ClickThrough({{100, 100}, {244, 100}});
    Choose(selectionToolID);
    ClickThrough({{600, 400}, {120, 100}});
    const quint64 before = UndoPlace();
    // Both ends are compared, because a half that was left unscaled or unturned could still share
    // one end with its partner. Scaling about (100, 100), for example, leaves the left end where
    // it is.
    const auto areTogether = [this] {
        const std::vector<TGObject> halves = Measures();
        return halves.size() == 2 && SamePoint(halves[0].Line().p1, halves[1].Line().p1) &&
               SamePoint(halves[0].Line().p2, halves[1].Line().p2);
    };
    db->ScaleSelection(false, 2, 2, {100, 100});
    EXPECT_EQ(Values(), (QStringList{"101.6", "[4.0\"]"}));
    EXPECT_TRUE(areTogether());
    RotateLeft(db);
    EXPECT_TRUE(areTogether());
    // The second half is turned along with the first but does not join the selection.
    EXPECT_EQ(db->CountSelected(), 1);
    MirrorSelection(db, {0, 0}, {0, 1}, false);
    EXPECT_TRUE(areTogether());
    // Goes back through as many steps as the three commands recorded. It relies on UndoPlace
    // returning to exactly the number noted before them.
    while (UndoPlace() != before)
        Undo();
    EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]"}));
    EXPECT_TRUE(areTogether());
}

// Locks through the first half and unlocks through the second, so that the link between the two is
// tried from either side.
TEST_F(LinearTools, InBothSystemsBothValuesAreLockedAndUnlocked)
{
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    ClickThrough({{100, 100}, {244, 100}});
    const TGObjectSpec upper(0, db->CurrentList()), lower(1, db->CurrentList());
    db->UnselectAll();
    upper->Select();
    db->LockSelected();
    for (const TGObject& object : Objects())
        EXPECT_TRUE(object.Locked());
    db->UnselectAll();
    lower->Select();
    db->UnlockSelected(true);
    for (const TGObject& object : Objects())
        EXPECT_FALSE(object.Locked());
    // One Undo takes back the unlocking of both halves; a separate step for each would leave one
    // of them unlocked.
    Undo();
    for (const TGObject& object : Objects())
        EXPECT_TRUE(object.Locked());
}

TEST_F(LinearTools, InBothSystemsACommandTakesBothValues)
{
    gDimLineSet.DualDims = true;
    // Each command is given with one half selected and must act on the pair in a single step,
    // which one Undo then reverses.
    for (const qint64 command : {cmdObjectToBitmap, cmdHideSelection, cmdGroup}) {
        SCOPED_TRACE(command);
        ChooseNamed("Dual Dimension, Line");
        ClickThrough({{100, 100}, {244, 100}});
        Choose(selectionToolID);
        ClickThrough({{600, 400}, {120, 100}});
        const quint64 before = UndoPlace();
        PerformCommand(command);
        // A bitmap or a group replaces both values with one object, so 1 stays visible; a
        // forgotten half would make it 2. Hiding must leave 0.
        EXPECT_EQ(db->NumberOfObjects(&TGObject::VisibleObjectTest, AllLayers),
                  command == cmdHideSelection ? 0 : 1);
        Undo();
        EXPECT_EQ(UndoPlace(), before);
        EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]"}));
        db->Clear();
    }
}

// These tools treat each object by itself, so two halves turned or scaled about points of their
// own could drift apart. OtherOfPair has to find the partner afterwards.
TEST_F(LinearTools, InBothSystemsTheValuesStayTogetherWhenEachObjectTurnsOrGrowsByItself)
{
    gDimLineSet.DualDims = true;
    for (const char* tool : {"Spin", "Scale"}) {
        SCOPED_TRACE(tool);
        db->Clear();
        // The scale is set to 1 for each round, so that nothing from the previous tool changes the
        // layer's scale.
        db->SetEffectiveScale(1);
        ChooseNamed("Dual Dimension, Line");
        ClickThrough({{100, 160}, {244, 160}});
        const TGLine before = Measures()[0].Line();
        Choose(selectionToolID);
        ClickThrough({{600, 400}, {120, 160}});
        ChooseNamed(tool);
        ClickThrough({{120, 160}, {200, 200}, {250, 250}});
        // Makes sure that the tool did something; an untouched dimension would pass the check for
        // its partner without proving anything.
        EXPECT_NE(Measures()[0].Line(), before);
        EXPECT_TRUE(OtherOfPair(db->CurrentList(), Objects()[0]));
    }
}

TEST_F(LinearTools, InBothSystemsTheValuesComeBackWhenADimensionTurnsAndTurnsBack)
{
    gDimLineSet.DualDims = true;
    for (const bool isAlongLine : {false, true}) {
        gDimLineSet.RotText = isAlongLine;
        db->Clear();
        // The third point is below the first, so its dimension has no length.
        Given({LineShape({100, 100}, {400, 100}), LineShape({100, 300}, {380, 60})});
        db->SetObjectSnap(true);
        ChooseNamed("Dual Dimension, Stack");
        // The clicks are a few points off and rely on snapping to the ends of the lines. Measured
        // from 100, the points at 400, 100 and 520 make spans of 300, 0 and 420 points. Three
        // dimensions of two halves each are the 6 measures expected below.
        ClickThrough({{103, 102}, {397, 103}, {397, 300}, {104, 297}, {520, 400}, {520, 400}});
        const std::vector<TGObject> before = Measures();
        ASSERT_EQ(before.size(), 6);
        // In each pair the second command reverses the first. A half turn and a flip are their own
        // reverse.
        for (const auto& [there, back] : {std::pair(cmdRotateLeft, cmdRotateRight),
                                          {cmdRotate180, cmdRotate180},
                                          {cmdFlipHorizontal, cmdFlipHorizontal},
                                          {cmdFlipVertical, cmdFlipVertical}}) {
            for (const long command : {there, back}) {
                db->SelectAll();
                PerformCommand(command);
            }
            const std::vector<TGObject> after = Measures();
            // Texts are compared by index, so the objects must also keep their order. Their
            // centers may be off by less than 0.01 points, which leaves room for rounding but not
            // for a text that changed sides.
            for (size_t index = 0; index < before.size(); ++index)
                EXPECT_LT(LineLength(before[index].TextRect().MidPt(), after[index].TextRect().MidPt()), 0.01)
                    << there << ' ' << qPrintable(before[index].DimText());
        }
    }
}

TEST_F(LinearTools, InBothSystemsWhatIsClickedIsTheWholeDimension)
{
    gDimLineSet.DualDims = true;
    const std::pair<const char*, std::vector<TGPoint>> dimensions[] = {
        {"Dual Dimension, Line", {{100, 160}, {244, 160}}},
        {"Dual Dimension, Witness", {{100, 100}, {244, 100}, {244, 160}}},
    };
    const auto hasLookOfTool = [](const TGObject& measure) {
        return measure.PenColor() == CurrentTool()->PenColor();
    };
    // Each tool is paired with what must be true after one use on a value. A click with Scale
    // doubles the size, and a drag with the Super Arrow leaves a second pair beside the first.
    const std::pair<QString, std::function<void()>> uses[] = {
        {"Scale",
         [&] {
             EXPECT_EQ(Values(), (QStringList{"101.6", "[4.0\"]"}));
         }},
        {"Eyedropper", [&] { EXPECT_TRUE(std::ranges::all_of(Measures(), hasLookOfTool)); }},
        {"Delete", [&] { EXPECT_TRUE(Objects().empty()); }},
        {"Super Arrow",
         [&] {
             EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]", "50.8", "[2.0\"]"}));
         }},
    };
    for (const auto& [tool, points] : dimensions)
        for (const auto& [use, judge] : uses)
            for (const int half : {0, 1}) {
                SCOPED_TRACE(testing::Message() << tool << ", " << use.toStdString() << " on value " << half);
                db->Clear();
                ChooseNamed(tool);
                ClickThrough(points);
                Choose(selectionToolID);
                Click({600, 400});
                // The click goes to the text of one half, first the upper and then the lower, and
                // the outcome must be the same for both.
                const TGPoint value = Measures()[size_t(half)].TextRect().MidPt();
                ChooseNamed(use);
                // Red sets the tool apart from the dimension. The eyedropper check then passes
                // only if the tool has taken over the dimension's color.
                CurrentTool()->SetPenColor(kRedColor());
                const quint64 before = UndoPlace();
                use == "Super Arrow" ? Drag(value, value + TGPoint(0, 60)) : Click(value);
                judge();
                // Whatever the tool left behind still has to be made of whole pairs. After Delete
                // there is nothing to go through.
                for (const TGObject& object : Objects())
                    EXPECT_TRUE(OtherOfPair(db->CurrentList(), object));
                Undo();
                EXPECT_EQ(UndoPlace(), before);
                EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]"}));
            }
}

TEST_F(LinearTools, InBothSystemsTheValuesAreCopiedAndDeletedTogether)
{
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    ClickThrough({{100, 100}, {244, 100}});
    Choose(selectionToolID);
    ClickThrough({{600, 400}, {120, 100}});
    ASSERT_EQ(db->CountSelected(), 1);
    db->SelectInverse();
    // The half that is not selected belongs to the selected one, so it must not turn up as the
    // inverse of the selection.
    EXPECT_EQ(db->CountSelected(), 0);
    ClickThrough({{120, 100}});
    PerformCommand(cmdCopy);
    PerformCommand(cmdPaste);
    // Copying one selected half pastes two objects, so the original pair and the new one make 4.
    EXPECT_EQ(Objects().size(), 4u);
    Undo();
    ClickThrough({{600, 400}, {120, 100}});
    PerformCommand(cmdClear);
    EXPECT_TRUE(Objects().empty());
    Undo();
    EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]"}));
}

TEST_F(LinearTools, InBothSystemsTheValuesStayTogetherWhenBothHaveAPen)
{
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    ClickThrough({{100, 100}, {244, 100}});
    // With a pen on both halves neither has a hidden line, so the pair must be recognized by
    // something other than the missing pen.
    for (TGObject& half : db->CurrentList())
        half.SetPenPattern(kBlackPat());
    Choose(selectionToolID);
    ClickThrough({{600, 400}, {120, 100}});
    Drag({244, 100}, {388, 100});
    EXPECT_EQ(Values(), (QStringList{"101.6", "[4.0\"]"}));
}

// Styles, colors and patterns are given to a dimension in several ways. The first half must
// change, and the second must keep its line hidden while its text takes on the new color.
TEST_F(LinearTools, InBothSystemsALineStyleAndAPenGoToTheLinesThatShow)
{
    gDimLineSet.DualDims = true;
    const std::pair<const char*, std::vector<TGPoint>> dimensions[] = {
        {"Dual Dimension, Line", {{100, 160}, {244, 160}}},
        {"Dual Dimension, Witness", {{100, 100}, {244, 100}, {244, 160}}},
    };
    const TGPoint onLine(120, 160);
    // Passes a setter and its value on as a change to the selection. The loop below has a variable
    // of the same name, which hides this helper there, so the entries of the table are what is
    // called in the loop.
    const auto change = [&](auto set, const auto& value) {
        ChangeSelectionOrTools(db, [&] { set(db, value); });
    };
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"style, by the line",
         [&] { ChooseNamed("Border Line"), CurrentTool()->SetPenColor(kRedColor()), Click(onLine); }},
        {"style, by a stroke",
         [&] {
             ChooseNamed("Border Line"), Drag({120, 140}, {120, 180});
         }},
        {"color", [&] { Click(onLine), change(DoSetPenColor, kRedColor()); }},
        {"pattern of all", [&] { db->SelectAll(), change(DoSetPenPattern, kGrayPat()); }},
    };
    for (const auto& [tool, points] : dimensions)
        for (const auto& [name, change] : changes) {
            SCOPED_TRACE(testing::Message() << tool << ", " << name);
            db->Clear();
            ChooseNamed(tool);
            ClickThrough(points);
            Choose(selectionToolID);
            Click({600, 400});
            const TGAttributeRec before = Measures()[0].Attributes();
            change();
            // The change has to have reached the visible half; otherwise a hidden line on the
            // other half would say nothing about this way of setting it.
            EXPECT_FALSE(Measures()[0].Attributes() == before);
            const TGObjectSpec lower = OtherOfPair(db->CurrentList(), Objects()[0]);
            ASSERT_TRUE(lower);
            EXPECT_TRUE(HasHiddenLines(lower));
            EXPECT_EQ(Measures()[1].PenColor(), Measures()[0].PenColor()) << "values have the pen's color";
        }
}

TEST_F(LinearTools, InBothSystemsBothValuesAreWrittenAlike)
{
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    ClickThrough({{100, 160}, {244, 160}});
    Choose(selectionToolID);
    ClickThrough({{600, 400}, {120, 160}});
    const double before = Measures()[0].TextSize();
    // One half is selected, yet both texts must grow by 1, and the count below shows that the
    // selection is still that one half.
    PerformCommand(cmdSetFontSizeBigger);
    for (const TGObject& measure : Measures())
        EXPECT_EQ(measure.TextSize(), before + 1);
    EXPECT_EQ(db->CountSelected(), 1);
}

TEST_F(LinearTools, InBothSystemsBothValuesGoWithAnotherSelectedObject)
{
    gDimLineSet.DualDims = true;
    // The last point of each row lies on the dimension's line, away from its measured ends, and is
    // where the dimension is selected. For the diameter it is left of the center, 60 points from
    // it and so inside the circle.
    const std::tuple<const char*, std::vector<TGPoint>, TGPoint> dimensions[] = {
        {"Dual Dimension, Line", {{100, 160}, {244, 160}}, {120, 160}},
        {"Dual Dimension, Witness", {{100, 100}, {244, 100}, {244, 160}}, {120, 160}},
        {"Dual Dimension, Radius", {{572, 200}, {640, 200}}, {510, 200}},
        {"Dual Dimension, Diameter", {{572, 200}, {540, 200}}, {440, 200}},
    };
    const std::pair<const char*, std::function<void(const TGPoint&)>> changes[] = {
        {"drag", [this](const TGPoint& from) { Drag(from, from + TGPoint(0, 40)); }},
        {"turn", [this](const TGPoint&) { RotateLeft(db); }},
        {"align", [this](const TGPoint&) { db->AlignObjectSidesCommand(cmdAlignBottom); }},
        {"duplicate", [this](const TGPoint&) { db->DuplicateSelection(); }},
        {"to another layer", [this](const TGPoint&) { db->MoveSelectionToLayer(1); }},
        {"hide", [this](const TGPoint&) { db->HideSelected(); }},
        {"symbol", [this](const TGPoint&) { db->CreateSymbolFromSelection(); }},
        {"delete", [](const TGPoint&) { PerformCommand(cmdClear); }},
        {"deselect",
         [this](const TGPoint& line) {
             db->SelectAll();
             Hold(Qt::Key_Shift);
             Click(line);
             LetGo(Qt::Key_Shift);
             PerformCommand(cmdClear);
         }},
    };
    for (const auto& [tool, points, line] : dimensions)
        for (const auto& [name, change] : changes) {
            SCOPED_TRACE(testing::Message() << tool << ", " << name);
            db->Clear();
            const auto plan = db->CurrentLayer();
            // Gives the move to another layer somewhere to go. The plan is made current again so
            // that the shapes are drawn there.
            db->AddLayer(u"Details"_qs);
            db->ChangeCurrentLayer(plan);
            Given({CircleShape({500, 200}, 72), LineShape({300, 400}, {400, 400})});
            ChooseNamed(tool);
            ClickThrough(points);
            Choose(selectionToolID);
            ClickThrough({{600, 450}, line});
            // Shift adds the plain line to the selection, so each change is made to a dimension
            // together with an ordinary object.
            Hold(Qt::Key_Shift);
            Click({350, 400});
            LetGo(Qt::Key_Shift);
            const quint64 before = UndoPlace();
            change(line);
            // Each change must have recorded something, otherwise the check for pairs below would
            // pass on an untouched drawing.
            EXPECT_NE(UndoPlace(), before);
            for (const TGObject& object : Objects()) {
                // The circle and the plain line have no partner and are passed over. Where the
                // change removed the dimension, nothing is left to check.
                if (!DimensionLineOf(object))
                    continue;
                const TGObjectSpec other = OtherOfPair(db->CurrentList(), object);
                ASSERT_TRUE(other);
                EXPECT_EQ(other->Hidden(), object.Hidden());
            }
        }
}

// The value is the distance from the zero point, so moving the dimension from 144 to 216 changes
// it from 2.0 to 3.0. One drag moves both halves, and one Undo puts both back.
TEST_F(LinearTools, InBothSystemsBothValuesMoveWithOneClickAndCountFromTheZeroPoint)
{
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Baseline");
    ClickThrough({{144, 216}, {144, 288}});
    EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]"}));
    Choose(selectionToolID);
    ClickThrough({{600, 400}});
    Drag({144, 250}, {216, 250});
    EXPECT_EQ(Values(), (QStringList{"76.2", "[3.0\"]"}));
    for (const TGObject& measure : Measures())
        EXPECT_NEAR(measure.Line().p1.h, 216, 1e-6);
    Undo();
    EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]"}));
    ClickThrough({{600, 400}, {144, 250}});
    // While a drag is under way its bounds must already take in both texts, although only one half
    // was clicked.
    for (const TGObject& measure : Measures())
        EXPECT_TRUE(DraggedSelection(db).Bounds({}).Contains(measure.TextRect().MidPt())) << "on the way";
}

// The texts begin at the end of the line and are shortened from four decimals to none. They must
// keep their left and top edges and lose width on the right only, or the two would move apart.
TEST_F(LinearTools, InBothSystemsTheValuesAtAnEndStayBesideEachOtherWhenTheyShrink)
{
    gDimLineSet.DualDims = true;
    gDimLineSet.ENbrDecs = gDimLineSet.MNbrDecs = 4;
    ChooseNamed("Dual Dimension, Baseline");
    ClickThrough({{200, 216}, {260, 216}});
    const TGRect before[] = {Measures()[0].TextRect(), Measures()[1].TextRect()};
    const DimDefaults inWholeUnits(0, 0, 0, kInches, 0);
    // Each half is changed by its index, and only the accuracy is named as changed.
    for (const unsigned long value : {0, 1})
        ChangeDimension(db, TGObjectSpec(value, db->CurrentList()), inWholeUnits, {}, {.accuracy = true});
    for (const size_t value : {0, 1}) {
        const TGRect old = before[value], now = Measures()[value].TextRect();
        EXPECT_LT(now.Width(), old.Width() - 10);
        EXPECT_NEAR(now.left, old.left, 0.01);
        EXPECT_NEAR(now.top, old.top, 0.01);
    }
}

TEST_F(LinearTools, InBothSystemsBothValuesAreCut)
{
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    ClickThrough({{100, 100}, {388, 100}});
    ChooseNamed("Scissors");
    // Cuts 72 points out of a line that runs from 100 to 388. What remains is 72 and 144 points
    // long, so the pieces read 1.0 and 2.0 inches, or 25.4 and 50.8.
    Drag({172, 100}, {244, 100});
    QStringList values = Values();
    // Sorting makes the check independent of the order in which the pieces are stored. Digits sort
    // before the bracket, so the millimeters come first.
    values.sort();
    EXPECT_EQ(values.join(' ').toStdString(), "25.4 50.8 [1.0\"] [2.0\"]");
    Undo();
    EXPECT_EQ(Values(), (QStringList{"101.6", "[4.0\"]"}));
    ChooseNamed("Knife");
    Drag({172, 60}, {172, 140});
    // The knife leaves two plain lines. The hidden line of the second half must not be cut into
    // pieces of its own, which would make more than 2 objects.
    EXPECT_EQ(Objects().size(), 2) << "plain lines, and none that nobody sees";
}

TEST_F(LinearTools, InBothSystemsALeaderIsDrawnOnce)
{
    gDimLineSet.DualDims = true;
    Given({CircleShape({500, 200}, 72)});
    ChooseNamed("Dual Dimension, Diameter");
    ClickThrough({{572, 200}, {640, 260}});
    // The circle and two groups make 3 objects. In each group part 1 is the leader, which has a
    // pen in the first and none in the second.
    ASSERT_EQ(Objects().size(), 3);
    EXPECT_TRUE(Objects()[1].GroupList()[1].PenPattern());
    EXPECT_FALSE(Objects()[2].GroupList()[1].PenPattern());
}

TEST_F(LinearTools, InBothSystemsTheValuesInACircleStandOnEitherSideOfTheLine)
{
    gDimLineSet.DualDims = true;
    Given({CircleShape({400, 200}, 72)});
    ChooseNamed("Dual Dimension, Diameter");
    const auto isApart = [](const TGObject& first, const TGObject& second) {
        const TGRect upper = first.GroupList()[0].TextRect(), lower = second.GroupList()[0].TextRect();
        return LineLength(upper.MidPt(), lower.MidPt()) >= upper.Height();
    };
    // Seen from the center at (400, 200), the places lie straight down, at 45 degrees and straight
    // to the right, so the line is tried upright, slanted and level.
    for (const TGPoint& place : {TGPoint(400, 240), TGPoint(430, 230), TGPoint(440, 200)}) {
        ClickThrough({{472, 200}, place});
        ASSERT_EQ(Objects().size(), 3);
        EXPECT_TRUE(isApart(Objects()[1], Objects()[2]));
        // Reshapes one half by itself, with an end moved to (380, 170). Each half must find its
        // own side of the line without looking at the other's result.
        const auto turned = [&](const TGObject& dimension) {
            return ReshapedDimension(db, dimension, kFirstEndHandle, 0, {380, 170}, 1);
        };
        EXPECT_TRUE(isApart(turned(Objects()[1]), turned(Objects()[2])));
        Undo();
    }
}

// The first point lies at v 200, below the line placed at 180, so the next line is set toward it.
// It must still be exactly one StackHt away and not be pushed out past the point.
TEST_F(LinearTools, StackedLinesAreOneStepApartEvenWhenTheBaseLiesBeyondThem)
{
    ChooseNamed("Dual Dimension, Stack");
    Hold(Qt::Key_Shift);
    LetGo(Qt::Key_Shift);
    Clicking({100, 200}).KeyDown(Qt::Key_Shift).KeyUp(Qt::Key_Shift);
    Clicking({200, 100}).KeyDown(Qt::Key_Shift);
    Clicking({150, 180}).KeyUp(Qt::Key_Shift);
    ClickThrough({{300, 100}, {300, 100}});
    const std::vector<TGObject> measures = Measures();
    ASSERT_EQ(measures.size(), 2);
    EXPECT_NEAR(measures[0].Line().p2.v, 180, 1e-6);
    EXPECT_NEAR(measures[1].Line().p2.v, 180 + db->DimensionSetup().StackHt(), 1e-6);
}

TEST_F(LinearTools, TheStripSaysHowTheLineRuns)
{
    // A reference to the strip, so each call of prompt() gives the words of that moment.
    const TGHorizontalInspectorView& strip = *window->toolSettingsController();
    ChooseNamed("Dual Dimension, Witness");
    const QString tip = strip.prompt();
    QStringList words;
    const auto listen = [&] { words << strip.prompt(); };
    Clicking({100, 200});
    // Shift takes effect with the next move of the pointer, so the pointer goes on by one point
    // before the words are read. Above the points the line is horizontal; at (300, 150), to the
    // right of them, it becomes vertical.
    Clicking({244, 100}).Move(At({180, 60})).Do(listen).KeyDown(Qt::Key_Shift).Move(At({181, 60})).Do(listen);
    // Shift stays down until after the click that places the line, so the dimension is drawn as
    // the strip last described it.
    player->Move(At({300, 150})).Do(listen).Click(At({300, 150})).KeyUp(Qt::Key_Shift).Run();
    ASSERT_EQ(words.size(), 3);
    EXPECT_TRUE(words[0].contains("aligned with the points; Shift makes it horizontal or vertical."));
    EXPECT_TRUE(words[1].endsWith("is horizontal."));
    EXPECT_TRUE(words[2].endsWith("is vertical."));
    EXPECT_EQ(strip.prompt(), tip);
    ASSERT_EQ(Measures().size(), 1);
    // The line stands at the h of the last click and spans the v of the two measured points, 200
    // to 100.
    EXPECT_EQ(Measures()[0].Line(), TGLine({300, 200}, {300, 100}));
}

TEST_F(LinearTools, OnlyAClickPutsADimensionOntoWhatItMeasures)
{
    const std::vector<TGPoint> measured{{100, 100}, {244, 100}};
    for (const char* tool : {"Dual Dimension, Witness", "Dual Dimension, Chain", "Dual Dimension, Stack",
                             "Dimension, Running"}) {
        SCOPED_TRACE(tool);
        ChooseNamed(tool);
        for (const TGPoint& point : measured)
            Clicking(point);
        // Return after the two measured points gives no place for the line, so the entry ends and
        // nothing is drawn.
        Tapping(Qt::Key_Return).Run();
        EXPECT_FALSE(InEntry());
        EXPECT_TRUE(Objects().empty());

        for (const TGPoint& point : measured)
            Clicking(point);
        // A third click on the last measured point is a deliberate choice of place, even though
        // the line then runs through the points.
        Clicking(measured.back()).Run();
        ASSERT_FALSE(InEntry());
        ASSERT_EQ(Measures().size(), 1);
        EXPECT_EQ(Measures()[0].Line().p2, measured.back());
        Undo();
    }
}

TEST_F(LinearTools, TheStripSaysWhenRunningNumbersCoverEachOther)
{
    ChooseNamed("Dimension, Running");
    const auto warns = [this] {
        return window->toolSettingsController()->prompt().contains("numbers overlap here");
    };
    // Measures from 100 to h and returns whether the strip warned before the placing click. The
    // same answer must still be shown after it. Results are not undone, so each call meets the
    // numbers left by earlier ones.
    const auto measure = [&](double h) {
        bool before = false;
        Clicking({100, 100});
        Clicking({h, 100}).Move(At({h, 160})).Do([&] { before = warns(); });
        Clicking({h, 160}).Run();
        EXPECT_EQ(warns(), before) << h;
        return before;
    };
    EXPECT_FALSE(measure(172));
    EXPECT_FALSE(measure(244));
    // 256 is only 12 points from the number at 244, and 190 below is 18 points from the one at
    // 172, so both warn. 400 is far from all of them.
    EXPECT_TRUE(measure(256));
    EXPECT_TRUE(measure(190));
    EXPECT_FALSE(measure(400));
    // The warning does not keep a dimension from being drawn, so all five numbers are there.
    EXPECT_EQ(Values().size(), 5);
}

TEST_F(LinearTools, NumbersOfNarrowGapsInAChainStandClearOfEachOther)
{
    for (const bool isDual : {false, true}) {
        gDimLineSet.DualDims = isDual;
        ChooseNamed("Dual Dimension, Chain");
        // The third point only places the line. The others lie at 100, 110, 120, 130 and 136,
        // which makes four gaps of 10, 10, 10 and 6 points, all narrower than their numbers. In
        // both systems there are 8 texts.
        for (const TGPoint& point :
             std::vector<TGPoint>{{100, 200}, {110, 200}, {110, 150}, {120, 200}, {130, 200}, {136, 200}})
            Clicking(point);
        Tapping(Qt::Key_Return).Run();
        const std::vector<TGObject> measures = Measures();
        ASSERT_EQ(measures.size(), isDual ? 8u : 4u);
        for (const TGObject& a : measures)
            for (const TGObject& b : measures) {
                TGRect letters = a.TextRect();
                // The rectangles have a margin around the letters, so they may touch at the edges;
                // the letters themselves may not. An object is not compared with itself.
                letters.Inset(3, 2);
                EXPECT_TRUE(&a == &b || !NaiveSectTRect(letters, b.TextRect()));
            }
        // The condition on isDual skips this loop when there is only one system. The v of the line
        // less that of the text is positive when the text stands above the line, as a text without
        // a bracket must.
        for (size_t half = 0; isDual && half < measures.size(); ++half) {
            const double above = measures[half].Line().p1.v - measures[half].TextRect().MidPt().v;
            EXPECT_EQ(above > 0, measures[half].DimText().front() != u'[') << "inches below";
        }
        db->Clear();
    }
}

TEST_F(LinearTools, TheArrowOfARadiusTouchesArcsAndRoundCorners)
{
    TGObject plate = BoxShape(TGObjectType::rrect, TGRect({100, 100}, {300, 244}));
    // 72 is the full width of the corner's oval, so the radius is 36 points, or 1/2 inch, and the
    // center of the upper left corner is (136, 136).
    plate.SetOvalRad(72);
    const double slant = std::sqrt(0.5);
    const TGPoint onArc = TGPoint(500, 300) + TGPoint(72, -72) * slant,
                  onCorner = TGPoint(136, 136) - TGPoint(36, 36) * slant;
    const struct
    {
        TGPoint click, place, arrow;
        // Places on the far side of the center, such as (400, 400), leave the arrow where the
        // click was. (600, 420) lies outside the quarter that the arc covers, so the arrow stops
        // at the arc's end, (572, 300).
        QString fraction, decimal;
    } cases[] = {
        {onArc, {600, 200}, onArc, "1\" R", "1.0"},        {onArc, {400, 400}, onArc, "1\" R", "1.0"},
        {onArc, {600, 420}, {572, 300}, "1\" R", "1.0"},   {onCorner, {60, 60}, onCorner, "1/2\" R", ".5"},
        {onCorner, {236, 236}, onCorner, "1/2\" R", ".5"},
    };
    Given({ArcShape({500, 300}, 72, 0, 90), plate});
    // The dimension follows the arc and the plate as object 2, and its leader is part 0. The arrow
    // is at the first point of a polygon but at the second end of a line.
    const auto tip = [this] {
        const TGObject first = Objects().at(2).GroupList()[0];
        return first.ObjectType() == TGObjectType::poly ? first.PolyPoints(0) : first.Line().p2;
    };
    for (const char* tool : {"Dimension, Radius", "Dual Dimension, Radius", "Fillet Radius"}) {
        ChooseNamed(tool);
        for (const auto& [click, place, arrow, fraction, decimal] : cases) {
            SCOPED_TRACE(testing::Message() << tool << " to " << place.h << ' ' << place.v);
            ClickThrough({click, place});
            ASSERT_GE(Objects().size(), 3u);
            EXPECT_LT(LineLength(tip(), arrow), 1e-6) << tip().h << ' ' << tip().v;
            EXPECT_TRUE(Values()[0].startsWith(tool == QString("Dimension, Radius") ? fraction : decimal))
                << qPrintable(Values()[0]);
            Undo();
        }
        // The click is 20 degrees up the arc. With Shift held, the direction to (605, 206), about
        // 42 degrees, is rounded to 45, so the arrow lands on onArc.
        Clicking({567.7, 275.4}).KeyDown(Qt::Key_Shift), Clicking({605, 206}).KeyUp(Qt::Key_Shift).Run();
        EXPECT_LT(LineLength(tip(), onArc), 1e-6) << tool;
        Undo();
        // This is the middle of the plate's straight top side, where no corner is rounded. The
        // tool explains itself and does not start an entry.
        ClickThrough({{200, 100}});
        EXPECT_EQ(window->toolSettingsController()->prompt(), "Click one of the round corners");
        EXPECT_FALSE(InEntry());
    }
}

TEST_F(LinearTools, WhatCrossesACircleIsNotInTheWayOfItsRadius)
{
    // One line crosses the circle inside its group and another lies over the group. Both pass
    // through (372, 200), where the tools click, and the circle must still be the one that is
    // measured.
    TGObject hole(TGObjectType::grp);
    hole.GroupList().Append(nullptr, CircleShape({300, 200}, 72));
    hole.GroupList().Append(nullptr, LineShape({220, 200}, {380, 200}));
    Given({hole, LineShape({200, 200}, {400, 200})});
    for (const char* tool :
         {"Dimension, Diameter", "Dual Dimension, Diameter", "Dual Dimension, Radius", "Fillet Radius"}) {
        ChooseNamed(tool);
        ClickThrough({{372, 200}, {420, 160}});
        // The group, the loose line and the new dimension make 3.
        EXPECT_EQ(Objects().size(), 3) << tool;
        Undo();
    }
}

TEST_F(LinearTools, TheStripSaysWhyACurveOrAPolygonHasNoRadius)
{
    Given({PolyShape({{100, 200}, {100, 200}, {100, 160}, {140, 120}, {200, 120}, {200, 120}},
                     TGObjectType::bez),
           ObjectToPoly(CircleShape({300, 200}, 40), kOutlineTolerance)});
    for (const char* tool :
         {"Dimension, Radius", "Dimension, Diameter", "Dual Dimension, Radius", "Fillet Radius"}) {
        ChooseNamed(tool);
        // (127.5, 145) is the middle of the curve between (100, 200) and (200, 120), and (340,
        // 200) below is the rightmost point of the circle turned polygon. The clicks thus hit the
        // shapes, and the prompt names what was hit.
        ClickThrough({{127.5, 145}});
        EXPECT_EQ(window->toolSettingsController()->prompt(), "This is a curve now, not a circle") << tool;
        EXPECT_FALSE(InEntry());
        ClickThrough({{340, 200}});
        EXPECT_EQ(window->toolSettingsController()->prompt(), "This is a polygon, not a circle") << tool;
        EXPECT_FALSE(InEntry());
    }
}

TEST_F(LinearTools, TwoSlowClicksAtOnePlaceLeaveNothing)
{
    ChooseNamed("Dual Dimension, Line");
    // Both ends are the same point, so the line would have no length and must not stay behind as
    // an invisible object.
    ClickThrough({{100, 100}, {100, 100}});
    EXPECT_TRUE(Objects().empty());
}

TEST_F(LinearTools, ASideIsNeverSeenFromItsEnd)
{
    Given({LineShape({300, 300}, {444, 300})});
    ChooseNamed("Dual Dimension, Face");
    // Both places lie on the side itself, the first exactly where it was clicked. Neither tells a
    // direction to pull in, and the value must be the full 144 points and not nothing.
    for (const TGPoint& place : {TGPoint(372, 300), TGPoint(420, 300)}) {
        ClickThrough({{372, 300}, place});
        EXPECT_EQ(Values(), QStringList{"2.0"});
        Undo();
    }
}

TEST_F(LinearTools, WhatIsPulledStraightOffASlantedSideIsItsLength)
{
    // The side runs 128 across and 96 up and is 160 long. A pull by (30, 40) is square to it and
    // gives its length; straight down gives the 128 across, straight left the 96 upright. The drag
    // starts on the side, a quarter of the way along.
    const std::pair<TGPoint, double> pulls[] = {{{30, 40}, 160}, {{0, 60}, 128}, {{-60, 0}, 96}};
    for (const char* tool : {"Face Dimension", "Dual Dimension, Face"})
        for (const auto& [pull, length] : pulls) {
            db->Clear();
            Given({LineShape({300, 300}, {428, 204})});
            ChooseNamed(tool);
            Drag({332, 276}, TGPoint(332, 276) + pull);
            ASSERT_EQ(Measures().size(), 1);
            EXPECT_NEAR(Measures()[0].Line().Length(), length, 0.01);
        }
}

TEST_F(LinearTools, TheLengthAlongAnArcStaysWhenTheDimensionIsMadeAnew)
{
    Given({ArcShape({400, 300}, 144, 0, 90)});
    ChooseNamed("Dual Dimension, Face");
    ClickThrough({{400 + 144 * std::sqrt(0.5), 300 - 144 * std::sqrt(0.5)}, {540, 160}});
    ASSERT_EQ(Measures().size(), 1);
    // A quarter of a circle with a radius of 144 is 144 times half of pi, or 72 pi points. The
    // distance between its ends would be shorter.
    EXPECT_EQ(Values().first(), UnitsToString(db->EffectiveUnits(), 72 * std::numbers::pi));
    EXPECT_EQ(Measures()[0].DimText().count(u'^'), 0);
}

TEST_F(LinearTools, ARestingPointerDoesNotMoveTheArrowOfANote)
{
    Given({CircleShape({400, 300}, 50)});
    ChooseNamed("Fillet Radius");
    // The pointer moves inward, so the arrow stays at the top. The release at the same point must not move
    // it.
    Pressing({400, 250}).Move(At({415, 270})).Move(At({415, 275})).Release(At({415, 275})).Run();
    ASSERT_EQ(Objects().size(), 2);
    const TGObject leader = Objects()[1].GroupList()[kLeaderLinePart];
    // An arrow that followed the pointer would aim from the center toward (415, 275) and end near
    // (425.7, 257.1), almost 27 points away from the top of the circle.
    EXPECT_NEAR(LineLength(leader.PolyPoints(0), TGPoint(400, 250)), 0, 1e-6);
}

TEST_F(LinearTools, AClickWithAltAndShiftMakesADimensionOfALine)
{
    Given({LineShape({300, 300}, {444, 300})});
    gDimLineSet.DualDims = true;
    ChooseNamed("Dual Dimension, Line");
    // Both keys go down before the click and come up after it, so the one click is made with the
    // two of them held.
    player->KeyDown(Qt::Key_Alt).KeyDown(Qt::Key_Shift);
    Clicking({372, 300}).KeyUp(Qt::Key_Shift).KeyUp(Qt::Key_Alt).Run();
    EXPECT_EQ(Values(), (QStringList{"50.8", "[2.0\"]"}));
    // Just the two halves remain, so the dimension has taken the place of the clicked line and not
    // been added to it.
    EXPECT_EQ(Objects().size(), 2);
}

TEST_F(LinearTools, AFavoriteIsKeptByOKAndChosenByItsButton)
{
    gDimLineSet.EngChoice = kEngFeetAndInches;
    {
        DimensionDialog dialog(db);
        // The button is looked up by its object name; findChild returns null when no child has
        // that name.
        dialog.findChild<QAbstractButton*>("mAddSetupBtn")->click();
        dialog.OKPressed();
    }
    // Moves the setting away from what the favorite holds, so that the click on its button has
    // something to bring back.
    gDimLineSet.EngChoice = kEngInches;
    ChooseNamed("Dual Dimension, Line");
    ASSERT_TRUE(gTheDimSetup);
    ASSERT_EQ(gTheDimSetup->Count(), 1);
    const QString text = gDimLineSet.UsersStr;
    // The click lands on the dock while a drawing tool is chosen. It must apply the favorite,
    // leave UsersStr as it was and not count as the first point of a dimension.
    Clicking(OnDock(-24)).Run();
    EXPECT_EQ(gDimLineSet.EngChoice, kEngFeetAndInches);
    EXPECT_EQ(gDimLineSet.UsersStr, text);
    EXPECT_TRUE(Objects().empty());
}
