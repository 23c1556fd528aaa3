/*
 * Checks the editing of a selected object through the number fields of an edit bar. The Editing
 * class puts the object between two unselected neighbours, writes text into a field as a user
 * would, lets the handler work out and apply the change, and gives back the stored object for
 * comparison. A field's number depends on the kind of object and on whether it is turned, so the
 * tests name fields by their position in the current layout. Further tests cover the locks of the
 * fields and ScaleObject called directly.
 */
#include "../SampleObjects.h"
#include "../Scenes.h"
#include "EditFields.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Edit/ShowInfo.h"
#include "Tessagramdb/Edit/TGEditHandler.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ScaleObject.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <gtest/gtest.h>

namespace {

using T = TGObjectType;

/// A selected object between two others. Values are typed as in the edit bar.
class Editing : public DrawingWithFields
{
public:
    explicit Editing(const TGObject& object)
    {
        // Undo is set up before anything is appended. The two neighbours are deselected, so the
        // handler finds the middle object as its target, and a change that spills over to other
        // objects shows up in them.
        db.SetUndo();
        const TGObject neighbour = LineShape({1, 2}, {3, 4});
        db.CurrentList().Append(&db, neighbour.Copy())->Deselect();
        db.CurrentList().Append(&db, object.Copy())->Select();
        db.CurrentList().Append(&db, neighbour.Copy())->Deselect();
        ShowNewSelection();
    }
    void ShowNewSelection()
    {
        // Drops what is known about the old selection first; otherwise the search for the object
        // to edit could rely on outdated facts.
        db.InvalSelectionInfo();
        FindAndSetEditObj(&db);
    }
    /// Returns false if the text changes nothing.
    bool Type(unsigned long field, const QString& text)
    {
        // The order matters: the field is locked so that Recalc keeps the typed value and adapts
        // the others, and then the handler is asked whether the target would change at all. The
        // undo step is opened before the object is written, as it has to hold the old state. A
        // value that changes nothing opens no undo step and is dropped, and Flush brings the
        // fields up to date in both cases.
        fields[field]->setText(text);
        handler->SetLock(field);
        handler->Recalc(field);
        const bool changes = handler->ChangesTarget();
        if (changes) {
            db.SetSelectUndo();
            handler->EditToObject(handler->Target());
        } else {
            handler->DropUnusableValue(field);
        }
        handler->Flush();
        return changes;
    }
    // Deleted objects can remain in the list, so the place is counted among the live ones, where
    // the edited object is always second.
    TGObject Object() { return LiveObjects(db.CurrentList()).at(1); }
    /// Everything that a file would contain, except the flags and numbers for selection and undo.
    std::vector<QByteArray> Contents()
    {
        // Numbers and flags change with selection and undo, and stored bounds may stem from
        // different moments. Both are brought to a common state, so that two drawings with the
        // same shapes give equal bytes.
        std::vector<QByteArray> contents;
        for (const TGObject& stored : db.CurrentList()) {
            if (stored.Deleted())
                continue;
            TGObject object = stored;
            object.SetNumbers(0, -1);
            object.SetFlags(0);
            object.CalculateBounds();
            contents.push_back(object.Flatten());
        }
        return contents;
    }

    // Initialised before the constructor's body runs, but after the base class, from whose
    // database it comes.
    const std::shared_ptr<TGEditHandler> handler =
        std::static_pointer_cast<TGEditHandler>(db.TGEditHandler());
};

TGObject Sample(T type)
{
    for (const TGObject& sample : SampleObjects())
        if (sample.ObjectType() == type)
            return sample;
    // An object made by default stands for a kind without a sample.
    return {};
}

std::vector<TGObject> EditableObjects()
{
    std::vector<TGObject> objects = SampleObjects();
    std::erase_if(objects, [](const TGObject& object) { return object.ObjectType() == T::guideLine; });
    TGDB db;
    // These add variants that share an object type with others but have fields of their own: a
    // circle, an elliptic arc, and dimensions of a line, a circle and an angle. The legs of the
    // angle are both 50 long, ending at (50, 0) and (30, 40), about 53 degrees apart.
    objects.push_back(CircleShape({50, 60}, 30));
    objects.push_back(ArcShape({0, 0, 100, 60}, 20, 100));
    objects.push_back(MakeDimensionObject(&db, TGLine({0, 0}, {100, 0}), {50, -40}));
    objects.push_back(MakeDimensionObject(&db, CircleShape({50, 60}, 30), {150, 20}, false));
    objects.push_back(MakeDimensionObject(&db, {50, 0}, {40, 20}, {0, 0}, {50, 0}, {0, 0}, {30, 40}));
    return objects;
}

} // namespace

