#pragma once

#include <algorithm>
#include <functional>
#include <limits>
#include <optional>
#include <type_traits>

class PreferredLength;
class TGDB;

/// The getter and the setter of a preference, to bind a control of a form to it: PREFERRED(FilletRadius).
#define PREFERRED(NAME) &TGUserDefaults::NAME, &TGUserDefaults::Set##NAME

/// The value that a control of a form is bound to, converted to the type T that the control works with. See
/// Form.h for what it can be made from.
template <typename T>
class FormValue
{
public:
    template <typename Variable>
    explicit FormValue(Variable& variable)
        : FormValue([&variable] { return variable; }, [&variable](const auto& value) { variable = value; })
    {
    }

    template <typename Get, typename Set>
    FormValue(Get get, Set set) : mNeedsDrawing(kTakesDrawing<Get>)
    {
        using Stored = typename Plain<std::decay_t<decltype(Call(get, nullptr))>>::Type;
        mRead = [get](TGDB* db) -> std::optional<T> {
            const std::optional<Stored> value = Call(get, db);
            return value ? std::optional(static_cast<T>(*value)) : std::nullopt;
        };
        mStore = [set]([[maybe_unused]] TGDB* db, const T& value) {
            if constexpr (kTakesDrawing<Get>)
                std::invoke(set, *db, As<Stored>(value));
            else
                std::invoke(set, As<Stored>(value));
        };
    }

    /// Only for FormValue<double>.
    explicit FormValue(const PreferredLength& length);

    /// Whether the value belongs to a drawing. If so, it is neither read nor stored without one.
    bool NeedsDrawing() const { return mNeedsDrawing; }
    /// Returns nothing for a mixed state.
    std::optional<T> Read(TGDB* db) const { return mRead(db); }
    void Store(TGDB* db, const T& value) const { mStore(db, value); }

private:
    template <typename Get>
    static constexpr bool kTakesDrawing = std::is_invocable_v<Get, TGDB&>;

    template <typename V>
    struct Plain
    {
        using Type = V;
    };
    template <typename V>
    struct Plain<std::optional<V>>
    {
        using Type = V;
    };

    template <typename Get>
    static auto Call(const Get& get, [[maybe_unused]] TGDB* db)
    {
        if constexpr (kTakesDrawing<Get>)
            return std::invoke(get, *db);
        else
            return get();
    }

    /// A typed number that is too large for an integer type becomes the nearest possible value.
    template <typename Stored>
    static Stored As(const T& value)
    {
        if constexpr (std::is_floating_point_v<T> && std::is_integral_v<Stored>) {
            using Limits = std::numeric_limits<Stored>;
            return value >= T(Limits::max()) ? Limits::max() : Stored(std::max(value, T(Limits::min())));
        } else {
            return static_cast<Stored>(value);
        }
    }

    bool mNeedsDrawing;
    std::function<std::optional<T>(TGDB*)> mRead;
    std::function<void(TGDB*, const T&)> mStore;
};

template <>
FormValue<double>::FormValue(const PreferredLength& length);
