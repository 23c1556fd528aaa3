// Cuts the area of one shape out of another.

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
    // A difference depends on the order of its operands, unlike a union. The texts below promise
    // that the shape pressed first cuts and stays, so they have to change along with this
    // operation.
    TPolyOp Operation() const override { return TPolyOp::Difference; }
};

// Connects the tool to ClipDraw through the press entry. The preview marks the shape at the
// pointer, which helps because both the press and the release have to find an outline.
const ProceduralTool kClipTool({
    .id = fwClipToolID,
    .name = "Clip, Drag",
    .tip = "Drag from the outline of the shape to cut with, which stays, to the outline of the shape to cut.",
    .row = ToolRow::knife,
    .place = 3,
    .image = ":/TessagramProTools/Tools/ClipDrag.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::shapeToChange,
    .press = PressWith<ClipDraw>,
    .preview = HiliteShapeAtPointer,
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .help =
        {.purpose = "Cuts one shape out of another.",
         .picture = DrawClipHelp,
         .steps = {"Press on the shape to cut with.",
                   "Drag to the shape to cut, or click it. The outlines must cross."},
         .keys = {"The first shape stays. The rest of the second shape keeps its look and its position."}},
});

} // namespace
