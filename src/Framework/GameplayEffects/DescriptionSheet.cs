using System.Text.RegularExpressions;

namespace Framework;

/// <summary>
/// Writes what the player reads about every gameplay effect of the content as plain text, so that writers can proofread
/// it without playing for a year.
/// </summary>
public static partial class DescriptionSheet
{
    const string Mark = "¤";

    [GeneratedRegex("<sprite[^>]*>")]
    static partial Regex Sprites { get; }

    [GeneratedRegex("<[^>]*>")]
    static partial Regex Tags { get; }

    /// <summary>Loads the content, and returns the descriptions in every enabled language in turn.</summary>
    public static async Task<string> Create()
    {
        // Some numbers are 0 until a run is loaded.
        GameSave.Instance = new();
        _ = GameState.Instance;

        await CMSManager.BuildCMSTree();

        var sheets = new List<string>();
        foreach (var language in LocalizationManager.Languages.Enabled)
        {
            await LocalizationManager.Setup(language.LanguageID);
            sheets.Add(string.Join("\n\n", DescribeAll()));
        }

        return string.Join("\n\n\n", sheets);
    }

    /// <summary>Returns heading and body of every gameplay effect that has a title, in the current language.</summary>
    public static IEnumerable<string> DescribeAll() =>
        from asset in CMSManager.AllAssets
        let effect = (asset as IGameplayEffect)?.Get()
        where effect is { localizableName.IsKeyNullOrEmpty: false }
        orderby asset.name
        let tooltip = effect.GetTooltipData()
        select ToPlainText($"{tooltip.H1}<br>{tooltip.Body}");

    /// <summary>Returns a rich text without its tags. A mark, the game's money, becomes "¤".</summary>
    static string ToPlainText(string text) => Tags.Replace(Sprites.Replace(text.Replace("<br>", "\n"), Mark), "");
}
