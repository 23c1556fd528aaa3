/*
 * Checks which objects count as alike, first through clicks of the tool on a whole drawing, then
 * by comparing a model with a candidate directly. In the direct test a set of switches says which
 * traits are compared. The click tests read the selection as a string with one character per
 * object in drawing order, x where it is selected.
 */
#include "TessagramProTools/MagicWand/MagicWand.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Text/TextLooks.h"
#include "TessagramPro/ToolBench.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Text/CreateTextObject.h"

using T = TGObjectType;
using Set = aMagicWandSet;

namespace {

TGObject Red(TGObject object)
{
    object.SetPenColor(kRedColor());
    return object;
}

// Marks a group as a dimension whatever its members are, so that the cases below can also include
// ones that lack a needed member.
TGObject DimensionOf(TGGroupType kind, const std::vector<TGObject>& members)
{
    TGObject group = GroupOf(members);
    group.SetSpecialGroupKind(kind);
    return group;
}

// GoodWandObj has to come first, since it gives the wand its model. If the model is refused,
// Matches is not called and the answer is false, even for a candidate equal to the model.
bool Alike(const Set& settings, const TGObject& model, const TGObject& candidate)
{
    MagicWand wand(settings);
    return wand.GoodWandObj(model) && wand.Matches(candidate);
}

class MagicWandTool : public ProceduralScenario
{
protected:
    void ShiftClick(const TGPoint& point)
    {
        player->KeyDown(Qt::Key_Shift);
        Clicking(point).KeyUp(Qt::Key_Shift).Run();
    }
};

} // namespace

TEST_F(MagicWandTool, SelectsAllAlikeThatIsShownAndFree)
{
    const TGObject hidden = Red(LineShape({100, 300}, {300, 300}));
    const TGObject locked = Red(LineShape({100, 350}, {300, 350}));
    Given({Red(LineShape({100, 100}, {300, 100})), LineShape({100, 150}, {300, 150}),
           Red(LineShape({100, 200}, {300, 200})), hidden, locked, Red(CircleShape({400, 200}, 30))});
    // Set on the drawing's own objects, at places 3 and 4 of the list above. Both are red lines,
    // so nothing but these states keeps them out of the selection.
    db->CurrentList()[3].SetHidden(true);
    db->CurrentList()[4].SetLocked(true);
    Choose(fwMagicWandToolID);
    const quint64 before = UndoPlace();

    Click({200, 150});
    EXPECT_EQ(Selected(), "-x----");
    Click({200, 100});
    EXPECT_EQ(Selected(), "x-x---");
    // Shift adds the clicked line and those like it; on one already selected it takes them all out
    // again.
    ShiftClick({200, 150});
    EXPECT_EQ(Selected(), "xxx---");
    ShiftClick({200, 100});
    EXPECT_EQ(Selected(), "-x----");
    Click({600, 400});
    EXPECT_EQ(Selected(), "-x----") << "a click on empty paper";
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Chosen(), fwMagicWandToolID);
}

TEST_F(MagicWandTool, ShowsWhatAClickWouldSelectWhereverThePointerIsOnTheObject)
{
    Given({LineShape({100, 100}, {300, 100}), LineShape({100, 200}, {300, 200})});
    // Crops the picture to the second line while the pointer is on or off the first, so a
    // difference means that the other matching line lights up.
    const auto seen = [this](const TGPoint& pointer) {
        Move(pointer);
        return Seen().copy(QRectF(At({90, 190}), At({310, 210})).toRect());
    };
    Choose(fwMagicWandToolID);
    const QImage plain = seen({600, 400});
    const QImage lit = seen({150, 100});
    EXPECT_NE(lit, plain);
    EXPECT_EQ(seen({250, 100}), lit);
    EXPECT_EQ(seen({600, 400}), plain);
}

TEST(MagicWand, ComparesWhatCanBeSeenOnTheModel)
{
    // Switches left out keep their defaults, which compare the kind and the pen color; hence the
    // ones turned off here.
    const Set kinds{.MatchPenColor = false};
    const Set fills{.MatchObj = false, .MatchPenColor = false, .MatchFillColor = true};
    const Set widths{.MatchObj = false, .MatchPenColor = false, .MatchLineSize = true};
    TGObject bare = BoxShape(T::rect, {0, 0, 9, 9}), green = bare;
    bare.SetFillPattern(kNonePat());
    green.SetFillPattern(kBlackPat());
    green.SetFillColor(kGreenColor());
    TGObject wide = LineShape({0, 0}, {9, 0});
    wide.SetLineWidth(4.4);
    // Sent through the flat form, as 4.4 has no exact binary value and must still match if it
    // comes back slightly changed.
    TGObject pasted;
    pasted.Unflatten(wide.Flatten());
    const TGObject line = LineShape({0, 0}, {9, 0}), dimension = LineShape({0, 0}, {9, 0}, T::dimLine);
    const TGObject linear = DimensionOf(TGGroupType::linearDim, {dimension, line});
    const TGObject radial = DimensionOf(TGGroupType::radDim, {dimension, line});
    const TGObject leader = DimensionOf(TGGroupType::leaderDim, {line});
    TGObject title, redTitle;
    CreateTextObject(u"Title"_qs, 12, false, false, 0, {0, 0}, title);
    redTitle = title.Copy();
    SetTextObjColor(kRedRGB, redTitle);
    // Told apart by its identifier, and just when kinds are compared: with fills alone not even
    // its copy matches.
    const TGObject custom(T::xtnlGrp, TGUUID::Literal("0c6c8a0e-43a4-4b0b-a1d6-0d2f5c1c7e42"));
    const struct
    {
        const char* what;
        // A reference bound inside braces keeps its temporary Set alive as long as the array.
        // Giving this struct a constructor would end that and leave rows with dangling references.
        const Set& settings;
        TGObject model, candidate;
        bool alike;
    } kCases[] = {
        {"the kind alone", kinds, line, wide, true},
        {"another kind", kinds, line, bare, false},
        {"a fill that the model does not show", fills, bare, green, false},
        {"the same fill", fills, green, green.Copy(), true},
        {"another width", widths, line, wide, false},
        {"the width of a copy", widths, wide, pasted, true},
        {"letters of another color", Set(), title, redTitle, false},
        {"dimensions of all sorts", Set(), dimension, radial, true},
        {"a red dimension", Set(), linear, Red(dimension), false},
        {"dimensions have no fill", Set{.MatchFillColor = true}, linear, radial, true},
        {"a leader for a line", kinds, line, leader, false},
        {"leaders", kinds, leader, leader.Copy(), true},
        {"a dimension without members", kinds, linear, DimensionOf(TGGroupType::linearDim, {}), false},
        {"a radius with one member", kinds, linear, DimensionOf(TGGroupType::radDim, {dimension}), false},
        {"a plain group", kinds, GroupOf({line}), GroupOf({line}), false},
        {"a symbol", kinds, TGObject(T::user), TGObject(T::user), false},
        {"what a plug-in makes", Set(), custom, custom.Copy(), true},
        {"what another one makes", Set(), custom, TGObject(T::xtnlGrp, TGUUID()), false},
        {"the same, without its kind", fills, custom, custom.Copy(), false},
    };
    for (const auto& each : kCases)
        EXPECT_EQ(Alike(each.settings, each.model, each.candidate), each.alike) << each.what;
}
