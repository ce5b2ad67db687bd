using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is a letter to the player. Whether and when it came stands in the run's history.</summary>
public sealed class Letter : Asset, IContentAtom, ITooltip, IPriorityAtom
{
    public const string OC_RECEIVED = "Received", OC_OPENED = "Opened";

    /// <summary>Who wrote the letter, or null if that is not known.</summary>
    public Character? sender;

    /// <summary>The stamp or seal on the letter. Without one, it has the icon of its sender.</summary>
    public Picture? stamp;

    [RequiredInContent] public LocalizedString title = new(), description = new();

    /// <summary>The rank among the letters that are due. The highest comes first.</summary>
    public ContentPriority priority = 1;

    /// <summary>Whether the letter comes only once.</summary>
    public bool occursOnce = true;

    /// <summary>Holds while the letter is due.</summary>
    public Conditional receiveCondition = (Condition)false;

    /// <summary>The layout of the letter, with the tokens "$Title", "$Sender", "$Date" and "$Description".</summary>
    public LocalizedString letterFormat = "Letter_Format";

    /// <summary>Raised when a letter is opened: when it comes, and whenever it is read again.</summary>
    public static event Action<Letter>? OnLetterOpened;

    public bool Received => this.HasOccured(OC_RECEIVED);

    /// <summary>The day on which the letter came, or today if it has not yet.</summary>
    public Date DateOfReceival => this.GetDateOfOccurence(OC_RECEIVED);

    public bool IsAvailable => !(occursOnce && Received) && receiveCondition.Evaluate();

    /// <summary>The variable with the key of the text that the letter had when it came.</summary>
    string WordingVariable => $"{name}Wording";

    /// <summary>Finds the letter with the highest priority among those that are due. A tie goes to the first.</summary>
    public static bool TryGetHighestPriorityAvailableLetter([NotNullWhen(true)] out Letter? letter) =>
        CMSManager.TryGetHighestPriorityAvailableAtom(out letter);

    public int GetPriority() => priority;

    /// <summary>Delivers the letter to the player and opens it. From now on its wording stays the same.</summary>
    public void Receive()
    {
        GameState.SetString(WordingVariable, LocalizationManager.GetCurrentKey(description.key));
        this.SetOccured(OC_RECEIVED);
        Open();
    }

    /// <summary>Shows the letter to the player.</summary>
    public void Open()
    {
        this.SetOccured(OC_OPENED);
        OnLetterOpened.InvokeSafely(this, this);
    }

    /// <summary>Makes the letter count as one that never came.</summary>
    public void RemoveReceived() => this.ResetOccured(OC_RECEIVED);

    /// <summary>Returns the whole letter in the current language.</summary>
    public string GetDescription()
    {
        string wording = GameState.GetString(WordingVariable);
        var text = LocalizationManager.HasKey(wording)
            ? new LocalizedString { key = wording, IsFixed = true }
            : description;
        return letterFormat.GetModifiedProperty(
            new StaticReplacementPair("$Title", title.GetPropertyClean()),
            new StaticReplacementPair("$Sender", sender?.GetLocalizedName() ?? "???"),
            new StaticReplacementPair("$Date", $"{DateOfReceival}"),
            new StaticReplacementPair("$Description", text.GetPropertyClean()));
    }

    public TooltipData GetTooltipData() => new(title.GetPropertyClean(), GetDescription());
    public Picture? GetSprite() => stamp ?? sender?.GetSprite();
}
