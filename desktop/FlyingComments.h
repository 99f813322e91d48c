#pragma once

/// Fills the Java table with the view that lets comments fly over a video. A desktop draws it above all screens; the
/// script that it reads is JSON: [{"time": seconds, "text": "..."}]. Main thread.
void installFlyingComments();
