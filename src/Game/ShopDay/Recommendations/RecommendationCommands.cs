using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Dialogue commands and functions about requests for books that are made in a dialogue, and what became of the last
/// one.
/// </summary>
public static class RecommendationCommands
{
    const string NoCharacter = "There's currently no active character, can't start recommendation!";

    static RecommendationResult? LastResult => RecommendationManager.Instance?.testResult;

    [DialogueFunction]
    public static bool IsSuccessFullRecommendation() => LastResult is { normalizedSucess: >= 0 };

    /// <summary>Returns how well the last advice went, from -1 to 1, or 0 if there was none.</summary>
    [DialogueFunction]
    public static float GetNormalizedRecommendationSuccess() => LastResult?.normalizedSucess ?? 0;

    [DialogueFunction]
    public static bool IsRecommendationExcitedSuccess() => HasEmotion(RecommendationResultEmotion.Excited);

    [DialogueFunction]
    public static bool IsRecommendationSurprisedSuccess() => HasEmotion(RecommendationResultEmotion.Surprised);

    [DialogueFunction]
    public static bool IsRecommendationSadFailure() => HasEmotion(RecommendationResultEmotion.Sad);

    [DialogueFunction]
    public static bool IsRecommendationAngryFailure() => HasEmotion(RecommendationResultEmotion.Angry);

    /// <summary>Returns whether the player declined to recommend a book, or was not asked for one.</summary>
    [DialogueFunction]
    public static bool WasRecommendationAborted() => LastResult is null or FailedAborted;

    /// <summary>Returns the title of the last recommended book in the player's language, or "".</summary>
    [DialogueFunction]
    public static string GetRecommendationTitle() =>
        LastResult?.GetBookProfileLocaSafe()?.GetTitleLocalized() ?? "";

    /// <summary>
    /// Returns the name of the last recommended book's asset, or "". A script that remembers the book keeps this in a
    /// variable and not the title, which would stay in the language of that moment.
    /// </summary>
    [DialogueFunction]
    public static string GetRecommendedBook() => LastResult?.GetBookProfileLocaSafe()?.name ?? "";

    /// <summary>
    /// Returns the title of a book in the player's language. Anything but a book's name is returned as it is, because
    /// saves of earlier versions hold the title itself.
    /// </summary>
    [DialogueFunction]
    public static string GetBookTitle(string bookName) =>
        CMSManager.TryGetFirstByPath<BookProfile>(bookName, out var book) ? book.GetTitleLocalized() : bookName;

    /// <summary>Returns whether the last recommended book has an attribute, ignoring the case of its name.</summary>
    [DialogueFunction]
    public static bool DoesBookHaveTag([NameOf<BookAttribute>(IgnoresCase = true)] string tagName) =>
        CMSManager.TryFindIgnoringCase<BookAttribute>(tagName, out var attribute)
        && LastResult?.bookProfile?.HasAttribute(attribute) == true;

    /// <summary>Has the character of the dialogue, as a visitor, ask for a book of a favourite genre.</summary>
    [DialogueCommand]
    public static IEnumerator RequestRecommendation()
    {
        if (!TryFindSpeakingVisitor(out var character, out var visitor)) yield break;

        var template = visitor.Template;
        var genre = Rng.Float() > 0.5f ? template.preference01 : template.preference02;
        yield return AskForAdvice(character, template.GetInstance(genre), visitor);
    }

    /// <summary>Has the character of the dialogue, as a visitor, ask for a book by a named taste.</summary>
    [DialogueCommand]
    public static IEnumerator RequestCustomRecommendation([NameOf<BookTasteProfile>] string topLevelPath)
    {
        if (TryFindSpeakingVisitor(out var character, out var visitor))
            yield return AskForAdvice(character, CreateTaste(topLevelPath, character), visitor);
    }

    /// <summary>Has the character of the dialogue, who need not be in the scene, ask for a book.</summary>
    [DialogueCommand]
    public static IEnumerator RequestCharacterRecommendationNoVisitor()
    {
        if (!TryGetCharacter(out var character)) yield break;

        var genre = Genre.All;
        if (character.TryGetRandomVisitorTemplate(out var template))
            genre = Dice.RollD2() ? template.preference01 : template.preference02;
        yield return AskForAdviceAnimated(character, VisitorTemplate.GetInstanceStatic(genre, character));
    }