TEST(ObjectEditHandler, EveryValueOfEveryKindIsTypedInOneUndoStep)
{
    for (const TGObject& object : EditableObjects()) {
        Editing editing(object);
        ASSERT_NE(editing.handler->EditKind(), TGEditKind::none) << qPrintable(object.ObjectName());
        // Fields from the layer field on are left out, and so are hidden ones and the height of a
        // text.
        for (unsigned long field = 0; field < EditHandler::kLayerField; ++field) {
            TGUnitTextField& control = *editing.fields[field];
            const bool isHeight = editing.labels[field]->text() == "Height:";
            if (control.isHidden() || (object.ObjectType() == T::kAdvText && isHeight))
                continue;
            SCOPED_TRACE(qPrintable(editing.title.text() + " " + editing.labels[field]->text()));
            const std::vector<QByteArray> before = editing.Contents();
            const bool isAngle = control.unitType() == kAngleUnit || control.unitType() == kDeltaAngle;
            // The value must differ from the one shown, or the edit would count as no change: a
            // shown 12.4 gives 15. Whole numbers survive the way through text without loss. Angles
            // are typed in degrees but read back in radians, so 25 is compared with about 0.436.
            const double typed = isAngle ? 25 : std::round(control.unitValue()) + 3;

            ASSERT_TRUE(editing.Type(field, QString::number(typed)));
            // Fills the fields anew from the stored object, so the check below does not just read
            // back the typed text.
            editing.ShowNewSelection();
            const std::vector<QByteArray> after = editing.Contents();
            ASSERT_EQ(after.size(), 3u);
            // Neighbours must be identical to the byte, and the middle object must differ.
            EXPECT_TRUE(after[0] == before[0] && after[2] == before[2]);
            EXPECT_TRUE(after[1] != before[1]);

            // The scale of a group is 1 again, and its size depends on members that may not scale exactly.
            const bool isGroup = InfoOf(editing.handler->EditKind()).labelSet == 41;
            // The position of a group, in the first two fields, is still checked.
            if (!isGroup || field < 2)
                EXPECT_NEAR(control.unitValue(), isAngle ? DegToRad(typed) : typed, 1e-9);

            editing.db.Undo();
            EXPECT_TRUE(editing.Contents() == before);
            editing.db.Redo();
            EXPECT_TRUE(editing.Contents() == after);
            // Returns to the untouched drawing, so the next field starts from the same object.
            editing.db.Undo();
        }
    }
}

// A field shows a rounded number. If the handler read every field back from its text, typing one
// value would round all the others, so they are compared exactly here and not within a tolerance.
TEST(ObjectEditHandler, WhatIsNotTypedStaysToTheLastDigit)
{
    TGObject arc(T::rtArc);
    // A third of 100 and a seventh of 20 have no finite decimal form, so their text cannot hold
    // the full value.
    arc.SetUnRtRect({0.1, 0.7, 100.0 / 3, 20.0 / 7});
    arc.SetStartAngle(0.1);
    arc.SetArcAngle(1.0 / 3);
    arc.SetRotationAngle(1e-3);
    Editing editing(arc);
    // Typing the rounded text that is already there must not count as a change.
    EXPECT_FALSE(editing.Type(2, editing.fields[2]->text()));
    EXPECT_TRUE(editing.Type(3, "9"));
    const TGObject typed = editing.Object();
    EXPECT_EQ(typed.UnRtRect().left, 0.1);
    EXPECT_EQ(typed.UnRtRect().right, 100.0 / 3);
    EXPECT_EQ(typed.StartAngle(), 0.1);
    EXPECT_EQ(typed.ArcAngle(), 1.0 / 3);
    EXPECT_EQ(typed.RotationAngle(), 1e-3);
}

TEST(ObjectEditHandler, ALineTakesLengthAndAngleFromItsFirstPoint)
{
    Editing editing(LineShape({0, 0}, {30, 40}));
    EXPECT_EQ(editing.title.text(), "Edit - Line");
    EXPECT_EQ(editing.Shown(), "p1 X:p1 Y:p2 X:p2 Y:ΔX:ΔY:Length:Angle:Layer:");
    EXPECT_EQ(editing.fields[8]->text(), editing.db.CurrentLayer()->Name());
    // The first point stays and the second one moves. Length 50 becomes 100, so (30, 40) doubles
    // to (60, 80). An angle of 90 then points straight up, to (0, -100), with the length kept.
    editing.Type(6, "100");
    EXPECT_EQ(editing.Object().Line(), TGLine({0, 0}, {60, 80}));
    editing.Type(7, "90");
    EXPECT_EQ(editing.Object().Line(), TGLine({0, 0}, {0, -100}));
    // Without a selection the title loses the object's name and no field remains visible.
    editing.db.UnselectAll();
    EXPECT_EQ(editing.title.text() + editing.Shown(), "Edit");
}

