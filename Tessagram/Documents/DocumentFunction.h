#pragma once

#include "Tessagram/Documents/TGDrawingDocument.h"

#include <type_traits>

/// A function that a command calls for the document in front. Its first parameter says which documents can
/// have the command: any TGDocument, only a TGDrawingDocument, or, where it takes none, whatever is in front.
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
    /// Only for a document that it takes.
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
