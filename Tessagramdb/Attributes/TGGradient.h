/*
 * Pairs gradient data with a name in a hashable object that can go to and from a stream or a
 * dictionary. Both getters return references into the object, so copy a value that must outlive it
 * or survive a setter.
 */
#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Strokeworks/Gradient.h"

#include <QVariant>

class TGStreamBase;

/// A named gradient that can fill objects.
class TGGradient : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("CGra");

    TGGradient() = default;
    // Sets the data only; the name keeps its default until SetName() is called.
    explicit TGGradient(const TGGradientData& data) : mData(data) {}
    explicit TGGradient(const QVariant& dictionary);

    const QString& Name() const { return mName; }
    void SetName(const QString& name);
    const TGGradientData& GetGradientData() const { return mData; }
    void SetGradientData(const TGGradientData& data);

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    operator QVariantMap() const;

protected:
    quint64 SelfHashID() const override;

private:
    QString mName = QStringLiteral("");
    TGGradientData mData;
};
