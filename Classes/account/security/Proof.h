#pragma once

/// How the user shows that the account is theirs.
enum class Proof { none = 0, phone = 1, email = 2, question = 5 };

/// What the user wants to change after that.
enum class Change { none = 0, phone = 1, email = 2, question = 5 };
