#pragma once

#include "BMUtilities/FourCharCode.h"

#include <QtGlobal>

#include <memory>
#include <typeinfo>

/// Creates the records that are identified by a four-character class code in a stream. All classes must be
/// registered at start, before anything is read.
class UBMRegistrar
{
public:
    using Creator = void* (*)();

    template <typename T>
    static void RegisterClass(quint32 classCode)
    {
        RegisterClass(
            classCode, [] { return static_cast<void*>(new T); }, typeid(T));
    }

    /// Creates a record. Throws std::runtime_error if the class code is not registered, or registered for
    /// another type.
    template <typename T>
    static std::unique_ptr<T> CreateObject(quint32 classCode)
    {
        return std::unique_ptr<T>(static_cast<T*>(CreateObject(classCode, typeid(T))));
    }

private:
    static void RegisterClass(quint32 classCode, Creator creator, const std::type_info& type);
    static void* CreateObject(quint32 classCode, const std::type_info& type);
};
