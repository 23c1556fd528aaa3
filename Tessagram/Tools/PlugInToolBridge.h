#pragma once

/// Lets plug-ins create tools (Tessagramdb/External/PlainTools.h).
void OfferToolsToPlugIns();
