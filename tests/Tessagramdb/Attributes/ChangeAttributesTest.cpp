/*
 * Checks what happens when a person chooses an attribute: which selected objects take it, what
 * else must change so that it shows, and which remark explains a choice without effect. Most tests
 * add selected objects to the fixture's drawing, call one of the DoSet functions on the whole
 * selection, and look at the objects through the handles that Add() returned. Undo, groups,
 * dimensions and shared resources have their own rules here. Remarks and the tool in hand live
 * outside the drawing, so tests that depend on them set them first.
 */
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"

#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Attributes/Changes/SupportsAttribute.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Lines.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/ToolsInHand.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <numbers>

using T = TGObjectType;
using K = TGGroupType;

namespace {

// Gives each test a new drawing, together with a hatch, a dash and an arrow to hand out. Tests
// compare objects with these same resources to see whether they have taken them.
class ChangeAttributesTest : public testing::Test
{
protected:
    /// Adds a selected object at the end of the drawing.
    TGObjectSpec Add(TGObject object)
    {
        // Everything is added selected and stays so. A second Add() thus extends the selection,
        // and tests that need a single object call UnselectAll() first.
        object.Select();
        db.SetUndo();
        db.CurrentList().Append(&db, object);
        // The drawing has its own entry for the object. Changes show through this handle and not
        // in the object that was passed in.
        return db.CurrentList().LastObject();
    }
    // Puts the members into a new group in the given order, so GroupList()[0] is the first of
    // them. No drawing is involved until the group is passed to Add().
    static TGObject Group(K kind, std::initializer_list<TGObject> members)
    {
        TGObject group(T::grp);
        group.SetSpecialGroupKind(kind);
        for (const TGObject& member : members)
            group.GroupList().Append(nullptr, member);
        return group;
    }

    TGDB db;
    TGSharedResource<TGHatchRecord> hatch{TGHatchRecord(LineAt(0))};
    TGSharedResource<TGDashedLine> dash{TGDashedLine()};
    TGSharedResource<TGLineEndType> arrow{TGLineEndType()};
};

} // namespace

TEST_F(ChangeAttributesTest, ObjectsTakeWhatTheirKindHas)
{
    // Holds a value for many attributes at once. SetObjectAttr() takes from it only what the code
    // stands for.
    TGAttributeRec values;
    values.SetPenSize(3);
    values.SetPenColor(kRedColor());
    values.SetPenPattern(kGrayPat());
    values.SetPenAlpha(0.5);
    values.SetFillColor(kRedColor());
    values.SetFillPattern(kGrayPat());
    values.SetFillAlpha(0.5);
    values.SetArrow1(arrow);
    values.SetArrowAtEnd(true);
    values.SetDash(dash);
    values.SetHatch(hatch);
    values.SetEndCaps(TGLineCap::square);
    values.SetLineJoin(TGLineJoin::bevel);
    values.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.1, {1, 2}, 3, kRedColor())));

    // Lists for each type the codes that change a new object of that type. The numbers are those
    // passed to SetObjectAttr() in the loop below.
    const struct
    {
        T type;
        std::vector<short> takes;
    } rows[] = {
        {T::line, {1, 2, 3, 4, 7, 11, 12, 13, 15, 17, 18, 19, 20}},
        {T::rect, {1, 2, 3, 4, 5, 6, 7, 13, 14, 15, 16, 17, 18, 19, 20}},
        {T::poly, {1, 2, 3, 4, 5, 6, 7, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20}},
        {T::dimLine, {1, 2, 3, 4, 5, 6, 7, 11, 12, 13, 17, 18, 19, 20}},
        {T::point, {2, 3, 4, 7, 17, 18, 19, 20}},
        {T::kRef, {}},
    };
    for (const auto& row : rows) {
        std::vector<short> takes;
        for (short code = 1; code <= kRemoveShadow; ++code) {
            // Each code gets an object of its own, since an earlier change could otherwise decide
            // whether a later one has an effect.
            const TGObjectSpec object = Add(TGObject(row.type));
            if (SetObjectAttr(object, code, values)) {
                takes.push_back(code);
                // The result tells whether something has changed. The second call finds the value
                // already there and must return false.
                EXPECT_FALSE(SetObjectAttr(object, code, values)) << "twice: " << code;
            }
        }
        EXPECT_EQ(takes, row.takes) << int(row.type);
    }
}

