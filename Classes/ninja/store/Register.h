/*
 * Declares the call that has to run before screens::openNinjaStore can open the store.
 */
#pragma once

void registerNinjaStore();
