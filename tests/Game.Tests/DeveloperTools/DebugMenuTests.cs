using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class DebugMenuTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(0.1f);

    readonly List<string> errors = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_sequence_of_keys_opens_the_menu_and_it_keeps_its_tab_while_it_is_closed()
    {
        Assert.False(DebugUIInitializer.DebugUIUnlocked);
        Open();
        Assert.Equal("General", DebugUIManager.Instance!.CurrentTab);
        Assert.True(DebugUIInitializer.DebugUIUnlocked);

        game.Press(Key.Q);
        Assert.Equal("Trials", DebugUIManager.Instance.CurrentTab);
        game.Press(Key.Escape).Play(0.1f);
        Assert.False(DebugUIManager.Instance.Active);

        var menu = DebugUIManager.Instance;
        Open();
        Assert.Same(menu, DebugUIManager.Instance);
        Assert.Equal((true, "Trials"), (menu.Active, menu.CurrentTab));
        game.Press(Key.E);
        Assert.Equal("General", menu.CurrentTab);
    }

    [Fact]
    public void The_menu_opens_in_front_of_other_windows()
    {
        Open();
        game.Press(Key.Escape).Play(0.1f);
        new DeveloperPanel("Notes").Open();
        Open();
        Assert.Same(DebugUIManager.Instance, UIManager.DeveloperPanels.Children[^1]);
        game.Click("General");
    }

    [Fact]
    public void The_tabs_and_their_entries_stand_in_order()
    {
        Open();
        var tabs = DebugUIManager.Instance!.Tabs;
        Assert.Equal(
            ["General", "Achievements", "Gameplay", "Info", "Loca", "Trials"], tabs.Select(static tab => tab.name));
        Assert.Equal(
            [
                "Add 100 Money", "Add 10 Books of each", "Only Public Domain Books", "Add All Items", "Add Day",
                "Finish Day", "ToggleLocationUI", "Spawn Visitor", "Set Weather", "Log Days with Weather",
                "Log Weather of the Year", "Log Sale Chance",
            ],
            tabs[2].entries.Select(static entry => entry.Label));
    }

    [Fact]
    public void Every_entry_can_be_applied_during_a_shop_day()
    {
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).GoTo("MarketSquare").OpenShop();
        game.UntilPhase(LocationStateType.VisitorPhase);
        Open();
        var tabs = DebugUIManager.Instance!.Tabs;
        Log.OnLine += CollectError;

        // These restart the game, and so come last.
        string[] endings = ["Template Saves", "Finish Day", "Deactivate Debug UI (Will reload to Main Menu)"];
        var entries = tabs.SelectMany(static tab => tab.entries).ToDictionary(static entry => entry.Label);
        Assert.Equal(36, entries.Count);
        foreach (var (label, entry) in entries)
        {
            if (!endings.Contains(label)) Apply(entry);
        }

        Assert.Contains("IndexOutOfRange", Assert.Single(errors));
        Assert.Equal("Array Out Of Bounds Test", entries["Array Out Of Bounds Test"].Label);
        errors.Clear();

        Apply(entries["Finish Day"]);
        game.UntilIn(SceneLoader.MAP_SCENE).ConfirmPopUps();
        var run = GameSave.Instance;
        Apply(entries["Template Saves"]);
        game.Until(static () => GameResetter.isReloading).UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Assert.NotSame(run, GameSave.Instance);
        Assert.Equal(2, GameSave.Instance!.id);
        Assert.Null(DebugUIManager.Instance);

        Open();
        Apply(DebugUIManager.Instance!.Tabs[0].entries.Single(entry => entry.Label == endings[^1]));
        game.Until(static () => GameResetter.isReloading).UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Assert.False(DebugUIInitializer.DebugUIUnlocked);
        Assert.Empty(errors);
    }

    [Fact]
    public void The_entries_do_what_they_say()
    {
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        var money = Inventory.Instance.money;
        int moneyBefore = money;
        int booksBefore = Inventory.Instance.storage[3];
        var date = Date.Today.TotalDays;
        Open();
        Press("Gameplay", "Add 100 Money", "Add 100 Money", "Add 10 Books of each", "Add All Items");
        Press("Gameplay", "Add Day", "Spawn Visitor");
        Assert.Equal(moneyBefore + 200, (int)money);
        Assert.Equal(booksBefore + 10, (int)Inventory.Instance.storage[3]);
        Assert.Equal(date + 1, Date.Today.TotalDays);
        Assert.Equal("Tuesday, 2 Summer", UIManager.GetScreen<MapUIManager>().GetInChildren<Ribbon>()!.Title.ShownText);
        Assert.All(
            CMSManager.GetAtomsOfType<EquipableItem>().Where(static item => item.template is not null),
            static item => Assert.True(item.IsOwned));
        Assert.Empty(World.GetAll<Visitor>());

        var weathers = (IDebugUICollection)DebugUIManager.Instance!.Tabs[2].entries[8];
        weathers.SetCurrent(weathers.GetDisplayNames().ToList().IndexOf("weather_Storm"));
        Press("Gameplay", "Set Weather");
        Assert.Equal(Weather.Storm, WeatherManager.todaysWeather);

        Press("General", "Null Ref Test", "Array Out Of Bounds Test");
        GameHost.Find<UIObject>("Switch Show FPS");
        game.Click("Switch Show FPS").Play(0.5f);
        Assert.Equal("60.0", GameHost.Find<UIObject>("FPS").GetInChildren<NumberText>()!.Text.Name);

        Press("Loca", "Enable Loca QA Mode", "Update Loca");
        Assert.True(LocalizationManager.IsDebugModeEnabled);
        game.Until(static () => DebugUIManager.Instance!.Tabs[4].entries[1].Label == "Update Loca");
    }

    void Press(string tab, params string[] labels)
    {
        game.Click(tab);
        foreach (string label in labels) game.Click($"Apply {label}");
    }

    void Apply(DebugUIEntry entry)
    {
        Log.Guard(entry, static one => one.Apply());
        game.Play(0.2f);
    }

    void CollectError(LogLevel level, string line)
    {
        if (level is not (LogLevel.Message or LogLevel.Warning)) errors.Add(line);
    }

    void Open()
    {
        game.Press(Key.F1).Press(Key.F2).Press(Key.F3);
        game.Until(static () => DebugUIManager.Instance is { Active: true, CurrentTab: not null }).Play(0.1f);
    }
}
