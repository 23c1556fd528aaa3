#pragma once

#include "Tessagramdb/Forms/Form.h"

/// A switch for each attribute that the eyedropper can apply.
std::unique_ptr<QWidget> EyeDropperOptions(Form::Arrangement arrangement);
