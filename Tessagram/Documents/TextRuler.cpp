// The tab stops and indents of paragraphs, which can be typed, copied and pasted.

#include "BMUtilities/Alerts.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Forms/PaperUnits.h"
#include "Tessagramdb/LocalizedText.h"

#include <QRegularExpression>

namespace {

using Platform::ParagraphStyle;
using Platform::TabStop;

// WrittenStops puts a space after it, and kAnyBetweenStops accepts the pair again, so an unedited
// list reads back as the same entries.
constexpr QChar kBetweenStops = u';';
/// Also accepts "1, 4, 6" and "1 4 6". The comma in 5,5 and the space in 5 1/2 are part of the number.
const QRegularExpression kAnyBetweenStops(u"[;\\s]*;[;\\s]*|,\\s+|(?<=\\d)\\s+(?=\\d+(?!\\d|\\s*/))"_qs);

// Empty until the first copy. The paste entry in kCommands tests this before its action
// dereferences it.
std::optional<ParagraphStyle> gCopied;

/// Applies only what has changed, since each paragraph can have other indents and tab stops.
void TakeChanges(ParagraphStyle& style, const ParagraphStyle& before, const ParagraphStyle& after)
{
    // Compares one member of the two styles through a pointer to member. If only the left indent
    // went from 0 to 1, each paragraph gets 1 and keeps its own tab stops and other indents.
    const auto take = [&](auto field) {
        if (after.*field != before.*field)
            style.*field = after.*field;
    };
    take(&ParagraphStyle::leftIndent);
    take(&ParagraphStyle::firstLineIndent);
    take(&ParagraphStyle::rightIndent);
    take(&ParagraphStyle::tabStops);
}

QString WrittenStops(const QList<TabStop>& stops)
{
    QStringList written;
    for (const TabStop& stop : stops)
        written << UnitsToString(PaperUnits(), stop.position);
    return written.join(kBetweenStops + u' ');
}

/// Returns the stops in ascending order. Existing stops keep their type. Returns no value if any part is not
/// a distance.
std::optional<QList<TabStop>> ReadStops(const QString& text, const QList<TabStop>& before)
{
    QList<TabStop> stops;
    // Empty parts are skipped, so a trailing semicolon does no harm, and an empty text gives an
    // empty list, which removes the stops, rather than a failure.
    for (const QString& typed : text.split(kAnyBetweenStops, Qt::SkipEmptyParts)) {
        const std::optional<double> position = ParseUnits(typed, PaperUnits());
        if (!position)
            return std::nullopt;
        // Zero and negative distances are dropped without rejecting the rest of the list.
        if (!(*position > 0))
            continue;
        // Compares the written forms, not the numbers, so an entry left as it was keeps its exact
        // stored position as well as its type.
        const auto known = std::ranges::find_if(
            before, [&](const TabStop& stop) { return WrittenStops({stop}) == typed.trimmed(); });
        stops << (known == before.end() ? TabStop{*position} : *known);
    }
    std::ranges::sort(stops, {}, &TabStop::position);
    return stops;
}

void EditRuler(TGDrawingDocument& document)
{
    // Tested after the dialog closes, because the document can be gone by then.
    const TGPtr<TGDBDocument> self(&document);
    const ParagraphStyle before = CurrentParagraph(document);
    ParagraphStyle style = before;
    QString stops = WrittenStops(before.tabStops);
    BMDialogBase dialog(u"TextRuler"_qs, u"Tabs and Indents"_qs);
    dialog.length({"firstLineField", "First line:"}, style.firstLineIndent)
        .InUnits(PaperUnits)
        .Tip(u"Measured from the left indent; negative for a hanging indent"_qs);
    dialog.length({"leftField", "Left indent:"}, style.leftIndent).InUnits(PaperUnits).Range(0);
    dialog.length({"rightField", "Right indent:"}, style.rightIndent).InUnits(PaperUnits).Range(0);
    dialog.text({"tabStopsField", "Tab stops:"}, stops)
        .Tip(u"Distances from the left edge, separated by semicolons or spaces"_qs);
    if (dialog.runModal() != BMDialogBase::kAccepted || !self)
        return;
    const std::optional<QList<TabStop>> read = ReadStops(stops, before.tabStops);
    // An untouched text leaves the stops alone. An unreadable one falls back to the old stops, so
    // TakeChanges finds no difference there and still applies the indents.
    if (stops != WrittenStops(before.tabStops))
        style.tabStops = read.value_or(before.tabStops);
    ChangeParagraphs(document, [&](ParagraphStyle& each) { TakeChanges(each, before, style); });
    if (!read)
        Error(LocalizedText(u"“%1” cannot be read. The tab stops have not changed."_qs).arg(stops));
}

const Commands kCommands{
    {kTextRuler, EditRuler, HasTextAtHand},
    {kCopyTextRuler, [](TGDrawingDocument& d) { gCopied = CurrentParagraph(d); }, HasTextAtHand},
    {kPasteTextRuler,
     [](TGDrawingDocument& d) {
         // The paragraph is also its own reference for changes, so each of the four fields that
         // differs from the copied style is taken over. This works because a field is compared
         // before it is assigned. The rest of the paragraph style stays.
         ChangeParagraphs(d, [](ParagraphStyle& each) { TakeChanges(each, each, *gCopied); });
     },
     [](TGDrawingDocument& d) { return gCopied && HasTextAtHand(d); }},
};

} // namespace
