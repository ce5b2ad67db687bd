using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>A person of the story, who can visit the shop. A character is the archetype of their own visits.</summary>
public sealed partial class Character : BaseArchetype, IContentAtom, ISetupableAtom
{
    // The names under which the run's history records what a character did.
    public const string OC_MET = "Met";
    public const string OC_TALKED_TO = "TalkedTo";
    public const string OC_TALKED_TO_TODAY = "TalkedToToday";
    public const string OC_While_Walking_As_Visitor = "While Walking as Visitor";
    public const string OC_Spawned_As_Visitor = "Spawned as Visitor";
    public const string OC_Despawned_As_Visitor = "Despawned as Visitor";
    public const string OC_PLAYER_PURCHASED_SOMETHING_FROM = "Purchased from Visitor";
    public const string OC_OPENED_SHOP = "Opened Visitor Shop";

    /// <summary>The template that builds the character's look. A character without one never visits.</summary>
    public CharacterVisualizationTemplate? visualizationTemplate;

    /// <summary>The name by which scripts refer to the character. It is never shown or translated.</summary>
    [RequiredInContent, Unique] public string CharacterName = "";

    [RequiredInContent] public LocalizedString LocalizedCharacterName = new();

    public bool IsAvailable => true;

    public override string GetLocalizedName() => LocalizedCharacterName.GetPropertyClean();

    /// <summary>Finds the visitor template with the highest priority among those of this character.</summary>
    public bool TryGetVisitorTemplate([NotNullWhen(true)] out SpecialVisitorTemplate? template) =>
        CMSManager.TryGetHighestPriorityAvailableAtom(out template, this);

    /// <summary>Finds the character's available appointment with the highest priority; the first on a tie.</summary>
    public bool TryGetHighestPriorityAppearance([NotNullWhen(true)] out ICharacterLocationAppointment? appointment)
    {
        appointment = CMSManager.GetAtomsOfType<ICharacterLocationAppointment>(this)
            .Where(static candidate => candidate.IsAvailable && BringsToShop(candidate))
            .MaxBy(static candidate => candidate.GetPriority());
        return appointment is not null;
    }

    /// <summary>Returns whether the character's most important appointment of today allows a place.</summary>
    public bool IsCharacterAtLocation(LocationTemplate location) =>
        TryGetHighestPriorityAppearance(out var appointment) && appointment.AvailableAtLocation(location);

    /// <summary>Records that the player has talked to the character, both for today and for good.</summary>
    public void SetTalkedTo()
    {
        this.SetOccuredNonPersistent(OC_TALKED_TO_TODAY);
        this.SetOccured(OC_TALKED_TO);
    }

    public void Setup()
    {
        ResetTalkedToToday();
        Date.Today.AddListener(ResetTalkedToToday);
    }

    static bool BringsToShop(ICharacterLocationAppointment appointment) =>
        appointment is not DialogSnippet snippet
        || snippet.IsAvailableInContext(new(AppearTime.Any, DialogLayer.InShop));

    void ResetTalkedToToday() => this.ResetOccured(OC_TALKED_TO_TODAY);
}