TEST(ObjectEditHandler, ATurnedTextShowsItsMiddleWhichStaysWhereItIs)
{
    TGObject text(T::kAdvText);
    text.TextData()->SetText(u"Many words that need more than one line"_qs);
    text.SetTextRect({10, 20, 110, 80});
    Editing editing(text);
    const TGPoint middle = editing.Object().Bounds().MidPt();
    // Turning changes the layout: the four sides give way to the middle, so the angle moves from
    // field 6 to field 4 and the width from 4 to 2. The numbers used below belong to the new
    // layout until the angle is 0 again.
    editing.Type(6, "90");
    EXPECT_EQ(editing.Shown(), "X center:Y center:Width:Height:Angle:Layer:");
    EXPECT_NEAR(editing.fields[0]->unitValue(), middle.h, 1e-9);
    EXPECT_NEAR(editing.fields[1]->unitValue(), middle.v, 1e-9);
    editing.Type(0, "200");
    EXPECT_NEAR(editing.Object().Bounds().MidPt().h, 200, 1e-9);
    EXPECT_NEAR(editing.Object().Bounds().MidPt().v, middle.v, 1e-9);
    // A width of 50 leaves room for fewer words in a line, so the height grows beyond 50. Growth
    // must happen around the middle, as this is what the fields show.
    EXPECT_TRUE(editing.Type(2, "50"));
    EXPECT_GT(editing.fields[3]->unitValue(), 50);
    EXPECT_NEAR(editing.fields[0]->unitValue(), 200, 1e-9);
    EXPECT_NEAR(editing.fields[1]->unitValue(), middle.v, 1e-9);
    editing.Type(4, "0");
    EXPECT_EQ(editing.Shown(), "Left:Top:Right:Bottom:Width:Height:Angle:Layer:");
}

TEST(ObjectEditHandler, ATurnedRoundRectangleGrowsAlongItsOwnAxis)
{
    TGObject seat = BoxShape(T::rrect, {100, 100, 500, 200});
    seat.SetOvalRad(40);
    Editing editing(seat);
    editing.Type(7, "90");
    EXPECT_TRUE(editing.Shown().startsWith("X center:Y center:Width:Height:Radius:Angle:Layer:"));
    // The width is measured along the shape's own axis, not across the drawing. Going from 400 to
    // 200 around the middle at 300 leaves 200 to 400 in the unturned rectangle, with the height
    // untouched.
    editing.Type(2, "200");
    EXPECT_EQ(editing.Object().UnRtRect(), TGRect(200, 100, 400, 200));
    // The stored value is twice the radius: the typed 300 is cut to half the height, 50, and kept
    // as 100.
    editing.Type(4, "300");
    EXPECT_EQ(editing.Object().OvalRad(), 100) << "at most half its height";
    editing.Type(5, "0");
    EXPECT_TRUE(editing.Shown().startsWith("Left:Top:Right:Bottom:Width:Height:Radius:Angle:Layer:"));
    EXPECT_EQ(editing.fields[0]->unitValue(), 200);
}

TEST(ObjectEditHandler, AnArcOfAFullTurnSaysSo)
{
    // A full turn ends where it starts and could be shown as 0. It has to read 360, whichever sign
    // was typed.
    for (const char* typed : {"360", "-360"}) {
        Editing editing(ArcShape({100, 100}, 50, 0, 90));
        ASSERT_TRUE(editing.Type(5, typed));
        EXPECT_TRUE(editing.fields[5]->text().startsWith("360")) << qPrintable(editing.fields[5]->text());
    }
}

TEST(ObjectEditHandler, TheAngleOfAnArcIsNoDirection)
{
    // Both units express directions, but the size of an arc is a difference between two angles. It
    // is therefore shown as a plain number, with the sign depending on the unit, and a typed 90
    // has to give an arc of 90 degrees in either unit.
    for (const EAUnits kind : {kAzimuth, kBearing}) {
        Editing editing(ArcShape({100, 100}, 50, 0, 100));
        TGUnitRecord units = editing.db.DefaultUnits();
        units.SetAngleUnits(kind);
        editing.db.SetDefaultUnits(units);
        // The units were changed after the fields had been filled, so the text has to be made
        // again.
        editing.ShowNewSelection();
        EXPECT_TRUE(editing.fields[5]->text().startsWith(kind == kAzimuth ? "100." : "-100."));
        EXPECT_TRUE(editing.Type(5, "90"));
        EXPECT_NEAR(std::abs(editing.Object().ArcAngle()), DegToRad(90), 1e-9);
    }
}

TEST(ObjectEditHandler, ACaptionMovesWholeUntilItsWidthIsTyped)
{
    TGObject text;
    CreateTextObject(u"Many words on one line"_qs, 12, false, false, 0, {10.1, 20.3}, text);
    Editing editing(text);
    const TGRect before = editing.Object().Bounds();
    const auto isCaption = [&] { return editing.Object().TextData()->IsCaption(); };
    // Left and right each shift the whole caption, since its width follows from its words. Typing
    // 400 for the right side thus moves the left one away from 200 again.
    editing.Type(0, "200");
    EXPECT_NEAR(editing.Object().Bounds().left, 200, 1e-9);
    editing.Type(2, "400");
    EXPECT_NEAR(editing.Object().Bounds().right, 400, 1e-9);
    EXPECT_NEAR(editing.Object().Bounds().Width(), before.Width(), 1e-9);
    EXPECT_EQ(editing.Object().Bounds().Height(), before.Height());
    EXPECT_TRUE(isCaption());
    // A typed width is what ends this: the text now breaks into lines, grows in height and is no
    // longer a caption.
    editing.Type(4, "60");
    EXPECT_NEAR(editing.Object().Bounds().Width(), 60, 1e-9);
    EXPECT_GT(editing.Object().Bounds().Height(), before.Height());
    EXPECT_FALSE(isCaption());
}