TEST_F(ChangeAttributesTest, AColorChosenForOneObjectShows)
{
    // Neither color would be visible on this polygon: its pen pattern is white, and it has no fill
    // pattern. For a single object, choosing a color therefore also sets the pattern to black.
    TGObject polygon(T::poly);
    polygon.SetPenPattern(kWhitePat());
    polygon.SetFillPattern(kNonePat());
    const TGObjectSpec one = Add(polygon);
    DoSetPenColor(&db, kRedColor());
    DoSetFillColor(&db, kGreenColor());
    EXPECT_EQ(one->PenPattern(), kBlackPat());
    EXPECT_EQ(one->FillPattern(), kBlackPat());
    EXPECT_EQ(one->FillColor(), kGreenColor());

    // The color stays red, so only the pattern can change. A shortcut that stops at an equal color
    // would leave the line invisible.
    one->SetPenPattern(kNonePat());
    DoSetPenColor(&db, kRedColor()); // the field already shows this color
    EXPECT_EQ(one->PenPattern(), kBlackPat());

    // Now two objects are selected. The color goes to both, but the patterns stay as they are,
    // because the person may have chosen them on purpose.
    const TGObjectSpec another = Add(polygon);
    DoSetPenColor(&db, kGreenColor());
    EXPECT_EQ(another->PenColor(), kGreenColor());
    EXPECT_EQ(another->PenPattern(), kWhitePat());
}

TEST_F(ChangeAttributesTest, AFillColorFillsTheSelectedShapesWhereNoneIsFilled)
{
    TGObject plain(T::rect), line = LineAt(0);
    plain.SetFillPattern(kNonePat());
    plain.SetFillColor(kGreenColor());
    // Covers shapes on their own as well as one inside a group. The line in the same group must
    // come through unchanged, as it isn't a shape to fill.
    const TGObjectSpec first = Add(plain), second = Add(plain), member = Add(Group(K::plain, {line, plain}));
    DoSetFillColor(&db, kGreenColor()); // the field already shows this color
    for (const TGObject& shape : {TGObject(first), TGObject(second), TGObject(member->GroupList()[1])})
        EXPECT_EQ(shape.FillPattern(), kBlackPat());
    EXPECT_EQ(member->GroupList()[0].FillPattern(), line.FillPattern());

    // The first rectangle and the one in the group are still filled. That is enough for the new
    // color to change only colors, and the second one stays empty.
    second->SetFillPattern(kNonePat());
    DoSetFillColor(&db, kRedColor());
    EXPECT_EQ(first->FillColor(), kRedColor());
    EXPECT_FALSE(second->FillPattern()) << "the person has filled others, and not this one";
}

TEST_F(ChangeAttributesTest, AFillColorFillsTheSelectedTextsWhereThereAreNoShapes)
{
    // Selects just copies of the given objects, sets a fill color, and tells for each in order
    // whether it now has the black pattern. The copies keep one run from changing the objects of
    // the next.
    const auto filled = [this](std::initializer_list<TGObject> objects) {
        db.UnselectAll();
        std::vector<TGObjectSpec> added;
        for (const TGObject& object : objects)
            added.push_back(Add(object.Copy()));
        DoSetFillColor(&db, kRedColor());
        std::vector<bool> result;
        for (const TGObjectSpec& object : added)
            result.push_back(object->FillPattern() == kBlackPat());
        return result;
    };
    TGObject text(T::kAdvText), room(T::rect);
    for (TGObject* const object : {&text, &room})
        object->SetFillPattern(kNonePat());
    // Texts are filled only as long as the selection contains no shape. As soon as the rectangle
    // is among them, the color is meant for it, and the text keeps its empty background.
    EXPECT_THAT(filled({text, text, LineAt(0)}), testing::ElementsAre(true, true, false));
    EXPECT_THAT(filled({text, room}), testing::ElementsAre(false, true));
}

