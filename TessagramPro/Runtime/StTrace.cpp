/*
 * Counts the indentation even while tracing is off, so that lines are nested correctly once it is
 * on.
 */
#include "TessagramPro/Runtime/StTrace.h"

#include "QuorCommon/TGLog.h"

long StTrace::advanceAmount = 0;

void StTrace::Log(const QString& text, bool advance)
{
    constexpr long kStep = 2;
    if (advance)
        advanceAmount += kStep;
    if (TGLogSite::WantsTrace())
        ::Log()->Write(TGLogLevel::Default, QString(advanceAmount, u' ') + u'_' + text);
}