TEST(ObjectEditHandler, ARectangleCanBeTypedSideBySideToAnotherPlace)
{
    Editing editing(BoxShape(T::rect, {10, 20, 110, 70}));
    // The new left side at 200 lies beyond the old right side at 110, so a state in between has to
    // be accepted for the second value to complete the move. The height of 5 then counts from the
    // top at 20.
    editing.Type(0, "200");
    editing.Type(2, "300");
    editing.Type(5, "5");
    EXPECT_EQ(editing.Object().Bounds(), TGRect(200, 20, 300, 25));
}

TEST(ObjectEditHandler, ALevelLineCanBeTypedUprightAxisByAxis)
{
    Editing editing(LineShape({10, 20}, {110, 20}));
    // A ΔX of 0 would shrink the level line to a point, so the object keeps its length of 100 for
    // now. The value is still remembered: with a ΔY of 50 the line becomes (10, 20) to (10, 70),
    // upright, although ΔX was not typed again.
    EXPECT_FALSE(editing.Type(4, "0"));
    EXPECT_EQ(editing.Object().Line().Length(), 100);
    EXPECT_TRUE(editing.Type(5, "50"));
    EXPECT_EQ(editing.Object().Line(), TGLine({10, 20}, {10, 70}));
}

TEST(ObjectEditHandler, ValuesThatGiveNoObjectChangeNothing)
{
    // Each entry is unreadable, far too large or would leave an object without extent. The object
    // has to stay and the field must return to the text it showed before.
    const struct
    {
        T type;
        unsigned long field;
        const char* text;
    } cases[] = {{T::line, 6, "1/0"},        {T::line, 6, "99999999999999999999"},
                 {T::line, 6, "0"},          {T::arc, 2, "0"},
                 {T::rect, 4, "nonsense"},   {T::grp, 2, "0"},
                 {T::grp, 2, "99999999999"}, {T::grp, 4, "0"},
                 {T::user, 2, "0"},          {T::user, 4, "0"},
                 {T::kRef, 2, "0"},          {T::poly, 4, "0"},
                 {T::bits, 5, "0"},          {T::kAdvText, 3, "50"},
                 {T::rect, 4, "0"},          {T::rrect, 3, "0"},
                 {T::rtRect, 2, "0"},        {T::oval, 3, "0"}};
    for (const auto& [type, field, text] : cases) {
        Editing editing(Sample(type));
        const QString shown = editing.fields[field]->text();
        EXPECT_FALSE(editing.Type(field, text)) << int(type) << " " << text;
        EXPECT_EQ(editing.fields[field]->text(), shown);
    }
}

TEST(ObjectEditHandler, SymbolsKeepTheirScaleAndGroupsCountFromTheirSize)
{
    Editing symbol(Sample(T::user));
    // A symbol stores its scale, so a size is translated into one: 400 in this field gives the
    // scale 4.
    symbol.Type(4, "400");
    EXPECT_EQ(symbol.Object().SymHScale(), 4);
    symbol.Type(3, "1");
    EXPECT_EQ(symbol.fields[5]->unitValue(), 70);

    TGObject group(T::grp);
    group.GroupList().Append(nullptr, BoxShape(T::rect, {0, 0, 100, 50}));
    Editing editing(group);
    // A group stores no scale. Its members are changed instead, here from 0 to 100 into -50 to 150
    // around the middle at 50, and the scale field returns to 1 for the next entry, which then
    // counts from the new size.
    editing.Type(4, "200");
    EXPECT_TRUE(SameShape(editing.Object().GroupList()[0], BoxShape(T::rect, {-50, 0, 150, 50})));
    EXPECT_EQ(editing.fields[2]->unitValue(), 1);
    EXPECT_FALSE(editing.handler->IsEditLocked());
    editing.Type(3, "2");
    EXPECT_NEAR(editing.Object().Bounds().Height(), 100, 1e-9);
}

