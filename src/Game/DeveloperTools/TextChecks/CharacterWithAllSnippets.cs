using Framework;

namespace Game;

/// <summary>A character of the story, with all dialogues and splices that the dialogue box may show.</summary>
public sealed class CharacterWithAllSnippets
{
    public required Character character;

    /// <summary>The character's dialogues, ordered by the names of their nodes.</summary>
    public required DialogSnippet[] dialogSnippets;

    /// <summary>What may be said before a dialogue: pre splices, then short ones, each ordered by name.</summary>
    public required DialogSnippetSplice[] pres;

    /// <summary>What may be said after a dialogue, ordered by name.</summary>
    public required PostSpliceDialogSnippet[] posts;

    /// <summary>Returns the characters who have such dialogues, ordered by name.</summary>
    public static IEnumerable<CharacterWithAllSnippets> CollectAll() =>
        CMSManager.GetAtomsOfType<Character>()
            .Select(static character => new CharacterWithAllSnippets
            {
                character = character,
                dialogSnippets = Collect<DialogSnippet>(character),
                pres = [.. Collect<PreSpliceDialogSnippet>(character), .. Collect<ShortSpliceDialogSnippet>(character)],
                posts = Collect<PostSpliceDialogSnippet>(character),
            })
            .Where(static entry => entry.dialogSnippets.Length > 0)
            .OrderBy(static entry => entry.character.name, LocalizationManager.NameOrder);

    static T[] Collect<T>(Character character) where T : DialogSnippetBase =>
    [
        .. CMSManager.GetAtomsOfType<T>(character)
            .Where(static snippet => (snippet.layer & TestLines.thisLayer) != 0)
            .OrderBy(static snippet => snippet.nodeName, LocalizationManager.NameOrder),
    ];
}
