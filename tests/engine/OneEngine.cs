// One engine at a time in a process, and its OpenGL context belongs to one thread.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