TEST_F(ChangeAttributesTest, WhatFillsPassesOverOpenShapesWhereThereAreClosedOnes)
{
    const TGSharedResource<TGGradient> gradient{TGGradient()};
    TGAttributeRec look;
    look.SetFillPattern(kGrayPat());
    look.SetHatch(hatch);
    TGAttributeStyle style;
    style.SetAttributes(look);
    style.SetFillPatternOn(true);
    style.SetHatchesOn(true);
    // All of these can fill an area, by gradient, color, pattern, hatch or style, and all must
    // make the same choice among the shapes.
    const std::function<void()> fills[] = {[&] { DoSetGradient(&db, gradient); }, // doesn't apply to arcs
                                           [&] { DoSetFillColor(&db, kRedColor()); },
                                           [&] { DoSetFillPattern(&db, kGrayPat()); },
                                           [&] { DoSetHatch(&db, hatch); }, [&] { DoAttrStyle(&db, style); }};
    TGObject room(T::rect), swing(T::arc), circle(T::arc), path(T::poly);
    // An arc of 1 radian is open. One of 2π is a full circle and counts as closed.
    swing.SetArcAngle(1);
    circle.SetArcAngle(2 * std::numbers::pi);
    path.SetPolygonRef(TGPolygonRef(std::vector<TGPoint>{{0, 0}, {9, 0}, {9, 9}}));
    // The copy is made before SetClosed(), so the path itself stays open although both have the
    // same points.
    TGObject loop = path.Copy();
    loop.SetClosed(true);
    for (TGObject* const shape : {&room, &swing, &circle, &path, &loop})
        shape->SetFillPattern(kNonePat());
    const auto filled = [this](const auto& fill, const std::vector<TGObject>& shapes) {
        db.UnselectAll();
        std::vector<TGObjectSpec> added;
        for (const TGObject& shape : shapes)
            added.push_back(Add(shape.Copy()));
        fill();
        std::vector<bool> result;
        for (const TGObjectSpec& shape : added)
            result.push_back(shape->FillPattern() || shape->Hatch());
        return result;
    };
    for (const auto& fill : fills) {
        // The trace shows the position in the array, as the functions themselves have no names.
        SCOPED_TRACE(&fill - fills);
        // The open path is left out because closed shapes are selected with it. On its own, or
        // only with other open ones, it is clearly meant and gets filled.
        EXPECT_THAT(filled(fill, {room, path, loop}), testing::ElementsAre(true, false, true));
        EXPECT_THAT(filled(fill, {path, path}), testing::ElementsAre(true, true));
        EXPECT_THAT(filled(fill, {path}), testing::ElementsAre(true));
        // The first entry is the gradient, which arcs don't take at all.
        if (&fill != fills)
            EXPECT_THAT(filled(fill, {circle, swing}), testing::ElementsAre(true, false));
    }

    swing.SetFillPattern(kGrayPat());
    // Taking a fill away is different from giving one. It also reaches open shapes, since
    // otherwise a fill that they already have couldn't be removed together with the others.
    const auto empty = [&] { DoSetFillPattern(&db, nullptr); };
    EXPECT_THAT(filled(empty, {room, swing}), testing::ElementsAre(false, false));
}

TEST_F(ChangeAttributesTest, WhoChangesTheLooksOfASymbolIsToldWhereTheyAreKept)
{
    // The remark is kept outside the drawing, so it is cleared here and again at the end, where it
    // would otherwise reach the next test.
    SayUntilNextPress({});
    Add(LineAt(0));
    DoSetPenColor(&db, kRedColor());
    EXPECT_EQ(RemarkOfLastPress(), QString());
    // A symbol inside a group, next to a line that does take the color, is already enough for the
    // remark.
    Add(Group(K::plain, {LineAt(0), TGObject(T::user)}));
    DoSetPenColor(&db, kGreenColor());
    EXPECT_EQ(RemarkOfLastPress(), "A symbol keeps its own colors: convert it to objects first");
    SayUntilNextPress({});
}

TEST_F(ChangeAttributesTest, WhoFillsNothingButLinesIsToldWhatHelps)
{
    // Clears the remark before each change, so that an empty result means that this change had
    // nothing to say.
    const auto remarkAfter = [](const auto& change) {
        SayUntilNextPress({});
        change();
        return RemarkOfLastPress();
    };
    const auto fill = [&] { DoSetFillColor(&db, kRedColor()); };
    const auto setHatch = [&] { DoSetHatch(&db, hatch); };
    // With capabilities of 0 the tool can't take the attribute either. The remark then explains
    // what to do with the lines instead of pointing to the tool.
    TakeArrowTool(selectionToolID)->SetCapabilities(0);
    Add(LineAt(0));
    Add(Group(K::plain, {LineAt(0), TGObject(T::point)}));
    const QString betweenLines = ". If the lines enclose an area, ";
    EXPECT_EQ(remarkAfter(fill),
              "The selection takes no fill" + betweenLines + "click inside with the Paint Bucket");
    EXPECT_EQ(remarkAfter(setHatch),
              "The selection takes no hatch" + betweenLines + "choose Format ▸ Hatch as One Region");
    // This tool could use a fill and a hatch itself, so the remark tells how to choose them for
    // the tool.
    TakeArrowTool(rectangleToolID);
    const QString forTool = ". To choose it for the tool, press Ctrl+Shift+A first";
    EXPECT_EQ(remarkAfter(fill), "The selection takes no fill" + forTool);
    EXPECT_EQ(remarkAfter(setHatch), "The selection takes no hatch" + forTool);

    TakeArrowTool(selectionToolID)->SetCapabilities(0);
    // A dimension line takes a fill, which ends the first remark. It takes no hatch, but the
    // selection is no longer made up of lines alone, so the hint about enclosed areas is dropped.
    Add(TGObject(T::dimLine));
    EXPECT_EQ(remarkAfter(fill), QString());
    EXPECT_EQ(remarkAfter(setHatch), "The selection takes no hatch");
    // One rectangle that takes the hatch is enough to silence the remark, even inside a group.
    Add(Group(K::plain, {LineAt(0), TGObject(T::rect)}));
    EXPECT_EQ(remarkAfter(setHatch), QString());
}

