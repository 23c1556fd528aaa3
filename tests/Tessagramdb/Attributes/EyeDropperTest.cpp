/*
 * Drives the eye dropper over small scenes: a press with Option held picks up the look of what
 * lies under the point, and a press without it gives the tool's look to the object that is hit.
 * Between the two presses the look is held by the tool in hand, not by the scene. The filters in
 * the user defaults decide which attributes are handed on, so they have to be set before the press
 * that applies them. With Command held, one press changes the whole selection. The results are
 * read back from the scene's objects, in places along with a check that undo restores them.
 */
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"

#include "Harness/AlertAnswers.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/ToolsInHand.h"

#include <numbers>

using T = TGObjectType;

namespace {

// Writes every filter, on if it is listed and off if not, so that nothing ticked by an earlier
// test carries over.
void Allow(std::initializer_list<EyeDropperFilter> filters)
{
    for (unsigned long filter = 0; filter < kEyeDropperFilterCount; ++filter)
        TGUserDefaults::SetEyeDropperFilters(filter, std::ranges::count(filters, filter) > 0);
}

void PickUp(Scene& scene, const TGPoint& point)
{
    // Option counts as held only while this object lives, so a press made by the test after PickUp
    // returns is a plain one that applies the look.
    const KeyInHand option(KeyInHand::kOption);
    ASSERT_TRUE(EyeDropAttr(&scene.db, point));
}

} // namespace

TEST(EyeDropper, WhoClicksTheSourceWithoutAltIsToldOnce)
{
    TakeArrowTool(eyeDropperToolID);
    Scene scene({}, {LineShape({0, 0}, {50, 0})});
    // The same click is made twice: the first leaves the hint about Alt-click, the second must
    // leave an empty remark.
    for (const char* const remark :
         {"The object now has the tool's look. To pick up a look instead, undo, and Alt-click", ""}) {
        ASSERT_TRUE(EyeDropAttr(&scene.db, {25, 0}));
        EXPECT_EQ(RemarkOfLastPress(), remark);
        SayUntilNextPress({});
    }
}

TEST(EyeDropper, HandsOnWhatTheFiltersAllowAndTheKindTakes)
{
    TakeArrowTool(eyeDropperToolID);
    TGObject model = BoxShape(T::rect, {0, 0, 50, 50}), group(T::grp);
    model.SetLineWidth(4);
    model.SetPenAlpha(0.5);
    model.SetFillPattern(kGrayPat());
    model.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    model.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord()));
    group.GroupList().Append(nullptr, LineShape({100, 0}, {150, 0}));
    group.GroupList().Append(nullptr, CircleShape({125, 50}, 10));
    Scene scene({}, {model, group});
    // Pen alpha is left out, so the model's 0.5 must not arrive and the members below keep their
    // 1.
    Allow({kDropPenSize, kDropFillPattern, kDropGradient, kDropHatch});

    // Nothing lies at {300, 300}, so the press reports false.
    EXPECT_FALSE(EyeDropAttr(&scene.db, {300, 300}));
    PickUp(scene, {0, 25});
    EXPECT_TRUE(scene.Unchanged());
    // The point is on the line inside the group, yet the circle beside it has to change as well.
    ASSERT_TRUE(EyeDropAttr(&scene.db, {120, 0}));
    const TGObjectList members = scene.Objects()[1].GroupList();
    for (const TGObject& member : members) {
        const bool isLine = member.ObjectType() == T::line;
        EXPECT_EQ(member.PenSize(), 4);
        EXPECT_EQ(member.PenAlpha(), 1);
        // A line takes the pen size but no fill pattern, gradient or hatch; the circle takes all
        // four.
        EXPECT_EQ(member.FillPattern() == kGrayPat(), !isLine);
        EXPECT_EQ(member.Gradient() == model.Gradient(), !isLine);
        EXPECT_EQ(member.Hatch() == model.Hatch(), !isLine);
    }
    EXPECT_TRUE(scene.UndoRestores());
}

