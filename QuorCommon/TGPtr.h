#pragma once

#include "QuorCommon/TGLog.h"

#include <cstddef>
#include <utility>

/// The cell that a TGPtr holds: it outlives the object and is told when the object goes.
struct TGPtrCell
{
    void* object;
    int references;
};

/// Logs the function that used a null TGPtr.
[[gnu::cold, gnu::noinline]] void LogNullPtr();

template <typename T>
class TGPtr;

/// Base of a class T that TGPtr<T> can point to. T also has `static T& None()`, an object on which every
/// member is safe and gives its default.
template <typename T>
class TGPtrTarget
{
protected:
    TGPtrTarget() = default;
    TGPtrTarget(const TGPtrTarget&) {} // a copy is an object of its own
    TGPtrTarget& operator=(const TGPtrTarget&) { return *this; }
    ~TGPtrTarget() { TurnPtrsNull(); }

    /// First in T's destructor, so that nobody reaches an object that is half gone.
    void TurnPtrsNull()
    {
        TGPtrCell* cell = std::exchange(mCell, nullptr);
        if (!cell)
            return;
        cell->object = nullptr;
        if (--cell->references == 0)
            delete cell;
    }

private:
    friend class TGPtr<T>;
    TGPtrCell* mCell = nullptr; // made by the first TGPtr
};

/// A pointer to an object that may be missing or may go away: then it is null. Using it while null logs the
/// caller and reaches T::None(), so no call ever goes through a null pointer. One pointer in size; for the
/// main thread.
template <typename T>
class TGPtr
{
public:
    constexpr TGPtr() = default;
    constexpr TGPtr(std::nullptr_t) {}
    TGPtr(T* object)
    {
        if (!object)
            return;
        TGPtrCell*& cell = static_cast<TGPtrTarget<T>*>(object)->mCell;
        if (!cell)
            cell = new TGPtrCell{object, 1};
        mCell = cell;
        ++mCell->references;
    }
    TGPtr(const TGPtr& other) : mCell(other.mCell)
    {
        if (mCell)
            ++mCell->references;
    }
    TGPtr(TGPtr&& other) noexcept : mCell(std::exchange(other.mCell, nullptr)) {}
    TGPtr& operator=(TGPtr other) noexcept
    {
        std::swap(mCell, other.mCell);
        return *this;
    }
    ~TGPtr()
    {
        if (mCell && --mCell->references == 0)
            delete mCell;
    }

    /// The plain pointer, null when there is no object. For making, destroying and comparing.
    T* Get() const { return mCell ? static_cast<T*>(mCell->object) : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }

    // Always inline, so that the log names the function that used the pointer.
    [[gnu::always_inline]] T& operator*() const
    {
        if (T* object = Get()) [[likely]]
            return *object;
        LogNullPtr();
        return T::None();
    }
    [[gnu::always_inline]] T* operator->() const { return &**this; }

    friend bool operator==(const TGPtr& a, const TGPtr& b) { return a.Get() == b.Get(); }
    friend bool operator==(const TGPtr& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const TGPtr& a, std::nullptr_t) { return !a; }

private:
    TGPtrCell* mCell = nullptr;
};
