using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Takes screenshots of the journal's pages in a run that has come far, also at the largest interface size, and of the
/// corner that leads there.
/// </summary>
static class JournalPictures
{
    public static void Render(Album album)
    {
        var (game, gamepad) = (album.Game, album.Gamepad);
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        Fill();
        game.GoTo(SceneLoader.MAP_SCENE).Play(1).ConfirmPopUps();

        var journal = UIManager.GetScreen<JournalUIManager>();
        journal.Open();
        game.Play(1);
        var pages = journal.pages.Where(static page => page.IsAvailable)
            .ToDictionary(static page => page.Name["page_".Length..]);
        foreach (string name in album.Choose(pages.Keys))
        {
            journal.OpenPage(pages[name]);
            album.Take($"Journal-{name}", after: 1);
        }

        journal.OpenPreviousPage();
        album.Take("Journal-Turning", after: 0.1f);
        game.Play(1).Press(gamepad, GamepadElement.RightShoulder).Play(1).Press(gamepad, GamepadElement.DPadUp);
        album.Take("Journal-Gamepad", after: 1);

        game.Press(gamepad, GamepadElement.RightShoulder).Play(1).Press(gamepad, GamepadElement.DPadRight);
        album.Take("Journal-Tomorrow", after: 1);

        journal.Close();
        album.Take("Journal-Corner", after: 1);
        SettingID.UIScaling.TrySetValue(2f);
        album.Take("Journal-Corner-Large", after: 0.1f);
        journal.Open();
        album.Take("Journal-Large", after: 1);
        SettingID.UIScaling.TrySetValue(1f);

        journal.Close();
        TakeChallenges("Open", static challenge => challenge.SetActive());
        TakeChallenges("Stamped", static challenge => challenge.SetStampCollected());

        void TakeChallenges(string state, Action<Challenge> change)
        {
            foreach (var challenge in CMSManager.GetAtomsOfType<Challenge>()) change(challenge);
            game.Play(1).ConfirmPopUps();
            journal.Open();
            foreach (var (name, page) in pages.Where(static page => page.Value is LocationPage))
            {
                journal.OpenPage(page);
                album.Take($"Journal-{name}-{state}", after: 1);
            }
            journal.Close();
        }
    }

    /// <summary>Lets the player have met everybody, been everywhere and sold something there.</summary>
    static void Fill()
    {
        _ = GameState.SetDateTo(new(11, 2, 0));
        foreach (var character in CMSManager.GetAtomsOfType<Character>()) character.SetTalkedTo();
        TestShop.Furnish();
        FillCalendar();
        foreach (var (i, place) in LocationTemplate.All.Index())
        {
            place.Unlock();
            place.GetData().soldBooks[(i + 6) % 7] = 90;
            place.GetData().soldBooks[i] = 74;
            place.GetData().soldBooks[(i + 5) % 7] = 48;
        }
    }

    /// <summary>Records what happened on the days of the season so far.</summary>
    static void FillCalendar()
    {
        var statistics = StatisticsData.Instance;
        statistics.days.Clear();
        for (int day = 0; day <= Date.Today.day; day++)
        {
            statistics.Add(new(Date.Today) { day = day });
            var data = statistics.Today;
            data.weather = WeatherManager.GetWeatherOnDay(data.Day)!.weather;
            data.AddLocationVisited(LocationTemplate.All.ElementAt(day * 3 % 5));
            data.BooksSold = [.. Enumerable.Range(0, 7).Select(genre => (day + 3 * genre) * 7 % 19)];
        }

        var yesterday = statistics.days[^2];
        yesterday.TryAddCharacter(CMSManager.Get<Character>("char_Tobias"));
        yesterday.TryAddCharacter(CMSManager.Get<Character>("char_Isolde"));
        yesterday.ItemsGained.Add(CMSManager.Get<EquipableItem>("item_Globe"));
        yesterday.ItemsGained.Add(CMSManager.Get<EquipableItem>("item_Teapot"));
        statistics.Today.LocationsVisited = new();
        statistics.Today.TryAddCharacter(CMSManager.Get<Character>("char_Pim"));      // more than the page has room for
    }
}
