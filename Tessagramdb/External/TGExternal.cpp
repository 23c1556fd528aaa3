/*
 * Keeps track of whose code is running, the application's or a plug-in's. One list holds the
 * externals that were added, with the application at the front; the other is a stack of those made
 * current for a while. StExternalState pushes an external and takes it off again at the end of a
 * block, and currentExternal() reads the top. CurrentVendorMayChange() bases its permission on
 * that.
 */
#include "Tessagramdb/External/TGExternal.h"

#include "QuorCommon/TGLog.h"

#include <algorithm>
#include <utility>

namespace {

using Externals = std::vector<std::shared_ptr<TGExternal>>;

Externals& Added()
{
    static Externals externals;
    return externals;
}

/// The externals that were made current, in addition to the application.
Externals& Focused()
{
    static Externals externals;
    return externals;
}

} // namespace

TGExternal::TGExternal(const Platform::Bundle& bundle, const TGUUID& identifier, const TGUUID& vendorID,
                       const QString& vendorName, const QString& userFacingName)
    : mBundle(bundle), mIdentifier(identifier), mVendorID(vendorID),
      mVendorName(vendorName.isEmpty() ? QStringLiteral("Unknown") : vendorName),
      mUserFacingName(userFacingName)
{
}

// The innermost focused external wins. With an empty stack the application is current, which is
// why it must be added first.
std::shared_ptr<TGExternal> TGExternal::currentExternal()
{
    if (!Focused().empty())
        return Focused().back();
    return Added().empty() ? nullptr : Added().front();
}

Platform::Bundle TGExternal::currentBundle()
{
    const auto current = currentExternal();
    return current ? current->bundle() : Platform::Bundle(QStringLiteral(":"));
}

Platform::Bundle TGExternal::applicationBundle()
{
    return Added().empty() ? Platform::Bundle(QStringLiteral(":")) : Added().front()->bundle();
}

void TGExternal::Add(std::shared_ptr<TGExternal> external)
{
    Added().push_back(std::move(external));
}

const std::vector<std::shared_ptr<TGExternal>>& TGExternal::All()
{
    return Added();
}

// Needs an object that a shared_ptr already owns, or shared_from_this() throws. The stack shares
// ownership, so a current external stays alive.
void TGExternal::focus()
{
    Focused().push_back(shared_from_this());
}

void TGExternal::unfocus()
{
    // An external can be on the stack several times if calls nest, so the search runs from the
    // top. With A, B, A, unfocusing A leaves A, B.
    const auto last = std::find(Focused().rbegin(), Focused().rend(), shared_from_this());
    if (last == Focused().rend())
        TGLogError("An external that is not current gives up its place: %s", qUtf8Printable(mUserFacingName));
    else
        Focused().erase(std::next(last).base());
}

TGUUID VendorOf(const std::shared_ptr<TGExternal>& external)
{
    return external ? external->vendorID() : TGUUID::Zero();
}

// Compares vendors, not externals, so plug-ins of one vendor may change each other's things. Null
// on both sides also counts as a match.
bool CurrentVendorMayChange(const std::shared_ptr<TGExternal>& owner)
{
    const TGUUID vendor = VendorOf(TGExternal::currentExternal());
    if (vendor == VendorOf(owner))
        return true;
    TGLog("vendorID: %s", qUtf8Printable(vendor.UUIDString()));
    TGLog("ownerVendorID: %s", qUtf8Printable(VendorOf(owner).UUIDString()));
    TGLogError("Not allowed - vendorID mismatch.");
    return false;
}

StExternalState::StExternalState(std::shared_ptr<TGExternal> external) : mExternal(std::move(external))
{
    // Tests the member, because the parameter has been moved from.
    if (mExternal)
        mExternal->focus();
}

StExternalState::~StExternalState()
{
    if (mExternal)
        mExternal->unfocus();
}
