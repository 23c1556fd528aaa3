/*
 * Checks that drawings and symbol libraries survive being written and read by the file
 * translators, that a file's translator is found by its content, and that failures leave a
 * message. The fixture gives each test its own temporary folder and sees to it that the
 * translators are registered. Reading takes its data either from a file or from bytes that are
 * passed in, and then the URL may be empty. Some tests change the state of the whole process,
 * namely the file size limit, a signal and PATH, and put it back before they go on.
 */
#include "Tessagramdb/External/TGFileTranslator.h"

#include "Harness/AlertAnswers.h"
#include "Harness/Pictures.h"
#include "Harness/SavedDrawing.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gmock/gmock.h>

#include <QBuffer>
#include <QFile>
#include <QPainter>
#include <QPdfWriter>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QUrl>

#include <csignal>
#include <sys/resource.h>
#include <sys/stat.h>

namespace {

void MakeTranslators()
{
    // A static local is initialised once per process, so the translators are set up a single time
    // although the fixture is constructed anew for every test.
    [[maybe_unused]] static const bool made = (InitFileTranslators(), true);
}

std::unique_ptr<TGDB> Drawing()
{
    auto drawing = std::make_unique<TGDB>();
    drawing->SetDrawingSize({300, 200});
    TGObject box(TGObjectType::rect);
    box.SetDataRect({40, 30, 160, 120});
    drawing->CurrentList().Append(drawing.get(), box);
    TGObject line(TGObjectType::line);
    line.SetLine({{200, 20}, {280, 180}});
    drawing->CurrentList().Append(drawing.get(), line);
    return drawing;
}

class FileTranslators : public testing::Test
{
protected:
    FileTranslators() { MakeTranslators(); }

    QUrl File(const QString& name) const { return QUrl::fromLocalFile(folder.filePath(name)); }
    QUrl FileWith(const QString& name, const QByteArray& content) const
    {
        // Closed when it goes out of scope, so the content is on disk before the caller uses the
        // URL.
        QFile file(folder.filePath(name));
        EXPECT_TRUE(file.open(QFile::WriteOnly) && file.write(content) == content.size());
        return File(name);
    }
    static QByteArray Content(const QUrl& url)
    {
        QFile file(url.toLocalFile());
        EXPECT_TRUE(file.open(QFile::ReadOnly));
        return file.readAll();
    }
    static QString NameFor(const QUrl& file)
    {
        const auto translator = FindTranslator(file);
        return translator ? translator->Name() : "none";
    }

    QTemporaryDir folder;
};

} // namespace

TEST_F(FileTranslators, DrawingsAreWrittenAndReadAgainInEachNativeFormat)
{
    const auto drawing = Drawing();
    for (const char* name : {"Tessagram 10", "Tessagram 9"}) {
        // Without an extension only the content can tell the formats apart. The second round
        // writes over the file of the first.
        const QUrl file = File("plan without extension");
        ASSERT_TRUE(WriteFileWithXTNLTranslator(FindTranslatorWithName(name), drawing.get(), file));
        EXPECT_EQ(NameFor(file), name);
        TGDB again;
        ASSERT_TRUE(ReadFileWithXTNLTranslator(FindTranslator(file), &again, file, {}));
        EXPECT_TRUE(SamePicture(Picture(again), Picture(*drawing), "translated"));
    }
}

TEST_F(FileTranslators, SymbolLibrariesKeepSymbolsAndTheirTables)
{
    TGDB library;
    TGSymbolDataRef door;
    door.SetName("Door");
    door.List().Append(nullptr, TGObject(TGObjectType::line));
    library.AddSymbol(door);
    library.PenTable()->resize(3);
    for (const char* name : {"Tessagram 10 Library", "Tessagram 9 Library"}) {
        const QUrl file = File("doors");
        ASSERT_TRUE(WriteFileWithXTNLTranslator(FindTranslatorWithName(name), &library, file));
        EXPECT_EQ(NameFor(file), name);
        TGDB again;
        ASSERT_TRUE(ReadFileWithXTNLTranslator(FindTranslator(file), &again, file, {}));
        ASSERT_EQ(again.SymbolList().size(), 1u);
        EXPECT_EQ(again.SymbolList()[0].SymbolData().Name(), "Door");
        EXPECT_EQ(again.PenTable()->size(), 3u);

        Platform::Error error;
        // The file on disk is still whole, so this failure shows that the bytes passed in are read
        // instead of the file.
        const QByteArray half = Content(file).left(Content(file).size() / 2);
        EXPECT_FALSE(ReadFileWithXTNLTranslator(FindTranslator(file), &again, file, half, &error));
        EXPECT_EQ(error.text, "The data is damaged.");
    }
}

