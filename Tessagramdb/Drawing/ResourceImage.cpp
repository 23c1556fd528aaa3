#include "Tessagramdb/Drawing/ResourceImage.h"

#include "Platform/Bundle.h"
#include "Strokeworks/TGStrokeworks.h"

void DrawResourceImage(const QString& name, TGStrokeworks* env, const TGRect& rect)
{
    const QImage image = Platform::Bundle(u":/Tessagram"_qs).Picture(name);
    if (!image.isNull())
        env->DrawImage(image.mirrored(), rect); // images would be upside down, since v increases downward
}
