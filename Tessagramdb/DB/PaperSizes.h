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
    /// Width and height of the upright paper with their units, joined by " × ". "-" if the entry is only a
    /// separator between two families of papers.
    QStringView size;
};

/// In the order of the menu.
extern const std::span<const StandardPaperSize> standardPaperSizes;

/// Returns the size in points, or no size for a separator.
TGPoint UprightSizeOf(const StandardPaperSize& paper);

/// If the size is a standard paper size that was rounded, in either orientation, returns the exact size.
/// Otherwise returns the size unchanged.
TGPoint ExactPaperSize(const TGPoint& size);

/// Returns the standard paper with the size of the drawing, in either orientation, or null.
const StandardPaperSize* PaperOfDrawing(const TGDB& db);
/// If the drawing has the size of a standard paper, sets that paper for printing.
void PrintOnOwnPaper(TGDB& db);
/// Whether the drawing is printed on paper of its own size. It is then a single page, and only its own
/// margins apply. This includes a drawing of a standard size that is scaled to another one.
bool FillsItsPaper(const TGDB& db);
/// The same for a print job with its own paper and scale.
bool FillsItsPaper(const TGDB& db, const Platform::PageFormat& format);

/// The paper of a drawing that consists of one or more whole pages.
struct DrawingPages
{
    TGPoint paper; ///< upright
    /// The margins around the drawing. None if it is as large as the paper.
    QMarginsF margins;
};
/// Ignores the paper and the scale of the last print job.
std::optional<DrawingPages> PagesOfDrawing(const TGDB& db);
/// Changes the margins. If the drawing consisted of whole pages, its size is adjusted so that it still does,
/// unless that would cut off drawn objects. If the paper changes as well, the drawing keeps its size.
void KeepWholePages(TGDB& db, const std::function<void()>& changeMargins);
