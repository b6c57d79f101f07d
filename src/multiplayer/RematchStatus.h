#pragma once

// What the opponent of a match over the network says to another one.
enum class RematchStatus { None, Unknown, Accepted, Declined };
