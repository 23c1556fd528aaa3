/*
 * Turns each list command into an entry of one table, all built by the same template. When run, an
 * entry lets ChangeTexts supply a text and a range, and passes them on to ChangeLists with the
 * command number, which alone tells the entries apart.
 */
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagramdb/Text/TextLists.h"

namespace {

template <qint64 command>
constexpr Command List()
{
    // As a template argument, the number needs no capture, so both lambdas stay without state and
    // the entry can be constexpr.
    return {command,
            [](TGDrawingDocument& document) {
                ChangeTexts(document, [](Platform::RichText& text, Platform::TextRange range) {
                    return ChangeLists(text, range, command);
                });
            },
            HasTextAtHand};
}

const Commands kCommands{
    List<cmdListBulleted>(),
    List<cmdListNumbered>(),
    List<cmdListMarkerNone>(),
    List<cmdListMarkerBox>(),
    List<cmdListMarkerCheck>(),
    List<cmdListMarkerCircle>(),
    List<cmdListMarkerDiamond>(),
    List<cmdListMarkerDisc>(),
    List<cmdListMarkerHyphen>(),
    List<cmdListMarkerSquare>(),
    List<cmdListMarkerLowercaseHex>(),
    List<cmdListMarkerUppercaseHex>(),
    List<cmdListMarkerrOctal>(),
    List<cmdListMarkerLowercaseAlpha>(),
    List<cmdListMarkerUppercaseAlpha>(),
    List<cmdListMarkerLowercaseLatin>(),
    List<cmdListMarkerUppercaseLatin>(),
    List<cmdListMarkerLowercaseRoman>(),
    List<cmdListMarkerUppercaseRoman>(),
    List<cmdListMarkerDecimal>(),
    List<cmdListIncreaseLevel>(),
    List<cmdListDecreaseLevel>(),
};

} // namespace
