#pragma once

class FWDialog;
struct aSmartLayer;

/// Adds the rows that determine on which layer a tool puts its objects.
void AddSmartLayerRows(FWDialog& dialog, aSmartLayer& layer);
