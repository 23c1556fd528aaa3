/*
 * Saves drawings to bytes in the current and the previous format, opens them again and compares
 * the two. Small builders make objects, EveryKind lays them out, and FullDrawing adds layers,
 * sheets, views and settings. Content turns a drawing into text, so that two drawings can be
 * compared as strings. Further tests make a save fail, or alter or cut the saved bytes, and check
 * what still opens and whether the user is told. The compression switch, the default locale and
 * the saved preferences belong to the whole process, so the tests that change them put them back.
 */
#include "Harness/AlertAnswers.h"
#include "Harness/Pictures.h"
#include "Harness/SavedDrawing.h"

#include "BMUtilities/Alerts.h"
#include "Harness/WorkTimer.h"
#include "Platform/Pdf/PdfPage.h"
#include "Platform/PrintInfo.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/DB/DrawingReport.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/DB/WindowPositionData_.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Files/DrawingPreview.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"

#include <gmock/gmock.h>

#include <QApplication>
#include <QMessageBox>
#include <QScreen>
#include <QTemporaryDir>
#include <QTimer>
#include <QWidget>

#include <dlfcn.h>
#include <zlib.h>

#include <stdexcept>

using testing::ElementsAre;
using T = TGObjectType;

// Global because compress2 has a fixed signature and can't be given a flag. A test that sets it
// must clear it again, or later saves in the same process fail as well.
bool gCompressionFails = false;

/// Replaces the library's function, so that a test can make it fail.
extern "C" int compress2(Bytef* to, uLongf* size, const Bytef* from, uLong length, int level)
{
    // RTLD_NEXT skips this definition and finds the library's own. Looking up the plain name could
    // find this function again, and the call would never end. The static keeps the address after
    // the first call.
    static const auto real = reinterpret_cast<decltype(&compress2)>(dlsym(RTLD_NEXT, "compress2"));
    return gCompressionFails ? Z_MEM_ERROR : real(to, size, from, length, level);
}

