#include "Platform/SendToPrinter.h"

#include "Platform/PrintInfo.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QPageLayout>
#include <QPrintEngine>
#include <QPrinter>
#include <QPrinterInfo>
#include <QStringList>

#include <cups/cups.h>

#include <algorithm>
#include <utility>
#include <vector>

namespace Platform {

namespace {

/// The names and values, in turn, that the print dialog adds to a job. Qt only names this property in a
/// private header.
constexpr auto kOptionsOfDialog = QPrintEngine::PrintEnginePropertyKey(0xfe00);

const char* Sides(QPrinter::DuplexMode mode, bool isLandscape)
{
    if (mode == QPrinter::DuplexNone)
        return "one-sided";
    const bool isLongEdge =
        mode == QPrinter::DuplexLongSide || (mode == QPrinter::DuplexAuto && !isLandscape);
    return isLongEdge ? "two-sided-long-edge" : "two-sided-short-edge";
}

/// What QPrinter would send, in the same order, except where a comment says otherwise.
std::vector<std::pair<QByteArray, QByteArray>> OptionsOf(const QPrinter& printer)
{
    const QPageLayout page = printer.pageLayout();
    // Qt always sends the paper as it was typed.
    const QPageSize paper = PaperAsFed(QPrinterInfo(printer), page.pageSize());
    const bool isTurned = paper != page.pageSize();
    const bool isLandscape = (page.orientation() == QPageLayout::Landscape) != isTurned;
    std::vector<std::pair<QByteArray, QByteArray>> options{
        {"media", paper.key().toLocal8Bit()},
        {"print-scaling", "none"}, // the printer may be set up to shrink pages
    };
    if (printer.copyCount() > 1) {
        options.emplace_back("copies", QByteArray::number(printer.copyCount()));
        if (printer.collateCopies())
            options.emplace_back("Collate", "True");
    }
    options.emplace_back("sides", Sides(printer.duplex(), isLandscape));
    if (isLandscape)
        options.emplace_back("landscape", "true"); // Qt sends no value, which counts as "false"
    const QStringList chosen = printer.printEngine()->property(kOptionsOfDialog).toStringList();
    for (qsizetype i = 0; i + 1 < chosen.size(); i += 2)
        options.emplace_back(chosen[i].toLocal8Bit(), chosen[i + 1].toLocal8Bit());
    return options;
}

} // namespace

void KeepLookingForPrinters()
{
    static bool isLooking = false;
    if (std::exchange(isLooking, true))
        return;
    for (const QString& type : {u"_ipp._tcp"_qs, u"_ipps._tcp"_qs}) {
        auto search =
            QDBusMessage::createMethodCall(u"org.freedesktop.Avahi"_qs, u"/"_qs,
                                           u"org.freedesktop.Avahi.Server"_qs, u"ServiceBrowserNew"_qs);
        constexpr int kAny = -1;
        search.setArguments({kAny, kAny, type, u"local"_qs, 0U}); // interface, protocol, type, domain, flags
        search.setAutoStartService(false);
        QDBusConnection::systemBus().send(search); // doesn't wait for the answer
    }
}

bool SendToPrinter(const QPrinter& printer, const QString& file, QString* problem)
{
    auto options = OptionsOf(printer);
    std::vector<cups_option_t> sent;
    std::ranges::transform(options, std::back_inserter(sent), [](auto& option) {
        return cups_option_t{option.first.data(), option.second.data()};
    });
    // After a slash, the name can have the name of a set of options.
    const QString name = printer.printerName().section(u'/', 0, 0);
    if (cupsPrintFile(name.toLocal8Bit(), file.toLocal8Bit(), printer.docName().toLocal8Bit(),
                      int(sent.size()), sent.data()) != 0)
        return true;
    if (problem)
        *problem = name + u": "_qs + QString::fromUtf8(cupsLastErrorString());
    return false;
}

} // namespace Platform
