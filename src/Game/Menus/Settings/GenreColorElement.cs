namespace Game;

/// <summary>Shows the colour of a genre, and opens the editor for it.</summary>
public sealed class GenreColorElement : SettingElement<ColorSettingValue>
{
    public required Genre _genre;

    /// <summary>Opens the colour editor for the genre.</summary>
    public void Edit() => ColorSettingSliderManager.Instance?.EditGenreColor(_genre);

    /// <summary>Closes the colour editor, if it is open for the genre, and keeps the colour.</summary>
    public void Close()
    {
        if (ColorSettingSliderManager.Instance is { } editor && editor.Genre == _genre) editor.Hide();
    }

    // The page with the genres has been turned.
    protected override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }
}
