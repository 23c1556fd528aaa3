#include "Tessagramdb/Clipboard/Clipboard.h"

#include "Harness/AlertAnswers.h"
#include "Tessagramdb/SampleObjects.h"

#include "Platform/Graphics/PictureResolution.h"
#include "Platform/Pdf/PdfPage.h"
#include "Platform/Text/Font.h"
#include "Platform/Text/RtfReader.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Clipboard/PasteboardImport.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LibraryStart.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QClipboard>
#include <QGuiApplication>
#include <QImageReader>
#include <QImageWriter>
#include <QMimeData>
#include <QTemporaryDir>
#include <QThread>
#include <QUrl>

#include <map>

using T = TGObjectType;

namespace {

QClipboard* SystemClipboard()
{
    return QGuiApplication::clipboard();
}

/// The copied data as another program receives it: the same bytes, and nothing else.
std::unique_ptr<QMimeData> AsAnotherProgramSeesIt(const QStringList& types)
{
    auto data = std::make_unique<QMimeData>();
    for (const QString& type : types)
        data->setData(type, SystemClipboard()->mimeData()->data(type));
    return data;
}

QByteArray Picture(int width, int height, const char* format = "png", double dotsPerInch = 72)
{
    QImage image(width, height, QImage::Format_RGB32);
    image.fill(Qt::darkCyan);
    image.setDotsPerMeterX(int(std::lround(dotsPerInch / 0.0254)));
    image.setDotsPerMeterY(image.dotsPerMeterX());
    QByteArray bytes;
    QBuffer buffer(&bytes);
    image.save(&buffer, format);
    return bytes;
}

/// The colors in the corners, row by row from the top left: red, green, blue or white.
QByteArray Corners(const QImage& image)
{
    QByteArray corners;
    for (const int y : {image.height() / 4, image.height() * 3 / 4}) {
        for (const int x : {image.width() / 4, image.width() * 3 / 4}) {
            const QColor color = image.pixelColor(x, y);
            corners += color.red() > 200 && color.green() > 200 ? 'w'
                       : color.red() > 200                      ? 'r'
                       : color.green() > 200                    ? 'g'
                                                                : 'b';
        }
    }
    return corners;
}

QImage WithCorners(const QSize& size, const QByteArray& corners)
{
    const std::map<char, QColor> colors{{'r', Qt::red}, {'g', Qt::green}, {'b', Qt::blue}, {'w', Qt::white}};
    QImage image(size, QImage::Format_RGB32);
    for (int y = 0; y < size.height(); ++y) {
        for (int x = 0; x < size.width(); ++x)
            image.setPixelColor(x, y, colors.at(corners[2 * y / size.height() * 2 + 2 * x / size.width()]));
    }
    image.setDotsPerMeterX(11811); // 300 dpi
    image.setDotsPerMeterY(11811);
    return image;
}

/// A photo from a rotated camera: the pixels as the sensor recorded them, with the orientation in its Exif
/// data.
QByteArray PhotoOfCamera(const QImage& pixels, char turn)
{
    QBuffer photo;
    pixels.save(&photo, "jpeg", 100);
    const QByteArray head = QByteArray("\xff\xe1\0\x22"
                                       "Exif\0\0"
                                       "II*\0\x08\0\0\0"
                                       "\x01\0"
                                       "\x12\x01\x03\0\x01\0\0\0",
                                       28) +
                            turn + QByteArray(7, 0);
    return QByteArray(photo.data()).insert(2, head);
}

TGObject& Add(TGDB& db, const TGObject& object)
{
    TGObject* stored = db.CurrentList().Append(&db, object.Copy());
    stored->Select();
    return *stored;
}

TGObject Line(const TGPoint& from, const TGPoint& to)
{
    TGObject line(T::line);
    line.SetLine({from, to});
    return line;
}

TGObject Text(const QString& characters)
{
    TGObject object(T::kAdvText);
    object.TextData()->SetText(characters);
    return object;
}

/// A window at zoom 2 that shows the drawing from (100, 50) to (400, 250).
std::unique_ptr<TGDB> DrawingWithAView()
{
    auto db = std::make_unique<TGDB>();
    db->SetDrawingSize({1000, 800});
    db->SetZoom(2);
    db->SetViewRect({100, 50, 400, 250});
    return db;
}

} // namespace

