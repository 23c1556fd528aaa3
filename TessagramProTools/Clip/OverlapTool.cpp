// Keeps what two shapes have in common, or the rest.

#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Clip/ClipHelp.h"
#include "TessagramProTools/Clip/CombineDraw.h"

namespace {

class OverlapDraw : public CombineDraw
{
public:
    using CombineDraw::CombineDraw;

private:
    TPolyOp Operation() const override { return mOption ? TPolyOp::ExclusiveOr : TPolyOp::Intersection; }
};

const ProceduralTool kOverlapTool({
    .id = fwUnionToolID,
    .name = "Overlap",
    .tip = "Drag from one outline to another to keep what the shapes have in common. Hold Alt at the end to "
           "keep the rest.",
    .row = ToolRow::knife,
    .place = 5,
    .image = ":/TessagramProTools/Tools/Overlap.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .press = PressWith<OverlapDraw>,
    .preview = HiliteShapeAtPointer,
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .help = {.purpose = "Keeps only what two shapes have in common.",
             .picture = DrawOverlapHelp,
             .steps = {"Press on one shape.",
                       "Drag to the other, or click it. Their outlines have to cross."},
             .keys = {"Hold Alt when you let go to keep what only one of them covers. It comes in the color "
                      "of the snap marks."}},
});

} // namespace
