using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class GenrePainterTests : GameTest
{
    static readonly Picture cover = "covers/crime";

    [Fact]
    public void Pictures_of_a_genre_take_the_players_colour_at_once_and_give_it_back()
    {
        using var game = new GameHost(PlayerFolder).UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Assert.Same(cover, Genre.Crime.Paint(cover));

        SettingID.CrimeColor.TrySetValue((Colour)"#00FF80");
        var painted = Genre.Crime.Paint(cover);
        Assert.Equal("covers/crime #00FF80", painted.Name);
        Assert.Equal(cover.Size, painted.Size);
        Assert.Same(painted, Genre.Crime.Paint(cover));
        Assert.NotEqual("icons/genre-crime", Genre.Crime.ToSprite().Name);
        Assert.Equal("icons/genre-drama", Genre.Drama.ToSprite().Name);

        SettingsManager.Instance!.TryReset(SettingID.CrimeColor);
        Assert.Same(cover, Genre.Crime.Paint(cover));
    }
}
