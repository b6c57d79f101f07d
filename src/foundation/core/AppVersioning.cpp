#include "foundation/core/AppVersioning.h"

DESCRIBED(AppVersioning)
