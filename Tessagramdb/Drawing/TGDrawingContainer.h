#pragma once

#include "QuorCommon/TGRect.h"

#include <QByteArray>
#include <QString>

#include <memory>

class TGStrokeworks;

namespace Platform {
class GraphicsContext;
}

/// Records drawing commands as a PDF page in memory, for previews, pictures of objects and the feedback of
/// tools.
///
/// Replaying the page in a drawing, where v increases downward, flips it. It is therefore recorded with v
/// increasing upward. A page for other programs is not flipped.
class TGDrawingContainer
{
public:
    enum class Page { toReplay, forOtherPrograms };
    /// The thinnest line in pages for other programs, which show lines in their true width. The drawing's own
    /// minimum is only for the screen.
    static constexpr double kThinnestOnPaper = 0.001;

    TGDrawingContainer(const TGRect& frame, double zoom, bool wysiwyg, double minimumThinLine,
                       Page page = Page::toReplay);
    virtual ~TGDrawingContainer();
    TGDrawingContainer(const TGDrawingContainer&) = delete;
    TGDrawingContainer& operator=(const TGDrawingContainer&) = delete;

    /// The title of the PDF file, as shown by other programs.
    void SetTitle(const QString& title) { mTitle = title; }

    /// Discards the previous recording. Until EndRecording(), the context of the recording is the current
    /// one.
    void BeginRecording();
    void EndRecording();
    /// Both are null while nothing is being recorded.
    TGStrokeworks* Strokeworks() const;
    Platform::GraphicsContext* Context() const;

    const TGRect& Frame() const { return mFrame; }
    const QByteArray& PDFData() const { return mData; }

    void Replay(TGStrokeworks* env, const TGRect& rect) const;
    void Replay(TGStrokeworks* env) const { Replay(env, mFrame); }
    /// Replays the page in the current context.
    void Replay() const;

private:
    struct Recording;

    TGRect mFrame;
    double mZoom;
    bool mWYSIWYG;
    double mMinimumThinLine;
    Page mPage;
    QString mTitle;
    QByteArray mData;
    std::unique_ptr<Recording> mRecording;
};