TEST_F(ChangeAttributesTest, WhoChoosesALookThatNothingSelectedTakesIsToldSo)
{
    TGAttributeRec atEnd;
    atEnd.SetArrowAtEnd(true);
    // The names are those that the remark uses. Their order is also the order of the results in
    // each row below.
    const std::pair<QString, std::function<void()>> looks[] = {
        {"arrow", [&] { DoSetArrow(&db, arrow); }},
        {"arrow", [&] { DoSetArrowEnds(&db, atEnd); }},
        {"line weight", [&] { DoSetLineWeight(&db, TGSharedResource<TGPenRecord>(TGPenRecord(2))); }},
        {"dash", [&] { DoSetDash(&db, dash); }},
        {"hatch", [&] { DoSetHatch(&db, hatch); }},
    };
    TGObject ring(T::poly), closed(T::poly);
    // The ring ends where it begins, but it isn't marked as closed. It therefore still has ends
    // for arrows, which the closed polygon lacks.
    ring.SetPolygonRef(TGPolygonRef(std::vector<TGPoint>{{0, 0}, {9, 0}, {9, 9}, {0, 0}}));
    closed.SetPolygonRef(TGPolygonRef(std::vector<TGPoint>{{0, 0}, {9, 0}, {9, 9}}));
    closed.SetClosed(true);
    // Each value tells whether the object takes the look at the same position above. A group takes
    // what at least one member takes, but outlines joined by attaching have no free ends for
    // arrows.
    const std::pair<TGObject, std::vector<bool>> rows[] = {
        {LineAt(0), {true, true, true, true, false}},
        {TGObject(T::rect), {false, false, true, true, true}},
        {ring, {true, true, true, true, true}},
        {closed, {false, false, true, true, true}},
        {Group(K::attach, {ring, TGObject(T::arc)}), {false, false, true, true, true}},
        {TGObject(T::kAdvText), {false, false, false, false, false}},
        {TGObject(T::bits), {false, false, false, false, false}},
        {Group(K::plain, {TGObject(T::kAdvText), LineAt(0)}), {true, true, true, true, false}},
    };
    const TGPickboardItemRef tool = TakeArrowTool(lineToolID);
    for (const auto& [object, takes] : rows) {
        SCOPED_TRACE(&object - &rows[0].first);
        db.UnselectAll();
        Add(object.Copy());
        std::vector<bool> taken;
        for (const auto& [name, choose] : looks) {
            // The tool decides only how the remark ends, not whether there is one. The hint about
            // the tool appears just when the selection refuses the look and the tool would accept
            // it.
            for (const bool toolTakesIt : {false, true}) {
                tool->SetCapabilities(toolTakesIt ? TGPickboardItem::kAllCapabilities : 0);
                SayUntilNextPress({});
                choose();
                const QString remark = RemarkOfLastPress();
                EXPECT_TRUE(remark.isEmpty() || remark.startsWith("The selection takes no " + name));
                EXPECT_EQ(remark.endsWith("press Ctrl+Shift+A first"), toolTakesIt && !remark.isEmpty());
            }
            taken.push_back(RemarkOfLastPress().isEmpty());
        }
        EXPECT_EQ(taken, takes);
    }
    // Without a selection the choice goes to the tool. The loop above has left it with all
    // capabilities, so nothing is refused.
    db.UnselectAll();
    SayUntilNextPress({});
    for (const auto& [name, choose] : looks)
        choose();
    EXPECT_EQ(RemarkOfLastPress(), "") << "the tool has taken them";
}

TEST_F(ChangeAttributesTest, WhoMakesLettersTranslucentIsToldToGroupThem)
{
    const auto saysSo = [this](const auto& set, double alpha) {
        set(&db, alpha);
        return RemarkOfLastPress().startsWith("Letters have no opacity");
    };
    SayUntilNextPress({});
    const TGObjectSpec text = Add(TGObject(T::kAdvText));
    // Without a background there are only letters to make translucent, so either opacity leads to
    // the remark. An opacity of 1 asks for nothing special and stays without one.
    text->SetFillPattern(kNonePat());
    for (const auto set : {DoSetPenAlpha, DoSetFillAlpha}) {
        EXPECT_TRUE(saysSo(set, 0.5));
        EXPECT_FALSE(saysSo(set, 1));
    }
    text->SetFillPattern(kBlackPat());
    EXPECT_FALSE(saysSo(DoSetFillAlpha, 0.5)) << "the background shows it";
    // A group is made translucent as a whole, letters included, so the advice has been followed
    // and the remark is gone.
    db.GroupSelected();
    EXPECT_FALSE(saysSo(DoSetPenAlpha, 0.5));
}