TEST(EyeDropper, TakesUpThePartOfASymbolOrAPlacedDrawingThatIsClicked)
{
    TakeArrowTool(eyeDropperToolID);
    Allow({kDropPenSize, kDropPenColor});
    TGObject thin = LineShape({0, 0}, {50, 0}), thick = LineShape({0, 30}, {50, 30}), symbol(T::user);
    thick.SetLineWidth(4);
    thick.SetPenColor(kRedColor());
    for (const TGObject& part : {thin, thick})
        symbol.UserData().SymbolData().List().Append(nullptr, part);
    TGObject group(T::grp), moved = symbol.Copy();
    moved.SetSymbolPt({200, 0});
    group.GroupList().Append(nullptr, moved);
    TGObject layer(T::grp), reference(T::kRef);
    layer.GroupList().Append(nullptr, thick);
    layer.Offset(nullptr, {400, 0});
    TGReferenceDataRef site;
    site.SetLayerNames({"Walls"});
    site.SetObjList(TGObjectList(nullptr, layer));
    // The thick line ran from 0 to 50 and now runs from 400 to 450, which is within the mask's 400
    // to 500, so it can still be hit.
    site.SetClipMask(TGPolygonRef(TGRect(400, 0, 500, 100)));
    reference.SetReferenceData(site);
    // Each round clicks the thick line halfway along: at {25, 30} in the symbol itself, at {225,
    // 30} in its moved copy inside a group, and at {425, 30} in the reference. The width 4 and the
    // red belong to that part alone, so they reach the target line only if the look is read from
    // the part and not from the object around it.
    for (const double place : {0, 200, 400}) {
        Scene scene({}, {symbol, group, LineShape({0, 100}, {50, 100}), reference});
        scene.db.AddLayer("Walls");
        scene.db.SetCurrentLayerIndex(0);
        PickUp(scene, {place + 25, 30});
        ASSERT_TRUE(EyeDropAttr(&scene.db, {25, 100}));
        EXPECT_EQ(scene.Objects()[2].PenSize(), 4) << place;
        EXPECT_EQ(scene.Objects()[2].PenColor(), kRedColor());
    }
}

TEST(EyeDropper, AGroupFadesOnceAndCastsOneShadow)
{
    TakeArrowTool(eyeDropperToolID);
    Allow({kDropPenAlpha, kDropFillAlpha, kDropShadow});
    TGObject model = BoxShape(T::rect, {0, 0, 50, 50}), group(T::grp);
    model.SetPenAlpha(0.5);
    model.SetFillAlpha(0.5);
    model.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.5, {3, 5}, 2, kYellowColor())));
    group.GroupList().Append(nullptr, BoxShape(T::rect, {100, 0, 150, 50}));
    group.SetPenAlpha(0.8);
    group.SetFillAlpha(0.8);
    Scene scene({}, {model, group});
    PickUp(scene, {0, 25});
    ASSERT_TRUE(EyeDropAttr(&scene.db, {100, 25}));
    const TGObject faded = scene.Objects()[1];
    // The alpha of a group and that of its member multiply, and the product must be the model's
    // 0.5. Giving 0.5 to both would show 0.25, and keeping the group's old 0.8 above a member at
    // 0.5 would show 0.4.
    EXPECT_EQ(faded.PenAlpha() * faded.GroupList()[0].PenAlpha(), 0.5);
    EXPECT_EQ(faded.FillAlpha() * faded.GroupList()[0].FillAlpha(), 0.5);
    // Exactly one of the two may hold the shadow, so this fails both when it is cast twice and
    // when it is lost.
    EXPECT_NE(bool(faded.Shadow()), bool(faded.GroupList()[0].Shadow()));
}

TEST(EyeDropper, ALookWithoutAGradientTakesItAwayUnlessGradientsStay)
{
    TakeArrowTool(eyeDropperToolID);
    TGObject plain = BoxShape(T::rect, {0, 0, 50, 50}), blended = BoxShape(T::rect, {100, 0, 150, 50});
    plain.SetFillPattern(kBlackPat());
    blended.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    for (const bool isTicked : {false, true}) {
        // With the gradient filter on, having no gradient is part of the plain look and removes
        // the target's. With it off, the target's gradient stays even though the fill pattern may
        // be handed on.
        isTicked ? Allow({kDropFillPattern, kDropGradient}) : Allow({kDropFillPattern});
        Scene scene({}, {plain, blended});
        PickUp(scene, {0, 25});
        EyeDropAttr(&scene.db, {100, 25});
        EXPECT_EQ(bool(scene.Objects()[1].Gradient()), !isTicked);
    }
}

