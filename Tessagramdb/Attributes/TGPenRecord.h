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

/// The unit in which a line weight is shown, with the codes that drawing files use.
enum class EPenUnit : std::int32_t { points = 1, millimeters = 2, inches = 3 };

/// A line weight. It is stored in points, whatever its unit.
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
    /// For example "0.3528 mm", formatted for the user's locale.
    QString PenString() const;

    /// Whether the units are the same and the weights look the same.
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

/// Returns the pen width in drawing units at this zoom, at least as wide as the device can show. If `wysiwyg`
/// is false, zooming in does not make lines thicker on screen.
double GetScaledPenSize(double size, double minimumThinLine, double zoom, bool wysiwyg);

/// Scales the line weight of an object that is mapped from one rectangle to another, by the smaller of the
/// horizontal and vertical factors.
void ScalePenSize(TGObject& object, const TGTRect<double>& from, const TGTRect<double>& to);

// These find a weight regardless of its unit, with a tolerance of 0.001 points.

bool PenSizeExists(double size, const TGPenTableRef& table, TGSharedResource<TGPenRecord>& found);
/// Sets the index to the table's size if the weight is not found.
bool PenSizeExists(double size, unsigned long& index, const TGPenTableRef& table);
/// Sets the index of the weight, which is appended if the table lacks it.
void AddPenSize(double size, unsigned long& index, const TGPenTableRef& table);
