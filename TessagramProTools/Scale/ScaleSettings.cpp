/*
 * Defines the shared settings of the Scale and Stretch tools and ties their fields to storage
 * keys. The range given for AboutChoice, 0 to 8, matches the nine anchors.
 */
#include "TessagramProTools/Scale/ScaleSettings.h"

aScaleToolSet gScaleToolSet;
ScaleRotRec gScaleRotate;

void aScaleToolSet::Keys(SettingKeys& key)
{
    key.AboveZero("ScaleAmt", ScaleAmt);
    key("AboutChoice", AboutChoice, 0, kAnchors - 1);
    key("ScaleWhat", ScaleWhat, kScaleObjects, kScalePens);
    key("FingerScaleByLine", FingerScaleByLine);
}

void ScaleRotRec::Keys(SettingKeys& key)
{
    key("ScaleWhat", ScaleWhat, kScaleObjects, kScalePens);
    key("ScaleAndRotate", ScaleAndRotate);
}