TEST(EyeDropper, OnlyFilledShapesLoseTheirPenWithTheLookOfAnArea)
{
    TakeArrowTool(eyeDropperToolID);
    Allow({kDropPenPattern, kDropFillPattern});
    TGObject area = BoxShape(T::rect, {0, 0, 50, 50}), attached(T::grp);
    area.SetPenPattern(kNonePat());
    area.SetFillPattern(kBlackPat());
    attached.SetSpecialGroupKind(TGGroupType::attach);
    // The last point repeats the first, which closes the outline; the line and the arc grouped
    // with it stay open.
    const TGObject outline = PolyShape({{0, 100}, {50, 100}, {25, 150}, {0, 100}});
    for (const TGObject& part : {outline, LineShape({0, 100}, {50, 100}), ArcShape({25, 100}, 25, 90, 180)})
        attached.GroupList().Append(nullptr, part);
    TGDB db;
    const TGObject dimension = MakeDimensionObject(&db, TGLine({0, 200}, {200, 200}), {100, 250});
    Scene scene(
        {}, {area, BoxShape(T::rect, {100, 0, 150, 50}), LineShape({200, 0}, {250, 0}), attached, dimension});
    // The area has a black fill and no pen, so it is picked up by its inside.
    PickUp(scene, {25, 25});
    for (const TGPoint& place : {TGPoint(100, 25), {225, 0}, {25, 100}, {0, 230}})
        ASSERT_TRUE(EyeDropAttr(&scene.db, place));
    const std::vector<TGObject> objects = scene.Objects();
    EXPECT_FALSE(objects[1].PenPattern());
    EXPECT_TRUE(objects[2].PenPattern());
    // A line on its own keeps its pen, as objects[2] shows. Attached to a closed outline it goes
    // with the filled shape and loses the pen like the rest.
    for (const TGObject& part : objects[3].GroupList())
        EXPECT_FALSE(part.PenPattern()) << "the outline is filled";
    // Compares part by part with the dimension as it was made, since its parts need not have the
    // same pen pattern to begin with.
    for (unsigned long part = 0; part < dimension.GroupList().size(); ++part)
        EXPECT_EQ(objects[4].GroupList()[part].PenPattern(), dimension.GroupList()[part].PenPattern());
}

TEST(EyeDropper, HandsOnTheWholeLookAfterTheNextStart)
{
    const auto tool = TakeArrowTool(eyeDropperToolID);
    // The test ends by comparing whole attribute records, so each attribute changed in the look
    // needs its filter here; one left out would keep the plain shape's value.
    Allow({kDropPenColor, kDropPenPattern, kDropPenAlpha, kDropPenSize, kDropArrows, kDropEndCaps, kDropDash,
           kDropFillColor, kDropFillPattern, kDropFillAlpha, kDropHatch, kDropShadow, kDropGradient});
    TGObject model = PolyShape({{0, 0}, {50, 0}, {50, 50}}),
             plain = PolyShape({{100, 0}, {150, 0}, {150, 50}});
    TGAttributeRec look = model.Attributes();
    look.SetPenColor(kRedColor());
    look.SetFillPattern(kBlackPat());
    look.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {4, 2})));
    look.SetHatch(TGSharedResource<TGHatchRecord>(TGHatchRecord()));
    look.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.5, {3, 5}, 2, kYellowColor())));
    look.SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    look.SetArrow1(tool->Arrow2());
    look.SetArrowAtStart(true);
    model.SetAttributes(look);
    Scene scene({}, {model, plain, PolyShape({{200, 0}, {250, 0}, {250, 50}})});
    PickUp(scene, {25, 0});
    // The settings are stored while they hold the model's look. Picking up the third shape then
    // replaces that look in the tool, so only the stored settings, loaded again below, can bring
    // it to the press at {125, 0}.
    TGUserDefaults::SetToolSettings(eyeDropperToolID, tool->ToolAttributes());
    PickUp(scene, {225, 0});

    TGToolAttr stored;
    ASSERT_TRUE(TGUserDefaults::GetToolSettings(eyeDropperToolID, stored));
    tool->SetToolAttributes(stored);
    EyeDropAttr(&scene.db, {125, 0});
    EXPECT_EQ(scene.Objects()[1].Attributes(), look);
}

TEST(EyeDropper, ObjectsOfPlugInsTakeAndGiveAsTheyLook)
{
    TakeArrowTool(eyeDropperToolID);
    Allow({kDropPenSize});
    TGObject spline(T::xtnlGrp), heavy = LineShape({0, 0}, {50, 0});
    heavy.SetLineWidth(4);
    // Only the line inside is given the width 4, not the object around it, so the width must be
    // read from a part and must end up in a part of the other object.
    spline.GroupList().Append(nullptr, heavy);
    TGObject thin = spline.Copy();
    thin.GroupList()[0] = LineShape({0, 100}, {50, 100});
    thin.SetChanged();
    Scene scene({}, {spline, thin});
    PickUp(scene, {25, 0});
    ASSERT_TRUE(EyeDropAttr(&scene.db, {25, 100}));
    EXPECT_EQ(scene.Objects()[1].GroupList()[0].PenSize(), 4);
    EXPECT_TRUE(scene.UndoRestores());
}