TEST(ObjectEditHandler, AGroupGetsTheTypedSizeWhateverItHolds)
{
    constexpr unsigned long kCentreX = 0, kCentreY = 1, kScaleX = 2, kWidth = 4, kHeight = 5;
    const auto group = [](const std::vector<TGObject>& members) {
        TGObject group(T::grp);
        for (const TGObject& member : members)
            group.GroupList().Append(nullptr, member.Copy());
        return group;
    };
    // Turned members are the hard part of sizing a group: scaling one direction would make a
    // turned rectangle a slanted shape, which its type cannot hold, so the size does not simply
    // follow the factor.
    const auto turned = [](T type, const TGRect& box, double degrees) {
        TGObject object = BoxShape(type, box);
        object.SetRotationAngle(DegToRad(degrees));
        return object;
    };
    TGDB db;
    const TGObject wall = turned(T::rtRect, {0, 0, 200, 10}, 30),
                   post = turned(T::rtRect, {90, 0, 100, 200}, 30),
                   diamond = turned(T::rtRect, {0, 0, 80, 80}, 45),
                   pond = turned(T::rOval, {0, 0, 200, 60}, 30), seat = turned(T::rrect, {0, 0, 200, 60}, 30),
                   dimension = MakeDimensionObject(&db, TGLine({0, 0}, {180, 0}), {50, -40}),
                   room = BoxShape(T::rect, {0, 0, 150, 90});
    const std::vector<TGObject> cases[] = {
        {wall},
        {post},
        {diamond},
        {pond},
        {seat},
        {dimension},
        {Sample(T::user), wall},
        {Sample(T::rtArc)},
        {Sample(T::pdf)},
        {room, diamond},
        {group({post, dimension}), pond},
    };
    // Eleven groups, each with width and height and three factors, shrinking as well as growing.
    // `other` is the size that was not typed.
    for (const std::vector<TGObject>& members : cases)
        for (const auto& [field, other] : {std::pair(kWidth, kHeight), std::pair(kHeight, kWidth)})
            for (const double factor : {0.75, 1.5, 3.0}) {
                Editing editing(group(members));
                const double typed = std::round(editing.fields[field]->unitValue() * factor);
                const double x = editing.fields[kCentreX]->unitValue(),
                             y = editing.fields[kCentreY]->unitValue();
                const double before = editing.fields[other]->unitValue();
                SCOPED_TRACE(testing::Message()
                             << "case " << &members - cases << ", field " << field << ", " << factor);
                ASSERT_TRUE(editing.Type(field, QString::number(typed)));
                const double after = editing.fields[other]->unitValue();
                // The size in the field and that of the stored group must both match the typed
                // one, and the middle must stay. The tolerance is wider than elsewhere in these
                // tests.
                EXPECT_NEAR(editing.fields[field]->unitValue(), typed, 1e-5);
                const TGRect bounds = editing.Object().Bounds(&editing.db);
                EXPECT_NEAR(field == kWidth ? bounds.Width() : bounds.Height(), typed, 1e-5);
                EXPECT_TRUE(EqualTPt(bounds.MidPt(), {x, y}, 1e-5));
                // When the size that was not typed had to change as well, the user is told; when
                // it stayed, there must be no remark.
                EXPECT_EQ(ToolRemark().isEmpty(), NearlyEqual(before, after, kCoincidence));
            }

    // The text of an angle is too wide for this size.
    Editing angle(group({MakeDimensionObject(&db, {50, 0}, {40, 20}, {0, 0}, {50, 0}, {0, 0}, {30, 40})}));
    // Empties the strip, so the remark found below stems from this edit.
    SayInStrip({});
    ASSERT_TRUE(angle.Type(kWidth, "46"));
    // The typed 46 cannot be reached, so the group becomes as narrow as its text allows. The field
    // has to show the real width and not the typed one, and a remark must say that something is
    // different.
    EXPECT_GT(angle.fields[kWidth]->unitValue(), 50);
    EXPECT_NEAR(angle.fields[kWidth]->unitValue(), angle.Object().Bounds(&angle.db).Width(), 1e-9);
    EXPECT_FALSE(ToolRemark().isEmpty());

    // A typed scale is applied as it is, without fitting the group to a size: the dimension line
    // goes from 180 to exactly 360, whatever its text does to the bounds.
    Editing scaled(group({dimension}));
    ASSERT_TRUE(scaled.Type(kScaleX, "2"));
    EXPECT_NEAR(DimensionLineOf(scaled.Object().GroupList()[0])->Line().Length(), 360, 1e-9)
        << "no size is typed";
}

// Both triangles lie apart from each other, and the same members are used twice. The special kind
// of the group alone decides whether area and perimeter appear.
TEST(ObjectEditHandler, OnlyAGroupOfJoinedLinesHasAreaAndPerimeter)
{
    TGObject group(T::grp);
    for (const TGPoint& corner : {TGPoint(0, 0), TGPoint(50, 0)})
        group.GroupList().Append(nullptr,
                                 PolyShape({corner, corner + TGPoint(30, 0), corner + TGPoint(0, 40)}));
    const Editing plain(group);
    EXPECT_TRUE(plain.Shown().endsWith("Height:Layer:")) << qPrintable(plain.Shown());
    group.SetSpecialGroupKind(TGGroupType::attach);
    const Editing joined(group);
    EXPECT_TRUE(joined.Shown().endsWith("Layer:Area:Perimeter:")) << qPrintable(joined.Shown());
}

