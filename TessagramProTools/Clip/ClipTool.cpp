// Takes the area of one shape out of another.

#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Clip/ClipHelp.h"
#include "TessagramProTools/Clip/CombineDraw.h"

namespace {

class ClipDraw : public CombineDraw
{
public:
    using CombineDraw::CombineDraw;

private:
    TPolyOp Operation() const override { return TPolyOp::Difference; }
};

const ProceduralTool kClipTool({
    .id = fwClipToolID,
    .name = "Clip, Drag",
    .tip = "Drag from the outline of the shape that cuts, which stays, to that of the shape that loses what "
           "lies under it.",
    .row = ToolRow::knife,
    .place = 3,
    .image = ":/TessagramProTools/Tools/ClipDrag.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .press = PressWith<ClipDraw>,
    .preview = HiliteShapeAtPointer,
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .help = {.purpose = "Takes the area of one shape out of another.",
             .picture = DrawClipHelp,
             .steps = {"Press on the shape that cuts.",
                       "Drag to the shape that is to be cut, or click it. Their outlines have to cross."},
             .keys = {"The first shape stays. What remains of the second keeps its look and its place."}},
});

} // namespace
