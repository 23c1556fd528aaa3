#pragma once

#include "TessagramPro/Tools/DimensionPoints/DimPointData.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Object/TGObject.h"

/// Creates a dimension point with its coordinates at lines beside it. The virtual functions are what the
/// tools do differently.
class DimensionPointInfo
{
public:
    /// Units, accuracy and dual values are those of linear dimensions, in `settings`.
    DimensionPointInfo(TGPtr<TGDB> db, const TGTextStyleRecord& style, const aDimLineRec& settings);
    virtual ~DimensionPointInfo() = default;

    TGObject CreateObject(TGPoint point);

protected:
    /// Returns the marker, and sets the radius that it occupies.
    virtual TGObject CreateMarker(TGPoint point, double& radius) const = 0;
    /// The offset of the text from the point.
    virtual TGPoint TextOffset() const = 0;
    virtual void SetBaseLineAttributes(TGObject& line) const;
    // Lead from the marker to the value.
    virtual TGLine XBaseline(TGPoint point, double radius) const;
    virtual TGLine YBaseline(TGPoint point, double radius) const;
    /// The distance by which a value is below its line.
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
