using Framework;
using Game;

namespace Soak;

/// <summary>Stands for an effect that gives marks or books, and has the ledger book them.</summary>
sealed class AuditedGift(Effect gift, Ledger ledger) : Effect, IDescribable
{
    /// <summary>Puts one in place of every such effect in the content. Call it after every start of the game.</summary>
    public static void WrapAll(Ledger ledger)
    {
        var carriers = CMSManager.AllAssets.OfType<IGameplayEffect>().Select(static carrier => carrier.Get());
        var pairs = carriers.SelectMany(static carrier => carrier?.iTriggerEffectPairs ?? []);
        foreach (var pair in pairs.OfType<TriggerEffectPair>())
        {
            pair.effects = Array.ConvertAll(
                pair.effects,
                effect => effect is MoneyEffect or AddBooks or ReturnBooks ? new AuditedGift(effect, ledger) : effect);
        }
    }

    public string GetDescription(GameplayEffect gameplayEffect) =>
        ((IDescribable)gift).GetDescription(gameplayEffect);

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        ledger.BookGift(() => gift.Start(gameplayEffect));
}
