#pragma once

#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Nodes/NodeEditor.h"

/// Draws and edits the nodes of a spline, and the handles at its ends if it has any. The curve follows.
class ComplexSpline : public NodeEditor
{
public:
    /// The settings are for new splines.
    ComplexSpline(TGPtr<TGDB> db, const aSplineRec& settings);

    bool ToolDraw(TGPoint click) override;

protected:
    bool TakeObject(TGObject& object) override;
    void RemakeCurve() override;
    bool HasControl(size_t index, PathControl control) const override;
    void DragControl(size_t index, PathControl control) override;

private:
    aSplineRec mSettings;
};
