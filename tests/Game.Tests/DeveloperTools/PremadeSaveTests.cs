/*
 * Starts the game from premade saves in two ways: directly through
 * `GameResetter.LoadFromTemplate`, and through the drop-down of the main menu. Both read the
 * expected date from the template first, wait for the reload to begin and then for the map, and
 * compare that date with today's.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public class PremadeSaveTests
{
    [Theory]
    [InlineData("save_FirstMorning")]
    [InlineData("save_MidAutumn")]
    [InlineData("save_EveOfTheEnding")]
    [InlineData("save_Everything")]
    public void A_premade_save_loads_without_a_warning_and_its_next_day_opens(string name)
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        var warnings = new List<string>();
        // Attached once the main menu is reached, so it collects what the load and the following
        // day log. Anything but a plain message counts as a warning, errors included.
        Log.OnLine += (level, line) =>
        {
            if (level is not LogLevel.Message) warnings.Add(line);
        };

        var template = CMSManager.Get<TemplateSave>(name);
        var date = template.Init().currentDate;
        GameResetter.LoadFromTemplate(template);
        game.Until(static () => GameResetter.isReloading).UntilIn(SceneLoader.MAP_SCENE).ConfirmPopUps();
        Assert.Equal(date, Date.Today);

        game.GoTo("MarketSquare").OpenShop().UntilPhase(LocationStateType.VisitorPhase);
        Assert.Empty(warnings);
    }

    [Fact]
    public void The_main_menu_starts_any_premade_save_while_the_debug_menu_is_unlocked()
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(0.1f);
        var dropDown = UIManager.GetScreen<MainMenuUI>().GetAll<DropDown>().Single();
        Assert.False(dropDown.IsActiveInWorld);

        // The menu is already open, so the list has to appear without a change of scene.
        DebugUIInitializer.DebugUIUnlocked = true;
        game.Play(0.5f);
        Assert.True(dropDown.IsActiveInWorld);
        var templates = TemplateSave.GetDebugSaves();
        Assert.Equal(
            ["Premade Saves", .. templates.Select(static template => template.name)],
            dropDown.Options.Select(static option => option.Name));

        dropDown.Get<RecordingSaves>()!.LoadSelectedSave();        // the heading, which is none
        Assert.False(GameResetter.isReloading);

        // Option 0 is the heading, so option 2 is templates[1].
        dropDown.SetValue(2, notify: true);
        var date = templates[1].Init().currentDate;
        game.Until(static () => GameResetter.isReloading).UntilIn(SceneLoader.MAP_SCENE).ConfirmPopUps();
        Assert.Equal(date, Date.Today);
    }
}