TEST(Clipboard, WhatIsCopiedIsPastedIntoAnotherDrawing)
{
    const TGSharedResource<TGColor> rare{TGColor(Platform::Color(1, 0, 1))};
    TGDB source, destination;
    destination.ColorTable()->clear();
    std::vector<TGObject> copied;
    for (const TGObject& sample : SampleObjects()) {
        if (sample.ObjectType() != T::kRef)
            copied.push_back(Add(source, sample));
    }
    source.CurrentList()[0].SetPenColor(rare);
    Add(source, Line({0, 0}, {5, 5})).Deselect();
    Add(destination, Line({1, 1}, {2, 2}));

    source.CopyCommand(TGClipboard());
    destination.PasteCommand(TGClipboard());

    const TGObjectList pasted = destination.CurrentList();
    ASSERT_EQ(pasted.size(), copied.size() + 1);
    EXPECT_FALSE(pasted[0].Selected());
    for (unsigned long i = 0; i < copied.size(); ++i) {
        const TGObject& object = pasted[i + 1];
        EXPECT_EQ(object.ObjectType(), copied[i].ObjectType());
        EXPECT_EQ(object.Bounds(), copied[i].Bounds()) << object.ObjectName().toStdString();
        EXPECT_TRUE(object.Selected());
    }
    EXPECT_EQ(pasted[1].PenColor(), rare);
    EXPECT_TRUE(destination.ColorTable()->FindByHashID(rare));
    ASSERT_EQ(destination.SymbolList().size(), 1u) << "its menus offer the symbol that came along";
    EXPECT_EQ(destination.SymbolList()[0].SymbolName(), QStringLiteral("Door"));

    destination.Undo();
    EXPECT_EQ(destination.CurrentList().Count(&TGObject::VisibleObjectTest), 1u) << "one step";
}

TEST(Clipboard, WhatHasNoScaleOfItsOwnKeepsItsSizeOnPaper)
{
    TGUserDefaults::SetPasteSpecialPasteAtScale(true);
    const std::unique_ptr<TGDB> db = DrawingWithAView();
    db->SetDefaultDrawingScale(100);
    SystemClipboard()->setText(QStringLiteral("a note from elsewhere ").repeated(20));
    ASSERT_TRUE(PasteClip(db.get()));
    EXPECT_DOUBLE_EQ(db->CurrentList()[0].Bounds().Width(), CalcBestPasteTextRect(db.get(), 36).Width());
    TGUserDefaults::ResetPasteSpecialPasteAtScale();
}

TEST(Clipboard, CuttingDeletesOnlyWhatWasCopied)
{
    TGDB db;
    db.GuideLineList().Append(&db, Line({0, 5}, {200, 5}));
    Add(db, Line({0, 0}, {5, 5}));
    db.CutCommand(TGClipboard());
    EXPECT_EQ(db.CurrentList().Count(&TGObject::VisibleObjectTest), 0u);
    db.CutCommand(TGClipboard()); // nothing is selected
    db.PasteCommand(TGClipboard());
    EXPECT_EQ(db.CurrentList().Count(&TGObject::VisibleObjectTest), 1u) << "the clipboard keeps what it had";
}

TEST(Clipboard, ReferencesStayBehindWithAMessage)
{
    TGDB db;
    Add(db, Line({0, 0}, {5, 5}));
    Add(db, TGObject(T::kRef));
    Add(db, TGObject(T::kRef));
    const AlertAnswers alerts({"OK", "OK"});
    EXPECT_TRUE(Copy(&db));
    EXPECT_EQ(alerts.Texts().size(), 1) << "one for all";
    EXPECT_TRUE(Copy(&db));
    EXPECT_EQ(alerts.Texts().size(), 2);
    EXPECT_EQ(TGClipboard()->CountWindow(), 1u);
}

