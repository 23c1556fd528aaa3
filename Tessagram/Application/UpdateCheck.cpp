/*
 * Fetches a text list of versions, picks the highest one for this program and tells the user how
 * it compares with the running version. CheckForUpdates does this in one pass: FetchList downloads
 * behind a dialog that can be cancelled, NewestVersion parses the result, and Tell shows the
 * outcome. Cancelling ends the check silently, and the time of the check is stored only once a
 * version was found.
 */
#include "Tessagram/Application/UpdateCheck.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/PreferenceManager.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/Download.h"
#include "Tessagram/Application/TGApplication.h"
#include "Tessagramdb/LocalizedText.h"

#include <QDateTime>
#include <QProgressDialog>
#include <QRegularExpression>
#include <QVersionNumber>

namespace {

const QString kLastCheckKey = u"LastUpdateCheckTime"_qs;
const QString kIntervalKey = u"UpdateCheckInterval"_qs;
constexpr long kWeek = 604800;
constexpr qsizetype kLargestList = 256 * 1024;

QString Server()
{
    return CPreferenceManager::GetString(kUpdateServerKey);
}

/// The newest version of this program in the list; null if there is none.
QVersionNumber NewestVersion(const QByteArray& list)
{
    // The sample line in the header gives "Tessagram" and "10.1.2". A version such as "10.2b" does
    // not match, so its line is skipped. A line may end after the second field, with or without a
    // carriage return.
    static const QRegularExpression kLine(uR"re(^"([^"]*)" *, *"(\d+(?:\.\d+)*)" *(?:,|\r?$))re"_qs,
                                          QRegularExpression::MultilineOption);
    const QString text = QString::fromUtf8(list);
    QVersionNumber newest;
    for (const QRegularExpressionMatch& line : kLine.globalMatch(text)) {
        if (line.captured(1) == QLatin1String(TGApplication::kName))
            newest = std::max(newest, QVersionNumber::fromString(line.captured(2)));
    }
    return newest;
}

Download FetchList()
{
    const QString folder = Server().endsWith(u'/') ? Server() : Server() + u'/';
    // Minimum and maximum 0 turn the bar into a busy indicator without a percentage.
    QProgressDialog progress(LocalizedText(u"Checking for updates…"_qs), LocalizedText(u"Cancel"_qs), 0, 0);
    progress.setWindowModality(Qt::ApplicationModal);
    progress.show();
    return Fetch(QUrl(folder + u"TSGRM_versions.txt"_qs), kLargestList,
                 [&progress] { return !progress.wasCanceled(); });
}

void Tell(short kind, const QString& message, const QString& more)
{
    TGStandardAlert1(kind, message, more, LocalizedText(u"OK"_qs));
}

const Commands kCommands{
    {.number = cmdTessagramUpdates,
     .run = CheckForUpdates,
     .keepsEntry = true,
     .exists = [] { return !Server().isEmpty(); }},
};

} // namespace

void CheckForUpdates()
{
    // Done before the download, so the interval is set even if the user cancels or the check
    // fails.
    if (CPreferenceManager::GetLong(kIntervalKey) == 0)
        CPreferenceManager::Set(kIntervalKey, kWeek);
    const Download list = FetchList();
    if (list.wasCancelled)
        return;
    const QVersionNumber newest = NewestVersion(list.data);
    // Null covers both a failed download and a list without a usable line; list.problem decides
    // which text is shown.
    if (newest.isNull())
        return Tell(0, LocalizedText(u"The check for updates failed."_qs),
                    list.problem.isEmpty() ? LocalizedText(u"The list of versions cannot be read."_qs)
                                           : list.problem);

    CPreferenceManager::Set(kLastCheckKey, long(QDateTime::currentSecsSinceEpoch()));
    const QString running = QLatin1String(TGApplication::kVersion);
    // Without normalized(), QVersionNumber ranks 10.1.0 above 10.1, and an equal version would be
    // announced as newer.
    const bool isNewer = newest.normalized() > QVersionNumber::fromString(running).normalized();
    Tell(1,
         isNewer ? LocalizedText(u"Tessagram %1 is available."_qs).arg(newest.toString())
                 : LocalizedText(u"Tessagram is up to date."_qs),
         LocalizedText(u"You have version %1."_qs).arg(running));
}
