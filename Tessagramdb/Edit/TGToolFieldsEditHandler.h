#pragma once

#include "Tessagramdb/Edit/TGToolDelegateEditHandler.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <optional>

/// A tool's handler that only lists its fields: labelling, showing and reading them is done here.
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
    /// Places the point and ends the entry, once the typed values fix the point.
    void Enter() override;

protected:
    struct ToolField
    {
        QString label; ///< its key
        /// Shown as the user counts: one of kAngleUnit counter-clockwise, and one of kYLengthUnit upwards
        /// where the vertical axis is flipped. The drawing has it the other way round.
        TGUnitType type;
        double& value;
        bool* lock;               ///< null for a value that cannot be locked
        bool* saysSide = nullptr; ///< told whether the typed value says where, too: see TGCoordinateData
    };
    struct Measures
    {
        double area;
        double perimeter;
    };

    /// Fields 0, 1, … as they are at this moment of the entry.
    virtual std::vector<ToolField> ToolFields() = 0;
    /// None hides the layer as well.
    virtual std::optional<Measures> StandardMeasures() { return {}; }
    /// Return for an object that may need further points, which start without locks. The tool ends the entry
    /// itself when it has them all.
    void EnterPointAndGoOn();
    /// What was typed held for the last point; what the user has locked with the key goes on.
    void ReleaseTypedValues();
    void Release(unsigned long field);
    /// The fields have got another meaning.
    void ForgetKeptLocks() { mKept.reset(); }

private:
    void LabelFields(const std::vector<ToolField>& fields, unsigned long count);
    bool CountsDown(TGUnitType type) const;
    /// Where only some values were typed, the strip says who gives the others.
    bool FixesNextPoint();

    std::bitset<kLockCount> mKept;
};
