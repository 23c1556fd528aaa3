#pragma once

#include "Tessagram/Documents/TGDrawingDocument.h"

#include <type_traits>

/// A command handler for the front document. The function's first parameter determines which documents
/// support the command: TGDocument& for any, TGDrawingDocument& for drawings only, or no document, which even
/// works without a window.
template <typename Result, typename... More>
class DocumentFunction
{
public:
    constexpr DocumentFunction() = default;
    template <typename Function>
    constexpr DocumentFunction(Function function)
    {
        if constexpr (std::is_invocable_v<Function, More...>)
            mOfNone = function;
        else if constexpr (std::is_invocable_v<Function, TGDocument&, More...>)
            mOfAny = function;
        else
            mOfDrawing = function;
    }

    constexpr explicit operator bool() const { return mOfNone || mOfAny || mOfDrawing; }
    bool Takes(const TGDocument* document) const
    {
        return mOfNone || (document && mOfAny) ||
               (document && mOfDrawing && document->DocumentKind() == TGDBDocument::Kind::drawing);
    }
    /// Call this only if Takes() returns true.
    Result operator()(TGDocument* document, More... more) const
    {
        if (mOfNone)
            return mOfNone(more...);
        return mOfAny ? mOfAny(*document, more...)
                      : mOfDrawing(static_cast<TGDrawingDocument&>(*document), more...);
    }

private:
    Result (*mOfNone)(More...) = nullptr;
    Result (*mOfAny)(TGDocument&, More...) = nullptr;
    Result (*mOfDrawing)(TGDrawingDocument&, More...) = nullptr;
};
