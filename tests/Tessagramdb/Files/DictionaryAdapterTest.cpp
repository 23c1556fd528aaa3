/*
 * Checks the conversion of drawings and tool settings to nested dictionaries and back.
 * TGDBToDictionary puts layers, lists, objects and shared attributes into tables of the adapter,
 * where they refer to one another by keys, and DictionaryToTGDB follows these keys to rebuild the
 * drawing. Most tests write with one adapter and read with a fresh one, so that nothing can come
 * from the first one's memory. The last tests cover single values of the wrong type and drawings
 * whose references run in a circle.
 */
#include "Tessagramdb/Files/DictionaryAdapter.h"

#include "Harness/AlertAnswers.h"
#include "Tessagramdb/SampleObjects.h"

#include "Platform/PropertyList.h"
#include "Tessagramdb/Attributes/Changes/TGToolAttr.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/TGSheet.h"

#include <gtest/gtest.h>

namespace {

template <typename Record>
TGSharedResource<Record> Shared(const Record& record)
{
    return TGSharedResource<Record>(record);
}

/// An object with a value for every attribute.
TGObject Decorated()
{
    // A hatch can hold a whole group of objects. It belongs to no drawing yet, so Append gets a
    // null one.
    TGObject hatchLines(TGObjectType::grp);
    hatchLines.GroupList().Append(nullptr, SampleObjects().front());
    TGHatchRecord hatch(hatchLines);
    hatch.SetHatchType(TGHatchType::vector);
    // Like the other fractions here, 0.5 is exact in binary, so it can be compared with == after
    // the way through the file.
    hatch.SetHatchAngle(0.5);
    hatch.SetHatchColor(kRedColor());
    TGLiveArea liveArea(kAcres, 4);
    liveArea.SetShowArea(true);
    liveArea.SetTextFont(Platform::Font(QStringLiteral("Courier"), 9));
    liveArea.SetTextSize(9);

    TGObject object(TGObjectType::rect);
    object.SetDataRect({1, 2, 30, 40});
    object.SetLineWidth(2.5);
    object.SetPenAlpha(0.25);
    object.SetEndCaps(TGLineCap::square);
    object.SetPenColor(kGreenColor());
    object.SetPenPattern(kGrayPat());
    object.SetArrow1(Shared(TGLineEndType()));
    object.SetArrowAtStart(true);
    object.SetDash(Shared(TGDashedLine()));
    object.SetHatch(Shared(hatch));
    object.SetShadow(Shared(TGShadow(0.5, {3, 5}, 2, kYellowColor())));
    object.SetGradient(Shared(TGGradient()));
    object.SetLiveArea(Shared(liveArea));
    return object;
}

/// Writes the data as in a file, and reads it again.
QVariantMap Stored(const QVariantMap& root)
{
    Platform::Error error;
    // The way through bytes matters: a dictionary in memory could hold types that a property list
    // cannot store, and a test without this step would not notice.
    const QByteArray file = Platform::PropertyList::Write(root, &error);
    EXPECT_FALSE(file.isEmpty()) << error.text.toStdString();
    return Platform::PropertyList::Read(file).toMap();
}

/// The bytes of the object, without the undo step that created it, and without the images of bitmaps, which
/// have another encoding.
std::string Content(const TGObject& object)
{
    TGObject copy = object;
    copy.SetNumbers(0, -1);
    if (copy.ObjectType() == TGObjectType::bits) {
        // The image gets a copy of its own before its encoded bytes are cleared, because the
        // object's copy may share it with the original, which is still to be compared.
        const TGImageDataRef image = copy.ImageData().Copy();
        copy.SetImageData(image);
        copy.ImageData().SetEncoded("");
    }
    return copy.Flatten().toHex().toStdString();
}

} // namespace

