#pragma once

#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Tools/Strokes/ObjectToObject.h"
#include "TessagramProTools/Clip/ClippedAreas.h"

/// Drags from one shape to another that crosses it. A preview shows the resulting area.
class CombineDraw : public ObjectToObject
{
public:
    using ObjectToObject::ObjectToObject;

protected:
    /// A difference is what remains of the second shape. The result of all other operations replaces the
    /// first shape.
    virtual TPolyOp Operation() const = 0;

    bool TakesFirst() const override { return GoodCombinePick(mFirst).has_value(); }
    bool PressBeside() override;
    void DrawResult(TGStrokeworks* env) override;
    /// The result becomes the first shape for the next operation.
    bool Join() override;

private:
    struct Result
    {
        TGObjectSpec second;
        TPolyOp operation;
        std::optional<T_clip_polygon> area;
        std::vector<TGPoint> crossings;
    };
    const Result& ResultWithSecond();
    void Combine(Result& result) const;
    void Place();
    void SayWhyNot(const PickInfoRec& pick) const;

    std::vector<TGObjectSpec> mShapes; ///< the first shape, or the parts and holes that replaced it
    T_clip_polygon mArea;              ///< the area of mShapes
    std::optional<Result> mResult;
};

/// Highlights the shape under the pointer if these tools can work on it.
void HiliteShapeAtPointer(TGPtr<TGDB> db, TGStrokeworks* env);
/// Handles one press with such a tool. Shift-click returns to the Selection Tool.
template <typename Draw>
bool PressWith(TGPtr<TGDB> db, TGPoint click)
{
    return ShiftKeyIsDown() ? FallOutOnShiftClick() : Draw(db).ToolDraw(click);
}