TEST_F(ChangeAttributesTest, WhoseLineEndsCloseTheGapsOfADashIsToldSo)
{
    // The old remark isn't cleared here. A change without a problem has to remove it itself, or
    // the lighter weight below would still show the one for 14.
    const auto remarkAfter = [](const auto& change) {
        change();
        return !RemarkOfLastPress().isEmpty();
    };
    const auto setWeight = [this](double size) {
        return [=, this] { DoSetLineWeight(&db, TGSharedResource<TGPenRecord>(TGPenRecord(size))); };
    };
    TGAttributeRec butt;
    butt.SetEndCaps(TGLineCap::butt);
    Add(Group(K::plain, {LineAt(0)}));
    EXPECT_FALSE(remarkAfter([&] {
        DoSetDash(&db, TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {9, 3})));
    }));
    // Caps that reach beyond the ends add half the weight on either side, so a weight of 14 covers
    // the gap of 3 completely. With 2, a gap of 1 is left. Butt caps add nothing, so they help
    // even at 14.
    EXPECT_TRUE(remarkAfter(setWeight(14)));
    EXPECT_FALSE(remarkAfter(setWeight(2)));
    EXPECT_TRUE(remarkAfter(setWeight(14)));
    EXPECT_FALSE(remarkAfter([&] { ChangeAttributes(&db, kChangeEndCaps, butt); }));
}

TEST_F(ChangeAttributesTest, UndoBringsTextAndMembersBack)
{
    TGObject text(T::kAdvText);
    text.TextData()->SetText("red and black");
    const TGObject line = LineAt(0);
    Add(text);
    Add(Group(K::plain, {line, text}));
    // Marks the state to which the single Undo() below returns.
    db.SetSelectUndo();
    DoSetPenColor(&db, kRedColor());

    // Collects the color of the text outside, of the text in the group, and of the line in the
    // group. Texts keep their color in their text data, so undo must restore that too and not only
    // the pen.
    const auto colors = [this] {
        std::vector<TGSharedResource<TGColor>> result;
        TGObjectIterator objects(&db, false, &TGObject::VisibleObjectTest, AllLayers);
        while (objects.Next()) {
            const TGObject* object = objects.Object();
            const bool isGroup = object->ObjectType() == T::grp;
            result.push_back((isGroup ? object->GroupList()[1] : *object).TextData()->TextColor());
            if (isGroup)
                result.push_back(object->GroupList()[0].PenColor());
        }
        return result;
    };
    EXPECT_THAT(colors(), testing::ElementsAre(kRedColor(), kRedColor(), kRedColor()));
    db.Undo();
    EXPECT_THAT(colors(), testing::ElementsAre(kBlackColor(), kBlackColor(), kBlackColor()));
}

TEST_F(ChangeAttributesTest, GroupsHandChangesToTheirLiveMembers)
{
    const TGObjectSpec group = Add(Group(K::plain, {LineAt(0), TGObject(T::rect), TGObject(T::rect)}));
    const TGObjectList members = group->GroupList();
    // A deleted member stays in the list, which is why the others keep their indexes, but changes
    // must pass over it.
    members[2].SetDeleted(true);
    DoSetHatch(&db, hatch);
    EXPECT_FALSE(members[0].Hatch());
    EXPECT_EQ(members[1].Hatch(), hatch);
    EXPECT_FALSE(members[2].Hatch());
    EXPECT_FALSE(group->Hatch());

    DoSetPenAlpha(&db, 0.25);
    // Opacity belongs to the group as a whole. It is stored there, for pen and fill together, and
    // the members stay at 1 so that it doesn't apply twice.
    EXPECT_EQ(group->PenAlpha(), 0.25);
    EXPECT_EQ(group->FillAlpha(), 0.25);
    EXPECT_EQ(members[1].PenAlpha(), 1);
}

TEST_F(ChangeAttributesTest, WhatWasGroupedTakesChangesAndCoversWhatItDraws)
{
    // Makes a group within a group: the first line is grouped, then that group together with a
    // second line. The color has to reach the innermost line.
    Add(LineAt(0));
    db.GroupSelected();
    Add(LineAt(10));
    db.GroupSelected();
    const TGObjectSpec group = db.GetSelectionInfo()->FirstObject();
    db.SetSelectUndo();
    DoSetPenColor(&db, kRedColor());
    DoSetLineWeight(&db, TGSharedResource<TGPenRecord>(TGPenRecord(8)));
    EXPECT_EQ(group->GroupList()[0].GroupList()[0].PenColor(), kRedColor());
    EXPECT_EQ(group->GroupList()[1].PenSize(), 8);
    // The lines cover 0 to 10, and a pen of 8 reaches 4 beyond them on each side. The extents have
    // to follow the new weight of the members, or a redraw would leave parts out.
    EXPECT_EQ(group->Extents(), TGRect(-4, -4, 14, 14));
}

