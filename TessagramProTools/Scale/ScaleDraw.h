#pragma once

#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramProTools/Scale/ScaleJob.h"

/// One press with the Scale tool. On an object it scales that one. When it pauses on empty paper, it begins a
/// line through the objects to scale, or a rectangle round them. With Option the factor is the inverse.
class ScaleDraw : public BaseTool
{
public:
    ScaleDraw(TGPtr<TGDB> db, const aScaleToolSet& settings) : BaseTool(db), mSettings(settings) {}

    /// The click is not snapped.
    bool ToolDraw(TGPoint click) override;

private:
    bool ScaleClickedObject(const TGObjectSpec& object);
    bool Pauses(TGPoint click);
    bool DoStrikerScaleTool(TGPoint start);

    const aScaleToolSet mSettings;
    const SnapSetter mNoSnaps{false, false};
};

/// The outline that the object would get.
void DrawScaled(TGPtr<TGDB> db, TGStrokeworks* env, const TGObject& object, const ScaleJob& job);
