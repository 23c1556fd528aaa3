#pragma once

#include "TessagramPro/Tools/DimensionPoints/DimPointData.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Object/TGObject.h"

/// Builds a dimension point whose coordinates stand at lines. What differs between the tools that place one
/// is virtual.
class DimensionPointInfo
{
public:
    /// Units, accuracy and dual values are those of linear dimensions.
    DimensionPointInfo(TGPtr<TGDB> db, const TGTextStyleRecord& style, const aDimLineRec& settings);
    virtual ~DimensionPointInfo() = default;

    TGObject CreateObject(TGPoint point);

protected:
    /// Gives the radius that it takes up.
    virtual TGObject CreateMarker(TGPoint point, double& radius) const = 0;
    /// From the point to the text.
    virtual TGPoint TextOffset() const = 0;
    virtual void SetBaseLineAttributes(TGObject& line) const;
    // From the marker to where the value stands.
    virtual TGLine XBaseline(TGPoint point, double radius) const;
    virtual TGLine YBaseline(TGPoint point, double radius) const;
    /// How much lower than its line a value stands.
    virtual double ValueDrop() const { return 0; }

    TGPtr<TGDB> mDB;
    TGTextStyleRecord mStyle;
    const aDimLineRec mSettings;
    DimPointData mData;

private:
    using ValueText = QString (*)(TGPtr<TGDB>, const TGUnitRecord&, double);

    void AddBaselines(const TGLine& line, ValueText text, double place, const QString& prefix,
                      const TGObjectList& members) const;
    TGObject CreateBaseLine(const TGLine& line, const QString& value, const QString& prefix,
                            const TGUnitRecord& units, int placement) const;
};