TEST(Clipboard, OtherProgramsGetAPageAndAPicture)
{
    TGDB db;
    TGObject box(T::rect);
    box.SetDataRect({100, 200, 160, 230});
    box.SetPenColor(kRedColor());
    box.SetLineWidth(10);
    Add(db, box);
    TGObject notOnPaper(T::point);
    notOnPaper.SetDataPoint({130, 215});
    Add(db, notOnPaper);
    ASSERT_TRUE(Copy(&db));
    EXPECT_EQ(SystemClipboard()->mimeData()->formats(),
              QStringList({TGPasteboardTypeTGDB10, "application/pdf", "image/png"}));

    const auto pages = Platform::PdfPage::Read(SystemClipboard()->mimeData()->data("application/pdf"));
    ASSERT_EQ(pages.size(), 1u);
    EXPECT_NEAR(pages[0].MediaBox().width(), 70, 1.5);
    EXPECT_NEAR(pages[0].MediaBox().height(), 40, 1.5);
    const QByteArray file = SystemClipboard()->mimeData()->data("image/png");
    EXPECT_EQ(Platform::DotsPerInch(file), QSizeF(144, 144)) << "a letter shows it as large as it is";
    const QImage picture = QImage::fromData(file);
    ASSERT_NEAR(picture.width(), 140, 3);
    EXPECT_EQ(picture.pixelColor(6, 40), QColor(Qt::red));
    EXPECT_EQ(picture.pixelColor(70, 40), QColor(Qt::white));
}

TEST(Clipboard, ATextIsCopiedAsTextToo)
{
    TGDB db;
    Add(db, Text(QStringLiteral("Größe 1/2″")));
    ASSERT_TRUE(Copy(&db));
    EXPECT_EQ(SystemClipboard()->text(), QStringLiteral("Größe 1/2″"));
    EXPECT_TRUE(SystemClipboard()->mimeData()->data("text/rtf").startsWith("{\\rtf1"));

    TGDB old;
    Add(old, Text({})).TextData()->SetRTFData("{\\rtf1 12 m{\\super 2} of oak}", true);
    ASSERT_TRUE(Copy(&old));
    EXPECT_TRUE(SystemClipboard()->mimeData()->data("text/rtf").contains("\\super 2\\nosupersub"));

    Add(db, Line({0, 0}, {5, 5}));
    ASSERT_TRUE(Copy(&db));
    EXPECT_FALSE(SystemClipboard()->mimeData()->hasText());
}

TEST(Clipboard, CopyingAgainAndAgainAddsNothing)
{
    TGDB db;
    TGObject guide(T::guideLine);
    guide.SetLine({{0, 5}, {200, 5}});
    db.GuideLineList().Append(&db, guide);
    Add(db, Line({0, 0}, {5, 5}));
    qsizetype size = 0;
    for (int i = 0; i < 5; ++i) {
        ASSERT_TRUE(Copy(&db));
        const qsizetype now = MakeNativeDataRef(TGClipboard(), 94).size();
        EXPECT_EQ(now, i == 0 ? now : size);
        size = now;
    }
}

TEST(Clipboard, PastingAgainAddsNothingToTheTables)
{
    TGDB drawing;
    TGObject square(T::rect);
    square.SetDataRect({0, 0, 50, 50});
    TGHatchRecord hatch((*drawing.HatchTable())[0]->HatchObject());
    hatch.SetAbsoluteScale(3);
    square.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
    TGPattern tiles;
    tiles.SetImageData(Picture(4, 4));
    tiles.SetPatternType(TGPattern::kImage);
    square.SetFillPattern(TGSharedResource<TGPattern>(tiles));
    Add(drawing, square);
    ASSERT_TRUE(Copy(&drawing));
    const auto hatches = drawing.HatchTable()->size(), patterns = drawing.PatternTable()->size();
    for (int i = 0; i < 3; ++i)
        EXPECT_TRUE(PasteClip(&drawing));
    EXPECT_EQ(drawing.HatchTable()->size(), hatches + 1);
    EXPECT_EQ(drawing.PatternTable()->size(), patterns + 1);
}

