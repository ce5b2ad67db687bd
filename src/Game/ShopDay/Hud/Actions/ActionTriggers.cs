using Framework;

namespace Game;

/// <summary>A trigger that fires when the player presses the action icon of a gameplay effect.</summary>
public sealed class OnActivation : TriggerCondition
{
    /// <summary>The <see cref="GameplayEffect.name"/> of the gameplay effect.</summary>
    [NameOf<GameplayEffect>(nameof(GameplayEffect.name))] public string gameplayEffectName = "";

    public override string GetDescription() => "Condition_On_Action".Localize();

    protected override void InternalSetup() => GameplayActionInspector.OnClick += Check;
    protected override void InternalDisposing() => GameplayActionInspector.OnClick -= Check;

    void Check(int hash)
    {
        if (hash == gameplayEffectName.ToHash()) Invoke();
    }
}
