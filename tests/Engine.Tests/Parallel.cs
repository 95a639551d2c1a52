// The engine keeps its state in static fields, so tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
