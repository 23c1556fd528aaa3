// Turns each selected object about its own centre. The apex only serves to measure the angle.

#include "TessagramProTools/Rotate/SpinTool.h"

#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramProTools/Help/HelpWindow.h"
#include "TessagramProTools/Rotate/BaseRotateDraw.h"

namespace {

class SpinJob : public BaseRotationJob
{
public:
    using BaseRotationJob::BaseRotationJob;

private:
    void Change(TGObject& object, long) const override
    {
        RotateTheObj(mDB, &object, mAngle, object.Bounds().MidPt());
    }
    QTransform Placement(long) const override { return {}; }
    SelectionGhosts::Fits PlacementFits() const override { return SelectionGhosts::Fits::centres; }
};

class SpinDraw : public BaseRotateDraw
{
public:
    explicit SpinDraw(TGPtr<TGDB> db) : BaseRotateDraw(db, nullptr) {}

private:
    std::unique_ptr<BaseRotationJob> MakeJob() const override
    {
        return std::make_unique<SpinJob>(mDB, Sweep());
    }
};

bool DoSpinTool(TGPtr<TGDB> db, TGPoint click)
{
    return PressWithRotationTool<SpinDraw>(db, click, ShowHelp<RotateToolHelp>);
}

void SetSpinToolCursor()
{
    SetSelectionToolCursor(Fernworks::ctrRotation());
}

} // namespace

const ToolProcedures kSpinTool{.draw = DoSpinTool, .cursor = SetSpinToolCursor};
