#include "Tessagramdb/SampleObjects.h"

#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <gtest/gtest.h>

using T = TGObjectType;

namespace {

std::shared_ptr<TGExternal> MakeExternal()
{
    return std::make_shared<TGExternal>(Platform::Bundle(":"), TGUUID(), TGUUID(), QString(), "Plug-in");
}

std::shared_ptr<TGExternal> gRunning;

} // namespace

TEST(ObjectKinds, TheDiscriminatorDecidesWhatCanBeSelected)
{
    const auto dimensionGroup = [](TGGroupType kind) {
        TGObject group(T::grp);
        group.SetSpecialGroupKind(kind);
        return group;
    };
    const struct
    {
        TGObject object;
        T asked;
    } rows[] = {
        {TGObject(T::line), T::line},
        {TGObject(T::grp), T::grp},
        {dimensionGroup(TGGroupType::linearDim), T::dimLine},
        {dimensionGroup(TGGroupType::leaderDim), T::dimLine},
        {dimensionGroup(TGGroupType::angDim), T::dimArc},
    };
    for (const auto& [object, asked] : rows) {
        SetSelDescrim(SelDiscrimT(asked, true));
        EXPECT_TRUE(object.CanSelect()) << int(asked);
        SetSelDescrim(SelDiscrimT(asked, false));
        EXPECT_FALSE(object.CanSelect()) << int(asked);
    }
    SetSelDescrim(discrimAllOn);

    TGUserDefaults::SetHideDimensions(true);
    EXPECT_FALSE(TGObject(T::dimLine).CanSelect());
    EXPECT_TRUE(TGObject(T::line).CanSelect());
    TGUserDefaults::ResetHideDimensions();
    TGObject hidden(T::line);
    hidden.SetHidden(true);
    EXPECT_FALSE(hidden.CanSelect());
    EXPECT_FALSE(TGObject(T::placeholder).CanSelect());
}

TEST(ObjectKinds, APolygonHoldsAnObjectWholeOrInPart)
{
    TGObject line(T::line);
    line.SetLine({{10, 10}, {90, 10}});
    TGObject oval(T::oval);
    oval.SetDataRect({0, 0, 20, 20});
    const TGPolygonRef around(TGRect(-1, -1, 100, 100)), left(TGRect(5, 5, 50, 50)),
        away(TGRect(200, 0, 300, 9));
    for (const TGObject& object : {line, oval}) {
        EXPECT_TRUE(object.IsContainedInPoly(around, true));
        EXPECT_FALSE(object.IsContainedInPoly(left, true));
        EXPECT_TRUE(object.IsContainedInPoly(left, false));
        EXPECT_FALSE(object.IsContainedInPoly(away, false));
    }
}

TEST(ObjectKinds, APlugInsProceduresRunInItsNameAndOthersAreThoseOfGroups)
{
    const TGUUID kind, unknownKind;
    const auto plugIn = MakeExternal();
    TGMethodTable* methods = CreateMethodTable();
    methods->Offset = [](TGPtr<TGDB>, TGObject*, const TGPoint&) {
        gRunning = TGExternal::currentExternal();
    };
    AddXTNLObject(kind, plugIn, methods);
    AddXTNLObject(kind, nullptr, CreateMethodTable()); // the first one stands

    const auto moved = [](const TGUUID& kind) {
        TGObject group(T::xtnlGrp, kind);
        TGObject line(T::line);
        line.SetLine({{0, 0}, {10, 10}});
        group.GroupList().Append(nullptr, line);
        group.Offset(nullptr, {5, 0});
        return group.Bounds();
    };
    EXPECT_EQ(moved(kind), TGRect(0, 0, 10, 10));
    EXPECT_EQ(gRunning, plugIn);
    EXPECT_NE(TGExternal::currentExternal(), plugIn);
    EXPECT_EQ(moved(unknownKind), TGRect(5, 0, 15, 10));
}

TEST(ObjectKinds, NumbersOfOldKindsAreKept)
{
    EXPECT_EQ(LegacyXTNLObjectIDToUUID(44), XTNLObjectUUID::MarkerObjID);
    for (const short number : {44, 777, 0})
        EXPECT_EQ(XTNLObjectUUIDToLegacyID(LegacyXTNLObjectIDToUUID(number)), number);
    EXPECT_EQ(XTNLObjectUUIDToLegacyID(TGUUID()), 0);
}

TEST(ObjectKinds, PostscriptIsPlacedAsAPageAndMayNotReadFiles)
{
    const QByteArray square =
        "%!PS-Adobe-3.0 EPSF-3.0\n%%BoundingBox: 0 0 72 36\n0 0 72 36 rectfill showpage\n";
    TGObject placed(T::obsoleteEPS);
    ASSERT_TRUE(CreatePDF(square, placed));
    EXPECT_EQ(placed.ObjectType(), T::pdf);
    EXPECT_EQ(placed.SrcRect(), TGRect(0, 0, 72, 36));
    EXPECT_EQ(placed.DestRect(), placed.SrcRect());

    for (const QByteArray& refused :
         {QByteArray("%!PS\n(/etc/passwd) (r) file pop showpage\n"), QByteArray("neither"), QByteArray()}) {
        TGObject unchanged(T::obsoleteEPS);
        EXPECT_FALSE(CreatePDF(refused, unchanged));
        EXPECT_EQ(unchanged.ObjectType(), T::obsoleteEPS);
    }
}
