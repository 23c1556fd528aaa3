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
    /// Places the point and ends the entry, once the typed values fix the point.
    void Enter() override;

protected:
    struct ToolField
    {
        QString label; ///< its key
        /// A value of kAngleUnit is kept as the drawing has it, clockwise, and shown counter-clockwise.
        TGUnitType type;
        double& value;
        bool* lock; ///< null for a value that cannot be locked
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

private:
    void LabelFields(const std::vector<ToolField>& fields, unsigned long count);
};
