#pragma once

/// A dialog has come or gone that nobody has asked to. What is pressed in the first moment was meant for what showed
/// before, and reaches nobody. An urgent one that comes needs no call.
void noteUnaskedDialog();

/// Whether that holds for what is pressed now. Also while another screen comes with the next frame.
bool comesTooSoon();
/// Then nobody hears of the key's release either.
bool endIfTooSoon();
