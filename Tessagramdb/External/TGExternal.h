#pragma once

#include "Platform/Bundle.h"
#include "Tessagramdb/DB/TGUUID.h"

#include <QString>

#include <memory>
#include <vector>

/// An owner of code: the application itself, or one loaded plug-in. What a tool, an object kind or a command
/// registers belongs to the external that is current at that moment.
class TGExternal : public std::enable_shared_from_this<TGExternal>
{
public:
    TGExternal(const Platform::Bundle& bundle, const TGUUID& identifier, const TGUUID& vendorID,
               const QString& vendorName, const QString& userFacingName);

    const Platform::Bundle& bundle() const { return mBundle; }
    /// Two plug-ins may have the same one.
    const TGUUID& identifier() const { return mIdentifier; }
    const TGUUID& vendorID() const { return mVendorID; }
    const QString& vendorName() const { return mVendorName; }
    const QString& userFacingName() const { return mUserFacingName; }

    /// The one whose code runs: the application's own outside plug-in calls. Null before that is added.
    static std::shared_ptr<TGExternal> currentExternal();
    /// Of the current external.
    static Platform::Bundle currentBundle();
    static Platform::Bundle applicationBundle();

    /// The application adds itself first, before anything records an owner, and each plug-in once it is
    /// loaded.
    static void Add(std::shared_ptr<TGExternal> external);
    static const std::vector<std::shared_ptr<TGExternal>>& All();

    void focus();
    void unfocus();

private:
    Platform::Bundle mBundle;
    TGUUID mIdentifier;
    TGUUID mVendorID;
    QString mVendorName;
    QString mUserFacingName;
};

/// All bytes zero for no external.
TGUUID VendorOf(const std::shared_ptr<TGExternal>& external);
/// What an external owns is changed only by code of the same vendor. A refusal is logged.
bool CurrentVendorMayChange(const std::shared_ptr<TGExternal>& owner);

/// Makes an external current for a block. Null changes nothing.
class StExternalState
{
public:
    explicit StExternalState(std::shared_ptr<TGExternal> external);
    ~StExternalState();
    StExternalState(const StExternalState&) = delete;
    StExternalState& operator=(const StExternalState&) = delete;

private:
    std::shared_ptr<TGExternal> mExternal;
};
