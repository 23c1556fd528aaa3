/*
 * Puts one or two labelled values into the read-out of a drawing's window. Both constructors have
 * ReadingOf turn a value into a symbol and a text, and pass the result on in a single showReadings
 * call. If the drawing has no window, nothing happens.
 */
#include "TessagramPro/Typing/ShowLocRec.h"

#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/External/TGToolWindow.h"

namespace {

TGToolWindow::Reading ReadingOf(aShowDrawType kind, const QString& text, aShowLocSuffix suffix)
{
    // The enum values index both tables, so the orders must agree. aShowDrawType begins at 1,
    // hence the empty first symbol.
    constexpr QStringView kSymbols[] = {u"", u"L", u"∠", u"X", u"Y", u"#", u""};
    constexpr QStringView kSuffixes[] = {u"", u"", u" R", u" Ø", u" %"};
    // kShowX gives the symbol "Δx" here. The entry for kDeltaSuffix in kSuffixes is therefore not
    // reached.
    if (suffix == kDeltaSuffix) // in the same style as the read-out itself
        return {u'Δ' + kSymbols[kind].toString().toLower(), text};
    return {kSymbols[kind].toString(), text + kSuffixes[suffix].toString()};
}

} // namespace

ShowLocRec::ShowLocRec(TGPtr<TGDB> db, aShowDrawType kind, const QString& text, aShowLocSuffix suffix)
{
    if (TGToolWindow* const window = TGToolWindow::Of(db))
        window->showReadings({ReadingOf(kind, text, suffix)});
}

ShowLocRec::ShowLocRec(TGPtr<TGDB> db, aShowDrawType firstKind, aShowDrawType secondKind,
                       const QString& first, const QString& second, aShowLocSuffix firstSuffix,
                       aShowLocSuffix secondSuffix)
{
    if (TGToolWindow* const window = TGToolWindow::Of(db))
        window->showReadings(
            {ReadingOf(firstKind, first, firstSuffix), ReadingOf(secondKind, second, secondSuffix)});
}

void ShowLocationPt(TGPtr<TGDB> db, const TGPoint& point)
{
    ShowLocRec(db, kShowX, kShowY, XtoUserStr(db, point.h), YtoUserStr(db, point.v));
}
