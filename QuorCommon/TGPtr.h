#pragma once

#include "QuorCommon/TGLog.h"

#include <cstddef>
#include <utility>

/// Shared by all TGPtr to an object. Outlives the object, which sets `object` to null in its destructor.
struct TGPtrCell
{
    void* object;
    int references;
};

/// Logs the function that dereferenced a null TGPtr.
[[gnu::cold, gnu::noinline]] void LogNullPtr();

template <typename T>
class TGPtr;

/// Base class for each class T to which TGPtr<T> can point. T must also have `static T& None()`, which
/// returns an object on which every member function is safe and returns a default.
template <typename T>
class TGPtrTarget
{
protected:
    TGPtrTarget() = default;
    TGPtrTarget(const TGPtrTarget&) {} // a copy is a different object
    TGPtrTarget& operator=(const TGPtrTarget&) { return *this; }
    ~TGPtrTarget() { TurnPtrsNull(); }

    /// Call this first in T's destructor, so that nobody can access a partly destroyed object.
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
    TGPtrCell* mCell = nullptr; // created by the first TGPtr
};

/// A pointer that becomes null when its object is destroyed. Dereferencing a null TGPtr logs the caller and
/// returns T::None(), so no call ever uses a null pointer. As large as a plain pointer. Main thread only.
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

    /// The plain pointer, or null. Only use it to create, destroy or compare objects.
    T* Get() const { return mCell ? static_cast<T*>(mCell->object) : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }

    // Always inline, so that the log shows the function that used the pointer.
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
