#pragma once

/// Tells transfers and web requests who this client is, and what happens when its login has expired.
void introduceClient();
