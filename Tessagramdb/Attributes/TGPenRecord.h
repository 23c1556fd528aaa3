#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <QVariant>

class TGObject;
class TGStreamBase;
template <typename T>
class SharedResourceTable;
template <typename T>
class TGTRect;

/// The unit that a line weight is shown in, as drawings code it.
enum class EPenUnit : std::int32_t { points = 1, millimeters = 2, inches = 3 };

/// A line weight, kept in points.
class TGPenRecord : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("penr");

    TGPenRecord() = default;
    explicit TGPenRecord(double size, EPenUnit unit = EPenUnit::points) : mPenSize(size), mPenUnit(unit) {}
    explicit TGPenRecord(const QVariant& dictionary);

    double PenSize() const { return mPenSize; }
    void SetLineWidth(double size);
    EPenUnit PenUnit() const { return mPenUnit; }
    void SetPenUnit(EPenUnit unit);
    /// "0.3528 mm", in the user's notation.
    QString PenString() const;

    /// The same unit, and weights that look the same.
    bool operator==(const TGPenRecord& other) const;

    operator QVariantMap() const;
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

protected:
    quint64 SelfHashID() const override;

private:
    double mPenSize = 1;
    EPenUnit mPenUnit = EPenUnit::points;
};

using TGPenTableRef = std::shared_ptr<SharedResourceTable<TGPenRecord>>;

/// The width to stroke with, in drawing units, at a zoom: never thinner than the device can show. Without
/// WYSIWYG line weights, lines do not grow when zoomed in.
double GetScaledPenSize(double size, double minimumThinLine, double zoom, bool wysiwyg);

/// The line weight of an object that is mapped from one rectangle into another follows the direction that
/// grows least.
void ScalePenSize(TGObject& object, const TGTRect<double>& from, const TGTRect<double>& to);

// Weights are found whatever their unit is, within 0.001 points.

bool PenSizeExists(double size, const TGPenTableRef& table, TGSharedResource<TGPenRecord>& found);
/// The index is the table's size when there is none.
bool PenSizeExists(double size, unsigned long& index, const TGPenTableRef& table);
/// Appends the weight when the table does not hold it; the index is its place in every case.
void AddPenSize(double size, unsigned long& index, const TGPenTableRef& table);
