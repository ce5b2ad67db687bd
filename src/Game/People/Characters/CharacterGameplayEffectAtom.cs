using Engine;
using Framework;

namespace Game;

/// <summary>An asset with the gameplay effect that a story character brings into the shop while visiting it.</summary>
public sealed class CharacterGameplayEffectAtom
    : Asset, IContentAtom, IPriorityAtom, IContentAtomQuery, ITooltip, IGameplayEffect
{
    public const string OC_OCCURED = "Occured", OC_WHILE_ACTIVE = "While Active";

    public required Character character;
    public Conditional condition = new();
    public GameplayEffect gameplayEffect = new();

    /// <summary>Of a character's available gameplay effects, the one with the highest priority runs.</summary>
    public ContentPriority priority = 1;

    /// <summary>Whether each start is recorded in the run's history.</summary>
    public bool logOccurrence;

    public bool IsAvailable => condition.Evaluate();

    public int GetPriority() => priority;
    public void SetupQuery(CMSDataTree root) => root.Enqueue(this, GetType(), character);
    public TooltipData GetTooltipData() => gameplayEffect.GetTooltipData();
    public GameplayEffect Get() => gameplayEffect;

    public void Start()
    {
        gameplayEffect.Start(this);
        if (!logOccurrence) return;

        this.SetOccured(OC_OCCURED);
        this.SetOccuredNonPersistent(OC_WHILE_ACTIVE);
    }

    public void Dispose()
    {
        if (logOccurrence) this.ResetOccured(OC_WHILE_ACTIVE);
        gameplayEffect.Dispose();
    }
}