TEST(Clipboard, EveryFormThatAnotherProgramOffersBecomesAnObject)
{
    TGDB source;
    Add(source, Text(QStringLiteral("Kitchen")));
    ASSERT_TRUE(Copy(&source));

    const struct
    {
        QStringList offered;
        T type;
    } cases[] = {
        {{"text/plain", "application/pdf", TGPasteboardTypeTGDB10}, T::kAdvText},
        {{"text/plain", "application/pdf"}, T::pdf},
        {{"image/png"}, T::bits},
        {{"text/plain", "text/rtf"}, T::kAdvText},
        {{"text/plain"}, T::kAdvText},
    };
    for (const auto& [offered, type] : cases) {
        const std::unique_ptr<TGDB> db = DrawingWithAView();
        SystemClipboard()->setMimeData(AsAnotherProgramSeesIt(offered).release());
        EXPECT_TRUE(PasteClip(db.get()));
        ASSERT_EQ(db->CurrentList().size(), 1u) << offered.join(u' ').toStdString();
        const TGObject& pasted = db->CurrentList()[0];
        EXPECT_EQ(pasted.ObjectType(), type) << offered.join(u' ').toStdString();
        if (type == T::kAdvText) {
            EXPECT_EQ(pasted.TextData()->GetText(), QStringLiteral("Kitchen"));
        }
        if (!offered.contains(TGPasteboardTypeTGDB10)) {
            const TGPoint middle = pasted.Bounds().MidPt();
            EXPECT_NEAR(middle.h, 250, 1e-6) << "in the middle of what the window shows";
            EXPECT_NEAR(middle.v, 150, 1e-6);
        }
        ASSERT_TRUE(Copy(&source));
    }

    QMimeData fromRemoteDesktop;
    fromRemoteDesktop.setData("image/bmp", Picture(8, 8, "bmp"));
    TGDB db;
    ASSERT_TRUE(ImportPasteboardToDB(fromRemoteDesktop, &db));
    EXPECT_TRUE(db.CurrentList()[0].ImageData().Encoded().startsWith("\x89PNG"));
}

TEST(Clipboard, ObjectsAreStillPastedIfOnlyTheirPictureIsLeftAfterTheProgramHasQuit)
{
    TGDB source;
    Add(source, Line({0, 0}, {50, 5}));
    ASSERT_TRUE(Copy(&source));
    CleanupClipboard();
    const std::unique_ptr<QMimeData> left = AsAnotherProgramSeesIt({"image/png"});
    QMimeData ofAnotherProgram;
    QBuffer sameLook;
    QImage::fromData(left->data("image/png")).save(&sameLook, "png", 0);
    ofAnotherProgram.setData("image/png", sameLook.data());
    for (const auto& [data, type] : {std::pair(left.get(), T::line), {&ofAnotherProgram, T::bits}}) {
        TGDB db;
        ASSERT_TRUE(ImportPasteboardToDB(*data, &db));
        ASSERT_EQ(db.CurrentList().size(), 1u);
        EXPECT_EQ(db.CurrentList()[0].ObjectType(), type);
    }
}

TEST(Clipboard, OnlyCellsGoBeforeThePictureOfThem)
{
    const QByteArray table = "<table><tr><td>Kitchen</td></tr></table>";
    const struct
    {
        const char* text;
        QByteArray html;
        const char* pasted;
    } cases[] = {{"{\\rtf1\\trowd\\cellx900\\intbl Kitchen\\cell\\row}", table, "\nKitchen\n"},
                 {"{\\rtf1 Kitchen\\par}", table, "Kitchen"},
                 {"{\\rtf1{\\colortbl;\\red255\\green255\\blue255;}\\cf1 Kitchen\\par}", table, "a picture"},
                 {"{\\rtf1 Kitchen\\par}", "<p>Kitchen</p>", "a picture"}};
    for (const auto& [text, html, pasted] : cases) {
        QMimeData data;
        data.setData("image/png", Picture(8, 8));
        data.setData("text/rtf", text);
        data.setData("text/html", html);
        TGDB db;
        ASSERT_TRUE(ImportPasteboardToDB(data, &db));
        const TGObject& object = db.CurrentList()[0];
        EXPECT_EQ(object.ObjectType() == T::bits ? "a picture" : object.TextData()->GetText(), pasted);
    }
}