    /// <summary>Has the character of the dialogue, who need not be in the scene, ask by a named taste.</summary>
    [DialogueCommand]
    public static IEnumerator RequestCustomRecommendationNoVisitor([NameOf<BookTasteProfile>] string topLevelPath)
    {
        if (TryGetCharacter(out var character))
            yield return AskForAdviceAnimated(character, CreateTaste(topLevelPath, character));
    }

    static bool HasEmotion(RecommendationResultEmotion emotion) => LastResult?.emotion == emotion;

    static BookTasteProfileInstance? CreateTaste(string profileName, Character character) =>
        CMSManager.TryGetFirstByPath<BookTasteProfile>(profileName, out var top)
            ? new(top, null) { archetype = character }
            : null;

    /// <summary>
    /// Finds the character of the dialogue, who is about to ask for a book. The script must not take the answer to an
    /// earlier request for theirs if that turns out to be impossible.
    /// </summary>
    static bool TryGetCharacter([NotNullWhen(true)] out Character? character)
    {
        RecommendationManager.Instance?.ForgetResult();
        character = DialogManager.Instance?.character;
        if (character is null) Log.Warning(NoCharacter);
        return character is not null;
    }

    /// <summary>Finds the character of the dialogue among the visitors in the scene, or logs a warning.</summary>
    static bool TryFindSpeakingVisitor(
        [NotNullWhen(true)] out Character? character, [NotNullWhen(true)] out Visitor? visitor)
    {
        visitor = null;
        if (!TryGetCharacter(out character)) return false;

        visitor = Visitor.Find(character);
        if (visitor is null)
        {
            Log.Warning($"There's currently no active visitor for {character.CharacterName}, "
                + "can't start recommendation!");
        }

        return visitor is not null;
    }

    /// <summary>
    /// Opens the advice screen with a request, and waits until the player has closed it again. The wait also
    /// ends if the place is left.
    /// </summary>
    static IEnumerator AskForAdvice(Character character, BookTasteProfileInstance? taste, Visitor? visitor)
    {
        if (!TryStartRequest(character, taste, visitor, out var screen)) yield break;

        yield return new Until(() => screen.request is null);
    }

    /// <summary>
    /// Does what <see cref="AskForAdvice"/> does, and plays the sequences by which the character shows what they make
    /// of it. Their names begin with the character's, and content need not have them.
    /// </summary>
    static IEnumerator AskForAdviceAnimated(Character character, BookTasteProfileInstance? taste)
    {
        if (!TryStartRequest(character, taste, visitor: null, out var screen)) yield break;

        string name = character.CharacterName;
        DialogueCommands.Emote($"{name}_Start_Recom");
        yield return new Until(() => !screen.IsAwaitingAnswer);

        DialogueCommands.Emote($"{name}_On_Recom");
        if (screen.testResult is { } result) DialogueCommands.Emote($"{name}_{result.emotion}_Recom");
        yield return new Until(() => screen.request is null);

        DialogueCommands.Emote($"{name}_Stop_Recom");
    }

    /// <summary>Opens the advice screen with a request, or logs why that is not possible.</summary>
    static bool TryStartRequest(
        Character character,
        BookTasteProfileInstance? taste,
        Visitor? visitor,
        [NotNullWhen(true)] out RecommendationManager? screen)
    {
        screen = RecommendationManager.Instance;
        if (taste is null)
        {
            Log.Warning($"Could not create a BookTasteProfileInstance for {character.CharacterName}");
            return false;
        }
        if (screen is null)
        {
            Log.Warning("There's no Recommendation Manager available to start a recommendation for "
                + character.CharacterName);
            return false;
        }

        UIManager.GetScreen<DialogBox>().View.Hide();
        DialogueCommands.ClearScreen();                     // or the player could not see the books
        screen.source = visitor;
        screen.RequestAndStart(new RecommendationRequest(taste, visitor?.Template));
        RecommendationRequestManager.Instance.OnShowRecommendationOffer();
        return true;
    }
}
