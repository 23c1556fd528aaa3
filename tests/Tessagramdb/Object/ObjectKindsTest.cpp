/*
 * Checks how an object's kind governs what can be done with it: being selected, lying in a
 * polygon, running a plug-in's procedures, taking placed pages and accepting records. Most tests
 * build a table of cases and run the same few calls on each row, so a new kind or case is usually
 * one more row. The selection discriminator and the hidden-dimensions preference are shared by the
 * whole process, so a test that changes them sets them back. Registered plug-in kinds stay
 * registered, which is why each registration uses an id of its own.
 */
#include "Tessagramdb/SampleObjects.h"

#include "QuorCommon/LogLines.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <QBuffer>
#include <QTemporaryFile>
#include <gtest/gtest.h>

using T = TGObjectType;

namespace {

std::shared_ptr<TGExternal> MakeExternal()
{
    return std::make_shared<TGExternal>(Platform::Bundle(":"), TGUUID(), TGUUID(), QString(), "Plug-in");
}

// The Offset lambda captures nothing, so this variable is its way of reporting which external was
// current while it ran.
std::shared_ptr<TGExternal> gRunning;

} // namespace

TEST(ObjectKinds, TheDiscriminatorDecidesWhatCanBeSelected)
{
    // A dimension is stored as a group whose special kind decides which discriminator entry
    // applies: linear and leader dimensions answer to dimLine, angular ones to dimArc. A plain
    // group answers to grp.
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
        // Each kind is asked twice, with its own entry on and then off, so an object that ignored
        // the discriminator would fail one of the two.
        SetSelDescrim(SelDiscrimT(asked, true));
        EXPECT_TRUE(object.CanSelect()) << int(asked);
        SetSelDescrim(SelDiscrimT(asked, false));
        EXPECT_FALSE(object.CanSelect()) << int(asked);
    }
    // The last row leaves dimArc switched off. With everything on again, a refusal below can come
    // only from the preference, the hidden flag or the kind itself.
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
    // The true argument asks for the whole object, false for a part. The second polygon spans 5 to
    // 50: the line from x = 10 to 90 starts inside and leaves it, and the oval from 0 to 20 starts
    // outside and enters it, so both are held only in part.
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
    // This Offset only records the current external and moves nothing, so unchanged bounds show
    // that it ran in place of the group's own procedure.
    methods->Offset = [](TGPtr<TGDB>, TGObject*, const TGPoint&) {
        gRunning = TGExternal::currentExternal();
    };
    AddXTNLObject(kind, plugIn, methods);
    AddXTNLObject(kind, nullptr, CreateMethodTable()); // ignored, since the first one stays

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
    // The external is current only during the call; afterwards the previous state is back.
    EXPECT_NE(TGExternal::currentExternal(), plugIn);
    // An id without a method table falls back on the procedures of groups, so the line inside
    // moves by 5: 0..10 becomes 5..15.
    EXPECT_EQ(moved(unknownKind), TGRect(5, 0, 15, 10));
}

TEST(ObjectKinds, AGroupHoldsThePointInTheOrigin)
{
    TGObject point(T::point), line(T::line), group(T::grp);
    point.SetDataPoint({0, 0});
    line.SetLine({{40, 30}, {60, 50}});
    group.GroupList().Append(nullptr, point);
    group.GroupList().Append(nullptr, line);
    // The point has no size but still counts. From (0, 0) to the line's far end is 60 by 50; the
    // line alone would give 20 by 20.
    EXPECT_EQ(group.Bounds().Size(), TGPoint(60, 50));
    group.Offset(nullptr, {7, 0});
    EXPECT_EQ(group.GroupList()[0].Bounds(), TGRect(7, 0, 7, 0));
}

TEST(ObjectKinds, NumbersOfOldKindsAreKept)
{
    EXPECT_EQ(LegacyXTNLObjectIDToUUID(44), XTNLObjectUUID::MarkerObjID);
    // 777 and 0 must survive the way to an id and back just as 44 does, so a number is not lost
    // when it is read and written again.
    for (const short number : {44, 777, 0})
        EXPECT_EQ(XTNLObjectUUIDToLegacyID(LegacyXTNLObjectIDToUUID(number)), number);
    EXPECT_EQ(XTNLObjectUUIDToLegacyID(TGUUID()), 0);
}

