#pragma once

#include <QString>

#include <optional>

/// One named preference of the user. It is read once and cached until the stored value changes, which posts a
/// notification.
class PreferenceBase
{
public:
    virtual ~PreferenceBase() = default;

    /// Restores the default. Posts a notification even if nothing was stored.
    void Reset();
    virtual bool IsRead() const = 0;

protected:
    constexpr explicit PreferenceBase(const char* name) : mName(name) {}

    QString Key() const;
    /// Starts observing changes of the stored values, whoever makes them.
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
        changes, ///< with the active drawing, so it is never cached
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

    /// Stores a value if it is different, or if it replaces a default that changes. Returns the previous
    /// value.
    T Set(const T& value);

    bool IsRead() const override { return mValue.has_value(); }

private:
    T Read();
    void Forget() override { mValue.reset(); }

    T (*mMakeDefault)();
    Default mDefault;
    std::optional<T> mValue;
};
