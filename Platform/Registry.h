#pragma once

#include <QHash>
#include <QString>

#include <functional>
#include <memory>

namespace Platform {

/// A table from a name to the factory of what bears that name. Libraries register theirs at start; whoever
/// needs one asks by name, without knowing where it is made.
template <typename Interface>
class Registry
{
public:
    using Factory = std::function<std::unique_ptr<Interface>()>;

    void Register(const QString& name, Factory factory) { mFactories.insert(name, std::move(factory)); }
    void Remove(const QString& name) { mFactories.remove(name); }
    bool Contains(const QString& name) const { return mFactories.contains(name); }

    /// Null when nothing is registered under that name.
    std::unique_ptr<Interface> Make(const QString& name) const
    {
        const Factory factory = mFactories.value(name);
        return factory ? factory() : nullptr;
    }

private:
    QHash<QString, Factory> mFactories;
};

} // namespace Platform
