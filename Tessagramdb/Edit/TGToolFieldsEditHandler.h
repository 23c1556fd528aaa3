#pragma once

#include "Tessagramdb/Edit/TGToolDelegateEditHandler.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <optional>

/// The base class for handlers that only list their fields. It labels, shows and reads them.
class TGToolFieldsEditHandler : public TGToolDelegateEditHandler
{
public:
    using TGToolDelegateEditHandler::TGToolDelegateEditHandler;

    void SetLabels() override;
    void ValuesToDialog() override;
    void ValuesFromDialog() override;
    void Recalc(unsigned long field) override;
    void KeepLock(unsigned long field, bool kept) override { mKept[field] = kept; }
    void ControlTextDidChange(unsigned long field) override;
    /// Sets the point and ends the entry, if the typed values determine the point.
    void Enter() override;
    void Escape() override { mConfirmedPoint.reset(); }
    /// The point as it was shown when the user confirmed a length with Return, and the pointer still had to
    /// set the rest. No value if the user has typed or set a point since then.
    std::optional<TGPoint> ConfirmedPoint() const { return mConfirmedPoint; }

protected:
    struct ToolField
    {
        QString label; ///< the key of its text
        /// Determines how the value is shown: kAngleUnit counterclockwise, and kYLengthUnit upward if the
        /// vertical axis is flipped. In the drawing, both have the opposite direction.
        TGUnitType type;
        double& value;
        bool* lock;               ///< null for a value that cannot be locked
        bool* saysSide = nullptr; ///< set if the typed value also determines the side: see TGCoordinateData
    };
    struct Measures
    {
        double area;
        double perimeter;
    };

    /// Returns the fields 0, 1, … for the current state of the entry.
    virtual std::vector<ToolField> ToolFields() = 0;
    /// Without measures, the layer is hidden, too.
    virtual std::optional<Measures> StandardMeasures() { return {}; }
    /// For Return, if the object may need further points, which start without locks. The tool itself ends the
    /// entry when it has all points.
    void EnterPointAndGoOn();
    /// Releases the values typed for the last point. Fields that the user has locked with the key stay
    /// locked.
    void ReleaseTypedValues();
    void Release(unsigned long field);
    /// Call this when the fields get another meaning.
    void ForgetKeptLocks()
    {
        mKept.reset();
        mConfirmedPoint.reset();
    }

private:
    void LabelFields(const std::vector<ToolField>& fields, unsigned long count);
    bool CountsDown(TGUnitType type) const;
    /// Whether the typed values determine the next point. If only some are typed, the Tool Settings show how
    /// to set the others.
    bool FixesNextPoint();

    std::bitset<kLockCount> mKept;
    std::optional<TGPoint> mConfirmedPoint;
};
