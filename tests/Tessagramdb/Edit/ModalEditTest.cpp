#include "Tessagramdb/Edit/ModalEdit.h"

#include "../Scenes.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/EditAdvancedText.h"
#include "Tessagramdb/Text/TGText.h"

#include <gtest/gtest.h>

namespace {

using T = TGObjectType;

TGObject Selected(TGObject object)
{
    object.Select();
    return object;
}

/// A dimension whose text differs from what it measures.
TGObject StaleDimension(double length)
{
    TGDB db;
    const TGObject dimension = MakeDimensionObject(&db, TGLine({0, 0}, {length, 0}), {length / 2, -40});
    // The measured value goes between the carets, and the rest is the user's own. A rebuild must
    // replace the question mark and keep "ca. ", so a remaining question mark means that the
    // dimension wasn't rebuilt.
    dimension.GroupList()[kMeasuringPart].SetDimText("ca. ^?^");
    return Selected(dimension);
}

bool IsStale(const TGObject& dimension)
{
    return MeasuringPartOf(dimension)->DimText().contains('?');
}

struct EmptyingEditor : TGTextEditor
{
    bool RunEditor(TGPtr<TGDB>, const Text&) override { return true; }
    // Valid RTF without any text, and RunEditor reports success, so this is an accepted edit that
    // empties the text. The size isn't zero and doesn't give that away.
    QByteArray RTFData() const override { return "{\\rtf1}"; }
    QSizeF FinalTextSize() const override { return {1, 1}; }
};

} // namespace

TEST(ModalEdit, SelectedDimensionsAreBuiltAnewWithTheirOwnSettings)
{
    // At a length of 100 the arrows fit inside, so the outside arrow part stays empty. At 10 they
    // don't, and the part is filled. The selected line must not get in the way.
    Scene scene(kPoses[0], {StaleDimension(100), StaleDimension(10), Selected(LineShape({0, 0}, {5, 5}))});
    ModalEdit(&scene.db, {});
    const std::vector<TGObject> objects = scene.Objects();
    EXPECT_FALSE(IsStale(objects[0]) || IsStale(objects[1]));
    EXPECT_TRUE(MeasuringPartOf(objects[0])->DimText().startsWith("ca. ^"));
    EXPECT_TRUE(objects[0].GroupList()[kFirstOutsideArrowPart].EmptyObject());
    EXPECT_TRUE(objects[1].GroupList()[kFirstOutsideArrowPart].NotEmptyObject());
    EXPECT_TRUE(scene.UndoRestores());
    EXPECT_TRUE(IsStale(scene.Objects()[0]) && IsStale(scene.Objects()[1]));
}

TEST(ModalEdit, AnAngleIsStillDrawnAndDoesNotMixWithLengths)
{
    TGDB db;
    const TGObject angle =
        Selected(MakeDimensionObject(&db, {50, 0}, {80, 40}, {0, 0}, {50, 0}, {0, 0}, {30, 40}));
    angle.GroupList()[kMeasuringPart].SetDimText("^?^");
    Scene alone(kPoses[0], {angle.Copy()});
    ModalEdit(&alone.db, alone[0]);
    EXPECT_FALSE(IsStale(alone.Objects()[0]));
    EXPECT_TRUE(MeasuringPartOf(alone.Objects()[0])->PenPattern());

    Scene mixed(kPoses[0], {angle.Copy(), StaleDimension(100)});
    const long step = mixed.db.UndoRec().current;
    // Angles and lengths in one selection are refused as a whole: both keep their old text and no
    // undo step is added.
    ModalEdit(&mixed.db, {});
    EXPECT_TRUE(IsStale(mixed.Objects()[0]) && IsStale(mixed.Objects()[1]));
    EXPECT_EQ(mixed.db.UndoRec().current, step);
}

TEST(ModalEdit, ALongerTextOfARadiusGrowsAwayFromItsLeader)
{
    TGDB db;
    TGObject radius = MakeDimensionObject(&db, CircleShape({50, 60}, 30), {150, 20}, false);
    // A reference to the part inside the group, so it shows the rebuilt text below. The text is to
    // the right of the circle, with the leader on its left, so the left edge must stay while the
    // width grows.
    TGObject& line = radius.GroupList()[kMeasuringPart];
    const TGRect before = line.TextRect();
    line.SetDimText("a much longer ^^");
    RebuildDimension(&db, radius, db.EffectiveScale());
    EXPECT_GT(line.TextRect().Width(), before.Width());
    EXPECT_NEAR(line.TextRect().left, before.left, 1e-9);
}

TEST(ModalEdit, AnEmptiedTextGoesAndItsLeaderFallsApart)
{
    TGObject text, leader(T::grp);
    CreateTextObject("Note", 12, false, false, 0, {50, 50}, text);
    leader.SetSpecialGroupKind(TGGroupType::leaderDim);
    leader.GroupList().Append(nullptr, LineShape({0, 0}, {45, 45}));
    leader.GroupList().Append(nullptr, text.Copy());

    TGTextEditor::Registry().Register(TGTextEditor::kName, [] { return std::make_unique<EmptyingEditor>(); });
    // The number is how many objects remain: none for a lone text, and one for the leader, whose
    // line outlives its text.
    for (const auto& [object, left] : {std::pair(text, 0u), std::pair(leader, 1u)}) {
        Scene scene(kPoses[0], {Selected(object)});
        ModalEdit(&scene.db, scene[0]);
        EXPECT_EQ(scene.Objects().size(), left);
        ASSERT_TRUE(scene.UndoRestores());
        const TGObject back = scene.Objects()[0];
        EXPECT_EQ((left ? back.GroupList()[kLeaderTextPart] : back).TextData()->GetText(), "Note");
        scene.db.Redo();
        EXPECT_EQ(scene.Objects().size(), left);
    }
    TGTextEditor::Registry().Remove(TGTextEditor::kName);
}

TEST(ModalEdit, APlugInEditsACopyOfItsObject)
{
    // Static because the registration keeps a pointer to the table and isn't taken back at the end
    // of the test.
    static TGMethodTable methods{};
    methods.ModalEdit = [](TGObject* object) { object->GroupList()[0].SetLinePts({0, 0}, {9, 9}); };
    const TGUUID kind;
    AddXTNLObject(kind, nullptr, &methods);
    TGObject object(T::xtnlGrp, kind);
    object.GroupList().Append(nullptr, LineShape({0, 0}, {5, 5}));

    Scene scene(kPoses[0], {Selected(object)});
    ModalEdit(&scene.db, scene[0]);
    EXPECT_EQ(scene.Objects()[0].Bounds(), TGRect(0, 0, 9, 9));
    EXPECT_TRUE(scene.UndoRestores());
}