TEST(Clipboard, ALargePhotoIsTakenInItsSmallerForm)
{
    QMimeData photo;
    photo.setData("image/tiff", Picture(8, 8, "tiff"));
    photo.setData("image/png", Picture(8, 8));
    TGDB db;
    ASSERT_TRUE(ImportPasteboardToDB(photo, &db));
    EXPECT_EQ(db.CurrentList()[0].ImageData().Encoded(), Picture(8, 8));
}

TEST(Clipboard, CellsAreAsWideAsTheirColumnsWere)
{
    const QByteArray cells = "\\trowd\\cellx1280\\cellx2560\\intbl Kitchen\\cell Oak\\cell\\row"
                             "\\trowd\\cellx1280\\cellx3000\\intbl Bath\\cell Tiles\\cell\\row";
    constexpr double kOfTheView = 264;
    const std::pair<QByteArray, double> cases[] = {
        {cells, 150}, {cells + "\\pard\\par", 150}, {cells + "\\pard as agreed", kOfTheView}};
    for (const auto& [text, width] : cases) {
        const std::unique_ptr<TGDB> db = DrawingWithAView();
        ASSERT_TRUE(ImportRTF("{\\rtf1" + text + "}", db.get()));
        EXPECT_DOUBLE_EQ(db->CurrentList()[0].Bounds().Width(), width) << text.toStdString();
    }
}

TEST(Clipboard, CellsWithoutASizeHaveThatOfSpreadsheets)
{
    constexpr double kUsual = 0; // such letters have no font of their own
    const std::pair<const char*, double> cases[] = {
        {"\\trowd\\cellx900\\pard\\plain\\intbl Kitchen\\cell\\row", 10},
        {"\\trowd\\cellx900\\pard\\plain\\fs28\\intbl Kitchen\\cell\\row", 14},
        {"\\trowd\\cellx900\\pard\\plain\\intbl Kitchen\\cell\\row\\pard as agreed", kUsual}};
    for (const auto& [text, size] : cases) {
        TGDB db;
        ASSERT_TRUE(ImportRTF(QByteArray("{\\rtf1") + text + "}", &db));
        const Platform::RichText cells = Platform::ReadRtf(db.CurrentList()[0].TextData()->RTFData());
        const int letter = int(cells.PlainText().indexOf('K'));
        const QVariant font = cells.Attribute(Platform::TextAttribute::kFont, letter);
        EXPECT_EQ(font.value<Platform::Font>().Size(), size) << text;
    }
}

TEST(Clipboard, AProgramThatDoesNotAnswerIsAskedOnce)
{
    struct StuckProgram : QMimeData
    {
        QStringList formats() const override
        {
            ++questions;
            return {};
        }
        QVariant retrieveData(const QString& type, QMetaType) const override
        {
            if (!text.isEmpty() && type != kPasteboardTypeRTF)
                return {};
            ++questions;
            QThread::msleep(3100);
            return text;
        }
        mutable int questions = 0;
        QByteArray text; ///< If set, the program is only slow.
    };
    TGDB db;
    const StuckProgram data;
    const AlertAnswers alerts({"OK", "OK"});
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(ImportPasteboardToDB(data, &db));
        EXPECT_EQ(data.questions, 1) << "it could take the late answer for that to another question";
        EXPECT_TRUE(alerts.Texts().value(i).startsWith("The program from which you copied does not answer."));
    }
    EXPECT_TRUE(ClipboardOffers(tgPBReadTypes)) << "so that pasting says why";
    SystemClipboard()->setText("copied since");
    EXPECT_TRUE(PasteClip(&db));

    StuckProgram slow;
    slow.text = "{\\rtf1 with large photos}";
    EXPECT_TRUE(ImportPasteboardToDB(slow, &db));
    EXPECT_EQ(slow.questions, 1);

    auto* const held = new StuckProgram;
    SystemClipboard()->setMimeData(held);
    held->questions = 0;
    EXPECT_FALSE(ClipboardOffers(tgPBReadTypes));
    EXPECT_EQ(held->questions, 1);
}

