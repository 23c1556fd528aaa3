#pragma once

#include <QString>

#include <optional>

/// One named preference of the user's: read once, kept until the stored value changes, and announced then.
class PreferenceBase
{
public:
    virtual ~PreferenceBase() = default;

    /// Brings the default back. This is announced even when nothing was stored.
    void Reset();
    virtual bool IsRead() const = 0;

protected:
    constexpr explicit PreferenceBase(const char* name) : mName(name) {}

    QString Key() const;
    /// Hears from now on when a stored value changes, by whomever.
    static void WatchStoredValues();

private:
    virtual void Forget() = 0;
    void Changed();

    const char* mName;
};

template <typename T>
class Preference final : public PreferenceBase
{
public:
    enum Default {
        isFixed,
        changes, ///< with the drawing in front, and so it is never kept
    };
    constexpr Preference(const char* name, T (*makeDefault)(), Default kind = isFixed)
        : PreferenceBase(name), mMakeDefault(makeDefault), mDefault(kind)
    {
    }

    T Value()
    {
        if (!mValue) [[unlikely]]
            return Read();
        return *mValue;
    }

    /// Stores a value that differs, or that takes the place of a default that changes, and gives back the one
    /// before.
    T Set(const T& value);

    bool IsRead() const override { return mValue.has_value(); }

private:
    T Read();
    void Forget() override { mValue.reset(); }

    T (*mMakeDefault)();
    Default mDefault;
    std::optional<T> mValue;
};
