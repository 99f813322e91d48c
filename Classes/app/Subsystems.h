#pragma once

/// Each subsystem fills its entries and adds its numbered actions.
void registerSubsystems();
