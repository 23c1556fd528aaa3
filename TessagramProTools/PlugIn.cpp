/*
 * Keeps the external that the program hands over and serves texts and other resources from one
 * bundle. Both initializing entry points end in XTNLInitializeParam, which does the actual start.
 */
#include "TessagramProTools/PlugIn.h"

#include "TessagramProTools/StartUp.h"
#include "Tessagramdb/External/TGExternal.h"

namespace {

TGExternal* gOurExternal = nullptr;

} // namespace

TGExternal* OurExternal()
{
    return gOurExternal;
}

QString OurResourcePath()
{
    return u":/TessagramProTools"_qs;
}

const Platform::Bundle& OurBundle()
{
    // Created at the first call and then kept, so callers may hold on to the reference.
    static const Platform::Bundle bundle(OurResourcePath());
    return bundle;
}

QString GetLocalizedNSString(const QString& key)
{
    return OurBundle().Text(key);
}

// The entry points that the program looks for in a plug-in

#include "TessagramPro/Runtime/PlugInIdentity.inc"

long XTNLInitializeParam(TGExternal* external)
{
    // Set first, so that OurExternal already works for code run by Fernworks_Initialize.
    gOurExternal = external;
    Fernworks_Initialize();
    return 0;
}

long XTNLInitialize()
{
    return XTNLInitializeParam(TGExternal::currentExternal().get());
}

long XTNLDidFinishLaunchingNotification()
{
    return 0;
}
