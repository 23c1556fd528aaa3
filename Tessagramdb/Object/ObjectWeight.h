#pragma once

class TGObject;

/// As how many lines an object counts when it is drawn or copied: with its members, and with its points.
unsigned long ObjectWeight(const TGObject& object);
