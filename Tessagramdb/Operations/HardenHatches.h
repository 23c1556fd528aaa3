#pragma once

class TGObject;

/// While a hatch is turned into objects, its elements are collected instead of drawn: true when this one was.
bool CaptureHatches(const TGObject* object);
