#pragma once

#include "Tessagramdb/Forms/FormRow.h"

/// The values of aScaleWhat, as dialogs name them.
FormChoices ScaleWhatChoices();
