using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what the journal's pages about places and people say.</summary>
public sealed class JournalPageTests : IDisposable
{
    readonly GameHost game = new();
    readonly LocationTemplate harbour;

    public JournalPageTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        harbour = CMSManager.Get<LocationTemplate>("location_Harbour");
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("0 0 0 0 0 0 0", "None")]
    [InlineData("5 5 5 5 5 5 5", "All")]
    [InlineData("1 1 1 1 1 1 0", "None")]           // no genre has sold more than one book
    [InlineData("10 1 0 0 0 0 0", "Crime")]
    [InlineData("74 0 0 0 0 48 90", "Travel Crime Kids")]
    [InlineData("30 30 30 30 30 30 180", "Travel")]
    public void The_best_sellers_of_a_place_stand_in_the_order_of_their_sales(string sales, string shown)
    {
        harbour.GetData().soldBooks = [.. sales.Split(' ').Select(int.Parse)];
        var display = UIManager.GetScreen<JournalUIManager>().pages.First(static page => page.Name == "page_Harbour")
            .GetInChildren<HighestGenreBooks>()!;
        display.Refresh();

        var elements = display.genreObjectDictionary.Where(static pair => pair.Value.Active)
            .OrderBy(static pair => pair.Value.SiblingIndex).ToList();
        Assert.Equal(shown, string.Join(' ', elements.Select(static pair => pair.Key)));
        Assert.Equal(elements.OrderByDescending(static pair => pair.Value.LocalScale.X), elements);
    }

    [Fact]
    public void A_persons_page_tells_their_story_so_far_in_the_players_language()
    {
        var page = UIManager.GetScreen<JournalUIManager>().pages.First(static page => page.Name == "page_Tobias");
        page.ApplyContent();
        Assert.Contains("Bookbinder, eighty. Reads Crime with an unlikely culprit.", GetTexts());
        Assert.Contains("Tobias Pym", GetTexts());

        CMSManager.Get<Character>("char_Tobias").SetTalkedTo();
        GameState.SetInt("$tobiasStep", 6);
        UIManager.GetScreen<JournalUIManager>().SetCurrentPage(page);
        UIManager.GetScreen<JournalUIManager>().Open();
        game.Play(0.5f);
        Assert.Contains("Author, eighty-one and catching up.", GetTexts());

        var switching = LocalizationManager.Setup("de");
        game.Until(() => switching.IsCompleted).Play(0.1f);
        Assert.DoesNotContain("Author, eighty-one and catching up.", GetTexts());

        List<string> GetTexts() => page.GetAll<Label>().ConvertAll(static label => label.ShownText);
    }

    [Fact]
    public void A_persons_page_can_have_a_fixed_text()
    {
        var page = World.Add(new CharacterPageTemplate
        {
            chapter = CMSManager.Get<JournalChapter>("chapter_People"),
            spreadCharacter = CMSManager.Get<Character>("char_Pim"),
            _snippetBase = CMSManager.Get<DialogSnippet>("snippet_Tobias_Journal"),
        }.CreatePage());
        page.ApplyContent();
        Assert.Contains(page.GetAll<Label>(), static label => label.ShownText == "Tobias Pym");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_stamp_stays_visible_if_the_player_closes_the_journal_before_it_comes_down(bool isLargeUI)
    {
        SettingID.UpscaleUI.TrySetValue(isLargeUI);
        var challenge = CMSManager.Get<Challenge>("challenge_SquareBelow");
        challenge.SetStampCollected();
        game.Play(0.5f).ConfirmPopUps();
        var journal = UIManager.GetScreen<JournalUIManager>();
        var page = journal.pages.First(static page => page.Name == "page_MarketSquare");
        foreach (float seconds in (float[])[0.1f, 2])
        {
            journal.SetCurrentPage(page);
            journal.Open();
            game.Play(seconds);
            if (seconds < 1) journal.Close();
            game.Play(1);
        }

        var stamp = page.GetAll<Image>(activeOnly: true).Single(image => image.Picture == challenge.completedStamp);
        Assert.Equal(1, stamp.Alpha);
        Assert.InRange(stamp.Width, 150, 200);
    }

    [Fact]
    public void The_large_UI_writes_every_sentence_larger()
    {
        foreach (var character in CMSManager.GetAtomsOfType<Character>()) character.SetTalkedTo();
        foreach (var letter in CMSManager.GetAtomsOfType<Letter>().Take(2)) letter.Receive();
        CMSManager.GetAtomsOfType<Clue>().First().Receive();
        game.Play(0.5f).ConfirmPopUps();
        var journal = UIManager.GetScreen<JournalUIManager>();
        journal.Open();

        int pages = 0;
        foreach (var page in journal.pages.Where(static page => page.IsAvailable))
        {
            journal.OpenPage(page);
            game.Play(0.5f);
            var sentences = page.GetAll<Label>(activeOnly: true)
                .Where(static label => label.ShownText.EndsWith('.') && label.ShownText.Contains(' '))
                .ToDictionary(static label => label, static label => label.ShownLayout.Settings.Size);
            SettingID.UpscaleUI.TrySetValue(true);
            game.Play(0.1f);
            Assert.All(sentences, static pair => Assert.True(
                pair.Key.ShownLayout.Settings.Size >= 1.07f * pair.Value, pair.Key.ShownText));

            SettingID.UpscaleUI.TrySetValue(false);
            game.Play(0.1f);
            Assert.All(sentences, static pair => Assert.Equal(pair.Value, pair.Key.ShownLayout.Settings.Size));
            if (sentences.Count > 0) pages++;
        }
        Assert.True(pages > 10, $"only {pages} pages have sentences");
    }

    [Theory]
    [InlineData(0, "Last seen at the Harbour")]
    [InlineData(10, "Last seen at the Harbour")]
    [InlineData(11, "Last seen a while ago")]
    public void A_person_was_last_seen_where_the_player_talked_to_them_within_ten_days(int days, string text)
    {
        var pim = CMSManager.Get<Character>("char_Pim");
        DayData.Today.AddLocationVisited(harbour);
        DayData.Today.TryAddCharacter(pim);
        for (int day = 0; day < days; day++) DayData.QueueNew(new(Date.Today.TotalDays + day + 1));

        var indicator = World.Add(new CharacterLastSeenIndicator(pim));
        indicator.Refresh();
        Assert.Equal(text, indicator.GetInChildren<Label>()!.ShownText);
    }
}