namespace {

TGObject Line(const TGPoint& from, const TGPoint& to)
{
    TGObject line(T::line);
    line.SetLine({from, to});
    return line;
}

TGObject InRect(T type, const TGRect& rect)
{
    TGObject object(type);
    object.SetDataRect(rect);
    return object;
}

TGObject Turned(T type, const TGRect& rect, double angle)
{
    TGObject object(type);
    object.SetUnRtRect(rect);
    object.SetRotationAngle(angle);
    return object;
}

TGObject Polygon(T type, const std::vector<TGPoint>& points)
{
    TGObject object(type);
    object.SetPolygonRef(TGPolygonRef(points));
    return object;
}

TGObject Group(const std::vector<TGObject>& members)
{
    // Members are appended with a null drawing, because a group is built before it belongs to one.
    // Groups can be nested, as EveryKind does.
    TGObject group(T::grp);
    for (const TGObject& member : members)
        group.GroupList().Append(nullptr, member);
    return group;
}

TGObject Text(const QString& characters, const TGRect& bounds)
{
    TGObject object(T::kAdvText);
    auto* text = new TGText(bounds, false);
    text->SetText(characters);
    TGTextDataRef data;
    data.SetTGTextPtr(text);
    object.SetTextData(data);
    return object;
}

/// One of every kind that a drawing can hold, side by side.
std::vector<TGObject> EveryKind()
{
    // Counts the cells handed out so far. The lambda holds it by reference, so each call to cell()
    // moves on by one, and an object that needs its rectangle twice must keep it in a variable.
    int count = 0;
    const auto cell = [&count] {
        // Eight cells to a row, 60 apart, each 40 wide and 30 high. The tenth call has count 9, so
        // left is 20 + 60 * 1 = 80 and top is 20 + 60 * 1 = 80. The division is between integers,
        // which keeps the row a whole number.
        const double left = 20 + 60 * (count % 8), top = 20 + 60 * (count / 8);
        ++count;
        return TGRect(left, top, left + 40, top + 30);
    };
    std::vector<TGObject> objects;
    for (const T type : {T::rect, T::oval, T::regPoly})
        objects.push_back(InRect(type, cell()));
    for (const T type : {T::rtRect, T::rOval})
        objects.push_back(Turned(type, cell(), 0.3));
    for (const T type : {T::poly, T::smooth, T::bez}) {
        const TGRect r = cell();
        objects.push_back(
            Polygon(type, {r.TopLeft(), {r.right, r.top}, r.BottomRight(), {r.left, r.bottom}}));
    }
    for (const T type : {T::arc, T::rtArc, T::dimArc}) {
        // The plain arc stays unturned. The other two kinds get an angle, so a rotation lost on
        // the way would show.
        TGObject arc = Turned(type, cell(), type == T::arc ? 0 : 0.5);
        arc.SetStartAngle(0.2);
        arc.SetArcAngle(2);
        objects.push_back(arc);
    }
    TGRect r = cell();
    objects.push_back(Line({r.right, r.top}, {r.left, r.bottom}));
    r = cell();
    TGObject dimension(T::dimLine);
    dimension.SetLine({r.TopLeft(), {r.right, r.top}});
    objects.push_back(dimension);
    TGObject roundRect(T::rrect);
    roundRect.SetUnRtRect(cell());
    roundRect.SetOvalRad(10);
    objects.push_back(roundRect);
    TGObject point(T::point);
    point.SetDataPoint(cell().TopLeft());
    objects.push_back(point);
    TGObject hatch(T::vector);
    r = cell();
    hatch.VectorData().Points() = {r.TopLeft(), r.BottomRight()};
    objects.push_back(hatch);
    r = cell();
    // A group within a group, so that saving and opening have to follow more than one level.
    objects.push_back(Group({Line(r.TopLeft(), r.BottomRight()), Group({InRect(T::rect, r)})}));
    TGObject external = Group({InRect(T::oval, cell())});
    // Group always makes T::grp, so the kind is changed afterwards while the members stay.
    external.SetObjectType(T::xtnlGrp);
    objects.push_back(external);
    // The umlaut, the sharp s and the double prime are outside ASCII, so a wrong text encoding
    // changes the result.
    objects.push_back(Text(QStringLiteral("Größe 1/2″"), cell()));
    TGObject path(T::kPath);
    r = cell();
    TGPath curve;
    curve.MoveTo(r.TopLeft());
    curve.CurveTo({r.right, r.top}, r.BottomRight(), {r.left, r.bottom});
    curve.ClosePath();
    path.SetPath(curve);
    objects.push_back(path);
    TGObject bitmap(T::bits);
    QImage image(8, 8, QImage::Format_ARGB32);
    image.fill(Qt::darkGreen);
    bitmap.SetImage(image);
    r = cell();
    bitmap.SetDestRect(r);
    bitmap.SetCropRect(r);
    objects.push_back(bitmap);
    // These two get rectangles but no picture data, which covers objects whose contents are empty.
    for (const T type : {T::pict, T::pdf}) {
        TGObject picture(type);
        r = cell();
        picture.SetDestRect(r);
        picture.SetCropRect(r);
        objects.push_back(picture);
    }
    TGObject symbol(T::user);
    TGUserDataRef instance;
    TGSymbolDataRef definition;
    definition.SetName(QStringLiteral("Door"));
    r = cell();
    definition.List().Append(nullptr, Line({0, 0}, {30, 20}));
    instance.SetSymbolData(definition);
    instance.SetLocation(r.TopLeft());
    symbol.SetUserData(instance);
    objects.push_back(symbol);
    // The second symbol takes a copy of the instance before the place is changed, so that the
    // first keeps its own place. Both come from the one definition made above.
    instance = instance.Copy();
    instance.SetLocation(cell().TopLeft());
    symbol.SetUserData(instance);
    objects.push_back(symbol);
    TGObject reference(T::kRef);
    TGReferenceDataRef source;
    source.SetDisplayName(QStringLiteral("Site plan"));
    source.SetLayerNames({QStringLiteral("Roads")});
    TGObjectList shown;
    shown.Append(nullptr, Group({InRect(T::rect, cell())}));
    source.SetObjList(shown);
    reference.SetReferenceData(source);
    objects.push_back(reference);
    return objects;
}

TGObject GuideLine(double height)
{
    TGObject guide(T::guideLine);
    guide.SetLine({TGPoint(0, height), TGPoint(100, height)});
    return guide;
}

/// A drawing with contents in every section.
std::unique_ptr<TGDB> FullDrawing()
{
    auto db = std::make_unique<TGDB>();
    // Large enough for everything: the 26 cells of EveryKind end at 480 across and 230 down, and
    // the lines on the layers below run from 250 to 290.
    db->SetDrawingSize({540, 300});
    db->SetDefaultDrawingScale(48);
    db->SetUndo();
    for (const TGObject& object : EveryKind())
        db->CurrentList().Append(db.get(), object);
    // The same shared hatch goes into the table and onto the first object, so the object refers to
    // an entry that the table really has.
    const auto hatch = TGSharedResource<TGHatchRecord>(TGHatchRecord(Group({Line({0, 0}, {5, 5})})));
    db->SetHatchTable(std::make_shared<SharedResourceTable<TGHatchRecord>>(1, hatch));
    db->CurrentList()[0].SetHatch(hatch);
    db->GuideLineList().Append(db.get(), GuideLine(50));
    for (int i = 0; i < 20; ++i) {
        const std::shared_ptr<TGLayer> layer = db->AddLayer(QStringLiteral("Størrelse %1").arg(i));
        // Layers 0, 3, 6 and so on are hidden, so both states occur. The names hold a letter
        // outside ASCII.
        layer->SetVisible(i % 3 != 0);
        layer->SetAlpha(0.5);
        layer->SetColor(kRedColor());
        layer->LayerList().Append(db.get(), Line({10.0 * i, 250}, {10.0 * i, 290}));
    }
    db->GetLayer(3)->SetEffectiveScale(12);
    // Sheets are made after the layers, since CreateSheet takes its state from the drawing as it
    // is at that moment.
    db->Sheets() = {CreateSheet(db.get(), QStringLiteral("First")),
                    CreateSheet(db.get(), QStringLiteral("2"))};
    ViewRec view(QStringLiteral("Corner"));
    view.SetZoom(2);
    view.SetFocusRect({1, 2, 30, 40});
    db->Views() = {view};
    db->SetConstrainAngles({0.1, 0.2});
    db->DocumentDictionary().insert(QStringLiteral("author"), QStringLiteral("J. Ørsted"));
    db->SetNudgeStrings({QStringLiteral("1"), QStringLiteral("2 1/2")});
    db->DimSetup().SetStackHt(21);
    db->ToolSettings().SetNumSides(9);
    db->ToolSettings().dimDefaults[0].SetFlags(5);
    db->SetCustomBackgroundColor(kRedColor());
    db->SetCurrentLayerIndex(2);
    return db;
}

/// Everything in a drawing that both formats can store, as text.
std::string Content(TGDB& db)
{
    std::string content = DumpObjects(&db, TGReportScope::entireDrawing);
    // The newline keeps neighbouring values apart. Without it, 1 followed by 12 would read the
    // same as 11 followed by 2.
    const auto add = [&content](const auto& value) { content += testing::PrintToString(value) + '\n'; };
    for (const std::shared_ptr<TGLayer>& layer : *db.Layers()) {
        add(layer->Visible());
        add(layer->Alpha());
        // Only tells whether the colour is the red that FullDrawing gives its layers, so the
        // comparison needs no printed form of a colour.
        add(layer->Color() == kRedColor());
        add(layer->EffectiveScale());
    }
    for (const TGSheet& sheet : db.Sheets()) {
        add(sheet.SheetName().toStdString());
        // Layers are compared by their position, so the text doesn't depend on the identifiers
        // that a drawing gives its layers.
        add(db.FindLayerIndex(sheet.CurrentLayer()));
        for (const TGLayerAlias& alias : sheet.AliasList())
            add(db.FindLayerIndex(alias.LayerID()));
    }
    for (const ViewRec& view : db.Views())
        add(view.Name().toStdString());
    add(db.ConstrainAngles());
    add(db.NudgeStrings().join(u'|').toStdString());
    add(db.DimSetup().StackHt());
    add(db.DefaultDrawingScale());
    add(db.DrawingSize().h);
    add(db.CurrentLayerIndex());
    // For the tables only the number of entries counts. An entry lost, or added twice while
    // opening, changes the text.
    add(db.PatternTable()->size());
    add(db.ColorTable()->size());
    add(db.PenTable()->size());
    add(db.DashTable()->size());
    add(db.ArrowTable()->size());
    add(db.HatchTable()->size());
    add(db.AttrStylesTable()->size());
    add(db.GetStyleTable().size());
    return content;
}

// The parameter is the version number of the format to save in.
class WholeDrawing : public testing::TestWithParam<qint64>
{
};

TEST_P(WholeDrawing, ComesBackAsItWas)
{
    const std::unique_ptr<TGDB> db = FullDrawing();
    const std::unique_ptr<TGDB> again = SavedAndOpened(*db, GetParam());
    EXPECT_EQ(Content(*again), Content(*db));
    EXPECT_TRUE(SamePicture(Picture(*again), Picture(*db), "WholeDrawing"));
    // Opening must not count as a change, or a user would be asked to save a drawing that was only
    // looked at.
    EXPECT_FALSE(again->ChangedSinceSave());

    // Saving again must not add anything.
    const std::unique_ptr<TGDB> thrice = SavedAndOpened(*SavedAndOpened(*again, GetParam()), GetParam());
    EXPECT_EQ(Content(*thrice), Content(*db));
    // Sizes are compared in the current format whichever format is tested. Equal content could
    // still hide entries that pile up with each round, and a growing file shows them.
    EXPECT_EQ(Saved(*thrice, kCurrentFormat).size(), Saved(*again, kCurrentFormat).size());
}

INSTANTIATE_TEST_SUITE_P(Formats, WholeDrawing, testing::Values(kCurrentFormat, kPreviousFormat));

// Makes a value that differs from the given one. The case for bool is needed because true + 1
// converts back to true, which would leave the setting as it was. A point moves by 7 and 8, so
// that swapped coordinates are noticed. A text gets a digit at its end, so "1" becomes "17" and is
// still a number.
template <typename Value>
Value Other(const Value& value)
{
    if constexpr (std::is_same_v<Value, bool>)
        return !value;
    else if constexpr (std::is_same_v<Value, QString>)
        return value + u"7"_qs;
    else if constexpr (std::is_same_v<Value, TGPoint>)
        return value + TGPoint(7, 8);
    else
        return Value(value + 1);
}

/// Gives one setting another value than in a new drawing, and expects it to be saved and opened.
void ExpectKept(const char* name, const auto& get, const auto& set)
{
    // Each setting gets a new drawing of its own, so no other setting can affect it. A setting
    // that is missing from the file comes back with its starting value, which Other made sure is
    // not the expected one.
    TGDB db;
    const auto value = Other(get(db));
    set(db, value);
    EXPECT_EQ(get(*SavedAndOpened(db)), value) << name;
}

// Needs a getter called NAME and a setter called SetNAME. The name is also turned into text, so
// that a failure tells which setting was lost.
#define EXPECT_KEPT(NAME)                                                                                    \
    ExpectKept(                                                                                              \
        #NAME, [](TGDB& db) { return db.NAME(); }, [](TGDB& db, auto value) { db.Set##NAME(value); })

TEST(DrawingFile, KeepsEverySetting)
{
    EXPECT_KEPT(AddAndSubtractConstrainAngles), EXPECT_KEPT(CanvasSize), EXPECT_KEPT(CropMarks),
        EXPECT_KEPT(DateStamp), EXPECT_KEPT(DimTextVertOffset), EXPECT_KEPT(DrawingSizeName),
        EXPECT_KEPT(GridOn), EXPECT_KEPT(GridSnap), EXPECT_KEPT(GuidelinesVisible), EXPECT_KEPT(LastClick),
        EXPECT_KEPT(LogOn), EXPECT_KEPT(LogStartTime), EXPECT_KEPT(LogTotalTime),
        EXPECT_KEPT(MinimumThinLine), EXPECT_KEPT(NudgeAccuracy), EXPECT_KEPT(NudgeAmount),
        EXPECT_KEPT(NudgeString), EXPECT_KEPT(ObjectSnap), EXPECT_KEPT(PageBreaksOn),
        EXPECT_KEPT(PositionMode), EXPECT_KEPT(PrintColorHandling), EXPECT_KEPT(RulerOn),
        EXPECT_KEPT(ShowDrawingPreview), EXPECT_KEPT(ShowGlobalCoordinates), EXPECT_KEPT(ShowPosition),
        EXPECT_KEPT(SidebarVisible), EXPECT_KEPT(SnapAllVisibleLayers), EXPECT_KEPT(StripLeadingZeros),
        EXPECT_KEPT(StripTrailingZeros), EXPECT_KEPT(UseCustomBackgroundColor),
        EXPECT_KEPT(UseCustomConstrainAngles), EXPECT_KEPT(UseDefaultConstrainAngles),
        EXPECT_KEPT(VerticalAxisFlipped), EXPECT_KEPT(WYSIWYG), EXPECT_KEPT(WholePrintPages),
        EXPECT_KEPT(Zoom);
    // These two don't follow the naming that the macro relies on, so their functions are passed by
    // hand.
    ExpectKept("MarginsOn", std::mem_fn(&TGDB::MarginsOn), std::mem_fn(&TGDB::SetMarginsOn__));
    ExpectKept("GlobalCordPt", std::mem_fn(&TGDB::GetGlobalCordPt), std::mem_fn(&TGDB::SetGlobalCordPt));
}

TEST(DrawingFile, NudgesFromAnotherDesktopAreReadAsTheyWereMeant)
{
    TGDB db;
    const QStringList typed{"0.025 m", "1,250.5 mm", "1,250", "2 1/2", "fence"};
    db.SetNudgeStrings(typed);
    db.SetNudgeString(typed[0]);
    const QByteArray file = Saved(db);
    EXPECT_EQ(Opened(file)->NudgeStrings(), typed);
    // The same bytes are opened under another locale. "1,250.5 mm" has to become "1.250,5 mm",
    // while "1,250", the fraction and the plain word stay as they were typed.
    QLocale::setDefault(QLocale(QLocale::German));
    const auto opened = Opened(file);
    // The default locale holds for the whole process, so it is set back before the results are
    // checked.
    QLocale::setDefault(QLocale(QLocale::English));
    EXPECT_EQ(opened->NudgeStrings(), (QStringList{"0,025 m", "1.250,5 mm", "1,250", "2 1/2", "fence"}));
    EXPECT_EQ(opened->NudgeString(), "0,025 m");
}

TEST(DrawingFile, KeepsEveryByteOfTheCurrentFormat)
{
    const QByteArray file = Saved(*FullDrawing());
    // Compares bytes and not only contents, so a change in the order of sections or entries fails
    // here even if nothing is lost.
    EXPECT_EQ(Saved(*Opened(file)), file);
    EXPECT_EQ(file.left(8).toHex(), "54672534005e038e");
}

TEST(DrawingFile, HasEverythingWhereOtherProgramsLookForIt)
{
    TGDB db;
    // One entry in each table and no styles keep the places below independent of how many a new
    // drawing starts with. Any change to what is written ahead of a marker moves it and all the
    // later ones.
    db.PatternTable()->resize(1);
    db.ColorTable()->resize(1);
    db.PenTable()->resize(1);
    db.DashTable()->resize(1);
    db.ArrowTable()->resize(1);
    db.GetStyleTable().clear();
    db.CurrentList().Append(&db, Line({0, 0}, {1, 1}));
    const QByteArray file = Saved(db);
    // Only the first pair is spelled out, and the others take their type from it. The search gives
    // the first occurrence, so a marker must not turn up earlier in the file by chance.
    for (const auto& [marker, place] : {std::pair("RSRC", 206),
                                        {"MTab", 218},
                                        {"TABL", 298},
                                        {"TStl", 625},
                                        {"WRul", 649},
                                        {"Laye", 835},
                                        {"LYR_", 843},
                                        {"LSet", 1051},
                                        {"View", 1128},
                                        {"DMS2", 1152},
                                        {"DSht", 1264},
                                        {"TGDB", 1381}})
        EXPECT_EQ(file.indexOf(marker), place) << marker;
}

TEST(DrawingFile, ShowsAndTellsOtherProgramsWhatIsInIt)
{
    const std::unique_ptr<TGDB> db = FullDrawing();
    TGSimpleStream stream(Saved(*db, kCurrentFormat, false), TGStreamBase::kWithHeader);
    // The reads follow the order in the file: the preview, then the text of the drawing, then the
    // same preview once more. Another order would take the length of one item from the bytes of
    // another.
    const QByteArray preview = stream.GetData();
    const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(preview);
    ASSERT_EQ(pages.size(), 1u);
    EXPECT_NEAR(pages[0].MediaBox().width(), 540, 1);
    EXPECT_EQ(stream.GetQString(), QStringLiteral(" Größe 1/2″"));
    EXPECT_EQ(stream.GetData(), preview);
    // Making the preview must leave the zoom of the drawing alone.
    EXPECT_EQ(db->Zoom(), 1);

    // Adds 20,000 copies of the first object. The limit of 1,000,000 bytes then leaves less than
    // 50 bytes for each, too few if every one were written out as its own shape.
    for (int i = 0; i < 20'000; ++i)
        db->CurrentList().Append(db.get(), db->CurrentList()[0].Copy());
    EXPECT_LT(DrawingPreview(db.get()).size(), 1'000'000) << "much is shown as one picture";

    TGUserDefaults::SetSaveDrawingPreview(false);
    EXPECT_TRUE(DrawingPreview(db.get()).isEmpty());
    // The preference outlives this test, so it is reset for the tests that follow.
    TGUserDefaults::ResetSaveDrawingPreview();
}

TEST(DrawingFile, LosesNoObjectAtTheFirstStepAfterOpening)
{
    TGDB db;
    for (int i = 0; i < 3; ++i) {
        db.SetUndo();
        db.CurrentList().Append(&db, Line({0, 10.0 * i}, {50, 10.0 * i}));
    }
    const std::unique_ptr<TGDB> again = SavedAndOpened(db);
    // Starts a new step in the opened drawing. The three lines came from three separate steps, and
    // all of them have to be carried over into the new one.
    again->SetUndo();
    EXPECT_EQ(again->CountWindow(), 3u);
}

TEST(DrawingFile, LeavesDeletedObjectsOut)
{
    TGDB db;
    db.SetUndo();
    db.CurrentList().Append(&db, Line({0, 0}, {50, 0}));
    db.CurrentList().Append(&db, Line({0, 9}, {50, 9}));
    db.CurrentList()[0].VirtualDelete(&db);
    const std::unique_ptr<TGDB> again = SavedAndOpened(db);
    ASSERT_EQ(again->CurrentList().size(), 1u);
    // The height tells which line is left: 9 belongs to the second, and the deleted one was at 0.
    EXPECT_EQ(again->CurrentList()[0].Line().p1.v, 9);
}

TEST(DrawingFile, FindsTheCurrentLayerOfASheetInThePreviousFormat)
{
    TGDB db;
    db.AddLayer(QStringLiteral("Walls"));
    db.SetCurrentLayerIndex(1);
    // The sheet remembers the layer that is current when it is made, here index 1. The drawing
    // then goes back to index 0, so that "Walls" can only come from the sheet.
    db.Sheets() = {CreateSheet(&db, QStringLiteral("Plan"))};
    db.SetCurrentLayerIndex(0);
    const std::unique_ptr<TGDB> again = SavedAndOpened(db, kPreviousFormat);
    ChooseSheet(again.get(), again->Sheets()[0]);
    EXPECT_EQ(again->CurrentLayer()->Name(), QStringLiteral("Walls"));
}

TEST(DrawingFile, NeverLeavesADrawingWithoutADash)
{
    // With no dash, opening has to supply one. With one dash, nothing may be added. The second
    // round checks that the supplied dash isn't added again.
    for (const size_t dashes : {0, 1}) {
        TGDB db;
        db.DashTable()->resize(dashes);
        const std::unique_ptr<TGDB> again = SavedAndOpened(db);
        EXPECT_EQ(again->DashTable()->size(), 1u);
        EXPECT_EQ(SavedAndOpened(*again)->DashTable()->size(), 1u);
    }
}

TEST(DrawingFile, KeepsTheDotsOfADash)
{
    TGDB db;
    const std::vector<double> dotted{10, 1.5, 1, 1.5};
    db.DashTable()->emplace_back(TGDashedLine(0, 0, dotted));
    EXPECT_EQ(SavedAndOpened(db)->DashTable()->back()->Dashes(), dotted);

    const size_t before = db.DashTable()->size();
    // Both first lengths come back as the same value, so the two entries become one and the table
    // grows by 1, not 2.
    for (const double tooShort : {0.5, 0.7})
        db.DashTable()->emplace_back(TGDashedLine(0, 0, {tooShort, 3}));
    EXPECT_EQ(SavedAndOpened(db)->DashTable()->size(), before + 1) << "both are now the same";
}

TEST(DrawingFile, KeepsItsUnitsAtTheNextChangeOfScale)
{
    TGDB db;
    TGUnitRecord units = db.DefaultUnits();
    units.SetUnits(kMetres);
    units.SetScale(50);
    db.SetDefaultUnits(units);
    for (const qint64 version : {kCurrentFormat, kPreviousFormat}) {
        const std::unique_ptr<TGDB> again = SavedAndOpened(db, version);
        EXPECT_EQ(again->DefaultDrawingScale(), 50);
        // The units must survive a later change of scale, not only the opening. Going from 50 to
        // 100 would reveal units that were set for the old scale alone.
        again->SetDefaultDrawingScale(100);
        EXPECT_EQ(again->EffectiveUnits().Units(), units.Units()) << version;
    }
    db.SetDefaultDrawingScale(0.25);
    // A scale below 1 enlarges: 1 / 0.25 is 4, so it is written as "4 : 1".
    EXPECT_EQ(SavedAndOpened(db)->ScaleString(), "4 : 1");
}

TEST(DrawingFile, IsAsWideAsThePreviousFormatAllows)
{
    TGDB db;
    db.SetDrawingSize({40'000, 500});
    // The previous format stops at 32,767, the largest signed 16-bit number. A greater width is
    // cut down to it and must not wrap round to a negative one. The height fits and stays.
    EXPECT_EQ(SavedAndOpened(db, kPreviousFormat)->DrawingSize(), TGPoint(32'767, 500));
}

/// A document with its own window and page.
class Document : public TGDBDocument
{
public:
    TGPtr<TGDB> DB() const override { return drawing; }
    QWidget* Window() const override { return &window; }
    Platform::PrintInfo* PrintInfo() override { return &printInfo; }

    // Mutable, because Window() is const but has to return a pointer through which the window can
    // be changed.
    mutable QWidget window;
    Platform::PrintInfo printInfo;
    TGPtr<TGDB> drawing;
};

TEST(DrawingFile, BringsTheWindowAndThePageBack)
{
    for (const bool restores : {true, false}) {
        TGUserDefaults::SetSaveWindowPos(restores);
        QByteArray file;
        const QRect place(40, 50, 300, 200), elsewhere(0, 0, 100, 100);
        {
            // The drawing gets the document in its constructor, and the document is then pointed
            // at the drawing. Both links must be there before saving or reading, so that the
            // window and the page can be reached. The block ends both before the second pair is
            // made, so what comes back can only come from the file.
            Document document;
            TGDB db(&document);
            document.drawing = &db;
            document.window.setGeometry(place);
            document.printInfo.format.scale = 0.5;
            file = Saved(db);
        }
        Document document;
        TGDB db(&document);
        document.drawing = &db;
        document.window.setGeometry(elsewhere);
        TGSimpleStream stream(file, TGStreamBase::kWithHeader);
        // Reads into a drawing that already has its document. A drawing made by Opened wouldn't
        // have this window and page.
        db.Get(stream);
        // The window moves only if the preference is on. The page scale comes back either way, and
        // the shared print settings stay at 1.
        EXPECT_EQ(document.window.geometry(), restores ? place : elsewhere);
        EXPECT_EQ(document.printInfo.format.scale, 0.5);
        EXPECT_EQ(Platform::PrintInfo::Shared().format.scale, 1);
    }
    TGUserDefaults::ResetSaveWindowPos();
}

TEST(DrawingFile, KeepsThePaperAndTheMarginsThatWereChosen)
{
    // A3 on its side in points, with 72 to the inch: 420 * 72 / 25.4 is about 1190.55 and 297 * 72
    // / 25.4 about 841.89. The paper set below is A4 upright, about half as wide, so the size of
    // the drawing can't be mistaken for that of the paper.
    constexpr TGPoint kA3(420 * 72 / 25.4, 297 * 72 / 25.4);
    const TGEdgeInsets margins{10, 20, 30, 40};
    for (const qint64 version : {kCurrentFormat, kPreviousFormat}) {
        QByteArray file;
        {
            Document document;
            TGDB db(&document);
            document.drawing = &db;
            db.SetDrawingSize(kA3);
            document.printInfo.format.paperSize = {595, 842};
            db.SetUsePrinterMargins(false);
            db.SetPrintMargins(margins);
            db.SetUsePrinterPages(true);
            file = Saved(db, version);
        }
        Document document;
        TGDB db(&document);
        document.drawing = &db;
        TGSimpleStream stream(file, TGStreamBase::kWithHeader);
        db.Get(stream);
        EXPECT_NEAR(db.DrawingSize().h, kA3.h, 1e-9);
        EXPECT_NEAR(db.DrawingSize().v, kA3.v, 1e-9);
        if (version == kCurrentFormat) {
            EXPECT_EQ(document.printInfo.format.paperSize, QSizeF(595, 842));
            EXPECT_EQ(db.PrintMargins(), margins);
            EXPECT_TRUE(db.UsePrinterPages());
        } else {
            EXPECT_TRUE(FillsItsPaper(db)) << "that format tells no paper";
        }
    }
}

TEST(WindowPosition, BelongsToTheUserWhateverTheCaseOfTheName)
{
    qputenv("USER", "anna");
    Document document;
    TGDB db(&document);
    document.drawing = &db;
    WindowPositionData_ positions;
    for (const char* user : {"anna", "Bert", "ANNA"}) {
        qputenv("USER", user);
        positions.StoreWindowPosition(&db);
    }
    // Three calls leave two names. "ANNA" counts as the user who is already there, and the first
    // spelling is kept.
    EXPECT_EQ(positions.Names(), QStringList({"anna", "Bert"}));
}

TEST(WindowPosition, LeavesTheTitleBarOnASmallerScreen)
{
    const QRect screen = QGuiApplication::primaryScreen()->availableGeometry();
    QWidget window;
    // Asks for a window that reaches far below the screen. It has to end at the bottom edge, with
    // its top at least 20 below the upper edge, because geometry() leaves out the title bar that
    // sits above it.
    PlaceWindow(window, {0, 300, screen.width() / 2.0, 2.0 * screen.height()});
    EXPECT_GE(window.geometry().top(), screen.top() + 20);
    EXPECT_EQ(window.geometry().bottom(), screen.bottom());
}

// A save that fails

/// An object kind that nothing else uses. Its objects can't be saved.
const TGMethods unsavable({T::data}, [](TGMethodTable& table) {
    // Set up when the program starts, before the tests run. The exception comes while the objects
    // are being written, when the save is already under way.
    table.Put = [](const TGObject*, TGStreamBase&) { throw std::runtime_error("This cannot be saved."); };
});

/// Tries to replace a file, which must fail with a single alert, and returns what the file contains
/// afterwards.
QByteArray OldFileAfterSaving(TGDB& db, qint64 version)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath(QStringLiteral("plan"));
    QFile file(path);
    // Flushed so that the four bytes are in the file before the save begins, while this handle
    // stays open.
    EXPECT_TRUE(file.open(QIODevice::ReadWrite) && file.write("good") == 4 && file.flush());

    // An error left by an earlier test would satisfy the check for a disk error below.
    ClearDiskError();
    const AlertAnswers alerts({"OK"});
    TGSimpleStream stream(QUrl::fromLocalFile(path), TGSimpleStream::kWrite, false,
                          TGStreamBase::kWithHeader);
    stream.SetStreamVersion(version);
    EXPECT_FALSE(db.Put(stream, true));
    EXPECT_TRUE(DiskErrorSet());
    // Close has to report the failure too, so a caller that only looks at its result still learns
    // of it.
    EXPECT_FALSE(stream.Close());
    ClearDiskError();
    // Writing left the position after the four bytes, so reading has to go back to the start.
    file.seek(0);
    return file.readAll();
}

TEST(FailedSave, LeavesTheOldFileWhenAnObjectCannotBeWritten)
{
    TGDB db;
    db.CurrentList().Append(&db, InRect(T::data, {0, 0, 1, 1}));
    EXPECT_EQ(OldFileAfterSaving(db, kCurrentFormat), "good");
}

TEST(FailedSave, LeavesTheOldFileWhenTheBodyCannotBeCompressed)
{
    TGDB db;
    // Set just before the save and cleared right after it. The previous format is used because its
    // body is compressed.
    gCompressionFails = true;
    EXPECT_EQ(OldFileAfterSaving(db, kPreviousFormat), "good");
    gCompressionFails = false;
}

// Damaged files

TEST(DamagedFile, IsRefusedWhenItsCompressedBodyIsDamaged)
{
    QByteArray file = Saved(*FullDrawing(), kPreviousFormat);
    // Inverting every bit makes sure that the byte really changes, whatever it was. The middle of
    // the file lies in the compressed body.
    file[file.size() / 2] = char(~file[file.size() / 2]);
    EXPECT_THROW(Opened(file), std::runtime_error);
}

TEST(DamagedFile, IsRefusedWhenItIsOfANewerVersion)
{
    QByteArray file = Saved(*FullDrawing());
    // The current format has 5e here, which is 94, as the test of its first bytes shows. So 95 is
    // one version newer.
    file[5] = 95;
    const AlertAnswers alerts({"OK"});
    EXPECT_THROW(Opened(file), std::runtime_error);
    EXPECT_THAT(alerts.Texts(),
                ElementsAre(testing::ResultOf([](const QString& text) { return text.toStdString(); },
                                              testing::HasSubstr("newer and incompatible format"))));
}

TEST(DamagedFile, OpensUpToTheDamageAndSaysSo)
{
    TGDB db;
    db.CurrentList().Append(&db, Line({0, 0}, {50, 0}));
    db.AddLayer(QStringLiteral("Second"));
    for (double height : {10, 20, 30})
        db.GetLayer(1)->LayerList().Append(&db, Line({0, height}, {50, height}));
    const QByteArray file = Saved(db);
    // Searches backwards from the section after the layers, which gives the last object of the
    // second layer.
    const qsizetype last = file.lastIndexOf("OBJ_", file.indexOf("LSet"));

    QByteArray damaged = file;
    damaged[last] = 'X';
    // One file has a broken marker, the other ends 30 bytes after it. Either way only the last
    // line is lost: the first layer keeps its one and the second keeps two of three.
    for (const QByteArray& partly : {damaged, file.left(last + 30)}) {
        const AlertAnswers alerts({"OK"});
        const std::unique_ptr<TGDB> again = Opened(partly);
        ASSERT_EQ(again->LayerCount(), 2u);
        EXPECT_EQ(again->GetLayer(0)->LayerList().size(), 1u);
        EXPECT_EQ(again->GetLayer(1)->LayerList().size(), 2u);
        EXPECT_EQ(alerts.Texts().size(), 1);
    }
}

TEST(DamagedFile, SaysSoWhenOnlyTheInsideOfAnObjectIsLost)
{
    TGDB db;
    TGObject tagged = Line({0, 0}, {50, 0});
    const auto data = std::make_shared<TGCollection>();
    data->AddItem(FourCharCode("MINE"), 1, QByteArray("tag"));
    tagged.SetObjectData(data);
    db.CurrentList().Append(&db, tagged);
    for (const TGObject& object : EveryKind())
        db.CurrentList().Append(&db, object);
    const QByteArray file = Saved(db);
    const TGObjectList objects = db.CurrentList();
    const auto symbol = std::ranges::find(objects, T::user, &TGObject::ObjectType);
    // Writes the identifier to a stream without a header, which gives exactly the bytes to look
    // for in the file.
    TGSimpleStream id(TGStreamBase::kNoHeader);
    symbol->UserData().SymbolData().ID().Put(id);

    const qsizetype itemCount = file.indexOf("MINE") - 4, text = file.indexOf("{\\rtf");
    // Four kinds of damage inside an object: the bytes before the tag, the start of the formatted
    // text, a brace too many in it, and the last mention of the symbol's identifier. None may cost
    // a whole object.
    for (const qsizetype place : {itemCount, text, text + 1, file.lastIndexOf(id.StreamData())}) {
        ASSERT_GT(place, 0);
        QByteArray damaged = file;
        damaged[place] = place == text + 1 ? '{' : char(~file[place]);
        const AlertAnswers alerts({"OK"});
        const std::unique_ptr<TGDB> again = Opened(damaged);
        EXPECT_FALSE(again->WasReadWhole()) << place;
        EXPECT_TRUE(again->BeenSaved()) << place;
        EXPECT_EQ(again->CurrentList().size(), db.CurrentList().size());
        // Saving the opened drawing makes a sound file, so opening that one must bring no second
        // alert.
        EXPECT_TRUE(SavedAndOpened(*again)->WasReadWhole()) << "what is left is whole";
        EXPECT_EQ(alerts.Texts().size(), 1);
    }
}

TEST(DamagedFile, KeepsWhatFollowsThePrintSettings)
{
    TGDB db;
    db.SetNudgeAmount(7);
    db.SetDrawingSizeName(QStringLiteral("Poster"));
    QByteArray file = Saved(db);
    // Breaks a key within the print settings. Reading has to go on behind them, since the amount
    // and the name checked below must still arrive.
    file[file.indexOf("BottomMargin")] = '"';
    const AlertAnswers alerts({"OK"});
    const std::unique_ptr<TGDB> again = Opened(file);
    EXPECT_FALSE(again->WasReadWhole());
    EXPECT_EQ(again->NudgeAmount(), 7);
    EXPECT_EQ(again->DrawingSizeName(), QStringLiteral("Poster"));
}

TEST(DamagedFile, HasAScaleAtWhichThingsHaveALength)
{
    TGDB db;
    db.SetDefaultDrawingScale(0);
    const AlertAnswers alerts({"OK"});
    const std::unique_ptr<TGDB> again = Opened(Saved(db));
    // A scale of 0 is replaced by 1, and the drawing counts as not read whole, because its real
    // scale is unknown.
    EXPECT_EQ(again->DefaultDrawingScale(), 1);
    EXPECT_FALSE(again->WasReadWhole());
}

TEST(DamagedFile, KeepsTheSizeThatWasReadOrElseHoldsAllObjects)
{
    TGDB db;
    db.SetDrawingSize({900, 700});
    db.SetDefaultDrawingScale(50);
    db.CurrentList().Append(&db, Line({300, 200}, {400, 250}));
    const QByteArray file = Saved(db);
    const qsizetype units = file.lastIndexOf("TGDB");
    // Two damaged files are opened while this exists, and each brings one alert.
    const AlertAnswers alerts({"OK", "OK"});

    const qsizetype zoom = units + 8;
    // Works on a copy, because replace changes the array itself and the undamaged bytes are needed
    // again below. The size and the scale were read before the damage and have to be kept.
    const std::unique_ptr<TGDB> late = Opened(QByteArray(file).replace(zoom, 8, QByteArray(8, 0)));
    EXPECT_EQ(late->DrawingSize(), TGPoint(900, 700));
    EXPECT_EQ(late->DefaultDrawingScale(), 50);

    const std::unique_ptr<TGDB> early = Opened(file.left(file.indexOf("TGDB") - 20));
    // The file ends before the size is reached, so the size comes from the objects. The line
    // reaches to (400, 250), and the test accepts 400 to 410 by 250 to 260, which holds it.
    EXPECT_NEAR(early->DrawingSize().h, 405, 5);
    EXPECT_NEAR(early->DrawingSize().v, 255, 5);
}

TEST(DamagedFile, DoesNotBelieveACount)
{
    TGDB db;
    // 0.125 is a power of two, so its eight bytes are exactly 3fc0000000000000 and can be found in
    // the file. The four bytes in front of them are then overwritten.
    db.SetConstrainAngles({0.125});
    QByteArray file = Saved(db);
    const qsizetype angles = file.indexOf(QByteArray::fromHex("000000093fc0000000000000"));
    ASSERT_GT(angles, 0);
    file.replace(angles, 4, QByteArray(4, '\xff'));
    const AlertAnswers alerts({"OK"});
    EXPECT_EQ(Opened(file)->LayerCount(), 1u);
}

/// Closes every alert and counts them.
class AnyAlerts : public QObject
{
public:
    // A filter on the application sees the events of all its objects, so it also catches alerts
    // that the test has no pointer to. It goes away together with this object.
    AnyAlerts() { qApp->installEventFilter(this); }
    int count = 0;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override
    {
        if (auto* const alert = qobject_cast<QMessageBox*>(watched); alert && event->type() == QEvent::Show) {
            ++count;
            // The alert is only being shown at this point, and its own event loop may not run yet.
            // A timer of 0 accepts it once events are handled, and is dropped if the alert is
            // deleted first.
            QTimer::singleShot(0, alert, &QDialog::accept);
        }
        // False lets the event go on, so the alert is shown as usual.
        return false;
    }
};

/// Opens a damaged file. If that succeeds, it must be possible to save the drawing. Returns false if
/// something is missing, and the user is not told.
bool SaysWhatIsMissing(const QByteArray& file, const TGDB& whole)
{
    AnyAlerts alerts;
    const WorkTimer time;
    std::unique_ptr<TGDB> db;
    try {
        db = Opened(file);
    } catch (const std::exception&) {
        // Refusing the file tells the caller that something is wrong, so it counts as an answer.
        return true;
    }
    EXPECT_LT(time.Milliseconds(), 2000);
    EXPECT_LE(alerts.count, 1);
    // Has no check of its own: it is enough that saving what was opened doesn't crash or throw.
    Saved(*db);
    // Without an alert the drawing must be complete, judged by its number of objects and of
    // layers.
    return alerts.count == 1 ||
           (db->CountWindow() == whole.CountWindow() && db->LayerCount() == whole.LayerCount());
}

TEST(DamagedFile, EndsQuicklyWhereverItIsCut)
{
    const std::unique_ptr<TGDB> db = FullDrawing();
    for (const qint64 version : {kCurrentFormat, kPreviousFormat}) {
        const QByteArray file = Saved(*db, version);
        // About 150 cuts, from an empty file up to nearly the whole. A file of 3,000 bytes is cut
        // every 20. It must have at least 150 bytes, or the step would be 0 and the loop wouldn't
        // end.
        for (qsizetype size = 0; size < file.size(); size += file.size() / 150)
            EXPECT_TRUE(SaysWhatIsMissing(file.left(size), *db)) << version << " cut at " << size;
    }
}

TEST(DamagedFile, EndsQuicklyWhateverIsOverwritten)
{
    const std::unique_ptr<TGDB> db = FullDrawing();
    const QByteArray file = Saved(*db);
    // As a count these are the largest unsigned number, none at all, the largest signed number,
    // and a small one that looks believable.
    for (const char* bytes : {"ffffffff", "00000000", "7fffffff", "00000005"}) {
        const QByteArray damage = QByteArray::fromHex(bytes);
        // The limit keeps all four bytes inside the file, so the damage never makes it longer.
        for (qsizetype place = 0; place + 4 < file.size(); place += file.size() / 400)
            EXPECT_TRUE(SaysWhatIsMissing(QByteArray(file).replace(place, 4, damage), *db))
                << bytes << " at " << place;
    }
}

/// The most memory that this program ever had, in bytes, including reserved memory that was never used.
qint64 MostMemory()
{
    QFile status("/proc/self/status");
    EXPECT_TRUE(status.open(QFile::ReadOnly));
    const QByteArray text = status.readAll();
    // Skips the seven characters of the label and takes what stands before the unit. "VmPeak: 2048
    // kB" gives 2048 * 1024 = 2,097,152 bytes.
    const qsizetype size = text.indexOf("VmPeak:") + 7;
    return text.mid(size, text.indexOf("kB", size) - size).trimmed().toLongLong() * 1024;
}

TEST(DamagedFile, TakesNoMemoryForWhatItOnlyPromises)
{
    constexpr quint32 kPromise = 1 << 26; // small enough that the system would provide the memory
    constexpr quint32 kMostReal = 1000;
    const QByteArray file = Saved(*FullDrawing());
    int counts = 0;
    for (qsizetype place = 0; place + 4 < file.size(); ++place) {
        // Tries every position, as counts needn't be aligned. Whatever reads as 1 to 1000 may be a
        // count and is raised to 67,108,864.
        const auto number = qFromBigEndian<quint32>(file.constData() + place);
        if (number == 0 || number > kMostReal)
            continue;
        QByteArray damaged = file;
        qToBigEndian(kPromise, damaged.data() + place);
        const AnyAlerts alerts;
        // The peak never falls, so the difference is what this opening added to it. Half the
        // promised number in bytes is the limit, which a buffer reserved for the promise would
        // exceed even at one byte an element.
        const qint64 before = MostMemory();
        try {
            Opened(damaged);
        } catch (const std::exception&) {
        }
        EXPECT_LT(MostMemory() - before, kPromise / 2) << place;
        ++counts;
    }
    // Makes sure that many numbers were really tried. If none had matched, the loop would pass
    // without checking anything.
    EXPECT_GT(counts, 100);
}

} // namespace