TEST(ObjectEditHandler, ADimensionTakesItsWitnessLinesAlong)
{
    TGDB db;
    const TGObject dimension = MakeDimensionObject(&db, TGLine({0, 0}, {100, 0}), {50, -40});
    Editing editing(dimension);
    // The dimension line grows from 100 to 150 at its second end. The first witness line stays,
    // the second goes 50 to the right and keeps its length, and the text is measured again.
    editing.Type(6, "150");
    const TGObjectList before = dimension.GroupList(), after = editing.Object().GroupList();
    EXPECT_NE(after[kMeasuringPart].DimText(), before[kMeasuringPart].DimText());
    EXPECT_TRUE(SameShape(after[kFirstWitnessPart], before[kFirstWitnessPart]));
    const TGLine moved = before[kSecondWitnessPart].Line() + TGPoint(50, 0);
    EXPECT_TRUE(SameShape(after[kSecondWitnessPart], LineShape(moved.p1, moved.p2)));
    EXPECT_NE(editing.labels[0]->palette().windowText().color(), Qt::red);
    EXPECT_FALSE(editing.labels[0]->font().underline());

    // A text that was written by hand, with or without the carets, may differ from the measured
    // length. The first label warns with red and an underline, which must go away with the
    // selection.
    for (const char* typed : {"^about 3^", "about 3"}) {
        editing.handler->Target()->GroupList()[kMeasuringPart].SetDimText(typed);
        editing.ShowNewSelection();
        EXPECT_EQ(editing.labels[0]->palette().windowText().color(), Qt::red);
        EXPECT_TRUE(editing.labels[0]->font().underline());
    }
    editing.db.UnselectAll();
    editing.ShowNewSelection();
    EXPECT_FALSE(editing.labels[0]->font().underline());

    // A dimension is recognised by its parts. With one of them missing it is offered as a plain
    // group, so code that relies on the parts is not used on it.
    TGObject damaged = dimension.Copy();
    damaged.GroupList().Delete(4);
    EXPECT_EQ(Editing(damaged).title.text(), "Edit - Group");
}

TEST(ObjectEditHandler, ADimensionStaysSquareToWhatItMeasures)
{
    constexpr unsigned long kX1 = 0, kY1 = 1, kX2 = 2, kY2 = 3, kDeltaX = 4, kDeltaY = 5, kLength = 6,
                            kAngle = 7;
    const TGLine edge({0, 0}, {0, 144}), slant({0, 0}, {144, 144}), level({0, 0}, {144, 0});
    // `above` is as long as `away`, about 50.9, so a dimension turned from slanted to level keeps
    // its distance from what it measures.
    const TGPoint away(36, -36), above(0, -away.Length());
    struct Typed
    {
        unsigned long field;
        const char* text;
    };
    // An end typed sideways shifts the whole line and leaves the measured points alone: 70 for the
    // first end puts both ends at 70. An end typed along the line changes the length and takes the
    // measured point with it, as with 180 for the second end. A new direction turns the measured
    // points too, so a ΔY of 0 makes the slanted pair level. An angle of -45 points down to the
    // right, which brings a turned dimension back.
    const struct
    {
        const char* name;
        TGLine line, points;
        std::vector<Typed> typed;
        TGLine lineAfter, pointsAfter;
    } cases[] = {
        {"beside", {{50, 0}, {50, 144}}, edge, {{kX1, "70"}}, {{70, 0}, {70, 144}}, edge},
        {"by both ends", {{50, 0}, {50, 144}}, edge, {{kX1, "70"}, {kX2, "90"}}, {{90, 0}, {90, 144}}, edge},
        {"along",
         {{50, 0}, {50, 144}},
         edge,
         {{kX2, "70"}, {kY2, "180"}},
         {{70, 0}, {70, 180}},
         {{0, 0}, {0, 180}}},
        {"level", {{0, 50}, {144, 50}}, slant, {{kY1, "-30"}}, {{0, -30}, {144, -30}}, slant},
        {"aslant", slant + away, slant, {{kX1, "56"}, {kY1, "-56"}}, slant + TGPoint(56, -56), slant},
        {"level ΔX",
         {{0, 50}, {144, 50}},
         slant,
         {{kDeltaX, "200"}},
         {{0, 50}, {200, 50}},
         {{0, 0}, {200, 144}}},
        {"aslant ΔY", slant + away, slant, {{kDeltaY, "0"}}, level + above, level},
        {"aslant angle", slant + away, slant, {{kAngle, "0"}, {kLength, "144"}}, level + above, level},
        {"turned and back", slant + away, slant, {{kAngle, "0"}, {kAngle, "-45"}}, slant + away, slant},
        {"on its points", slant, slant, {{kDeltaY, "0"}}, level, level},
    };
    for (const auto& [name, line, points, typed, lineAfter, pointsAfter] : cases) {
        SCOPED_TRACE(name);
        TGDB db;
        Editing editing(MakeDimensionAlong(&db, line, points));
        for (const auto& [field, text] : typed)
            ASSERT_TRUE(editing.Type(field, text));
        const TGObjectList parts = editing.Object().GroupList();
        // A dimension made anew from the expected line and points shows where the witness lines
        // belong.
        const TGObjectList expected = MakeDimensionAlong(&db, lineAfter, pointsAfter).GroupList();
        for (const DimensionPart part : {kMeasuringPart, kFirstWitnessPart, kSecondWitnessPart})
            EXPECT_TRUE(SameShape(parts[part], expected[part])) << part;
        EXPECT_NEAR(editing.fields[kX2]->unitValue(), lineAfter.p2.h, 1e-9);
        EXPECT_NEAR(editing.fields[kY2]->unitValue(), lineAfter.p2.v, 1e-9);
    }

    TGDB db;
    // This dimension is level although its points lie on a slant, so its direction is not that of
    // the points. Turning it with ΔY or the angle is refused with a remark, and the field returns
    // to 0. A new length is possible.
    Editing levelAboveSlant(MakeDimensionAlong(&db, level + above, slant));
    for (const auto& [field, text] : {Typed{kDeltaY, "50"}, Typed{kAngle, "30"}}) {
        // Clears the remark, so each of the two refusals has to leave its own.
        SayInStrip({});
        EXPECT_FALSE(levelAboveSlant.Type(field, text));
        EXPECT_FALSE(ToolRemark().isEmpty());
        EXPECT_NEAR(levelAboveSlant.fields[field]->unitValue(), 0, 1e-9);
    }
    for (const auto& [field, text] : {Typed{kLength, "100"}, Typed{kDeltaX, "50"}}) {
        EXPECT_TRUE(levelAboveSlant.Type(field, text));
        EXPECT_EQ(ToolRemark(), "Only the dimension has changed, not what it measures");
    }
}

