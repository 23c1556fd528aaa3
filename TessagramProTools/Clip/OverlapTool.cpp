// Keeps the overlap of two shapes, or everything but the overlap.

#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Clip/ClipHelp.h"
#include "TessagramProTools/Clip/CombineDraw.h"

namespace {

// Supplies only the operation. The base class does the picking, the preview and the replacement,
// and joins once per press.
class OverlapDraw : public CombineDraw
{
public:
    using CombineDraw::CombineDraw;

private:
    // Evaluated at each call, so a change of mOption during the drag gives a new result in
    // ResultWithSecond. Join and Place ask again, which is why the state at the release decides,
    // and why it must not change between those calls.
    TPolyOp Operation() const override { return mOption ? TPolyOp::ExclusiveOr : TPolyOp::Intersection; }
};

// PressWith builds a new OverlapDraw for each press, so no shape or result carries over from an
// earlier one.
const ProceduralTool kOverlapTool({
    .id = fwUnionToolID,
    .name = "Overlap",
    .tip = "Drag from one outline to another to keep only the overlap of the two shapes; release with Alt "
           "held to keep the rest instead.",
    .row = ToolRow::knife,
    .place = 5,
    .image = ":/TessagramProTools/Tools/Overlap.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .press = PressWith<OverlapDraw>,
    .preview = HiliteShapeAtPointer,
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .help = {.purpose = "Keeps only the overlap of two shapes.",
             .picture = DrawOverlapHelp,
             .steps = {"Press on one shape.",
                       "Drag to the other shape, or click it. The outlines must cross."},
             .keys = {"Hold Alt when you release to keep everything except the overlap. The result gets the "
                      "color of the snap marks."}},
});

} // namespace
