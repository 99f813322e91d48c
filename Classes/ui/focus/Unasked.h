#pragma once

/// A dialog or screen comes. What is pressed before its first frame shows was meant for what showed before, and reaches
/// nobody.
void noteComing();
/// A dialog has come or gone that nobody has asked to. The same holds for the first moment in which that shows. An
/// urgent one that comes needs no call.
void noteUnaskedDialog();

/// Whether that holds for what is pressed now. Also while another screen comes with the next frame.
bool comesTooSoon();
/// Then nobody hears of the key's release either.
bool endIfTooSoon();
