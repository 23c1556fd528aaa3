#pragma once

#include <QHash>
#include <QString>

#include <functional>
#include <memory>

namespace Platform {

/// Maps names to factories. Libraries register their classes at start, and other code creates objects by
/// name, without depending on the library that implements them.
template <typename Interface>
class Registry
{
public:
    using Factory = std::function<std::unique_ptr<Interface>()>;

    void Register(const QString& name, Factory factory) { mFactories.insert(name, std::move(factory)); }
    void Remove(const QString& name) { mFactories.remove(name); }
    bool Contains(const QString& name) const { return mFactories.contains(name); }

    /// Returns null if nothing is registered under this name.
    std::unique_ptr<Interface> Make(const QString& name) const
    {
        const Factory factory = mFactories.value(name);
        return factory ? factory() : nullptr;
    }

private:
    QHash<QString, Factory> mFactories;
};

} // namespace Platform
