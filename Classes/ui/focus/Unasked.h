#pragma once

/// A dialog has come that nobody has asked for. What is pressed in its first moment was meant for what showed before,
/// and reaches nobody. Urgent dialogs need no call.
void noteUnaskedDialog();
