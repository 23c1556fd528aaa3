#pragma once

#include <QString>

/// Base class for values that are shared if they are equal. Caches a hash of the content, which is used for
/// all comparisons.
class CHashBase
{
public:
    virtual ~CHashBase() = default;

    quint64 Hash() const
    {
        if (mHash == 0)
            mHash = SelfHashID();
        return mHash;
    }

    /// Must be called after each change of the content.
    void SetChanged() { mHash = 0; }

    /// The hash as a dictionary key.
    QString HashKey() const { return QString::number(Hash(), 16); }

    bool operator==(const CHashBase& other) const { return Hash() == other.Hash(); }

protected:
    CHashBase() = default;
    CHashBase(const CHashBase&) = default;
    CHashBase& operator=(const CHashBase&) = default;

    virtual quint64 SelfHashID() const = 0;

    /// For setters of all fields that are part of the hash.
    template <typename T>
    void Set(T& field, const T& value)
    {
        field = value;
        SetChanged();
    }

private:
    mutable quint64 mHash = 0; // 0 if not computed
};