constexpr const char* kWithPassword =
    "%PDF-1.4\n1 0 obj <</Pages 2 0 R /Type /Catalog>> endobj\n"
    "2 0 obj <</Count 1 /Kids [3 0 R] /Type /Pages>> endobj\n"
    "3 0 obj <</MediaBox [0 0 9 9] /Parent 2 0 R /Type /Page>> endobj\n"
    "4 0 obj <</Filter /Standard /Length 40 /P -4 /R 2 /V 1 "
    "/O <e5a8d2687bd9d0cff946b7ac55f51081dcf0d116554c4bfcb0a5e446f69ea48a> "
    "/U <1362c168fc14eab3ad4770bd17942667bc8530a5b0bdd8f809a7288c2bfe5048>>> endobj\n"
    "trailer <</Root 1 0 R /Encrypt 4 0 R /ID [<7bb702944191be41b8bc937077f053da>"
    "<7bb702944191be41b8bc937077f053da>]>>\n%%EOF\n";

TEST(Clipboard, FilesAreReadByWhatTheyHold)
{
    ITGApplication();
    const QTemporaryDir folder;
    const auto file = [&folder](const QString& name, const QByteArray& content) {
        QFile file(folder.filePath(name));
        EXPECT_TRUE(file.open(QFile::WriteOnly) && file.write(content) == content.size());
        return QUrl::fromLocalFile(file.fileName());
    };
    TGDB db, imported;
    Add(db, Line({0, 0}, {5, 5}));
    db.SetViewRect({300, 300, 400, 400});
    imported.SetViewRect({100, 100, 200, 200});
    QMimeData data;
    data.setUrls({file("photo", Picture(8, 8, "jpg")), file("plan", MakeNativeDataRef(&db, 94)),
                  file("notes.txt", "no drawing"), QUrl("https://example.com/plan.png")});
    const AlertAnswers alerts({"OK", "OK"});
    EXPECT_TRUE(ImportPasteboardToDB(data, &imported));
    ASSERT_EQ(imported.CurrentList().size(), 2u);
    EXPECT_EQ(imported.CurrentList()[1].ObjectType(), T::bits);
    EXPECT_EQ(imported.CurrentList()[1].Bounds().MidPt(), TGPoint(150, 150));
    EXPECT_EQ(alerts.Texts().last(), "Tessagram cannot paste this:\n"
                                     "“notes.txt”: Tessagram cannot read files of this kind.");

    TGDB other;
    other.SetViewRect({100, 100, 200, 200});
    data.setUrls({file("page.pdf", "\n\n" + ObjectsToPDFData(&db, &TGObject::AllObjectTest, AllLayers))});
    ASSERT_TRUE(ImportPasteboardToDB(data, &other));
    EXPECT_EQ(other.CurrentList()[0].ObjectType(), T::pdf);
    EXPECT_EQ(other.CurrentList()[0].Bounds().MidPt(), TGPoint(150, 150)) << "in the middle of the view";
    const TGPoint size = other.CurrentList()[0].Bounds().Size();
    TGDB sheetOfItsSize, widerSheet;
    sheetOfItsSize.SetDrawingSize(size + TGPoint(0.5, 0.5));
    sheetOfItsSize.SetViewRect({2, 2, 4, 4});
    ASSERT_TRUE(ImportPasteboardToDB(data, &sheetOfItsSize));
    EXPECT_EQ(sheetOfItsSize.CurrentList()[0].Bounds().TopLeft(), TGPoint());
    widerSheet.SetDrawingSize(size + TGPoint(50, -0.5));
    widerSheet.SetViewRect(widerSheet.DrawingRect());
    ASSERT_TRUE(ImportPasteboardToDB(data, &widerSheet));
    EXPECT_EQ(widerSheet.CurrentList()[0].Bounds().MidPt(), widerSheet.DrawingRect().MidPt());

    TGDB detail, sheet;
    detail.SetDefaultDrawingScale(5);
    Add(detail, Line({0, 20}, {5, 25}));
    auto several = std::make_unique<QMimeData>();
    several->setUrls({data.urls().front(), file("plan", MakeNativeDataRef(&db, 94)),
                      file("detail", MakeNativeDataRef(&detail, 94))});
    SystemClipboard()->setMimeData(several.release());
    ASSERT_TRUE(PasteClip(&sheet));
    ASSERT_EQ(sheet.CurrentList().size(), 3u) << "drawings replace what was read before them";
    EXPECT_EQ(sheet.CurrentList()[1].Line(), TGLine({0, 20}, {5, 25}));
    EXPECT_EQ(sheet.CurrentList()[2].ObjectType(), T::pdf);
    EXPECT_TRUE(RemarkOfLastPress().startsWith(kLengthsHaveChanged)) << "those of the detail";

    data.setUrls({file("phone.heic", "of a kind that cannot be read"), file("offer.pdf", kWithPassword)});
    EXPECT_FALSE(ImportPasteboardToDB(data, &db));
    ASSERT_EQ(alerts.Texts().size(), 2) << "one for all";
    EXPECT_TRUE(alerts.Texts().last().contains("“phone.heic”: It is damaged"));
    EXPECT_TRUE(alerts.Texts().last().contains("“offer.pdf”: It is protected by a password."));
    data.setUrls({QUrl("https://example.com/plan.png")});
    data.setText("https://example.com/plan.png");
    EXPECT_TRUE(ImportPasteboardToDB(data, &imported)) << "an address is a text";
}

