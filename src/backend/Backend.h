#pragma once

// Gives the running game its way to the network, and to its server when the settings or POOL_SERVER in the
// environment name one. Once, at the start.
void ConnectBackend();
