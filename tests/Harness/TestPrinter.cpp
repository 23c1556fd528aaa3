/*
 * Defines the printing system's C functions within the test program, so that Qt finds either one
 * printer or none. The constructor of TestPrinter prepares the description and registers the
 * object in gPrinter. From then on, the functions list the printer, hand out its description as a
 * file, and store each accepted job in the object. The destructor unregisters it. As this state is
 * global, only one TestPrinter can be in use at a time.
 */
#include "Harness/TestPrinter.h"

#include <gtest/gtest.h>

#include <QFile>
#include <QTemporaryFile>

#include <span>

namespace {

// Null while no TestPrinter exists. Printing and asking for the last error need a living one,
// since they use it unchecked.
TestPrinter* gPrinter = nullptr;
QByteArray gDescription;
bool gTakesAnySize = false;

/// Describes a printer as the printing system does: in portrait orientation, with the origin at the lower
/// left.
QByteArray Describe(const std::vector<QPageSize::PageSizeId>& papers, const QMargins& margins,
                    const QSize& largest)
{
    QString text = u"*PPD-Adobe: \"4.3\"\n*LanguageEncoding: ISOLatin1\n"_qs;
    if (!largest.isEmpty())
        text += u"*CustomPageSize True: \"pop\"\n"
                "*ParamCustomPageSize Width: 1 points 1 %1\n"
                "*ParamCustomPageSize Height: 2 points 1 %2\n"_qs.arg(largest.width())
                    .arg(largest.height());
    text += u"*OpenUI *PageSize: PickOne\n*DefaultPageSize: %1\n"_qs.arg(QPageSize::key(papers.front()));
    for (const QPageSize::PageSizeId paper : papers)
        text += u"*PageSize %1: \"\"\n*PageSize %1.FB/%1 (Full Bleed): \"\"\n"_qs.arg(QPageSize::key(paper));
    text += u"*CloseUI: *PageSize\n*OpenUI *Duplex: PickOne\n*DefaultDuplex: DuplexNoTumble\n"
            "*Duplex None: \"\"\n*Duplex DuplexNoTumble: \"\"\n*CloseUI: *Duplex\n"_qs;
    for (const QPageSize::PageSizeId paper : papers) {
        // The printable area is given by its left, bottom, right and top edges. A4 has 595 × 842
        // points, so margins of 10 on all sides give "10 10 585 832".
        const QSize size = QPageSize::sizePoints(paper);
        text += u"*ImageableArea %1: \"%2 %3 %4 %5\"\n*PaperDimension %1: \"%6 %7\"\n"
                "*ImageableArea %1.FB: \"0 0 %6 %7\"\n*PaperDimension %1.FB: \"%6 %7\"\n"_qs
                    .arg(QPageSize::key(paper))
                    .arg(margins.left())
                    .arg(margins.bottom())
                    .arg(size.width() - margins.right())
                    .arg(size.height() - margins.top())
                    .arg(size.width())
                    .arg(size.height());
    }
    return text.toLatin1();
}

} // namespace

TestPrinter::TestPrinter(const std::vector<QPageSize::PageSizeId>& papers, const QMargins& margins,
                         const QSize& largest)
{
    gDescription = Describe(papers, margins, largest);
    gTakesAnySize = !largest.isEmpty();
    gPrinter = this;
}

TestPrinter::~TestPrinter()
{
    gPrinter = nullptr;
}

// Replace the functions of the printing system through which Qt looks for printers.

struct cups_option_t
{
    const char* name;
    const char* value;
};

// Qt is compiled with the CUPS declaration of this struct, so the order and types of the members
// must match it. The static constant takes no part in the layout.
struct cups_dest_t
{
    static constexpr cups_option_t kTakesAnySize{"printer-type", "32768"};

    const char* name = "Test";
    const char* instance = nullptr;
    int isDefault = 1;
    // Either one option or none. The pointer below is set in both cases, and this count tells
    // whether there is something to read.
    int optionCount = gTakesAnySize;
    const cups_option_t* options = &kTakesAnySize;
};

// Allocates a single object, not an array, to suit the plain delete in cupsFreeDests.
extern "C" int cupsGetDests(cups_dest_t** printers)
{
    *printers = gPrinter ? new cups_dest_t : nullptr;
    return gPrinter ? 1 : 0;
}

extern "C" cups_dest_t* cupsGetNamedDest(void*, const char*, const char*)
{
    return gPrinter ? new cups_dest_t : nullptr;
}

extern "C" void cupsFreeDests(int, cups_dest_t* printers)
{
    delete printers;
}

/// Returns the path of a temporary file, which the caller deletes.
extern "C" const char* cupsGetPPD(const char*)
{
    // Static, so that the returned pointer stays valid after the return. The next call overwrites
    // it.
    static QByteArray path;
    QTemporaryFile file;
    // The file has to outlive this object, because the caller reads it later.
    file.setAutoRemove(false);
    EXPECT_TRUE(file.open());
    file.write(gDescription);
    path = QFile::encodeName(file.fileName());
    return path.constData();
}

extern "C" int cupsPrintFile(const char*, const char* path, const char*, int count,
                             const cups_option_t* options)
{
    // Zero reports that no job was created. The previous job's data stay in place.
    if (!gPrinter->refusal.isEmpty())
        return 0;
    QFile file(QFile::decodeName(path));
    EXPECT_TRUE(file.open(QFile::ReadOnly));
    gPrinter->printed = file.readAll();
    gPrinter->options.clear();
    for (const cups_option_t& option : std::span(options, size_t(count)))
        gPrinter->options << QByteArray(option.name) + '=' + option.value;
    return 1;
}

extern "C" const char* cupsLastErrorString()
{
    return gPrinter->refusal.constData();
}