TEST(ObjectKinds, PostscriptIsPlacedAsAPageAndReachesNoFiles)
{
    const QByteArray square =
        "%!PS-Adobe-3.0 EPSF-3.0\n%%BoundingBox: 0 0 72 36\n0 0 72 36 rectfill showpage\n";
    TGObject placed(T::obsoleteEPS);
    // Success changes the kind of the object passed in from obsoleteEPS to pdf, and the source
    // rectangle is the size given by the BoundingBox comment, 72 by 36.
    ASSERT_TRUE(CreatePDF(square, placed));
    EXPECT_EQ(placed.ObjectType(), T::pdf);
    EXPECT_EQ(placed.SrcRect(), TGRect(0, 0, 72, 36));
    EXPECT_EQ(placed.DestRect(), placed.SrcRect());

    // A real file, so that its survival can be checked on disk. It is removed when this variable
    // goes out of scope.
    QTemporaryFile other;
    ASSERT_TRUE(other.open());
    const QByteArray deleting = "%!PS\n(" + QFile::encodeName(other.fileName()) + ") deletefile showpage\n";
    // Reading a file, deleting one, data of neither format and no data at all are refused alike:
    // the result is false and the object keeps its kind.
    for (const QByteArray& refused : {QByteArray("%!PS\n(/etc/passwd) (r) file pop showpage\n"), deleting,
                                      QByteArray("neither"), QByteArray()}) {
        TGObject unchanged(T::obsoleteEPS);
        EXPECT_FALSE(CreatePDF(refused, unchanged));
        EXPECT_EQ(unchanged.ObjectType(), T::obsoleteEPS);
    }
    // The false result alone would not prove this, since a program could delete the file first and
    // fail afterwards.
    EXPECT_TRUE(other.exists());
}

TEST(ObjectKinds, APageIsPlacedAsReadersShowIt)
{
    // The media box is 100 by 60, and coordinates start at the top left of the visible part. The
    // crop box [110 220 160 250] shows 50 by 30; the page begins 110 - 100 = 10 further left and
    // 260 - 250 = 10 further up, so the whole is (-10, -10, 90, 50). A crop box is cut to the
    // media box, or ignored if they don't meet. With the rotation, the rectangles are those before
    // turning: 50 by 30 around (15, 25) turns into (0, 0, 30, 50).
    const struct
    {
        const char* entries;
        TGRect shown;
        TGRect whole;
    } cases[] = {{"", {0, 0, 100, 60}, {0, 0, 100, 60}},
                 {"/CropBox [110 220 160 250]", {0, 0, 50, 30}, {-10, -10, 90, 50}},
                 {"/CropBox [0 0 160 900]", {0, 0, 60, 60}, {0, 0, 100, 60}},
                 {"/CropBox [500 500 600 600]", {0, 0, 100, 60}, {0, 0, 100, 60}},
                 {"/CropBox [110 220 160 250] /UserUnit 10", {0, 0, 500, 300}, {-100, -100, 900, 500}},
                 // After rotating around the center of the visible part, the page starts at (0, 0) again.
                 {"/CropBox [110 220 160 250] /Rotate 90", {-10, 10, 40, 40}, {-20, 0, 80, 60}}};
    for (const auto& [entries, shown, whole] : cases) {
        TGObject page;
        // The entries under test go into the page dictionary. There is no cross-reference table,
        // and the page must be read all the same.
        ASSERT_TRUE(CreatePDF("%PDF-1.4\n1 0 obj <</Type /Catalog /Pages 2 0 R>> endobj\n"
                              "2 0 obj <</Type /Pages /Kids [3 0 R] /Count 1>> endobj\n"
                              "3 0 obj <</Type /Page /Parent 2 0 R /MediaBox [100 200 200 260] " +
                                  QByteArray(entries) + ">> endobj\ntrailer <</Root 1 0 R>>\n%%EOF\n",
                              page));
        EXPECT_EQ(page.CropRect(), shown) << entries;
        EXPECT_EQ(page.DestRect(), whole) << entries;
    }
}

