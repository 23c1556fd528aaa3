// Places the current date or time, or the file name, as text.

#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/ToolTexts.h"
#include "TessagramProTools/CoreSettings.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QDateTime>
#include <QFileInfo>
#include <QLocale>
#include <QtEndian>

namespace {

// The numbers are the values of ToolMode and go into the stamp's data, so existing ones must keep
// their meaning. The choice in the options lists its entries in the same order.
enum DateStampMode : short { date, time, dateAndTime, fileName, pathName };

QString StampText(TGPtr<TGDB> db)
{
    const QLocale locale;
    // Read once, so that date and time belong to the same moment.
    const QDateTime now = QDateTime::currentDateTime();
    // Empty without a window or a file; the two file modes then write the localized "Untitled".
    const QString path = db->Window() ? db->Window()->windowFilePath() : QString();
    switch (gDateStampSet.ToolMode) {
    case time:
        return locale.toString(now.time(), QLocale::ShortFormat);
    case dateAndTime:
        return locale.toString(now, QLocale::ShortFormat);
    case fileName:
        // Drops only the last suffix: "plan.v2.ext" becomes "plan.v2".
        return path.isEmpty() ? GetLocalizedNSString(u"Untitled"_qs) : QFileInfo(path).completeBaseName();
    case pathName:
        return path.isEmpty() ? GetLocalizedNSString(u"Untitled"_qs) : path;
    default:
        // Serves the date mode and any number outside the enum.
        return locale.toString(now.date(), QLocale::ShortFormat);
    }
}

// Builds the stamp as an object that contains the finished text as a member and the mode as group
// data. The text is made first, then the stamp is initialized, and then the text is put into its
// list.
TGObject StampAt(TGPtr<TGDB> db, TGPoint place)
{
    TGObject text, stamp;
    GetFWTextLocObj(StampText(db), aTextLocRec(), place, 1, text);
    InitXTNLObj(XTNLObjectUUID::OldDateStampObjID, stamp);
    SelectAppendObj(text, stamp.GroupList());
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    // In files, the mode is stored with its low byte first, unlike everything else.
    const aDateStampToolRec stored{.ToolMode = short(qbswap(quint16(gDateStampSet.ToolMode)))};
    // The mode 2, 0x0002, is written as 0x0200, or 512. The swap is made in a separate record, so
    // the user's setting keeps its value.
    stored.PutToolModeOnly(stream);
    stamp.GroupData().SetData(stream.StreamData());
    return stamp;
}

const ProceduralTool kDateStampTool({
    .id = TGUUID::Literal("c2e2b6a4-53b1-4a9b-9c0e-0f5c1e9d7a41"),
    .name = "Date Stamp",
    .tip = "Click where the stamp goes, or drag it there; choose the date, the time or the file name in the "
           "options.",
    .row = ToolRow::notes,
    .place = 4,
    .image = ":/TessagramProTools/Tools/DateStamp.svg",
    .drop = StampAt,
    .cursor = [] { SetToolCursor(Fernworks::stamp()); },
    .options =
        [](FWDialog& dialog) {
            // The position of an entry is the stored mode, so a new entry belongs at the end,
            // together with a new enumerator and a higher bound in aDateStampToolRec::Keys.
            dialog.choice({"mToolModeBtns", "Writes:"},
                          {"Date", "Time", "Date and Time", "File Name", "Path and File Name"},
                          dialog.Edit(gDateStampSet).ToolMode);
        },
    .help = {.purpose = "Shows on a print which date or which file it is from.",
             .steps = {"In the options, choose what to write.", "Click where the stamp goes."},
             .keys = {"A stamp does not update: it keeps the text from when you placed it."}},
});

} // namespace
