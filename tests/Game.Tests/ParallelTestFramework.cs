using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using Xunit.Sdk;
using Xunit.v3;

[assembly: Xunit.TestFramework(typeof(Game.Tests.ParallelTestFramework))]

namespace Game.Tests;

/// <summary>
/// Runs the tests in as many processes as there are processors, because a process has room for only one game. Whichever
/// is free takes the next class. A single class runs in this process, and so does everything in a debugger.
/// </summary>
public sealed class ParallelTestFramework : XunitTestFramework
{
    protected override ITestFrameworkExecutor CreateExecutor(Assembly assembly) =>
        new Executor(new XunitTestAssembly(assembly, configFilePath: null));

    sealed class Executor(IXunitTestAssembly assembly) : XunitTestFrameworkExecutor(assembly)
    {
        public override async ValueTask RunTestCases(
            IReadOnlyCollection<IXunitTestCase> testCases, IMessageSink executionMessageSink,
            ITestFrameworkExecutionOptions executionOptions, CancellationToken cancellationToken)
        {
            if (TestWorker.IsCurrent)
            {
                await TestWorker.Serve((chosen, sink) =>
                    base.RunTestCases(chosen, sink, executionOptions, cancellationToken));
            }
            else if (Debugger.IsAttached || testCases.Select(static test => test.TestCollection).Distinct().Count() == 1)
            {
                await base.RunTestCases(testCases, executionMessageSink, executionOptions, cancellationToken);
            }
            else
            {
                executionOptions.SetParallelMode(ParallelMode.Collections);     // a class is a collection
                using var runner = new Runner();
                await runner.Run(TestAssembly, testCases, executionMessageSink, executionOptions, cancellationToken);
            }
        }
    }

    sealed class Runner : XunitTestAssemblyRunner, IDisposable
    {
        readonly ConcurrentBag<TestWorker> free = [];

        public void Dispose()
        {
            foreach (var worker in free) worker.Dispose();
        }

        // Large classes come first, so that at the end no process is left alone with one.
        protected override List<(IXunitTestCollection, List<IXunitTestCase>)> OrderTestCollections(
            XunitTestAssemblyRunnerContext ctxt) =>
            [.. base.OrderTestCollections(ctxt).OrderByDescending(static collection => collection.Item2.Count)];

        protected override async ValueTask<RunSummary> RunTestCollection(
            XunitTestAssemblyRunnerContext ctxt, IXunitTestCollection testCollection,
            IReadOnlyCollection<IXunitTestCase> testCases)
        {
            var summary = new RunSummary();
            var unfinished = testCases.ToDictionary(static test => test.UniqueID);
            if (!free.TryTake(out var worker)) worker = new();
            await foreach (var message in worker.Run(testCases))
            {
                ctxt.MessageBus.QueueMessage(message);
                if (message is ITestCaseFinished test) unfinished.Remove(test.TestCaseUniqueID);
                if (message is ITestCollectionFinished all)
                {
                    summary = new()
                    {
                        Total = all.TestsTotal, Failed = all.TestsFailed, Skipped = all.TestsSkipped,
                        NotRun = all.TestsNotRun, Time = all.ExecutionTime,
                    };
                }
            }

            if (unfinished.Count == 0)
            {
                free.Add(worker);
                return summary;
            }

            worker.Dispose();
            var error = new InvalidOperationException("The process ended before the test.");
            return await FailTestCollection(ctxt, testCollection, unfinished.Values, error);
        }
    }
}
