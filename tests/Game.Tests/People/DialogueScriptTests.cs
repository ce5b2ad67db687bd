using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the example script of the writers' page.</summary>
public class DialogueScriptTests : GameTest
{
    [DialogueFunction] static bool AllowPre() => !spliceWasPlayed;
    [DialogueFunction] static int GetMoney() => 50;
    [DialogueFunction] static string GetSeason() => "autumn";
    [DialogueFunction] static bool IsSeason(string name) => name == "Autumn";
    [DialogueCommand] static void SetEmotion(string emotion) { }
    [DialogueCommand] static void SubMoney(int amount) { }
    [DialogueCommand] static void AddItem(string path) { }

    [DialogueFunction]
    static string GetSpliceNode()
    {
        spliceWasPlayed = true;
        return "Pim_PreRain";
    }

    static bool spliceWasPlayed;

    internal class Variables : Dictionary<string, object>, IVariableStorage
    {
        public void SetValue(string name, object value) => this[name] = value;
    }

    class RecordingView : DialogueView
    {
        public readonly List<string> Lines = [];

        public override void RunLine(LocalizedLine line, Action finished)
        {
            Lines.Add(line.CharacterName == "" ? line.Text : $"{line.CharacterName}: {line.Text}");
            finished();
        }

        public override void RunOptions(DialogueOption[] options, Action<int> selected) => selected(0);
    }

    [Fact]
    public void The_example_on_the_dialogues_page_plays_exactly_as_printed()
    {
        string page = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "dialogues", "README.md"));
        string[] printed = page.Split("```\n");
        var view = new RecordingView();
        var runner = new DialogueRunner
        {
            Project = DialogueCompiler.Compile([("README.md", printed[1])], new(typeof(DialogueScriptTests).Assembly)),
            Variables = new Variables { ["$returnNode"] = "Pim_Hop" },
            Views = [view],
        };
        World.Add(new SceneObject { Components = [runner, view] });
        runner.StartDialogue("Pim_Hop");
        Assert.Equal(printed[3], string.Concat(view.Lines.Select(line => line + "\n")));
    }
}
