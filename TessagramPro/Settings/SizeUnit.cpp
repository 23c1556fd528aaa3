#include "TessagramPro/Settings/SizeUnit.h"

#include "TessagramPro/Runtime/LibraryVariables.h"

Platform::Color ColorOf(aFWSizeUnit unit)
{
    if (unit == kSizeInMillimetres)
        return NSMetricMeasureColor();
    return unit == kSizeInInches ? NSEnglishMeasureColor() : Platform::Color();
}
