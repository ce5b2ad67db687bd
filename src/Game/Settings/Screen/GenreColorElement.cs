namespace Game;

/// <summary>Shows the colour of a genre, and opens the editor for it.</summary>
public sealed class GenreColorElement : SettingElement<ColorSettingValue>
{
    public required Genre _genre;

    /// <summary>Opens the colour editor for the genre.</summary>
    public void Edit() => ColorSettingSliderManager.Instance?.EditGenreColor(_genre);

    /// <summary>Closes the colour editor, and keeps the colour.</summary>
    public static void Close() => ColorSettingSliderManager.Instance?.Hide();
}
