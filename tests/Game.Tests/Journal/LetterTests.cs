using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how letters, clues and gifted boxes reach the player in the real game.</summary>
public sealed class LetterTests : IDisposable
{
    readonly GameHost game = new();

    public LetterTests() =>
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(0.5f);

    static Letter BirthdayLetter => CMSManager.Get<Letter>("letter_Tobias1");
    static EquipableItem Clock => CMSManager.Get<EquipableItem>("item_CuckooClock");
    static int TravelBooks => Inventory.Instance.storage[(int)Genre.Travel];
    static bool AnyIsOpen => !PopUpDisplayManager.YieldCompleteQueue().IsDone;

    static IPopUpDisplay OpenPopUp => Assert.Single(World.GetAll<IPopUpDisplay>(activeOnly: true));

    /// <summary>The wordings of all letters, which the player's doings choose, by their keys.</summary>
    static IEnumerable<(Letter Letter, string Key)> Wordings =>
        from letter in CMSManager.GetAtomsOfType<Letter>()
        let replacements = CMSManager.GetAtomsOfType<LocalizedKeyOverrides>()
            .SelectMany(static wording => wording.overrides)
            .Where(replaced => replaced.Key.key == letter.description.key)
            .Select(static replaced => replaced.Value.key)
        from key in replacements.Append(letter.description.key)
        select (letter, key);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_letter_lies_on_the_map_once_and_its_gift_comes_after_it()
    {
        CMSManager.Get<DialogSnippet>("snippet_Tobias_Eighty").SetOccured();
        Date.Today.AdvanceByOne();
        GoToMap();
        Assert.False(AnyIsOpen);

        Date.Today.AdvanceByOne();
        GoToMap();
        Assert.IsType<LetterPopUpUI>(OpenPopUp);
        Assert.True(BirthdayLetter.Received && Clock.IsOwned);

        game.Press(Key.Enter).Play(1);
        Assert.IsType<ItemPopUpDisplay>(OpenPopUp);
        game.Press(Key.Enter).Play(1);
        Assert.False(AnyIsOpen);

        Clock.RemoveFromOwned();
        GoToMap();
        Assert.False(AnyIsOpen || Clock.IsOwned);

        void GoToMap() => game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE).GoTo(SceneLoader.MAP_SCENE).Play(1);
    }

    [Theory]
    [InlineData("Pim_Hop", "Odile_Milestones")]             // came with a hint that is out of date afterwards
    [InlineData("Odile_Milestones", "Pim_UpsideDown")]      // came with a hint, and would get another
    public void A_letter_keeps_the_wording_of_the_day_on_which_it_came(string before, string after)
    {
        var letter = CMSManager.Get<Letter>("letter_Isolde3");
        Play(before);
        letter.Receive();
        string text = letter.GetDescription();

        Play(after);
        Assert.Equal(text, letter.GetDescription());

        letter.RemoveReceived();
        letter.Receive();
        Assert.NotEqual(text, letter.GetDescription());

        void Play(string dialogue)
        {
            CMSManager.Get<DialogSnippet>($"snippet_{dialogue}").SetOccured();
            game.Play(0.1f);
        }
    }

    [Fact]
    public void The_first_clue_brings_the_case_file_and_a_known_clue_nothing()
    {
        var clues = CMSManager.GetAtomsOfType<Clue>().ToList();
        clues[0].Receive();
        game.Play(1);
        Assert.IsType<CluePopUpDisplay>(OpenPopUp);
        game.Press(Key.Enter).Play(1);
        Assert.IsType<ItemPopUpDisplay>(OpenPopUp);
        game.Press(Key.Enter).Play(1);

        clues[0].Receive();
        Assert.False(AnyIsOpen);
        clues[0].Open();
        clues[1].Receive();
        game.Play(1).Press(Key.Enter).Play(1).Press(Key.Enter).Play(1);
        Assert.False(AnyIsOpen);
    }

    [Theory]
    [InlineData(0.05f)]         // while the window still comes in
    [InlineData(1)]
    [InlineData(6)]
    public void A_gifted_box_of_books_opens_over_the_screen_and_arrives_once(float secondsBetweenPresses)
    {
        int before = TravelBooks;
        GiveBox();
        game.Play(0.1f);
        for (int press = 0; press < 12 && AnyIsOpen; press++) game.Press(Key.Enter).Play(secondsBetweenPresses);

        game.Play(0.5f);
        Assert.False(AnyIsOpen);
        Assert.Equal(before + 10, TravelBooks);
    }

    [Fact]
    public void A_gifted_box_arrives_even_if_its_scene_is_left_or_nobody_may_announce_it()
    {
        int before = TravelBooks;
        GiveBox();
        game.Play(1).GoTo(SceneLoader.STOCKING_SCREEN_SCENE).ConfirmPopUps();
        Assert.Equal(before + 10, TravelBooks);

        CMSManager.Get<PopUpFilter>("popUps_Boxes").ifCondition.condition = false;
        GiveBox();
        Assert.False(AnyIsOpen);
        Assert.Equal(before + 20, TravelBooks);
    }

    [Fact]
    public void The_newest_of_many_letters_is_in_view_on_the_page_that_lists_them()
    {
        Letter[] letters = [.. Enumerable.Range(0, 20).Select(static i => new Letter { name = $"letter_{i}" })];
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, .. letters]);
        foreach (var letter in letters) letter.SetOccured(Letter.OC_RECEIVED);

        var page = new LettersPage(CMSManager.Get<LettersPageTemplate>("page_Letters")) { Active = true };
        World.Add(new Canvas { Children = [page] });
        page.ApplyContent();
        page.LayOut();
        var newest = (UIObject)page.GetDefaultElement()!.Object;
        Assert.InRange(newest.GetViewportBounds().Y, 0.1f, 1);
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_letter_and_clue_fits_its_place(string language)
    {
        SwitchTo(language);
        foreach (var (letter, key) in Wordings)
        {
            new Letter { name = key, title = letter.title, description = key, stamp = letter.stamp }.Open();
            AssertFits(World.Get<LetterPopUpUI>()!);
            letter.Receive();
            game.ConfirmPopUps();
        }

        foreach (var clue in CMSManager.GetAtomsOfType<Clue>())
        {
            clue.Receive();
            AssertFits(World.Get<CluePopUpDisplay>()!);
            game.ConfirmPopUps();
        }

        UIManager.GetScreen<JournalUIManager>().Open();
        foreach (string name in (string[])["page_Letters", "page_MissingPage"])
        {
            UIManager.GetScreen<JournalUIManager>().SetCurrentPage(name);
            var page = UIManager.GetScreen<JournalUIManager>().CurrentPage;
            Assert.Equal(name, page.Name);
            game.Play(1);
            foreach (var row in page.GetAll<NavigatableElement>(activeOnly: true))
            {
                row.SetSelected();
                AssertFits(page);
            }
        }
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_letter_fits_the_journal_of_the_large_UI(string language)
    {
        SwitchTo(language);
        SettingID.UpscaleUI.TrySetValue(true);
        BirthdayLetter.Receive();
        UIManager.GetScreen<JournalUIManager>().Open();
        UIManager.GetScreen<JournalUIManager>().SetCurrentPage("page_Letters");
        game.Play(1);

        var sheet = GameHost.Find<UIObject>("LetterSheet");
        foreach (var (letter, key) in Wordings)
        {
            var wording = new Letter { name = key, title = letter.title, description = key };
            sheet.GetAll<Label>()[^1].Text = Text.Plain(wording.GetDescription());
            AssertFits(sheet);
        }
    }

    static void GiveBox() => CMSManager.Get<PurchasableBookBooster>("offer_TravelTen").GiftInstance();

    void SwitchTo(string language)
    {
        var switching = LocalizationManager.Setup(language);
        game.Until(() => switching.IsCompleted);
    }

    void AssertFits(UIObject screen)
    {
        game.Play(0.5f);
        var labels = screen.GetAll<Label>(activeOnly: true).FindAll(static label => label.CharacterCount > 0);
        Assert.NotEmpty(labels);
        foreach (var label in labels)
        {
            var bounds = label.GetViewportBounds();
            Assert.False(label.IsOverflowing, $"'{label.ShownText}' needs more room");
            Assert.True(bounds is { X: >= 0, Y: >= 0, Right: <= 1, Top: <= 1 }, $"'{label.ShownText}': {bounds}");
        }
    }
}
