using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Running;

// Some are built anew with all that ships, and a busy machine needs longer than two minutes for that.
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, DefaultConfig.Instance.WithArtifactsPath("artifacts/benchmarks").WithBuildTimeout(TimeSpan.FromMinutes(10)));