TEST(Clipboard, LargePicturesBeginInTheCornerOfTheView)
{
    const std::unique_ptr<TGDB> db = DrawingWithAView();
    db->SetDrawingSize({4000, 3000});
    ASSERT_TRUE(ImportGraphics(Picture(4000, 3000), db.get()));
    EXPECT_EQ(db->CurrentList()[0].Bounds(), TGRect(118, 68, 4118, 3068));

    db->SetViewRect({100, 50, 120, 250});
    EXPECT_EQ(CalcBestPasteTextRect(db.get(), 36), TGRect(100, 50, 136, 250));
}

TEST(Clipboard, APictureIsAsLargeAsItsFileSays)
{
    // On a sheet that is too small, only scans keep their size. Other pictures become half as large as it.
    constexpr TGPoint kLarge(1600, 1200), kSmall(400, 600);
    const struct
    {
        double dotsPerInch;
        TGPoint sheet, size;
    } cases[] = {{300, kLarge, {384, 288}},     {96, kLarge, {1200, 900}},
                 {10, kLarge, {1600, 1200}},    {4800, kLarge, {1600, 1200}},
                 {150, kSmall, {768, 576}},     {96, kSmall, {200, 150}},
                 {72, kSmall, {200, 150}},      {10, kSmall, {200, 150}},
                 {96, {1164, 864}, {1200, 900}}}; // a sheet without the printer's margins
    for (const auto& [dots, sheet, size] : cases) {
        TGDB db;
        db.SetDrawingSize(sheet);
        ASSERT_TRUE(ImportGraphics(Picture(1600, 1200, "png", dots), &db));
        const TGPoint seen = db.CurrentList()[0].Bounds().Size();
        EXPECT_NEAR(seen.h, size.h, 1e-9) << dots; // not exact, since it is centered in the view
        EXPECT_NEAR(seen.v, size.v, 1e-9) << dots;
    }
}

TEST(Clipboard, ADrawingOfLinesIsAPictureThatIsSharpOnPaper)
{
    const QByteArray lines = "<svg xmlns='http://www.w3.org/2000/svg' width='96' height='192'/>";
    const TGObject logo = CreateBitsFromImageData(lines);
    EXPECT_EQ(logo.DestRect(), TGRect(0, 0, 72, 144));
    EXPECT_EQ(logo.Image().size(), QSize(300, 600));
}

