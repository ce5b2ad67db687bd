using Engine;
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
    public void A_recording_starts_with_the_premade_save_that_is_chosen_from_a_list()
    {
        using var game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        var saves = new RecordingSaves();
        var list = new DropDown { Components = [saves] };
        World.Add(new Canvas { Children = [list] });
        saves.SetDropdownValues();
        Assert.Equal("Premade Saves", list.Options[0].Name);
        saves.LoadSelectedSave();
        Assert.False(GameResetter.isReloading);

        list.Value = list.Options.ToList().FindIndex(static option => option.Name == "save_MidAutumn");
        game.Until(static () => GameResetter.isReloading).UntilIn(SceneLoader.MAP_SCENE);
        Assert.Equal(Date.SeasonEnum.Autumn, Date.Today.SeasonAsEnum);
    }
}
