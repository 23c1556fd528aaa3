// Rotates each selected object around its own center. The apex is only used to measure the angle.

#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Rotate/BaseRotateDraw.h"
#include "TessagramProTools/Rotate/RotateHelp.h"

namespace {

// Turns every object by the same angle, each around its own center. An object has just one result,
// so the copy number is ignored.
class SpinJob : public BaseRotationJob
{
public:
    using BaseRotationJob::BaseRotationJob;

private:
    void Change(TGObject& object, long) const override
    {
        RotateTheObj(mDB, &object, mAngle, OwnCentre(object));
    }
    // The identity is right for the centers, which stay in place while the objects turn.
    // PlacementFits therefore promises no more than the centers.
    QTransform Placement(long) const override { return {}; }
    SelectionGhosts::Fits PlacementFits() const override { return SelectionGhosts::Fits::centres; }
};

class SpinDraw : public BaseRotateDraw
{
public:
    // A null mode means that the apex can't be locked, so each gesture starts with a click for it.
    explicit SpinDraw(TGPtr<TGDB> db) : BaseRotateDraw(db, nullptr) {}

private:
    std::unique_ptr<BaseRotationJob> MakeJob() const override
    {
        return std::make_unique<SpinJob>(mDB, Sweep());
    }
};

// The template can serve as the press handler directly, because SpinDraw needs no arguments
// besides the drawing.
const ProceduralTool kSpinTool({
    .id = fwSpinToolID,
    .needs = ToolNeeds::selection,
    .press = PressWithRotationTool<SpinDraw>,
    .cursor = [] { SetSelectionToolCursor(Fernworks::ctrRotation()); },
    .help = kRotateHelp,
});

} // namespace