TEST_F(ChangeAttributesTest, DimensionsKeepTheirShape)
{
    TGObject dimension(T::dimLine), mark = LineAt(5);
    // A missing pen pattern and missing arrows are part of how a dimension is built. Its members
    // take new colors, patterns and arrows only where they already draw something of that kind.
    dimension.SetPenPattern(kNonePat());
    mark.SetArrowAtEnd(true);
    const TGObjectSpec group = Add(Group(K::linearDim, {dimension, LineAt(1), LineAt(2), mark, mark}));
    const TGObjectList members = group->GroupList();
    DoSetPenColor(&db, kRedColor());
    DoSetPenPattern(&db, kGrayPat());
    DoSetArrow(&db, arrow);
    EXPECT_EQ(members[0].PenColor(), kRedColor());
    EXPECT_FALSE(members[0].PenPattern());
    EXPECT_EQ(members[1].PenPattern(), kGrayPat());
    EXPECT_FALSE(members[1].Arrow1());
    // The mark has an arrow only at its end, so the new one goes there and its start stays bare.
    EXPECT_EQ(members[3].Arrow2(), arrow);
    EXPECT_FALSE(members[3].ArrowAtStart());
    EXPECT_FALSE(members[0].ArrowAtStart());
}

TEST_F(ChangeAttributesTest, ADimensionShowsThePenOfWhatIsDrawnOfIt)
{
    TakeArrowTool();
    const auto shownPen = [this] { return TGSelectionInfo(&db).Attributes().PenPattern(); };
    for (const double length : {20, 200}) { // the short one has its arrows outside
        const TGObjectSpec dimension = Add(MakeDimensionObject(&db, TGLine({0, 0}, {length, 0}), {10, 30}));
        const TGObjectList parts = dimension->GroupList();
        // The first part has no pen when the dimension is too short for its line. The shown pen is
        // therefore compared with the second part.
        const bool hasLine = bool(parts[0].PenPattern());
        EXPECT_EQ(hasLine, length > 100);
        EXPECT_EQ(shownPen(), parts[1].PenPattern());
        // Black comes after none on purpose: the line of the long dimension must return, while the
        // missing line of the short one must not appear. Black is also the pattern expected
        // further down.
        for (const auto& pattern : {kGrayPat(), kNonePat(), kBlackPat()}) {
            DoSetPenPattern(&db, pattern);
            EXPECT_EQ(shownPen(), pattern);
            EXPECT_EQ(parts[1].PenPattern(), pattern);
            EXPECT_EQ(parts[0].PenPattern(), hasLine ? pattern : kNonePat());
        }

        // One half of a dual dimension has no lines of its own, but the lines of the other half are visible.
        TGObject half = dimension->Copy();
        HideLines(half);
        const TGObjectSpec other = Add(half);
        // The hidden lines of the one half don't count as a second look, so the selection still
        // shows one set of attributes.
        EXPECT_EQ(TGSelectionInfo(&db).DistinctAttributes().size(), 1u);
        dimension->Deselect();
        // Only the half without lines is still selected, and yet the pen of the visible lines is
        // shown. The same holds when its look is picked up from the group or from one of its
        // parts.
        EXPECT_EQ(shownPen(), kBlackPat());
        for (const TGObject& seen : {TGObject(other), other->GroupList()[0]})
            EXPECT_EQ(LookToPickUp(seen)->PenPattern(), kBlackPat());
        // Both halves are now deselected, so the next length starts with only its own dimension
        // selected.
        other->Deselect();
    }
}

TEST_F(ChangeAttributesTest, ADoorShowsTheLookOfItsLeafAndNotOfWhatCoversTheWall)
{
    TGObject cover(T::rect), leaf(T::rect);
    // The cover comes first in the group and has a different pen. Taking the look of the first
    // member would be wrong here.
    cover.SetPenPattern(kWhitePat());
    SetCover(cover);
    leaf.SetPenColor(kRedColor());
    EXPECT_EQ(ShownAttributes(Group(K::plain, {cover, leaf})), leaf.AttributeRef());
}

TEST_F(ChangeAttributesTest, ShadowsChangeOnePropertyAtATime)
{
    const TGObjectSpec line = Add(LineAt(0));
    // The line has no shadow yet, so the first change creates one from the defaults. The next one
    // must keep the blur of 4, and the offset stays at its default throughout.
    DoSetShadowBlur(&db, 4);
    DoSetShadowColor(&db, kRedColor());
    ASSERT_TRUE(line->Shadow());
    EXPECT_EQ(line->Shadow()->Blur(), 4);
    EXPECT_EQ(line->Shadow()->Color(), kRedColor());
    EXPECT_EQ(line->Shadow()->Offset(), TGShadow().Offset());
    DoRemoveShadow(&db);
    EXPECT_FALSE(line->Shadow());
}

