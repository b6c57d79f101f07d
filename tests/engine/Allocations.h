#pragma once

// How often this thread has asked for memory: files are saved on others.
long Allocations();