TEST(DictionaryAdapter, AWholeDrawingComesBack)
{
    TGDB db;
    const std::shared_ptr<TGLayer> second = db.AddLayer(QStringLiteral("Größe"));
    second->SetColor(kRedColor());
    second->SetCustomScale(12);
    second->SetLocked(true);
    second->SetAlpha(0.5);
    std::vector<TGObject> samples = SampleObjects();
    samples.push_back(Decorated());
    for (const TGObject& sample : samples)
        second->LayerList().Append(&db, sample.Copy());
    // One locked object among unlocked ones shows that the lock is kept for each object and not
    // taken from the layer.
    second->LayerList()[1].SetLocked(true);
    // The deleted object comes last, so the indices of the others still match in the loop below,
    // though this list is one longer than the one read back.
    second->LayerList().Append(&db, samples[2].Copy())->VirtualDelete(&db);
    db.GuideLineList().Append(&db, samples[1].Copy());
    db.SymbolList().Append(&db, samples[0].Copy());
    db.Sheets() = {CreateSheet(&db, QStringLiteral("a")), CreateSheet(&db, QStringLiteral("b"))};

    const QVariantMap root = Stored(DictionaryAdapter().TGDBToDictionary(&db));
    EXPECT_EQ(root.value("sheets").toMap().keys(), QStringList({"0", "1"}));
    const std::unique_ptr<TGDB> again = DictionaryAdapter().DictionaryToTGDB(root);

    ASSERT_EQ(again->LayerCount(), 2u);
    EXPECT_EQ(again->GuideLineList().size(), 1u);
    EXPECT_EQ(again->SymbolList().size(), 1u);
    const std::shared_ptr<TGLayer> layer = again->GetLayer(1);
    EXPECT_EQ(layer->LayerID(), second->LayerID());
    EXPECT_EQ(layer->Name(), QStringLiteral("Größe"));
    EXPECT_EQ(layer->Color(), kRedColor());
    EXPECT_EQ(layer->Alpha(), 0.5);
    EXPECT_TRUE(layer->Locked());
    ASSERT_EQ(layer->LayerList().size(), samples.size()) << "deleted objects stay behind";
    for (unsigned long i = 0; i < samples.size(); ++i) {
        const TGObject& before = second->LayerList()[i];
        const TGObject& after = layer->LayerList()[i];
        EXPECT_EQ(Content(after), Content(before)) << before.ObjectName().toStdString();
        // Content leaves out the encoded images, so the pictures are compared here.
        EXPECT_EQ(after.Image(), before.Image());
        EXPECT_EQ(after.Locked(), before.Locked());
    }

    const TGAttributeRec& before = samples.back().Attributes();
    // The decorated object was appended to the samples last.
    const TGAttributeRec& after = layer->LayerList()[samples.size() - 1].Attributes();
    EXPECT_EQ(after.PenSize(), 2.5);
    EXPECT_EQ(after.EndCaps(), TGLineCap::square);
    EXPECT_EQ(after.PenColor(), before.PenColor()) << "shared again";
    EXPECT_EQ(after.PenPattern(), before.PenPattern());
    EXPECT_EQ(after.Arrow1(), before.Arrow1());
    EXPECT_EQ(after.Dash(), before.Dash());
    EXPECT_EQ(after.Shadow(), before.Shadow());
    EXPECT_EQ(after.Gradient(), before.Gradient());
    EXPECT_EQ(after.LiveArea(), before.LiveArea());
    // The hatch is compared part by part, down to the group with its one object. The pointer is
    // asserted first because the next lines dereference it.
    ASSERT_TRUE(after.Hatch());
    EXPECT_EQ(after.Hatch()->HatchType(), TGHatchType::vector);
    EXPECT_EQ(after.Hatch()->HatchAngle(), 0.5);
    EXPECT_EQ(after.Hatch()->HatchColor(), kRedColor());
    EXPECT_EQ(after.Hatch()->HatchObject().GroupList().size(), 1u);
}

