# The interpreter comes without its standard library. The client sets IS_ENGINE_DEVELOP here.
environ = {}