TEST_F(ChangeAttributesTest, APatternTakesThePlaceOfAGradient)
{
    const TGObjectSpec rect = Add(TGObject(T::rect));
    rect->SetFillPattern(kBlackPat());
    rect->SetGradient(TGSharedResource<TGGradient>(TGGradient()));
    DoSetFillColor(&db, kRedColor());
    // The fill color is stored, but the gradient stays and hides it, which is what the remark
    // says.
    EXPECT_TRUE(rect->Gradient());
    EXPECT_TRUE(RemarkOfLastPress().startsWith("A gradient hides the fill color"));
    // Choosing a pattern, even none, removes the gradient. The next color then finds an empty
    // shape and fills it with black, as for any single object.
    DoSetFillPattern(&db, kNonePat());
    EXPECT_FALSE(rect->Gradient());
    DoSetFillColor(&db, kRedColor());
    EXPECT_EQ(rect->FillPattern(), kBlackPat());
    DoSetFillColor(&db, kGreenColor());
    EXPECT_EQ(RemarkOfLastPress(), "");
}

TEST_F(ChangeAttributesTest, HatchesAreChangedInPlace)
{
    TGObject box(T::rect);
    // This rectangle is added before the box gets its hatch. None of the changes below may give it
    // one, as they only alter hatches that exist.
    const TGObjectSpec plain = Add(box);
    box.SetHatch(hatch);
    const TGObjectSpec hatched = Add(box), group = Add(Group(K::plain, {LineAt(0), Group(K::plain, {box})}));
    DoSetHatchColor(&db, kRedColor());
    DoSetHatchAngle(&db, 0.5);
    DoSetHatchScale(&db, 2);
    DoSetHatchLineWeight(&db, TGSharedResource<TGPenRecord>(TGPenRecord(3)));
    DoSetHatchOrigin(&db, 7);
    EXPECT_FALSE(plain->Hatch());
    // The second object lies two groups deep, so the changes have to go down through all levels.
    for (const TGObject& object : {TGObject(hatched), TGObject(group->GroupList()[1].GroupList()[0])}) {
        const TGHatchRecord& changed = *object.Hatch();
        EXPECT_TRUE(changed.HatchHasColor() && changed.HatchHasLineWeight());
        EXPECT_EQ(changed.HatchColor(), kRedColor());
        EXPECT_EQ(changed.HatchAngle(), 0.5);
        EXPECT_EQ(changed.AbsoluteScale(), 2);
        EXPECT_EQ(changed.HatchLineWeight(), 3);
        EXPECT_EQ(changed.HatchOrigin(), 7);
    }
    // Objects share one hatch record. Each change has to work on a copy, since writing into the
    // shared record would also turn the hatches of objects that aren't selected.
    EXPECT_EQ(hatch->HatchAngle(), 0) << "others use it too";
}

TEST_F(ChangeAttributesTest, LabelsOfAreasHaveAColor)
{
    const TGObjectSpec plain = Add(TGObject(T::rect)), labelled = Add(TGObject(T::rect));
    labelled->SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea()));
    DoSetLiveAreaColor(&db, kRedColor());
    // A color for labels doesn't create a label. Only the rectangle that already has one is
    // changed.
    EXPECT_FALSE(plain->LiveArea());
    EXPECT_EQ(labelled->LiveArea()->Color(), kRedColor());
}

TEST_F(ChangeAttributesTest, AStyleGivesWhatIsSwitchedOnInOneStep)
{
    Add(TGObject(T::rect));
    TGAttributeRec look;
    look.SetPenColor(kRedColor());
    look.SetDash(dash);
    look.SetHatch(hatch);
    TGAttributeStyle style;
    style.SetAttributes(look);
    // The look contains a red pen, but its switch is off, so the rectangle keeps its black one.
    style.SetPenColorOn(false);
    DoAttrStyle(&db, style);
    const TGObjectSpec rect = db.GetSelectionInfo()->LastObject();
    EXPECT_EQ(rect->Dash(), dash);
    EXPECT_EQ(rect->Hatch(), hatch);
    EXPECT_EQ(rect->PenColor(), kBlackColor());
    // One step takes back the dash and the hatch together. The object is asked for again
    // afterwards, because undo may have put another in its place.
    db.Undo();
    EXPECT_FALSE(db.GetSelectionInfo()->LastObject()->Dash());
    EXPECT_FALSE(db.GetSelectionInfo()->LastObject()->Hatch());
    db.UnselectAll();
    DoAttrStyle(&db, style); // for the tools
    // Without a selection no object changes, so no undo step may be recorded. A new step would
    // have ended the possibility to redo the style.
    EXPECT_TRUE(db.RedoAvailable());
}

