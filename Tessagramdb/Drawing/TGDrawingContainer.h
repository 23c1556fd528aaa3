#pragma once

#include "QuorCommon/TGRect.h"

#include <QByteArray>
#include <QString>

#include <memory>

class TGStrokeworks;

namespace Platform {
class GraphicsContext;
}

/// Records what is drawn into one PDF page in memory: previews, pictures of objects, feedback of tools.
///
/// Replaying into a drawing, where v grows downwards, turns the page over, so it is recorded with v growing
/// upwards. A page for other programs is recorded as the drawing stands.
class TGDrawingContainer
{
public:
    enum class Page { toReplay, forOtherPrograms };
    /// For other programs, which show lines as they were drawn: the drawing's own minimum is for its screen.
    static constexpr double kThinnestOnPaper = 0.001;

    TGDrawingContainer(const TGRect& frame, double zoom, bool wysiwyg, double minimumThinLine,
                       Page page = Page::toReplay);
    virtual ~TGDrawingContainer();
    TGDrawingContainer(const TGDrawingContainer&) = delete;
    TGDrawingContainer& operator=(const TGDrawingContainer&) = delete;

    /// Of the file, as other programs show it.
    void SetTitle(const QString& title) { mTitle = title; }

    /// Forgets what was recorded before. Until the end the recording's context is the current one.
    void BeginRecording();
    void EndRecording();
    /// Null while nothing is recorded, as the context is.
    TGStrokeworks* Strokeworks() const;
    Platform::GraphicsContext* Context() const;

    const TGRect& Frame() const { return mFrame; }
    const QByteArray& PDFData() const { return mData; }

    void Replay(TGStrokeworks* env, const TGRect& rect) const;
    void Replay(TGStrokeworks* env) const { Replay(env, mFrame); }
    /// Into the current context.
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
