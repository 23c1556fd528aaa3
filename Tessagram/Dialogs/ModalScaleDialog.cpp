// Scales the selection by typed factors.

#include "Tessagram/Dialogs/RememberedValue.h"
#include "Tessagram/Dialogs/TypedStep.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/ObjectMapping.h"

namespace {

// The controls work on copies of the remembered values and on a center that is taken anew from the
// selection each time. Scaling starts only after the dialog has been accepted.
class ModalScaleDialog : public BMDialogBase
{
public:
    static void runDialog(TGPtr<TGDB> db)
    {
        ModalScaleDialog dialog(db);
        // The drawing must exist when the dialog is built, since the constructor reads its
        // selection. It is tested again here, after the dialog has run.
        if (dialog.runModal() == kAccepted && db)
            dialog.scaleSelection();
    }

private:
    explicit ModalScaleDialog(TGPtr<TGDB> db)
        : BMDialogBase(u"ModalScale"_qs, u"Scale"_qs), mLayer(db, ListOfSelection(db)),
          mCenter(db->CalcSelectBounds().MidPt())
    {
        setDb(db);
        // A factor that was never stored is read as 0, which the fields below don't accept. The
        // first use therefore starts with 1.
        for (double* const factor : {&mX, &mY})
            *factor = *factor == 0 ? 1 : *factor;
        // A factor of 0 would flatten the selection. Negative factors pass.
        const auto leavesSize = [](double factor) { return factor != 0; };
        number({"mX", "Horizontal factor:"}, mX).Decimals(kFactorDecimals).Accepts(leavesSize);
        number({"mY", "Vertical factor:"}, mY).Decimals(kFactorDecimals).Accepts(leavesSize);
        radio({"useLast", "Center:"}, {{"This point", 0}, {"The last click", 1}}, mUseLast);
        group({"center", "Point"}, [this] {
            segments("relative", {"Absolute", "Relative"}, mIsRelative);
            // Either the absolute or the relative pair of fields is visible, depending on the
            // segments above.
            const auto isAbsolute = [this] { return !mIsRelative; };
            field({"centerX", "Xc"}, kXCoordinateUnit, mCenter.h).VisibleWhen(isAbsolute);
            field({"centerY", "Yc"}, kYCoordinateUnit, mCenter.v).VisibleWhen(isAbsolute);
            const auto isRelative = [this] { return bool(mIsRelative); };
            length({"offsetX", "∆X"}, mOffsetH).VisibleWhen(isRelative);
            length({"offsetY", "∆Y"}, mOffsetV).VisibleWhen(isRelative);
        }).EnabledWhen([this] { return !mUseLast; });
        check({"scaleText", "Scale text"}, mScalesText);
        check({"scaleLines", "Scale line weights"}, mScalesLines);
    }

    void scaleSelection()
    {
        // In a drawing with a flipped vertical axis, a typed ∆Y counts the other way than the
        // coordinates of TGPoint: 10 becomes -10 before it is added.
        const double down = db()->VerticalAxisFlipped() ? -mOffsetV : mOffsetV;
        // The offset is added to mCenter, which starts as the middle of the selection's bounds.
        const TGPoint typed = mIsRelative ? mCenter + TGPoint(mOffsetH, down) : mCenter;
        const TGPoint center = mUseLast ? db()->LastClick() : typed;
        // This object and the step below need names: they must exist until ScaleSelection() has
        // returned.
        const StScaleSwitches switches(mScalesLines, mScalesText);
        const TypedStep step(db());
        db()->ScaleSelection(false, mX, mY, center);
    }

    static constexpr int kFactorDecimals = 4;

    // Declared first, so it is constructed before the other members and destroyed after them. It
    // covers the dialog as well as scaleSelection().
    const StLayerOfList mLayer;
    // These references lead to the dialog's own copies. Cancel leaves the stored values alone.
    double& mX = Remembered<double>(*this, u"ModalScaleX"_qs);
    double& mY = Remembered<double>(*this, u"ModalScaleY"_qs);
    int& mUseLast = Remembered<int>(*this, u"ModalScaleUseLast"_qs);
    int& mIsRelative = Remembered<int>(*this, u"ModalScaleRel"_qs);
    int& mScalesText = Remembered<int>(*this, u"ModalScaleText"_qs);
    int& mScalesLines = Remembered<int>(*this, u"ModalScaleLines"_qs);
    double& mOffsetH = RememberedLength(*this, u"ModalScaleXRelValue"_qs);
    double& mOffsetV = RememberedLength(*this, u"ModalScaleYRelValue"_qs);
    TGPoint mCenter;
};

const Commands kCommands{{cmdScale, OnDrawing<ModalScaleDialog::runDialog>, HasSelection}};

} // namespace
