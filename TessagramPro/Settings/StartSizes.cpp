/*
 * Enlarges a tool's untouched first sizes to the scale of the active drawing, and undoes this
 * later. gEnlarged remembers both values of each enlarged length, so that PutBack can tell whether
 * somebody has changed it since. It holds pointers, so the lengths must outlive their entries.
 */
#include "TessagramPro/Settings/StartSizes.h"

#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"

#include <algorithm>
#include <vector>

namespace {

/// A size that was enlarged for the scale of the drawing.
struct Enlarged
{
    double* length;
    double onPaper;
    double inDrawing;
};
std::vector<Enlarged> gEnlarged;

void PutBack(const Enlarged& size)
{
    // A size that was changed after it was enlarged keeps its new value.
    if (*size.length == size.inDrawing)
        *size.length = size.onPaper;
}

} // namespace

void PutBackStartSizes()
{
    std::ranges::for_each(gEnlarged, PutBack);
    gEnlarged.clear();
}

void StartOnPaper(bool active, std::initializer_list<StartSize> sizes)
{
    for (const StartSize& size : sizes) {
        // Undoes an earlier enlargement first, also when the tool is deactivated. Otherwise the
        // enlarged length would match neither first size and would count as changed.
        std::erase_if(gEnlarged, [&size](const Enlarged& before) {
            if (before.length != &size.length)
                return false;
            PutBack(before);
            return true;
        });
    }
    const auto isUnchanged = [](const StartSize& size) {
        return size.length == size.inches || size.length == size.millimetres;
    };
    // One changed size is enough to leave all of them alone.
    if (!active || !std::ranges::all_of(sizes, isUnchanged))
        return;
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    for (const StartSize& size : sizes) {
        const double onPaper = DrawingIsMetric(db) ? size.millimetres : size.inches;
        size.length = ScaleToGlobal(db, onPaper);
        gEnlarged.push_back({&size.length, onPaper, size.length});
    }
}