TEST(DictionaryAdapter, SharedThingsStandInTheirTablesOnce)
{
    TGDB db;
    const TGObject decorated = Decorated();
    // The first sample is only a start value; the loop replaces it with a sample of the symbol
    // kind.
    TGObject symbol = SampleObjects()[0];
    for (const TGObject& sample : SampleObjects())
        if (sample.ObjectType() == TGObjectType::user)
            symbol = sample;
    // The list becomes decorated, symbol, decorated, symbol. Objects 0 and 2 should therefore
    // share their attributes after reading, and 1 and 3 their symbol.
    for (int i = 0; i < 2; ++i) {
        db.CurrentList().Append(&db, decorated.Copy());
        db.CurrentList().Append(&db, symbol.Copy());
    }
    DictionaryAdapter adapter;
    const QVariantMap root = adapter.TGDBToDictionary(&db);
    // Four objects were written, but each shared thing may have only one entry. The adapter still
    // holds its tables after the conversion.
    EXPECT_EQ(adapter.Hatches().size(), 1);
    EXPECT_EQ(adapter.SymbolDatas().size(), 1);
    EXPECT_EQ(adapter.Dashes().size(), 1);

    const std::unique_ptr<TGDB> again = DictionaryAdapter().DictionaryToTGDB(root);
    const TGObjectList list = again->CurrentList();
    ASSERT_EQ(list.size(), 4u);
    EXPECT_EQ(list[0].AttributeRef(), list[2].AttributeRef());
    EXPECT_EQ(list[1].SymbolData(), list[3].SymbolData());
}

TEST(DictionaryAdapter, ATableIsThereOnceItWasAskedFor)
{
    DictionaryAdapter adapter;
    EXPECT_TRUE(adapter.DocumentDictionary().isEmpty());
    // Even a lookup that finds nothing creates the table, as the next line shows. Code that tests
    // whether a table exists must do so before asking for an entry.
    EXPECT_FALSE(adapter.GetColor("12"));
    EXPECT_EQ(adapter.DocumentDictionary(), QVariantMap({{"colors", QVariantMap()}}));
    const QString red = adapter.PutColor(kRedColor());
    EXPECT_EQ(adapter.DocumentDictionary().value("colors").toMap().keys(), QStringList(red));
    EXPECT_EQ(adapter.GetColor(red), kRedColor());
}

TEST(DictionaryAdapter, TheTablesToChooseFromStandInTheDocumentSettings)
{
    TGDB db;
    DictionaryAdapter without;
    without.TGDBToDictionary(&db);
    without.PutTables();
    // PutTables writes only into settings that are already there and does not create them. The
    // second adapter starts with an empty entry for this reason.
    EXPECT_FALSE(without.DocumentDictionary().contains("documentSettings"));

    DictionaryAdapter adapter({{"documentSettings", QVariantMap()}});
    adapter.TGDBToDictionary(&db);
    adapter.PutTables();
    // These are copies, not references, because the tables of the drawing are emptied before
    // GetTables fills them again.
    const SharedResourceTable<TGColor> colors = *db.ColorTable();
    const SharedResourceTable<TGDashedLine> dashes = *db.DashTable();
    const std::size_t hatches = db.HatchTable()->size();
    db.ColorTable()->clear();
    db.DashTable()->clear();
    adapter.GetTables();
    EXPECT_EQ(*db.ColorTable(), colors);
    EXPECT_EQ(*db.DashTable(), dashes);
    // The hatch table was not cleared, so an unchanged size means that reading does not add the
    // same hatches a second time.
    EXPECT_EQ(db.HatchTable()->size(), hatches);
}

