#pragma once

/// Registers the methods of dimension points. Their values update when they are moved, rotated or stretched,
/// and their lines stay horizontal and vertical.
void InstallDimensionPointMethods();
