#pragma once

#include "Platform/Bundle.h"
#include "Tessagramdb/DB/TGUUID.h"

#include <QString>

#include <memory>
#include <vector>

/// An owner of code: the application itself, or a loaded plug-in. Tools, object kinds and commands belong to
/// the external that is current when they are registered.
class TGExternal : public std::enable_shared_from_this<TGExternal>
{
public:
    TGExternal(const Platform::Bundle& bundle, const TGUUID& identifier, const TGUUID& vendorID,
               const QString& vendorName, const QString& userFacingName);

    const Platform::Bundle& bundle() const { return mBundle; }
    /// Two plug-ins can have the same identifier.
    const TGUUID& identifier() const { return mIdentifier; }
    const TGUUID& vendorID() const { return mVendorID; }
    const QString& vendorName() const { return mVendorName; }
    const QString& userFacingName() const { return mUserFacingName; }

    /// Returns the external whose code is running: the application, except during calls to plug-ins. Null
    /// before the application has been added.
    static std::shared_ptr<TGExternal> currentExternal();
    /// The bundle of the current external.
    static Platform::Bundle currentBundle();
    static Platform::Bundle applicationBundle();

    /// The application adds itself first, before any owner is recorded, and then each plug-in once it is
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

/// Returns an identifier of zeros for null.
TGUUID VendorOf(const std::shared_ptr<TGExternal>& external);
/// Whether the current external may change what `owner` owns: both must have the same vendor. Logs a refusal.
bool CurrentVendorMayChange(const std::shared_ptr<TGExternal>& owner);

/// Makes an external current within a block. Null has no effect.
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
