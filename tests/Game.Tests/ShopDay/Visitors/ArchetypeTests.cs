using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the tree of archetypes, and what visitor templates and characters derive from it.</summary>
public class ArchetypeTests : GameTest
{
    readonly VisitorArchetype sailor = new() { name = "sailor", icon = "icons/visitor-sailor" };
    readonly Character ada = new() { name = "ada" };
    readonly VisitorTemplate cook = new() { name = "cook" };
    readonly SpecialVisitorTemplate adaAtWork = new() { name = "adaAtWork", priority = 1 };
    readonly SpecialVisitorTemplate adaOnLeave = new() { name = "adaOnLeave", priority = 2 };

    public ArchetypeTests()
    {
        ada.archetype = sailor;
        cook.visitorArchetype = sailor;
        adaAtWork.visitorArchetype = ada;
        adaOnLeave.visitorArchetype = ada;
        CMSManager.BuildCMSTree([sailor, ada, cook, adaAtWork, adaOnLeave]);
    }

    [Fact]
    public void A_visitor_counts_as_every_ancestor_of_their_archetype_but_not_as_a_descendant()
    {
        Assert.True(adaAtWork.IsArchetype(ada));
        Assert.True(adaAtWork.IsArchetype(sailor));
        Assert.False(cook.IsArchetype(ada));
        Assert.Contains("does not have an assigned visitortype", CaptureLog(() =>
            Assert.False(new VisitorTemplate().IsArchetype(sailor))));
    }

    [Fact]
    public void Icon_random_template_and_text_tags_come_from_further_up_the_tree()
    {
        Assert.Equal(sailor.icon, ada.GetSprite());
        Assert.True(ada.TryGetRandomVisitorTemplate(out var template));
        Assert.Same(cook, template);
        Assert.Equal(["adaAtWork", "ada", "sailor"], new LocaTagRequest().AddVisitor(adaAtWork).barkTags);

        Assert.True(ada.TryGetParent(out var parent));
        Assert.Same(sailor, parent);
        Assert.False(sailor.TryGetParent(out _));
        Assert.Equal("ada\nsailor", CaptureLog(ada.LogAll));
    }

    [Fact]
    public void A_character_has_a_top_taste_of_their_own_and_the_base_of_the_nearest_ancestor()
    {
        BookTasteProfile
            own = CreateTaste(new CharactersTop { characters = [ada] }),
            genre = CreateTaste(new BookTasteProfileTopGenre { genre = Genre.Crime }),
            root = CreateTaste(new BookTasteProfileBaseArchetype { availableForTypes = [sailor] });
        CMSManager.BuildCMSTree([sailor, ada, own, genre, root]);

        Assert.True(VisitorTemplate.TryGetTopProfile(Genre.Crime, ada, out var top));
        Assert.Same(own, top);
        Assert.True(VisitorTemplate.TryGetTopProfile(Genre.Crime, sailor, out top));
        Assert.Same(genre, top);
        Assert.False(VisitorTemplate.TryGetTopProfile(Genre.Kids, sailor, out _));
        Assert.Same(root, VisitorTemplate.GetBaseTasteProfile(ada));
        Assert.Contains("Could not find a base profile", CaptureLog(static () =>
            Assert.Null(VisitorTemplate.GetBaseTasteProfile(new VisitorArchetype()))));

        static BookTasteProfile CreateTaste(BookTasteProfileTarget target) =>
            new() { name = target.GetType().Name, targets = [target] };
    }

    [Fact]
    public void A_character_visits_with_their_most_important_template()
    {
        Assert.True(ada.TryGetVisitorTemplate(out var template));
        Assert.Same(adaOnLeave, template);
    }

    [Fact]
    public void A_path_that_a_dialogue_asks_for_in_vain_is_reported()
    {
        var snippet = new DialogSnippet
        {
            specialPathType = SpecialPathType.InOut, specialPathIn = "roof", specialPathOut = "cellar",
        };
        Assert.Contains("Could not find Path: roof.", CaptureLog(() =>
            Assert.Null(adaAtWork.GetInPath(snippet, allowSteps: true))));
        Assert.Contains("Could not find Path: cellar.", CaptureLog(() =>
            Assert.Null(adaAtWork.GetOutPath(snippet, allowSteps: true))));
    }

    [Fact]
    public void Having_talked_today_is_forgotten_overnight_but_having_talked_is_not()
    {
        ada.Setup();
        ada.SetTalkedTo();
        Assert.True(ada.HasOccured(Character.OC_TALKED_TO_TODAY));

        Date.Today.SetDate(9, 2, 1);
        Assert.False(ada.HasOccured(Character.OC_TALKED_TO_TODAY));
        Assert.True(ada.HasOccured(Character.OC_TALKED_TO));
    }
}
