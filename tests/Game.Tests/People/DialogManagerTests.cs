using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests starting dialogues: their splices, and what the run remembers of them.</summary>
public class DialogManagerTests : GameTest
{
    const string Scripts = """
        declare $returnNode = ""

        node Plain
        Ada: Hello.
        node Pre
        if AllowPreOnly()
            Ada: Hello.
        node Post
        if AllowPostOnly()
            Ada: Hello.
        node Both
        if AllowPreOnly() and AllowPostOnly()
            Ada: Hello.
        """;

    readonly Character ada = new() { name = "char_Ada", CharacterName = "Ada" };
    readonly PreSpliceDialogSnippet pre = new() { name = "snippet_AdaPre", priority = 4 };
    readonly PostSpliceDialogSnippet post = new() { name = "snippet_AdaPost", priority = 5, occursOnce = false };
    readonly ShortSpliceDialogSnippet brief = new() { name = "snippet_AdaShort" };
    readonly HeldView view = new();
    readonly DialogManager manager;

    [DialogueFunction] static bool AllowPreOnly() => true;
    [DialogueFunction] static bool AllowPostOnly() => true;

    /// <summary>A view that keeps the dialogue waiting until a test lets it go on.</summary>
    sealed class HeldView : DialogueView
    {
        public Action? Finish;

        public override void RunLine(LocalizedLine line, Action finished) => Finish = finished;
    }

    public DialogManagerTests()
    {
        var runner = new DialogueRunner
        {
            Project = DialogueCompiler.Compile([("ada.txt", Scripts)], new(typeof(DialogManagerTests).Assembly)),
            Variables = new VariableStorage(),
        };
        manager = new() { dialogueRunner = runner };
        World.Add(new SceneObject { Components = [runner, manager, view] });
        manager.SubscribeToRunner(view);
        Load();
    }

    void Load(params DialogSnippetBase[] splices)
    {
        foreach (var splice in splices) splice.character = ada;
        CMSManager.BuildCMSTree([ada, .. splices]);
    }

    DialogSnippet Create(string node) => new() { name = $"snippet_{node}", character = ada };

    void FinishDialogue()
    {
        view.Finish?.Invoke();
        Play(0.05f);
        Assert.False(manager.dialogueRunner.IsDialogueRunning);
    }

    [Fact]
    public void A_dialogue_is_remembered_by_the_run_and_counted_for_its_character()
    {
        foreach (string node in (string[])["Plain", "Post"])
        {
            var snippet = Create(node);
            new StartDialogNode { dialogSnippet = snippet }.Start(GameplayEffect.None);
            Assert.Equal(node, GameState.GetString("$returnNode"));
            Assert.False(snippet.HasOccured);

            FinishDialogue();
            Assert.True(snippet.HasOccured);
        }

        Assert.Equal(["Ada"], DayData.Today.vistorNamesTalkedTo);
        Assert.Equal(2, GameState.GetInt("char_AdaDialogs"));
        Assert.True(ada.HasOccured(Character.OC_TALKED_TO_TODAY));
    }

    [Fact]
    public void A_dialogue_that_cannot_start_changes_nothing()
    {
        CaptureLog(() => Assert.False(DialogManager.TryStartDialog(Create("Missing"))));
        Assert.False(GameState.ContainsInt("char_AdaDialogs"));

        var running = Create("Plain");
        DialogManager.TryStartDialog(running);
        Assert.False(DialogManager.TryStartDialog(Create("Post")));
        Assert.Contains("already running", CaptureLog(() => DialogManager.StartDialog(Create("Post"))));
        Assert.Same(running, manager.currentDialogSnippet);
        Assert.Equal(1, GameState.GetInt("char_AdaDialogs"));
    }

    [Fact]
    public void A_dialogue_that_begins_when_another_ends_is_not_mistaken_for_it()
    {
        var (first, second) = (Create("Plain"), Create("Post"));
        DialogManager.TryStartDialog(first);
        manager.dialogueRunner.onDialogueComplete += StartSecond;
        view.Finish!();
        Play(0.05f);

        Assert.True(first.HasOccured);
        Assert.False(second.HasOccured);
        Assert.Same(second, manager.currentDialogSnippet);

        void StartSecond()
        {
            manager.dialogueRunner.onDialogueComplete -= StartSecond;
            Assert.True(DialogManager.TryStartDialog(second));
        }
    }

    [Theory]
    [InlineData("Plain", true, true, "", "")]
    [InlineData("Pre", true, true, "AdaPre", "")]
    [InlineData("Pre", false, true, "", "AdaShort")]
    [InlineData("Post", true, true, "AdaPost", "")]
    [InlineData("Both", true, false, "AdaPre", "")]
    [InlineData("Both", true, true, "AdaPost", "AdaShort")]
    public void A_dialogue_gets_the_splices_for_which_its_script_has_room(
        string node, bool hasPre, bool hasPost, string mainSplice, string shortSplice)
    {
        DialogSnippetBase?[] splices = [hasPre ? pre : null, hasPost ? post : null, brief];
        Load([.. splices.OfType<DialogSnippetBase>()]);
        DialogManager.TryStartDialog(Create(node));
        Assert.Equal(mainSplice, manager.mainSplice?.nodeName ?? "");
        Assert.Equal(shortSplice, manager.shortSplice?.nodeName ?? "");

        var chosen = manager.mainSplice;
        FinishDialogue();
        Assert.True(chosen?.HasOccured ?? true);
    }

    [Fact]
    public void A_running_dialogue_changes_its_post_splice_only_for_a_more_important_one()
    {
        var candidate = new PostSpliceDialogSnippet { name = "snippet_AdaRain", priority = post.priority };
        Load(post, candidate);
        DialogManager.TryStartDialog(Create("Post"));
        post.appearCondition = (Condition)false;

        manager.TryRepollPostSplice();
        Assert.Same(post, manager.mainSplice);

        candidate.priority++;
        manager.TryRepollPostSplice();
        Assert.Same(candidate, manager.mainSplice);
    }
}
