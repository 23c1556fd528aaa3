/*
 * Maps a class code to a creator function and the type it makes. The public templates pass
 * typeid(T) both to register and to create, and comparing the two here makes their cast from void*
 * back to T valid.
 */
#include "BMUtilities/UBMRegistrar.h"

#include "QuorCommon/TGLog.h"

#include <map>
#include <stdexcept>

namespace {

struct RegisteredClass
{
    UBMRegistrar::Creator creator;
    const std::type_info* type;
};

std::map<quint32, RegisteredClass>& ClassTable()
{
    static std::map<quint32, RegisteredClass> table;
    return table;
}

[[noreturn]] void Throw_UBMRegistrar_CreateObject_Fault(quint32 classCode)
{
    TGLogError("No class '%s' for what is being read.", qPrintable(FourCharCodeText(classCode)));
    throw std::runtime_error("UBMRegistrar::CreateObject, unable to create object.");
}

} // namespace

void UBMRegistrar::RegisterClass(quint32 classCode, Creator creator, const std::type_info& type)
{
    // A code that is registered again keeps the later entry.
    ClassTable()[classCode] = {creator, &type};
}

void* UBMRegistrar::CreateObject(quint32 classCode, const std::type_info& type)
{
    const auto found = ClassTable().find(classCode);
    // The types must be equal, so asking for a base class of the registered type fails too.
    if (found == ClassTable().end() || *found->second.type != type)
        Throw_UBMRegistrar_CreateObject_Fault(classCode);
    return found->second.creator();
}