TEST_F(FileTranslators, FilesAreRecognisedByWhatTheyHold)
{
    // Lengths are given where the content holds a zero byte, since a plain literal would end
    // there. The extension does not decide: f.ps is EPSF because of the rest of its first line.
    const struct
    {
        const char* name;
        QByteArray content;
        const char* translator;
    } cases[] = {
        {"a.txt", QByteArray("Tg%4\0\x29\x03\x8E", 8), "Tessagram 8"},
        {"b.tx10", QByteArray("Tg%4\0\x5F\x03\x8E%PDF", 12), "none"}, // from a later version, with a preview
        {"c.tx10", "Tg%4", "none"},
        {"d", "%PDF-1.7", "PDF"},
        {"e.ps", "%!PS-Adobe-3.0\n", "PostScript"},
        {"f.ps", "%!PS-Adobe-3.0 EPSF-3.0\n", "EPSF"},
        {"g.eps", "\xC5\xD0\xD3\xC6", "EPSF"},
        {"h.png", "\x89PNG", "none"}, // can only be written
        {"i", "", "none"},
    };
    for (const auto& [name, content, translator] : cases)
        EXPECT_EQ(NameFor(FileWith(name, content)), translator) << name;
    EXPECT_EQ(NameFor(File("missing.tx10")), "none");
    EXPECT_EQ(NameFor(QUrl::fromLocalFile(folder.path())), "none");

    const QUrl pipe = File("pipe.tx10");
    // Opening a pipe for reading normally blocks until somebody opens it for writing, so a plain
    // open in FindTranslator would make the test hang here.
    ASSERT_EQ(mkfifo(qPrintable(pipe.toLocalFile()), 0600), 0);
    EXPECT_EQ(NameFor(pipe), "none") << "and does not wait for somebody to write into it";
}

TEST_F(FileTranslators, WhatCannotBeReadIsRefusedWithAReason)
{
    // The first and third contents differ in one byte, the version: 0x5F is one above 0x5E, which
    // is 94, and is refused as newer. With 0x5E the header passes, and reading fails because
    // nothing follows it.
    const struct
    {
        const char* translator;
        QByteArray content;
        const char* reason;
    } cases[] = {
        {"Tessagram 10", QByteArray("Tg%4\0\x5F\x03\x8E", 8), "newer and incompatible"},
        {"Tessagram 10", "something else", "another format"},
        {"Tessagram 10", QByteArray("Tg%4\0\x5E\x03\x8E", 8), "damaged"},
        {"PDF", "%PDF-1.7 and nothing more", "no page"},
        {"PNG", "\x89PNG", "cannot be read"},
    };
    for (const auto& [name, content, reason] : cases) {
        TGDB drawing;
        Platform::Error error;
        EXPECT_FALSE(ReadFileWithXTNLTranslator(FindTranslatorWithName(name), &drawing, {}, content, &error));
        EXPECT_THAT(error.text.toStdString(), testing::HasSubstr(reason)) << name;
        EXPECT_EQ(error.domain, "TessagramErrors");
    }
}

