#include "Tessagramdb/DB/PaperSizes.h"

#include <algorithm>

namespace {

constexpr StandardPaperSize kSizes[] = {
    {u"ANSI A", u"8.5\" × 11\""}, {u"ANSI B", u"11\" × 17\""},  {u"ANSI C", u"17\" × 22\""},
    {u"ANSI D", u"22\" × 34\""},  {u"ANSI E", u"34\" × 44\""},  {u"-", u"-"},
    {u"Arch A", u"9\" × 12\""},   {u"Arch B", u"12\" × 18\""},  {u"Arch C", u"18\" × 24\""},
    {u"Arch D", u"24\" × 36\""},  {u"Arch E", u"36\" × 48\""},  {u"--", u"-"},
    {u"A4", u"210 mm × 297 mm"},  {u"A3", u"297 mm × 420 mm"},  {u"A2", u"420 mm × 594 mm"},
    {u"A1", u"594 mm × 841 mm"},  {u"A0", u"841 mm × 1189 mm"},
};

} // namespace

constinit const std::span<const StandardPaperSize> standardPaperSizes = kSizes;

QString StandardPaperSizeText(QStringView name)
{
    const auto found = std::ranges::find(standardPaperSizes, name, &StandardPaperSize::name);
    return found == standardPaperSizes.end() ? QString() : found->size.toString();
}
