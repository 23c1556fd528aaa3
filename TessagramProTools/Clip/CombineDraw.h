#pragma once

#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Tools/Strokes/ObjectToObject.h"
#include "TessagramProTools/Clip/ClippedAreas.h"

/// From one shape to another that crosses it. What becomes of their areas shows on the way.
class CombineDraw : public ObjectToObject
{
public:
    using ObjectToObject::ObjectToObject;

protected:
    /// The difference is what remains of the second shape; of all others the result takes the place of the
    /// first.
    virtual TPolyOp Operation() const = 0;

    bool TakesFirst() const override { return GoodCombinePick(mFirst).has_value(); }
    bool PressBeside() override;
    void DrawResult(TGStrokeworks* env) override;
    /// The result is the first shape of the next one.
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

    std::vector<TGObjectSpec> mShapes; ///< the first, or the parts and holes of what it has become
    T_clip_polygon mArea;              ///< theirs
    std::optional<Result> mResult;
};

/// The shape under the pointer, if one of these tools can take it.
void HiliteShapeAtPointer(TGPtr<TGDB> db, TGStrokeworks* env);
/// One press of such a tool. A click with Shift leaves it.
template <typename Draw>
bool PressWith(TGPtr<TGDB> db, TGPoint click)
{
    return ShiftKeyIsDown() ? FallOutOnShiftClick() : Draw(db).ToolDraw(click);
}
