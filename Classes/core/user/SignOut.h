#pragma once

/// Forgets all that the client holds of the user who was logged in: the record, the contacts, the chats. Whoever ends
/// the login for good empties the login token, too.
void signOut();
