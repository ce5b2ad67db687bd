using System.Diagnostics;
using Xunit.Runner.Common;
using Xunit.Sdk;
using Xunit.v3;

namespace Game.Tests;

/// <summary>
/// Another process of this program, which runs tests on request. Each test is a line of its input, and each message about
/// them is a line of its output. An empty line ends a request, and its answer.
/// </summary>
sealed class TestWorker : IDisposable
{
    const string Marker = "WRENFOLD_TEST_WORKER";

    // Not the path of this process, which may be that of dotnet.
    static readonly string program =
        Path.ChangeExtension(typeof(TestWorker).Assembly.Location, OperatingSystem.IsWindows() ? "exe" : null);

    // All processes order their tests by the same seed.
    static readonly string arguments = $":{Randomizer.Seed} -reporter silent -noAutoReporters";

    readonly Process process = Process.Start(new ProcessStartInfo(program, arguments)
    {
        RedirectStandardInput = true, RedirectStandardOutput = true, Environment = { [Marker] = "1" },
    })!;

    /// <summary>Whether this process is a worker.</summary>
    public static bool IsCurrent => Environment.GetEnvironmentVariable(Marker) is not null;

    /// <summary>In a worker, runs what is requested until the input ends, and exits.</summary>
    public static async Task Serve(Func<IReadOnlyCollection<IXunitTestCase>, IMessageSink, ValueTask> run)
    {
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);        // for the game's log
        var requested = new List<IXunitTestCase>();
        while (Console.ReadLine() is { } line)
        {
            if (line.Length > 0)
            {
                requested.Add(SerializationHelper.Instance.Deserialize<IXunitTestCase>(line)!);
                continue;
            }

            await run(requested, new Sender(output));
            output.WriteLine();
            requested = [];
        }
        Environment.Exit(0);
    }

    /// <summary>Runs tests, and returns the messages about them. They end early if the process does.</summary>
    public async IAsyncEnumerable<IMessageSinkMessage> Run(IEnumerable<IXunitTestCase> tests)
    {
        foreach (var test in tests) process.StandardInput.WriteLine(SerializationHelper.Instance.Serialize(test));
        process.StandardInput.WriteLine();
        while (await process.StandardOutput.ReadLineAsync() is { Length: > 0 } line)
        {
            if (MessageSinkMessageDeserializer.Deserialize(line, null) is { } message) yield return message;
        }
    }

    public void Dispose()
    {
        process.StandardInput.Close();
        process.Dispose();
    }

    sealed class Sender(TextWriter output) : IMessageSink
    {
        public bool OnMessage(IMessageSinkMessage message)
        {
            // What is said about the whole run is said by the process that was started first.
            if (message is not (ITestAssemblyStarting or ITestAssemblyFinished)) output.WriteLine(message.ToJson());
            return true;
        }
    }
}