TEST_F(FileTranslators, AFailedSaveSaysWhyAndLeavesTheOldFile)
{
    const auto drawing = Drawing();
    const QUrl file = FileWith("plan.tx10", "the old drawing");

    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    // Writing past the limit sends SIGXFSZ, which ends the process by default. When it is ignored,
    // the write fails with EFBIG instead, whose text is "File too large".
    const auto signalBefore = std::signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit falls to 512 bytes. The hard one stays, as a process without privileges
    // could not raise it again.
    const rlimit fullDisk{512, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &fullDisk);
    Platform::Error error;
    const bool written = WriteFileWithXTNLTranslator(TessagramTranslator(), drawing.get(), file, &error);
    // Restored before the first check, since the limit would also hit a report that gtest writes
    // to a file.
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, signalBefore);

    EXPECT_FALSE(written);
    EXPECT_EQ(error.text, "File too large");
    // The old content must be intact, so the new data may not go straight into the existing file.
    EXPECT_EQ(Content(file), "the old drawing");
    EXPECT_FALSE(
        WriteFileWithXTNLTranslator(TessagramTranslator(), drawing.get(), File("no/folder.tx10"), &error));
}

TEST_F(FileTranslators, PicturesShowTheWholeSheet)
{
    const auto drawing = Drawing();
    for (const char* format : {"PNG", "BMP", "JPEG"}) {
        const QUrl file = File(format);
        ASSERT_TRUE(WriteFileWithXTNLTranslator(FindTranslatorWithName(format), drawing.get(), file));
        QImage image;
        ASSERT_TRUE(image.load(file.toLocalFile(), format));
        // A point is 1/72 inch, so 300 points make 300 × 300 / 72 = 1250 pixels, and 200 points
        // make 833.3, which becomes 833. In dots per metre 300 dpi are 300 / 0.0254 = 11811.
        EXPECT_EQ(image.size(), QSize(1250, 833)); // at 300 dpi
        EXPECT_NEAR(image.dotsPerMeterX(), 11811, 30);
        // Scaled back to one pixel per point, the size of the sheet in Drawing. Smooth scaling and
        // JPEG both alter edges, hence the tolerance.
        EXPECT_TRUE(SamePicture(image.scaled(300, 200, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                                    .convertToFormat(QImage::Format_RGB32),
                                Picture(*drawing), format, {80, 0.02}));
    }
}

TEST_F(FileTranslators, PagesOfPDFAndPostScriptArePlaced)
{
    QByteArray pdf;
    QBuffer buffer(&pdf);
    buffer.open(QBuffer::WriteOnly);
    {
        QPdfWriter writer(&buffer);
        writer.setPageSize(QPageSize(QSizeF(144, 72), QPageSize::Point));
        // The painter is a temporary that ends with this statement, and the writer ends with its
        // block, so the PDF in the buffer is complete before it is read.
        QPainter(&writer).drawLine(0, 0, 500, 500);
    }
    const QByteArray postscript = "%!PS-Adobe-3.0 EPSF-3.0\n%%BoundingBox: 0 0 144 72\n"
                                  "10 10 moveto 100 50 lineto stroke showpage\n";
    // Returns where the first object was placed, or an empty TGRect if reading left the drawing
    // without objects.
    const auto placed = [](const char* translator, const QByteArray& content, Platform::Error* error) {
        TGDB drawing;
        ReadFileWithXTNLTranslator(FindTranslatorWithName(translator), &drawing, {}, content, error);
        return drawing.CurrentList().empty() ? TGRect() : drawing.CurrentList()[0].DestRect();
    };
    EXPECT_EQ(placed("PDF", pdf, nullptr), TGRect(0, 0, 144, 72));

    const QByteArray path = qgetenv("PATH");
    Platform::Error error;
    // The temporary folder is empty, so no gs can be found even where Ghostscript is installed.
    // PATH is put back right after the call, before findExecutable below searches it.
    qputenv("PATH", folder.path().toUtf8());
    EXPECT_EQ(placed("EPSF", postscript, &error), TGRect());
    qputenv("PATH", path);
    EXPECT_THAT(error.text.toStdString(), testing::HasSubstr("install Ghostscript"));

    if (QStandardPaths::findExecutable("gs").isEmpty())
        GTEST_SKIP() << "There is no Ghostscript here.";
    EXPECT_EQ(placed("EPSF", postscript, nullptr), TGRect(0, 0, 144, 72));
}
