#pragma once

#include <QString>

/// Base of the value records that are shared when they are equal: keeps a hash of the content, which stands
/// for the content in every comparison.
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

    /// To be called whenever the content has changed.
    void SetChanged() { mHash = 0; }

    /// The hash as a key of dictionaries.
    QString HashKey() const { return QString::number(Hash(), 16); }

    bool operator==(const CHashBase& other) const { return Hash() == other.Hash(); }

protected:
    CHashBase() = default;
    CHashBase(const CHashBase&) = default;
    CHashBase& operator=(const CHashBase&) = default;

    virtual quint64 SelfHashID() const = 0;

    /// For the setters of whatever the hash is made of.
    template <typename T>
    void Set(T& field, const T& value)
    {
        field = value;
        SetChanged();
    }

private:
    mutable quint64 mHash = 0; // 0: not computed
};
