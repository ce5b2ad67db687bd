using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows one part of an item's model in place of another while a gameplay effect runs for a time, such as a full moon
/// for a crescent.
/// </summary>
public sealed class ShowPartAtWork : ILocalSlotEffect
{
    /// <summary>The identifier of the gameplay effect, which is the item's name.</summary>
    [NameOf<GameplayEffect>(nameof(GameplayEffect.name))] public required string gameplayEffectName;

    /// <summary>The part that is shown while the gameplay effect does not run.</summary>
    public required ModelName atRest;

    /// <summary>The part that is shown while the gameplay effect runs.</summary>
    public required ModelName atWork;

    public void PlacedOrPreviewedAt(SceneObject model, SlotReference slot)
    {
        Show(isAtWork: false);
        model.Add(new GameplayActionInspector
        {
            ActionHash = gameplayEffectName.ToHash(),
            onEffectStarted = () => Show(isAtWork: true),
            onEffectStopped = () => Show(isAtWork: false),
        });

        void Show(bool isAtWork)
        {
            model.Find(atRest.Name)?.Active = !isAtWork;
            model.Find(atWork.Name)?.Active = isAtWork;
            ModelBatcher.ReportChange(model);
        }
    }
}
