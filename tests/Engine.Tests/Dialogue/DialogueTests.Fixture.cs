using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Xunit;

namespace Engine.Tests;

// The commands, functions, variable storage and view that the dialogue tests run their scripts against.
public partial class DialogueTests
{
    const string Declarations = "declare $pears = 0\ndeclare $met = false\ndeclare $back = \"\"\n";

    static readonly DialogueRegistry registry = new(typeof(DialogueTests).Assembly);
    static readonly List<string> output = [];

    [DialogueFunction] static string GetSeason() => "autumn";
    [DialogueFunction] static int GetMoney() => 50;
    [DialogueFunction("Half")] static float HalfOf(int number) => number / 2f;
    [DialogueFunction] static bool IsSeason(string name) => name == "Autumn";
    [DialogueFunction] static string GetSpliceNode() => "Rain";
    [DialogueFunction] static int GetLost() => throw new InvalidOperationException("lost");
    [DialogueCommand] static void AddMoney(int amount) => output.Add($"+{amount}");
    [DialogueCommand] static void SetToggle(string path, bool value) => output.Add($"{path} {value}");
    [DialogueCommand] static void SetVolume(float value) => output.Add(value.ToString(CultureInfo.InvariantCulture));
    [DialogueCommand] static void Fail() => throw new InvalidOperationException("the drawer sticks");
    [DialogueCommand] static void StopTalking() => runner!.Stop();

    [DialogueCommand] static void Visit([PlaceName] string place, int days) => output.Add($"{place} {days}");
    [DialogueFunction] static bool IsOpen(int hour, [PlaceName] string place) => hour > 8 && place == "Harbour";

    /// <summary>The names of places, of which content defines two and the scene has one.</summary>
    class PlaceNameAttribute : NameAttribute
    {
        public override string Subject => "place";
        public override IEnumerable<string> Defined => ["Harbour", "Park"];
        public override IEnumerable<string> Present => ["Harbour"];
    }

    [DialogueCommand]
    static IEnumerator AddItem(string path)
    {
        output.Add($"{path}?");
        if (path == "owned") yield break;
        try
        {
            yield return WaitOneFrame();
            output.Add($"{path}!");
        }
        finally
        {
            output.Add("put away");
        }
    }

    static IEnumerator WaitOneFrame() { yield return null; }

    /// <summary>Variable storage like the game's: true is a day number, false is -1 and reads as unset.</summary>
    class Storage : Dictionary<string, object>, IVariableStorage
    {
        public void SetValue(string name, object value) => this[name] = value switch
        {
            true => 28,
            false => -1,
            double number => checked((int)number),
            _ => value,
        };

        bool IVariableStorage.TryGetValue(string name, [MaybeNullWhen(false)] out object value) =>
            TryGetValue(name, out value) && value is not -1;
    }

    /// <summary>A line provider whose lines are available once a test says so after they were prepared.</summary>
    class SlowLines : ILineProvider
    {
        public readonly List<string> Prepared = [];

        public bool LinesAvailable { get => field || Prepared.Count == 0; set; }

        public void PrepareForLines(IEnumerable<string> lineIds) => Prepared.AddRange(lineIds);

        public LocalizedLine GetLocalizedLine(string lineId, IReadOnlyList<string> substitutions) =>
            runner!.Project.GetLocalizedLine(lineId, substitutions);
    }

    /// <summary>A dialogue view that records its calls, and finishes each line at once unless it is slow.</summary>
    class RecordingView(params int[] choices) : DialogueView
    {
        readonly Queue<int> choices = new(choices);
        public bool IsSlow;
        public Action Finish = () => { };

        public override void DialogueStarted() => output.Add("(");
        public override void DialogueComplete() => output.Add(")");

        public override void RunLine(LocalizedLine line, Action finished)
        {
            output.Add(line.CharacterName == "" ? line.Text : $"{line.CharacterName}: {line.Text}");
            if (IsSlow) Finish = finished;
            else finished();
        }

        public override void RunOptions(DialogueOption[] options, Action<int> selected)
        {
            var texts = options.Select(option => option.IsAvailable ? option.Line.Text : $"({option.Line.Text})");
            output.Add(string.Join(" | ", texts));
            if (choices.TryDequeue(out int choice)) selected(choice);
        }
    }

    static DialogueRunner? runner;

    static DialogueRunner Start(string script, params DialogueView[] views)
    {
        output.Clear();
        runner = new DialogueRunner
        {
            Project = DialogueCompiler.Compile([("a.txt", Declarations + script)], registry),
            Variables = new Storage(),
            Views = views,
        };
        World.Add(new SceneObject { Components = [runner, .. views] });
        runner.StartDialogue(runner.Project.NodeNames.First());
        return runner;
    }

    static void AssertOutput(string expected, Action action)
    {
        output.Clear();
        action();
        Assert.Equal(expected, string.Join(' ', output));
    }
}