TEST(Clipboard, APhotoStandsUprightHoweverTheCameraWasHeld)
{
    const QSize upright(320, 480), lying = upright.transposed();
    const struct
    {
        char turn;
        QSize pixels;
        const char* corners;
    } cases[] = {{1, upright, "rgbw"}, {2, upright, "grwb"}, {3, upright, "wbgr"}, {4, upright, "bwrg"},
                 {5, lying, "rbgw"},   {6, lying, "gwrb"},   {7, lying, "wgbr"},   {8, lying, "brwg"}};
    for (const auto& [turn, pixels, corners] : cases) {
        SCOPED_TRACE(int(turn));
        const QByteArray file = PhotoOfCamera(WithCorners(pixels, corners), turn);
        const TGObject photo = CreateBitsFromImageData(file);
        EXPECT_EQ(photo.DestRect(), TGRect(TGPoint(), TGPoint(320, 480) * 72 / 300));
        EXPECT_EQ(photo.CropRect(), photo.DestRect());
        EXPECT_EQ(photo.Image().size(), upright);
        EXPECT_EQ(Corners(photo.Image()), "rgbw");
        EXPECT_TRUE(photo.ImageData().Encoded().startsWith("\xff\xd8")) << "a photo stays one";
        EXPECT_EQ(photo.ImageData().Encoded() == file, turn == 1);

        TGImageDataRef stored;
        stored.SetEncoded(file);
        EXPECT_EQ(Corners(stored.Image()), corners) << "drawings keep their looks";
    }

    QBuffer scan;
    QImageWriter writer(&scan, "tiff");
    writer.setTransformation(QImageIOHandler::TransformationRotate90);
    ASSERT_TRUE(writer.write(WithCorners(lying, "gwrb")));
    EXPECT_EQ(Corners(CreateBitsFromImageData(scan.data()).Image()), "rgbw");
}

TEST(Clipboard, DamagedDataAddsNothing)
{
    TGDB source;
    Add(source, Line({0, 0}, {5, 5}));
    const QByteArray native = MakeNativeDataRef(&source, 94);
    QByteArray newer = native;
    newer[5] = 95;
    for (const QByteArray& data : {QByteArray("noise"), native.left(100), newer}) {
        const AlertAnswers alerts({"OK"});
        TGDB db;
        Add(db, Line({1, 1}, {2, 2}));
        QMimeData offered;
        offered.setData(TGPasteboardTypeTGDB10, data);
        EXPECT_FALSE(ImportPasteboardToDB(offered, &db));
        EXPECT_EQ(alerts.Texts().size(), 1);
    }
    QBuffer photo;
    QImage(300, 200, QImage::Format_RGB32).save(&photo, "jpg");
    const std::pair<const char*, QByteArray> damaged[] = {{"application/pdf", "noise"},
                                                          {"image/tiff", "noise"},
                                                          {"image/png", "noise"},
                                                          {"image/png", photo.data().first(300)},
                                                          {"image/bmp", Picture(900, 900, "bmp").first(99)}};
    for (const auto& [type, data] : damaged) {
        const AlertAnswers alerts({"OK"});
        TGDB db;
        QMimeData offered;
        offered.setData(type, data);
        EXPECT_FALSE(ImportPasteboardToDB(offered, &db)) << type;
        EXPECT_TRUE(db.CurrentList().empty());
    }
    TGDB db;
    EXPECT_FALSE(ImportRTF("{\\rtf1\\bin99999999 }", &db));
    EXPECT_TRUE(db.CurrentList().empty());
}

TEST(Clipboard, APictureIsAsLargeAsTheMemoryAllows)
{
    ITGApplication();
    QImage photo(8000, 6000, QImage::Format_Mono);
    photo.fill(1);
    QBuffer file;
    file.open(QBuffer::WriteOnly);
    photo.save(&file, "png");
    TGDB db;
    EXPECT_TRUE(ImportGraphics(file.data(), &db));

    const int limit = QImageReader::allocationLimit();
    QImageReader::setAllocationLimit(100);
    const AlertAnswers alerts({"OK"});
    EXPECT_FALSE(ImportGraphics(file.data() + '\n', &db));
    EXPECT_TRUE(alerts.Texts().value(0).contains("48 megapixels"));
    QImageReader::setAllocationLimit(limit);
}

TEST(Clipboard, IsImportedOnceUntilItChanges)
{
    TGDB source, scratch;
    Add(source, Line({0, 0}, {5, 5}));
    ASSERT_TRUE(Copy(&source));
    EXPECT_FALSE(PasteboardToDB(SystemClipboard(), &scratch)) << "this program wrote it";
    SystemClipboard()->setText("from elsewhere");
    EXPECT_TRUE(PasteboardToDB(SystemClipboard(), &scratch));
    EXPECT_EQ(scratch.CurrentLayer()->Name(), nonNativeLayerName());
    EXPECT_FALSE(PasteboardToDB(SystemClipboard(), &scratch));
    EXPECT_EQ(scratch.CountWindow(), 1u);
}
