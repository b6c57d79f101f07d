#pragma once

#include <memory>
#include <vector>

class Texture;

// The pictures of files that somebody uses now. Whoever keeps them spares reading them again.
std::vector<std::shared_ptr<Texture>> LoadedTextures();
