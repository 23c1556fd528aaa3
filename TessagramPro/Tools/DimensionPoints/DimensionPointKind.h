#pragma once

/// Makes dimension points known: they follow when they are moved, turned or stretched, and keep their lines
/// level and upright.
void InstallDimensionPointMethods();
