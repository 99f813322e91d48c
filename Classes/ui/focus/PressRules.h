#pragma once

// Which press counts. One that was meant for what showed before does nothing, by touch, keys and gamepad alike:
//
// 1. It reaches nobody until the dialog or screen that comes has shown for a frame, nor in the first moment (0.3 s)
//    after a dialog has come or gone unasked. Where a press would pay for something or give it up, it clicks nothing
//    for a second: who goes on pressing, as players do, needs that to stop. Among tabs only buying waits: who has
//    tapped one that didn't open would pay for another's offer.
// 2. Of quick presses by keys that confirm, or in the same place, those that meet another view than the first did, or
//    by keys another focus, click nothing for a second. A question, and what came unasked, is answered only after a
//    pause. In a game itself it is the first moment only, and for a finger on a screen that asks nothing: people go
//    back by quick taps.
// 3. A key clicks when it is released, and only what had the focus when it was pressed.
// 4. A tap outside a dialog doesn't close it in the first moment of a new view.
//
// All other keys, such as back and those that move the focus, follow the first rule only.

#include "core/Base.h"

/// A dialog or screen comes.
void noteComing();
/// The user has something else before them without that: a dialog has gone, or the typing has ended.
void noteNewView();
/// A dialog has come or gone that nobody has asked to. An urgent one that comes needs no call.
void noteUnaskedDialog();
/// One comes where a press would pay for something or give it up.
void noteUnaskedOffer();
/// One that whoever goes on pressing must not close at all: not before a second without presses.
void noteUnaskedWarning();
/// The user's own press has brought a question, or what the next one would pay for. askUser() calls it itself.
void noteQuestion();

/// Something was paid for, used up or deleted.
void noteDeed();
/// Prices have come that lie on tabs. They are read in a second without presses.
void noteNewPrices();
/// Whether the user has gone on pressing since then, or for four seconds: without a pause of 1.3 s, another key or
/// another place. Nobody reads like that, nor prices that have just come.
bool goesOnPressing();

/// Whether what is pressed now reaches nobody.
bool comesTooSoon();
/// Then nobody hears of the key's release either.
bool endIfTooSoon(const Controller* pad, int key);

/// For a second in which it could be read: not below a spinner.
bool isOfferNew();
bool arePricesNew();
/// For a first moment.
bool isViewNew();
/// Whether a finger that lands here was meant for what showed before. Asked once for each touch.
bool isTapForLastView(Point place);
/// The same of the latest press of a key there. The keyboard is no pad.
bool isKeyForLastView(const Controller* pad);
/// A finger that has scrolled didn't press.
void noteLift(const Touch& touch);

/// Remembers what has the focus as a key goes down, and which entry of its list that is.
void notePress(const Controller* pad, int key);
/// Asked once, at the key's release. Meanwhile the list may have been filled anew.
bool isStillMeant(const Controller* pad, int key);
