using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is a clue of a case. Whether and when it was found stands in the run's history.</summary>
public sealed class Clue : Asset, IContentAtom, ICrossValidatable
{
    public const string OC_RECEIVED = "Found";

    /// <summary>The thing that collects the clues of the case, or null. The case has its title.</summary>
    [RequiredInContent] public EquipableItem? caseFile;

    [RequiredInContent] public LocalizedString description = new();

    /// <summary>What the clue looks like, or null if there is no picture of it.</summary>
    [RequiredInContent] public Picture? sprite;

    /// <summary>The layout of the whole clue, with the tokens "$Case", "$Date" and "$Description".</summary>
    public LocalizedString clueFormat = "Clue_Format";

    /// <summary>Raised when a clue is shown: when it is found, and whenever it is looked at again.</summary>
    public static event Action<Clue>? OnClueInspected;

    /// <summary>Raised when a clue is found for the first time, after <see cref="OnClueInspected"/>.</summary>
    public static event Action<Clue>? OnClueFound;

    public bool Found => this.HasOccured(OC_RECEIVED);

    /// <summary>The day on which the clue was found, or today if it has not been yet.</summary>
    public Date DateOfReceival => this.GetDateOfOccurence(OC_RECEIVED);

    public bool IsAvailable => true;

    /// <summary>Gives the clue to the player and shows it, unless it was found before.</summary>
    public void Receive()
    {
        if (Found) return;

        this.SetOccured(OC_RECEIVED);
        Open();
        OnClueFound.InvokeSafely(this, this);
    }

    /// <summary>Shows the clue to the player.</summary>
    public void Open() => OnClueInspected.InvokeSafely(this, this);

    /// <summary>Makes the clue count as one that was never found.</summary>
    public void RemoveReceived() => this.ResetOccured(OC_RECEIVED);

    /// <summary>Returns the picture of the clue, or else that of a case file.</summary>
    public Picture GetSprite() => sprite ?? "clues/case-file";

    /// <summary>Returns the whole clue in the current language.</summary>
    public string GetDescription() => clueFormat.GetModifiedProperty(
        new StaticReplacementPair("$Case", caseFile?.GetTitle() ?? "???"),
        new StaticReplacementPair("$Date", $"{DateOfReceival}"),
        new StaticReplacementPair("$Description", description.GetPropertyClean()));

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        var questions = assets.Values.OfType<CluesPageTemplate>().SelectMany(static page => page.questions);
        if (!questions.Any(question => question.clues.Contains(this)))
            throw new ContentError("no question of a CluesPageTemplate lists this clue, so the journal would lack it");
    }
}