TEST(ObjectEditHandler, DimensionsInAGroupHaveTheScaleOfItsLayer)
{
    TGDB db;
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, MakeDimensionObject(&db, TGLine({0, 0}, {100, 0}), {50, -40}));
    Editing editing(group);
    // Kept because AddLayer makes another layer current. Object() reads the current list and would
    // look in the wrong place from here on.
    const TGObjectList list = editing.db.CurrentList();
    editing.db.AddLayer();
    // Set after the new layer was added, so the scale differs between the layer that is current
    // and the one that holds the group. Scaling the group must measure its dimension with the
    // scale of the latter.
    editing.db.SetEffectiveScale(5);
    ASSERT_TRUE(editing.Type(2, "2"));
    const TGObject scaled = LiveObjects(list).at(1).GroupList()[0].GroupList()[kMeasuringPart];
    TGObject measured = scaled.Copy();
    // Measures a copy anew with the group's own list; the text written by the edit has to be the
    // same.
    DimLine(&editing.db, list, measured);
    EXPECT_EQ(scaled.DimText(), measured.DimText());
}

TEST(ObjectEditHandler, PicturesTellTheirResolution)
{
    TGObject bitmap = Sample(T::bits);
    bitmap.SetDestRect({0, 0, 5, 6});
    Editing editing(bitmap);
    // One pixel for each unit of length counts as 72. The picture is stretched to twice its
    // height, so half as many pixels fall on each unit there, which gives 36.
    EXPECT_EQ(editing.fields[9]->text(), "72.00 x 36.00");
    EXPECT_EQ(editing.fields[10]->text(), "32-bit");
    // This format reserves 32 bits for a pixel but has no transparency, so 24 bits are what it
    // really tells.
    bitmap.SetImage(QImage(10, 6, QImage::Format_RGB32));
    EXPECT_EQ(Editing(bitmap).fields[10]->text(), "24-bit");
}

TEST(ObjectEditHandler, ACroppedPictureShowsAndGetsTheSizeThatIsSeen)
{
    constexpr unsigned long kLeft = 0, kRight = 2, kWidth = 4, kHeight = 5;
    const TGRect whole(0, 0, 100, 50), seen(20, 10, 60, 40);
    // The second angle is in radians. A turned picture has to show and take the same values as an
    // upright one, with the turn kept.
    for (const double angle : {0.0, 0.5}) {
        TGObject picture(T::bits);
        picture.SetImage(QImage(100, 50, QImage::Format_RGB32));
        picture.SetDestRect(whole);
        picture.SetCropRect(seen);
        picture.SetRotationAngle(angle);
        Editing editing(picture);
        const auto shown = [&](unsigned long field) { return editing.fields[field]->unitValue(); };
        EXPECT_EQ(TGPoint(shown(kLeft), shown(kRight)), TGPoint(seen.left, seen.right));
        EXPECT_EQ(TGPoint(shown(kWidth), shown(kHeight)), seen.Size());
        // The visible part is 40 wide in a picture of 100 by 50 pixels. The resolution compares
        // the pixels with the full rectangle of 100 by 50, so cropping does not change it.
        EXPECT_EQ(editing.fields[9]->text(), "72.00") << "of the whole picture";

        // The visible width is already 40, which shows that the typed value is compared with the
        // seen part and not with the 100 of the whole.
        EXPECT_FALSE(editing.Type(kWidth, "40"));
        EXPECT_TRUE(editing.Type(kWidth, "80"));
        // The left edge at 20 stays and widths double from there: the seen part reaches 100, and
        // the whole picture goes from 0 to 100 into -20 to 180. Heights are not affected.
        EXPECT_EQ(editing.Object().CropRect(), TGRect(20, 10, 100, 40));
        EXPECT_EQ(editing.Object().DestRect(), TGRect(-20, 0, 180, 50)) << "what is cropped away grows along";
        EXPECT_EQ(editing.Object().RotationAngle(), angle);
    }
}

