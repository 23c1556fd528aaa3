#pragma once

#include "Tessagramdb/Commands/TGToolID.h"

#include <functional>
#include <memory>

class TGDrawingToolBase;

/// Registers a tool of the application, in the tool's own file:
///
///     const BuiltInTool kLine(lineToolID, kLineAttributes, TGLineTool::tool);
class BuiltInTool
{
public:
    using Factory = std::function<std::shared_ptr<TGDrawingToolBase>()>;

    /// `capabilities` is a mask of the attribute controls that the tool uses.
    BuiltInTool(const TGToolID& id, quint32 capabilities, Factory factory);
};

// Masks that several tools share.
inline constexpr quint32 kNoAttributes = 0;
inline constexpr quint32 kPointAttributes = 0x407;
inline constexpr quint32 kLineAttributes = 0x43F;
inline constexpr quint32 kPenAttributes = kLineAttributes - 0x10; ///< no arrowheads
inline constexpr quint32 kDimensionAttributes = 0x7DFF;
inline constexpr quint32 kAllAttributes = 0xFFFFFFFF;
inline constexpr quint32 kAllButArrows = kAllAttributes - 0x10;

/// Binds each of these tools to the palette item with the same identifier.
void BindBuiltInTools();
