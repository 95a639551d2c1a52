using System.Globalization;
using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("QuietPieces.Game.Tests.Dealt", "Game.Tests")]

namespace QuietPieces.Game.Tests;

/// <summary>
/// Deals the classes to the processes that <c>./test</c> starts side by side: whoever is free takes the next one.
/// A taken class is an empty file in their common folder. When it is through, the number of its tests stands there, and <c>./test</c> adds them up.
/// Without such a folder it is the usual runner.
/// </summary>
public sealed class Dealt(IMessageSink sink) : XunitTestFramework(sink)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName) =>
        Environment.GetEnvironmentVariable("QUIET_PIECES_DEAL") is { Length: > 0 } folder
            ? new Executor(folder, assemblyName, SourceInformationProvider, DiagnosticMessageSink)
            : base.CreateExecutor(assemblyName);

    private sealed class Executor(string folder, AssemblyName name, ISourceInformationProvider source, IMessageSink diagnostics)
        : XunitTestFrameworkExecutor(name, source, diagnostics)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> testCases, IMessageSink executionMessageSink, ITestFrameworkExecutionOptions executionOptions)
        {
            using var runner = new Runner(folder, TestAssembly, testCases, DiagnosticMessageSink, executionMessageSink, executionOptions);
            await runner.RunAsync();
        }
    }

    private sealed class Runner(string folder, ITestAssembly assembly, IEnumerable<IXunitTestCase> cases, IMessageSink diagnostics, IMessageSink sink, ITestFrameworkExecutionOptions options)
        : XunitTestAssemblyRunner(assembly, cases, diagnostics, sink, options)
    {
        protected override async Task<RunSummary> RunTestCollectionsAsync(IMessageBus messageBus, CancellationTokenSource cancellationTokenSource)
        {
            var sum = new RunSummary();
            // What a game leaves behind can only be seen where none was played before.
            var classes = TestCases.GroupBy(static c => c.TestMethod.TestClass.Class.Name).OrderByDescending(static c => c.Key == typeof(ResetTests).FullName)
                .ThenByDescending(static c => c.Count()).ThenBy(static c => c.Key, StringComparer.Ordinal);
            await File.WriteAllTextAsync(Path.Combine(folder, "all"), Text(TestCases.Count()));
            foreach (var one in classes)
            {
                string taken = Path.Combine(folder, one.Key + ".class");
                try
                {
                    await using var _ = new FileStream(taken, FileMode.CreateNew);
                }
                catch (IOException)
                {
                    continue;
                }

                var result = await RunTestCollectionAsync(messageBus, one.First().TestMethod.TestClass.TestCollection, one, cancellationTokenSource);
                sum.Aggregate(result);
                await File.WriteAllTextAsync(taken, Text(one.Count()));
            }

            return sum;
        }

        private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture) + "\n";
    }
}