TEST(DictionaryAdapter, ToolsKeepTheirAttributes)
{
    TGToolAttr tool;
    tool.Attributes().SetPenColor(kRedColor());
    TGTextStyleRecord style(Platform::Font(QStringLiteral("Courier"), 9), kGreenColor(),
                            Platform::TextAlignment::Right, 2);
    tool.SetTextStyle(style);
    DictionaryAdapter adapter;
    const QVariant dictionary = tool.NSDictionaryAddingLeavesToContainer(&adapter);

    // The tool's dictionary holds keys into the tables of its adapter. The reader therefore needs
    // the whole document dictionary and not just the tool's part.
    DictionaryAdapter reader(Stored(adapter.DocumentDictionary()));
    TGToolAttr again;
    EXPECT_FALSE(GetDictionaryValueIf(&reader, QVariant(), again));
    EXPECT_TRUE(GetDictionaryValueIf(&reader, dictionary, again));
    EXPECT_EQ(again.Attributes().PenColor(), kRedColor());
    EXPECT_EQ(again.GetTextStyle().Font(), style.Font());
    EXPECT_EQ(again.GetTextStyle().Alignment(), Platform::TextAlignment::Right);
}

TEST(DictionaryAdapter, OptionalValuesChangeTheTargetOnlyWhenTheyAreThere)
{
    int number = 1;
    EXPECT_FALSE(GetDictionaryValueIf(QVariant(), number));
    EXPECT_FALSE(GetDictionaryValueIf("text", number));
    EXPECT_EQ(number, 1);
    EXPECT_TRUE(GetDictionaryValueIf(3.7, number));
    // The fraction is cut off, not rounded, which would give 4.
    EXPECT_EQ(number, 3);
    unsigned mask = 0;
    // The value 4294967279 is too large for a signed int, so an unsigned target must not be read
    // by way of one.
    EXPECT_TRUE(GetDictionaryValueIf(0xFFFFFFEFll, mask));
    EXPECT_EQ(mask, 0xFFFFFFEF);
    QString text = "before";
    // A number is not turned into text; the target would otherwise become 3.
    EXPECT_FALSE(GetDictionaryValueIf(3, text));
    EXPECT_TRUE(GetDictionaryValueIf("after", text));
    EXPECT_EQ(text, "after");
}

TEST(DictionaryAdapter, DamagedDrawingsEndWithAMessage)
{
    // A group that contains itself, a symbol whose definition contains itself, and an object of an unknown
    // kind.
    const QVariantMap group{{"kind", 16}, {"data", QVariantMap{{"listID", "l"}}}};
    // The symbol refers to definition s, whose list l contains the symbol again. Unlike the group,
    // this circle is accepted without an alert.
    const QVariantMap symbol{{"kind", 15}, {"data", QVariantMap{{"symbolDataID", "s"}}}};
    // Layer, group and definition all name the same list l, whose only entry is the object under
    // test. That closes the circle for the first two cases.
    const QVariantMap definition{{"name", "Door"}, {"listID", "l"}};
    const struct
    {
        QVariantMap object;
        bool refused;
    } cases[] = {{group, true}, {symbol, false}, {{{"kind", 77}}, true}};
    for (const auto& [object, refused] : cases) {
        const QVariantMap root{
            {"documentLayers", QVariantList{"y"}},
            {"layers", QVariantMap{{"y", QVariantMap{{"name", "Walls"}, {"listID", "l"}}}}},
            {"lists", QVariantMap{{"l", QVariantList{"o"}}}},
            {"objects", QVariantMap{{"o", object}}},
            {"symbolDatas", QVariantMap{{"s", definition}}},
        };
        // The answer is prepared only where an alert is expected, and it has to be in place before
        // the drawing is read.
        const AlertAnswers alerts(refused ? QStringList("OK") : QStringList());
        const std::unique_ptr<TGDB> db = DictionaryAdapter().DictionaryToTGDB(root);
        EXPECT_EQ(alerts.Texts().size(), refused ? 1 : 0);
        // A refused drawing still gives a usable one, not a null pointer, so callers can go on
        // after the message.
        EXPECT_TRUE(db->CurrentLayer()) << "there is always a layer to draw on";
    }
}