TEST(ObjectKinds, TheRecordOfAnotherKindIsRefused)
{
    // Each row pairs a setter with the kinds that own its record. A kind missing from a row's list
    // counts as foreign to that setter.
    const struct
    {
        std::vector<T> kinds;
        void (*set)(TGObject&);
    } setters[] = {
        {{T::dimLine, T::dimArc}, [](TGObject& object) { object.SetDimData({}); }},
        {{T::poly, T::smooth, T::bez}, [](TGObject& object) { object.SetPolygonRef({}); }},
        {{T::grp, T::xtnlGrp}, [](TGObject& object) { object.SetGroupData({}); }},
        {{T::rrect}, [](TGObject& object) { object.SetRoundRectData({}); }},
        {{T::vector}, [](TGObject& object) { object.SetVectorData({}); }},
        {{T::user}, [](TGObject& object) { object.SetUserData({}); }},
        {{T::kAdvText}, [](TGObject& object) { object.SetTextData({}); }},
        {{T::bits}, [](TGObject& object) { object.SetImageData({}); }},
        {{T::pict}, [](TGObject& object) { object.SetPICTData({}); }},
        {{T::obsoleteEPS}, [](TGObject& object) { object.SetPostscriptData({}); }},
        {{T::pdf}, [](TGObject& object) { object.SetPDFData({}); }},
        {{T::kPath}, [](TGObject& object) { object.SetPath({}); }},
        {{T::kRef}, [](TGObject& object) { object.SetReferenceData({}); }},
    };
    for (TGObject& object : SampleObjects()) {
        const QByteArray before = object.Flatten();
        const LogLines log;
        // Only setters foreign to this object are called, each with an empty record. If one were
        // accepted, the flattened bytes would differ from those taken before.
        for (const auto& [kinds, set] : setters)
            if (std::ranges::count(kinds, object.ObjectType()) == 0)
                set(object);
        if (object.ObjectType() == T::line) { // only the first, since the message is not repeated
            EXPECT_FALSE(log.lines.isEmpty());
        }
        EXPECT_TRUE(object.Flatten() == before) << qPrintable(object.ObjectName());
    }
}

TEST(ObjectKinds, AnObjectIsEmptyWhenNothingOfItWouldBeSeen)
{
    // A line may be flat in one direction, a rectangle may not, and a point has no size to lose.
    // Smallness is judged as zoomed: a line of 0.01 by 0.01 is empty at zoom 1 but not at zoom 4.
    const struct
    {
        T type;
        double width, height, zoom;
        bool empty;
    } rows[] = {
        {T::line, 50, 0, 1, false},      {T::line, 0, 50, 1, false}, {T::line, 0.01, 0.01, 1, true},
        {T::line, 0.01, 0.01, 4, false}, {T::rect, 50, 0, 1, true},  {T::rect, 0, 50, 1, true},
        {T::rect, 1, 1, 1, false},       {T::point, 0, 0, 1, false},
    };
    for (const auto& row : rows) {
        TGObject object(row.type);
        object.SetDataRect({10, 10, 10 + row.width, 10 + row.height});
        EXPECT_EQ(EmptyObject(object, row.zoom), row.empty) << &row - rows;
    }
}

TEST(ObjectKinds, EqualPicturesAreSharedOnlyWhileAnObjectHoldsThem)
{
    QImage image(4, 4, QImage::Format_RGB32);
    image.fill(Qt::red);
    QBuffer png;
    image.save(&png, "PNG");
    {
        TGImageDataRef first, second;
        first.SetEncoded(png.data());
        second.SetEncoded(png.data());
        // The assignment drops the painted picture, so from here the variable shares its pixels
        // with the decoded one. Comparing constBits matters, because bits() would detach and give
        // a different address.
        image = first.Image();
        EXPECT_EQ(second.Image().constBits(), image.constBits());
    }
    // Both holders are gone, so this is the last reference. A cache with a lasting reference of
    // its own would make isDetached false.
    EXPECT_TRUE(image.isDetached()) << "nobody else keeps it";
}
