using Engine;

namespace Game;

/// <summary>A scripted step of a sale sequence, such as wrapping a present, which shows an icon for one ping.</summary>
public sealed class SpecialSaleStep : SaleTest
{
    /// <summary>Whether the visitor goes on to another sale test after this step, instead of leaving.</summary>
    public bool retriesAfter = true;

    public Picture? sprite;

    /// <summary>Raised with the step's name when a visitor has gone through a special sale step.</summary>
    public static event Action<string, SaleContext>? onAppliedState;

    public override void StartState(SaleContext context) => context.Vis.SetMiscStep(sprite);

    public override void UpdateState(SaleContext context)
    {
        onAppliedState.InvokeSafely(name, context, nameof(SpecialSaleStep));
        context.Vis.CompleteMiscStep();
        context.RetryOrAbort(retriesAfter);
    }
}
