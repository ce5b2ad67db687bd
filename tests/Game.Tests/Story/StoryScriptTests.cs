using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Plays every node of the story's scripts in a shop day, whatever the story would need for it.</summary>
public sealed class StoryScriptTests : IDisposable
{
    const int RoundsPerNode = 3;
    const float MaxSeconds = 60;

    readonly GameHost game = new() { FrameSeconds = 0.1f };
    readonly List<string> faults = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_node_can_be_played_to_its_end_with_any_answer()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        TestCrowd.PrepareDay(Weather.Sunny);
        game.GoTo("Park").UntilPhase(LocationStateType.OpeningPhase);

        var view = new HastyReader();
        World.Add(new SceneObject { Components = [view] });
        var runner = DialogManager.Instance!.dialogueRunner;
        runner.Views = [view];
        Log.OnLine += CollectError;

        for (int round = 0; round < RoundsPerNode; round++)
        {
            foreach (string node in StoryDiary.AllNodes) Play(runner, node);
        }

        Log.OnLine -= CollectError;
        Assert.Empty(faults);
    }

    void Play(DialogueRunner runner, string node)
    {
        double deadline = Clock.UnscaledTime + MaxSeconds;
        GameState.SetString(DialogManager.RETURN_NODE, "Isolde_Gaps");
        runner.StartDialogue(node);
        while (runner.IsDialogueRunning)
        {
            game.ConfirmPopUps().Play(game.FrameSeconds);
            UIManager.GetScreen<CreditsScreen>().Close();
            if (Clock.UnscaledTime < deadline) continue;

            faults.Add($"{node} does not end");
            runner.Stop();
        }
    }

    void CollectError(LogLevel level, string line)
    {
        if (level is not (LogLevel.Message or LogLevel.Warning)) faults.Add(line);
    }

    /// <summary>Goes on at once, and prefers the answers that it has given least often.</summary>
    sealed class HastyReader : DialogueView
    {
        readonly Dictionary<string, int> given = [];

        public override void RunLine(LocalizedLine line, Action finished) => finished();

        public override void RunOptions(DialogueOption[] options, Action<int> selected)
        {
            var answer = options.Where(static option => option.IsAvailable)
                .MinBy(option => given.GetValueOrDefault(option.Line.Id))!;
            given[answer.Line.Id] = given.GetValueOrDefault(answer.Line.Id) + 1;
            selected(answer.Id);
        }
    }
}
