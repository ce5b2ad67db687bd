using Engine;
using Framework;

namespace Game;

/// <summary>A condition that holds while the stocking screen is the current scene.</summary>
public sealed class StockingScreenCondition : BaseSceneCondition
{
    protected override string GetSceneName() => SceneLoader.STOCKING_SCREEN_SCENE;
}

/// <summary>A condition that holds while a given genre is the selected one on the stocking screen.</summary>
public sealed class StockingScreenCurrentGenreCondition : Condition
{
    public Genre genre;

    protected override IEnumerable<IUpdatable> Sources => [StockingScreen.SelectedGenreChanges];

    protected override bool EvaluateNonNegated(Date date) => StockingScreen.SelectedGenre == genre;
}

/// <summary>A dynamic colour that follows the genre which is selected on the stocking screen.</summary>
public sealed class SelectedGenreColor : DynamicColor
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        StockingScreen.SelectedGenreChanges,
        .. GenreUtility.All.Select(static genre => genre.ToSettingID().ToChangeSource()),
    ];

    protected override Colour Calculate(Date date) => StockingScreen.SelectedGenre.ToColor();
}
