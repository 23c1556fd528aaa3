/*
 * Keeps the one shared reference to the external and finds texts through the plug-in's own bundle.
 * The entry point stores the external first and then runs the start-up, whose menu titles are
 * looked up here. That lookup needs only the fixed bundle path, so it doesn't depend on the
 * external.
 */
#include "TessagramDoorsWindows/PlugIn.h"

#include "QuorCommon/TGLog.h"
#include "TessagramDoorsWindows/StartUp.h"
#include "Tessagramdb/External/TGExternal.h"

namespace {

std::shared_ptr<TGExternal> sOurExternal;

} // namespace

void InitializePluginBundle(TGExternal* external)
{
    if (sOurExternal)
        TGTrace("sOurExternal != nullptr upon InitializePluginBundle(xtnl).  Resetting to "
                "TGExternal.currentExternal");
    // The external must already be owned by a shared_ptr for this call. Null clears the reference,
    // so that the next OurExternal() takes the current external.
    sOurExternal = external ? external->shared_from_this() : nullptr;
}

TGExternal* OurExternal()
{
    if (!sOurExternal) {
        TGTrace("OurExternal() called prior to InitializePluginBundle(xtnl).  Setting to "
                "TGExternal.currentExternal");
        sOurExternal = TGExternal::currentExternal();
    }
    return sOurExternal.get();
}

const Platform::Bundle& OurBundle()
{
    // Not the external's bundle: before the plug-in starts, that is the application's, which has other
    // resources.
    static const Platform::Bundle bundle(FullBundlePath());
    return bundle;
}

QString FullBundlePath()
{
    return u":/TessagramDoorsWindows"_qs;
}

QString OurResourcePath()
{
    return FullBundlePath();
}

QString GetLocalizedNSString(const QString& key)
{
    return OurBundle().Text(key);
}

QString GetLocalizedCStr255(const QString& key)
{
    return GetLocalizedNSString(key);
}

// The entry points that the program looks for in a plug-in

#include "TessagramPro/Runtime/PlugInIdentity.inc"

long XTNLInitializeParam(TGExternal* external)
{
    InitializePluginBundle(external);
    DoorsWindows_Initialize();
    return 0;
}