TEST(ObjectEditHandler, LocksExcludeEachOtherAndHoldANewLine)
{
    Editing editing(LineShape({0, 0}, {30, 40}));
    TGEditHandler& handler = *editing.handler;
    // A length contradicts a fixed second end, so locking field 6 has to release field 3. A bold
    // label marks the lock that holds.
    handler.SetLock(3);
    handler.SetLock(6);
    EXPECT_FALSE(handler.Locked(3));
    EXPECT_TRUE(editing.labels[6]->font().bold());

    // The line runs 50 straight down. With its length and angle locked, a new second point is
    // placed from these and not where it was given: from (5, 5) it goes to (5, 55) instead of (9,
    // 1).
    CalcPLineEdit(&editing.db, editing.handler, {{0, 0}, {0, 50}}, editing.db.CurrentList());
    handler.Lock(7);
    TGPoint first(5, 5), second(9, 1);
    handler.EditLockPos(first, second);
    EXPECT_EQ(second, TGPoint(5, 55));

    // While a tool is held, its locks outlast the display of another object, so several lines can
    // be drawn with the same values. Showing a new selection ends them.
    handler.SetToolHeld(true);
    ShowInfo(&editing.db, LineShape({0, 0}, {1, 1}), nullptr);
    EXPECT_TRUE(handler.Locked(7));
    editing.ShowNewSelection();
    EXPECT_FALSE(handler.IsEditLocked());
}

TEST(ScaleObject, ScalesAboutAPointAndLeavesADirectionWithoutFactor)
{
    TGObject line = LineShape({10, 10}, {30, 10});
    // A factor of 0 means that this direction is left alone; it does not flatten the line.
    // Downward the distance from the fixed point doubles: 10 lies 5 below 5 and goes to 15.
    ScaleObject(nullptr, &line, false, 0, 2, {0, 5});
    EXPECT_TRUE(SameShape(line, LineShape({10, 15}, {30, 15})));

    const TGObjectList list(nullptr, Sample(T::user));
    // For a symbol both the place and the stored scale change: doubling about the origin brings
    // them to (70, 80) and 4.
    ScaleObject(nullptr, 0, list, false, 2, 2, {0, 0});
    EXPECT_TRUE(EqualTPt(list[0].SymbolPt(), TGPoint(70, 80), 1e-9));
    EXPECT_NEAR(list[0].SymHScale(), 4, 1e-9);
}

TEST(ObjectEditHandler, TheWayUpIsPositiveWhereTheVerticalAxisIsFlipped)
{
    Editing editing(LineShape({100, 300}, {140, 250}));
    EXPECT_EQ(editing.fields[5]->unitValue(), -50);
    // Flipping changes how values are shown and read, not the stored coordinates. The second end
    // lies 50 above the first, which reads as -50 before and 50 after, and a typed 30 puts it at
    // 300 - 30 = 270.
    editing.db.SetVerticalAxisFlipped(true);
    // Shows the values again, as the flipped axis changes the sign in the field.
    editing.handler->Flush();
    EXPECT_EQ(editing.fields[5]->unitValue(), 50);
    EXPECT_TRUE(editing.Type(5, "30"));
    EXPECT_TRUE(SameShape(editing.Object(), LineShape({100, 300}, {140, 270})));
}

TEST(ObjectEditHandler, ANewTopMayBeWhereTheOldBottomIs)
{
    // Two steps above 200 in double precision, so small a remainder that it must count as no
    // height at all.
    const double bottom = 200 + 6e-14; // as after snapping
    Editing editing(PolyShape({{100, 100}, {300, 100}, {300, bottom}}));
    // With the top at 200 the shape would be as good as flat, so it is refused for now and the
    // height stays exactly as it was. The value is kept, though: once the bottom is 250, the shape
    // reaches from 200 to 250, although the top was not typed again.
    EXPECT_FALSE(editing.Type(1, "200"));
    EXPECT_EQ(editing.Object().Bounds().Height(), bottom - 100);
    EXPECT_TRUE(editing.Type(3, "250"));
    EXPECT_TRUE(SameShape(editing.Object(), PolyShape({{100, 200}, {300, 200}, {300, 250}})));
}