TEST_F(ChangeAttributesTest, TheSelectionBecomesAHatch)
{
    SetActiveDrawingWindow(&db);
    TGHatchRecord vector(LineAt(0));
    vector.SetHatchType(TGHatchType::vector);
    vector.SetHatchAngle(0.5);
    *db.HatchTable() = {TGSharedResource<TGHatchRecord>(vector)};
    Add(LineAt(1));
    Add(LineAt(2));
    ReplaceHatchWithSelection(&db, 0);
    // Index 1 lies beyond the table and must leave it as it is. The first call has put both
    // selected lines into the hatch and kept its angle.
    ReplaceHatchWithSelection(&db, 1);
    // The active drawing is known outside this test and must not point to the fixture's drawing
    // once that is gone.
    SetActiveDrawingWindow(nullptr);
    ASSERT_EQ(db.HatchTable()->size(), 1);
    const TGHatchRecord& changed = *db.HatchTable()->front();
    EXPECT_EQ(changed.HatchObject().GroupList().size(), 2);
    EXPECT_EQ(changed.HatchAngle(), 0.5);
}

TEST_F(ChangeAttributesTest, AttributesOfObjectsFromElsewhereJoinTheTables)
{
    const TGSharedResource<TGColor> color(TGColor(Platform::Color(0.1, 0.2, 0.3)));
    TGObject object(T::poly);
    object.SetPenColor(color);
    object.SetFillColor(color);
    object.SetHatch(hatch);
    const auto colors = db.ColorTable()->size(), hatches = db.HatchTable()->size(),
               dashes = db.DashTable()->size();
    const TGAttributeMapper mapper(&db);
    // The color occurs four times, as pen and fill of two objects, and the hatch twice. Each
    // enters its table once, and the dashes stay the same because the objects have none.
    mapper.AddListAttr(TGObjectList(nullptr, {object, object}));
    EXPECT_EQ(db.ColorTable()->size(), colors + 1);
    EXPECT_EQ(db.ColorTable()->back(), color);
    EXPECT_EQ(db.HatchTable()->size(), hatches + 1);
    EXPECT_EQ(db.DashTable()->size(), dashes);
}

TEST(SupportsAttribute, ByKind)
{
    const auto supported = [](const TGObject& object) {
        std::string codes;
        for (const char* code : {"ALGN", "AREA", "ARRW", "CAPS", "DASH", "FLCL", "FLPT", "FONT", "HATC",
                                 "JOIN", "LNWT", "PNCL", "PNPT", "SIZE", "SPAC", "STYL", "NONE"}) {
            // Packs the four letters into one number, with the first in the highest byte: "ALGN"
            // becomes 0x414C474E.
            const long number = long(code[0]) << 24 | code[1] << 16 | code[2] << 8 | code[3];
            if (ObjectSupportsAttribute(&object, number))
                codes += std::string(codes.empty() ? "" : " ") + code;
        }
        return codes;
    };
    // The expected codes are in the order in which the loop above tries them. "NONE" appears in no
    // row, so an unknown code has to be refused for every kind.
    const struct
    {
        T type;
        K kind;
        const char* codes;
    } rows[] = {
        {T::line, K::plain, "ARRW CAPS DASH LNWT PNCL PNPT"},
        {T::rect, K::plain, "AREA CAPS DASH FLCL FLPT HATC JOIN LNWT PNCL PNPT"},
        {T::bez, K::plain, "AREA ARRW CAPS DASH FLCL FLPT HATC JOIN LNWT PNCL PNPT"},
        {T::grp, K::plain, "ARRW CAPS DASH FLCL FLPT JOIN LNWT PNCL PNPT"},
        {T::grp, K::linearDim, "ARRW CAPS DASH FLCL FLPT FONT JOIN LNWT PNCL PNPT SIZE"},
        {T::xtnlGrp, K::leaderDim, "ALGN ARRW CAPS DASH FLCL FLPT FONT JOIN LNWT PNCL PNPT SIZE SPAC STYL"},
        {T::grp, K::attach, "ARRW CAPS DASH FLCL FLPT JOIN LNWT PNCL PNPT"},
        {T::pdf, K::plain, "FLCL FLPT"},
        {T::point, K::plain, "PNCL"},
        {T::kRef, K::plain, ""},
    };
    for (const auto& row : rows) {
        TGObject object(row.type);
        // A kind is set only where it isn't plain, since most of the rows are single objects and
        // not groups.
        if (row.kind != K::plain)
            object.SetSpecialGroupKind(row.kind);
        EXPECT_EQ(supported(object), row.codes) << int(row.type);
    }
}