TEST(EyeDropper, WithCommandTheWholeSelectionChangesInOneStep)
{
    TakeArrowTool(eyeDropperToolID);
    Allow({kDropArrows});
    TGDB db;
    const TGObject dimension = MakeDimensionObject(&db, TGLine({0, 100}, {200, 100}), {100, 150});
    Scene scene({}, {LineShape({0, 0}, {50, 0}), LineShape({0, 20}, {50, 20}), dimension});
    scene.db.SelectAll();
    const KeyInHand command(KeyInHand::kCommand);
    // Nothing was picked up, so the arrows come from the tool as it was taken. The click hits only
    // the first line, but the second is selected too and must change with it, while the selected
    // dimension keeps the arrows it had.
    EyeDropAttr(&scene.db, {25, 0});
    const std::vector<TGObject> objects = scene.Objects();
    EXPECT_TRUE(objects[0].ArrowAtEnd() && objects[1].ArrowAtEnd());
    for (unsigned long part = 0; part < dimension.GroupList().size(); ++part)
        EXPECT_EQ(objects[2].GroupList()[part].ArrowAtEnd(), dimension.GroupList()[part].ArrowAtEnd());
    EXPECT_TRUE(scene.UndoRestores());
}

TEST(EyeDropper, TheSizeOfATextGoesToTextsAndDimensions)
{
    TakeArrowTool(eyeDropperToolID);
    Allow({kDropTextSize});
    TGObject large, small;
    CreateTextObject(u"Large"_qs, 30, true, false, 0, {0, 0}, large);
    // This text is turned by a quarter, which makes its place after a change of size worth
    // checking.
    CreateTextObject(u"Small"_qs, 10, false, false, std::numbers::pi / 2, {200, 0}, small);
    TGDB db;
    const TGObject dimension = MakeDimensionObject(&db, TGLine({0, 100}, {200, 100}), {100, 150});
    Scene scene({}, {large, small, dimension});
    PickUp(scene, large.Bounds().MidPt());
    EyeDropAttr(&scene.db, small.Bounds().MidPt());
    EyeDropAttr(&scene.db, {30, 150});
    EXPECT_EQ(scene.Objects()[1].TextSize(), 30);
    // The style filter is off, so the small text keeps its own style although the large one was
    // made with a different one.
    EXPECT_EQ(scene.Objects()[1].TextStyle(), small.TextStyle());
    // Going from 10 to 30 must leave the top where it was; growing around the middle would move
    // it.
    EXPECT_NEAR(scene.Objects()[1].Bounds().top, small.Bounds().top, 1e-6) << "where it begins";
    EXPECT_GT(scene.Objects()[2].GroupList()[0].TextRect().Height(),
              2 * dimension.GroupList()[0].TextRect().Height());
}

TEST(EyeDropper, ALineGivesATextItsColourAndLeavesTheRest)
{
    TakeArrowTool(eyeDropperToolID);
    // Font, size and style are allowed as well, but a line has none to give. The title must then
    // keep its own, such as the size 30, and not fall back to some default, while the line's pen
    // colour arrives as the colour of the font.
    Allow({kDropPenColor, kDropTextFont, kDropTextSize, kDropTextStyle});
    TGObject line = LineShape({0, 0}, {50, 0}), title;
    line.SetPenColor(kRedColor());
    CreateTextObject(u"Title"_qs, 30, true, false, 0, {0, 50}, title);
    Scene scene({}, {line, title});
    PickUp(scene, {25, 0});
    EyeDropAttr(&scene.db, title.Bounds().MidPt());
    const TGTextStyleRecord before = title.TextData()->TextStyle();
    const TGTextStyleRecord after = scene.Objects()[1].TextData()->TextStyle();
    EXPECT_EQ(after.FontSize(), 30);
    EXPECT_EQ(after.FontTraits(), before.FontTraits());
    EXPECT_EQ(after.Font(), before.Font());
    EXPECT_EQ(after.FontColor(), kRedColor());
}

TEST(EyeDropper, LockedObjectsChangeOnlyIfTheUserAgrees)
{
    TakeArrowTool(eyeDropperToolID);
    Allow({kDropPenSize});
    TGObject locked = LineShape({0, 0}, {50, 0});
    locked.SetLineWidth(7);
    locked.SetLocked(true);
    Scene scene({}, {locked});
    // The answers serve the three presses in order: the plain one and the one with Command are
    // cancelled and leave the width at 7, and the last is agreed to.
    const AlertAnswers answers({"Cancel", "Cancel", "OK"});
    EyeDropAttr(&scene.db, {25, 0});
    {
        const KeyInHand command(KeyInHand::kCommand);
        EyeDropAttr(&scene.db, {25, 0});
    }
    EXPECT_EQ(scene.Objects()[0].PenSize(), 7);
    EyeDropAttr(&scene.db, {25, 0});
    // No look was picked up, so the new width is the tool's own; it only has to differ from 7.
    EXPECT_NE(scene.Objects()[0].PenSize(), 7);
}
