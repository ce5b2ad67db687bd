using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests playing the shipped articles as dialogues, with the variables and translations of the run.</summary>
public class DialogNodePlayerTests : GameTest
{
    readonly Label headline = new();
    readonly DialogNodePlayer player;

    public DialogNodePlayerTests()
    {
        Task.WhenAll(CMSManager.BuildCMSTree(), DialogueScripts.InitAsync()).Wait();
        var runner = DialogueScripts.CreateRunner(new NewspaperArticleDialogView { h1 = headline });
        player = new()
        {
            character = CMSManager.Get<Character>("char_Newspaper"),
            dialogLayer = DialogLayer.UIOnly,
            _dialogueRunnerOverride = runner,
        };
        World.Add(new SceneObject { Components = [runner, player] });
    }

    [Fact]
    public void A_dialogue_that_never_waits_is_still_recorded_and_reported_once()
    {
        int completed = 0;
        player.onDialogCompleted += () => completed++;
        var snippet = player.GetNode()!;
        player.PlayNode();

        Assert.Equal("Summer Begins on Time", headline.ShownText);
        Assert.True(snippet.HasOccured);
        Assert.Equal(1, completed);

        player.PlayNode("News_Summer02");
        Assert.Equal(2, completed);
    }

    [Fact]
    public void An_article_that_is_printed_again_counts_once_a_day()
    {
        var snippet = player.GetNode()!;
        for (int printing = 0; printing < 3; printing++) player.PlayNode(snippet);
        Assert.Equal((1, 1), (Count(DialogSnippetBase.OC_STARTED), Count(DialogSnippetBase.OC_OCCURED)));

        Date.Today.SetDate(new(Date.Today.TotalDays + 1));
        player.PlayNode(snippet);
        Assert.Equal((2, 2), (Count(DialogSnippetBase.OC_STARTED), Count(DialogSnippetBase.OC_OCCURED)));

        int Count(string action) => snippet.TryGetOccurence(action, out var record) ? record.occurenceCount : 0;
    }

    [Fact]
    public void A_line_is_shown_in_the_language_of_the_player_and_marked_where_that_has_none()
    {
        SetLanguage("de");
        player.PlayNode("News_Summer01");
        Assert.Equal("Sommer beginnt pünktlich", headline.ShownText);

        var untranslated = new LineProvider().GetLocalizedLine("line:0", []);
        Assert.Contains("<Missing Dialogue Line line:0>", untranslated.Text);
    }

    [Theory]
    [InlineData(2.5, 2.0)]
    [InlineData(3.5, 4.0)]
    [InlineData(-2.5, -2.0)]
    [InlineData(-1.0, null)]
    [InlineData(true, 28.0)]            // the day on which it was set
    [InlineData(false, null)]
    [InlineData("Winter", "Winter")]
    [InlineData("", null)]
    public void A_script_variable_is_kept_as_a_whole_number_or_text_of_the_run(object written, object? read)
    {
        var storage = new VariableStorage();
        storage.SetValue("$pears", written);
        Assert.Equal(read is not null, storage.TryGetValue("$pears", out object? value));
        Assert.Equal(read, value);
    }

    [Fact]
    public void Dialogues_cannot_clear_the_variables_of_the_run()
    {
        var storage = new VariableStorage();
        storage.SetValue("$isWet", false);
        CaptureLog(storage.Clear);
        Assert.True(storage.Contains("$isWet"));
    }
}
