#pragma once

#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Nodes/NodeEditor.h"

/// Edits the nodes of a spline, and the handles at its ends when it has such. The curve follows.
class ComplexSpline : public NodeEditor
{
public:
    explicit ComplexSpline(TGPtr<TGDB> db);

    bool ToolDraw(TGPoint) override { return true; }

protected:
    bool TakeObject(TGObject& object) override;
    void RemakeCurve() override;
    bool HasControl(size_t index, PathControl control) const override;
    void DragControl(size_t index, PathControl control) override;

private:
    aSplineRec mSettings; ///< of the spline that was there to be edited
};
