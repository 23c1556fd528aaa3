#pragma once

#include "QuorCommon/TGPoint.h"

#include <QMarginsF>
#include <QString>

#include <functional>
#include <optional>
#include <span>

class TGDB;
namespace Platform {
struct PageFormat;
}

struct StandardPaperSize
{
    QStringView name;
    /// Width and height of the upright sheet with their units, joined by " × ". "-" where the entry only
    /// parts two families.
    QStringView size;
};

/// In the order of a menu.
extern const std::span<const StandardPaperSize> standardPaperSizes;

/// In points; no size for an entry that only parts two families.
TGPoint UprightSizeOf(const StandardPaperSize& paper);

/// That of the standard paper, either way round, which has been rounded to this one; the same if there is
/// none.
TGPoint ExactPaperSize(const TGPoint& size);

/// The paper that the drawing is as large as, either way round; null when there is none.
const StandardPaperSize* PaperOfDrawing(const TGDB& db);
/// Such a drawing will be printed on its paper.
void PrintOnOwnPaper(TGDB& db);
/// It is one page then, and its own margins are all that it has.
bool FillsItsPaper(const TGDB& db);
/// The same for a job that has chosen paper and scale for itself.
bool FillsItsPaper(const TGDB& db, const Platform::PageFormat& format);

/// The paper that a drawing is one page of, or several.
struct DrawingPages
{
    TGPoint paper; ///< upright
    /// Round the drawing; none when that is as large as the paper.
    QMarginsF margins;
};
/// Whatever paper the last print took, and at which scale.
std::optional<DrawingPages> PagesOfDrawing(const TGDB& db);
/// A drawing that covers whole pages does so with other margins, too, unless something that is drawn would no
/// longer lie on it. Another paper leaves it as it is.
void KeepWholePages(TGDB& db, const std::function<void()>& changeMargins);
