using Engine;
using Framework;

namespace Game;

/// <summary>
/// Finds the mistakes that show only when all content is there: names in dialogue scripts that nothing has, dialogues
/// without a script, and places that lack something.
/// </summary>
public static class ContentCheck
{
    /// <summary>
    /// The start-up step that reports the mistakes. What a place lacks is never tolerated. A player's game looks for
    /// none, as the tests have done that.
    /// </summary>
    public static async Task Run()
    {
        if (BuildOptions.EnableDebugUI.IsActive()) await Task.Run(ReportMistakes);
    }

    /// <summary>Returns an error for each name in dialogue scripts, and each dialogue, that leads nowhere.</summary>
    public static IEnumerable<ContentError> FindInDialogues(DialogueProject scripts) =>
        [.. scripts.FindUnknownNames(), .. FindUnknownSpeakers(scripts), .. FindMissingNodes(scripts)];

    static void ReportMistakes()
    {
        ContentMistakes.Report(FindInDialogues(DialogueScripts.Project).Select(static error => error.Message));

        string[] inPlaces = [.. PlaceCheck.FindMistakes().Select(static error => error.Message)];
        if (inPlaces.Length > 0) throw new ContentError(string.Join('\n', inPlaces));
    }

    static IEnumerable<ContentError> FindUnknownSpeakers(DialogueProject scripts)
    {
        var portraits = CMSManager.GetAtomsOfType<CharacterPortraitAtom>();
        var characters = portraits.Select(static portrait => portrait.character?.CharacterName).OfType<string>();
        string[] speakers = [.. characters, .. NewspaperArticleDialogView.Speakers];
        return
            from spoken in scripts.SpokenLines
            let name = spoken.Line.CharacterName
            where name != "" && !speakers.Contains(name) && !spoken.Line.IsLocal()
            select new ContentError(
                $"nobody who speaks is called '{name}'{Spelling.SuggestOrList(name, speakers)}", spoken.Location);
    }

    static IEnumerable<ContentError> FindMissingNodes(DialogueProject scripts) =>
        from snippet in CMSManager.AllAssets.OfType<DialogSnippetBase>()
        where !scripts.HasNode(snippet.nodeName)
        let hint = Spelling.Suggest(snippet.nodeName, scripts.NodeNames)
        select new ContentError(
            $"no dialogue script has a node '{snippet.nodeName}'{hint}", $"{snippet.DefinedIn}: {snippet.name}");
}
