using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests which of a character's dialogues and splices are chosen.</summary>
public class DialogSnippetTests : GameTest
{
    static readonly DialogContext inShop = new(AppearTime.Noon, DialogLayer.InShop);

    readonly Character ada = new() { name = "char_Ada", CharacterName = "Ada" };

    void Load(params DialogSnippetBase[] snippets)
    {
        foreach (var (index, snippet) in snippets.Index())
        {
            snippet.character = ada;
            if (snippet.name == "") snippet.name = $"snippet_{index}";
        }

        CMSManager.BuildCMSTree([ada, .. snippets]);
    }

    [Fact]
    public void The_most_important_dialogue_that_fits_the_moment_is_chosen_and_the_first_on_a_tie()
    {
        Load(
            new DialogSnippet { name = "snippet_Disabled", priority = -1 },
            new DialogSnippet { name = "snippet_First", priority = 1, occursOnce = false },
            new DialogSnippet { name = "snippet_Tie", priority = 1 },
            new DialogSnippet { name = "snippet_Morning", priority = 5, appearTime = AppearTime.Morning },
            new DialogSnippet { name = "snippet_Clicked", priority = 6, layer = DialogLayer.ClickedByPlayer },
            new DialogSnippet { name = "snippet_Rain", priority = 7, appearCondition = (Condition)false },
            new DialogSnippet { name = "snippet_Told", priority = 8 });
        CMSManager.Get<DialogSnippet>("snippet_Told").SetOccured();

        Assert.Equal("First", ada.GetDialogSnippet(inShop)!.nodeName);
        Assert.Equal("Morning", ada.GetDialogSnippet(inShop with { appearTime = AppearTime.Any })!.nodeName);

        // What can be told again is still not told twice a day.
        CMSManager.Get<DialogSnippet>("snippet_First").SetOccured();
        Assert.Equal("First", ada.GetDialogSnippet(inShop)!.nodeName);
        Assert.Equal("Tie", ada.GetDialogSnippetThatHasNotBeenPlayedToday(inShop, Date.Today)!.nodeName);
        Date.Today.Add(1);
        Assert.Equal("First", ada.GetDialogSnippetThatHasNotBeenPlayedToday(inShop, Date.Today)!.nodeName);
    }

    [Theory]
    [InlineData(5, 3, 4, 15)]
    [InlineData(2, 3, 4, 17)]           // the short splice takes the place of a less important one
    [InlineData(-1, 3, 4, 17)]
    [InlineData(-1, -1, 4, 14)]
    [InlineData(-1, -1, -1, 10)]
    public void The_splices_that_a_dialogue_allows_make_it_more_important(int pre, int post, int brief, int expected)
    {
        var dialogue = new DialogSnippet { priority = 10, allowsPre = true, allowsPost = true };
        Load(
            dialogue,
            new PreSpliceDialogSnippet { priority = pre },
            new PostSpliceDialogSnippet { priority = post },
            new ShortSpliceDialogSnippet { priority = brief });
        Assert.Equal(expected, dialogue.GetPriority());
    }

    [Fact]
    public void Of_a_pre_and_a_post_splice_that_are_equally_important_either_is_chosen()
    {
        Load(new PreSpliceDialogSnippet { priority = 2 }, new PostSpliceDialogSnippet { priority = 2 });
        var chosen = Enumerable.Range(0, 50).Select(_ => ada.GetSplice(inShop)!.GetType()).Distinct();
        Assert.Equal(2, chosen.Count());
    }

    [Fact]
    public void A_dialogue_brings_its_character_to_a_place_only_if_it_can_be_played_in_the_shop()
    {
        var harbour = new LocationTemplate { name = "harbour", scene = "Harbour" };
        var park = new LocationTemplate { name = "park", scene = "Park" };
        Load(
            new DialogSnippet { priority = 1, appointment = new AnyOfLocations { locations = [harbour] } },
            new DialogSnippet { priority = 2 },
            new DialogSnippet { priority = 3, appointment = new EveryLocation(), layer = DialogLayer.ClickedByPlayer });

        Assert.True(ada.IsCharacterAtLocation(harbour));
        Assert.False(ada.IsCharacterAtLocation(park));
    }
}
