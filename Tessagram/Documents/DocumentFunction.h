#pragma once

#include "Tessagram/Documents/TGDrawingDocument.h"

#include <type_traits>

/// A function that a menu item calls for the document in front. What it takes says which documents can have
/// the item: any TGDocument, or only drawings.
template <typename Result, typename... More>
class DocumentFunction
{
public:
    constexpr DocumentFunction() = default;
    template <typename Function>
    constexpr DocumentFunction(Function function)
    {
        if constexpr (std::is_invocable_v<Function, TGDocument&, More...>)
            mOfAny = function;
        else
            mOfDrawing = function;
    }

    constexpr explicit operator bool() const { return mOfAny || mOfDrawing; }
    bool Takes(const TGDocument& document) const
    {
        return mOfAny || (mOfDrawing && document.DocumentKind() == TGDBDocument::Kind::drawing);
    }
    Result operator()(TGDocument& document, More... more) const
    {
        return mOfAny ? mOfAny(document, more...)
                      : mOfDrawing(static_cast<TGDrawingDocument&>(document), more...);
    }

private:
    Result (*mOfAny)(TGDocument&, More...) = nullptr;
    Result (*mOfDrawing)(TGDrawingDocument&, More...) = nullptr;
};
