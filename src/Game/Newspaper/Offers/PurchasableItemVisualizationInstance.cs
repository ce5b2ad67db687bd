using Engine;
using Framework;

namespace Game;

/// <summary>The picture of an offer in its slot, which reacts to what the player does with the offer.</summary>
public sealed class PurchasableItemVisualizationInstance : Image
{
    const float LiftSeconds = 0.09f, SelectedScale = 1.06f, SoldAlpha = 0.45f;

    readonly PurchasableItemVisualization template;
    readonly Refusal refusal;
    Tween? lift;

    public PurchasableItemVisualizationInstance(PurchasableItemVisualization template) : base(template.picture)
    {
        this.template = template;
        refusal = new(this);
        Anchor = Anchors.Fill;
        IsHitTarget = false;
    }

    /// <summary>Shows at once whether the offer can still be bought.</summary>
    public void Init(bool isForSale) => Alpha = isForSale ? 1 : SoldAlpha;

    /// <summary>Reacts to a purchase.</summary>
    public void Purchase()
    {
        Play(template.purchase, "sound_Scissors");
        Tween.Run(this, LiftSeconds, progress => Alpha = float.Lerp(1, SoldAlpha, progress));
    }

    /// <summary>Reacts to a press that bought nothing.</summary>
    public void Click()
    {
        Play(template.noPurchase, "sound_Denied");
        refusal.Show();
    }

    /// <summary>Reacts to the offer's getting or losing the focus.</summary>
    public void SetSelect(bool isSelected)
    {
        float start = LocalScale.X;
        float end = isSelected && !UIMotion.IsReduced ? SelectedScale : 1;
        lift?.Stop();
        lift = Tween.Run(this, LiftSeconds, progress => LocalScale = new(float.Lerp(start, end, progress)));
    }

    static void Play(AudioEffect? own, string usual)
    {
        if (own is null) UISounds.Play(usual);
        else own.Play();
    }
}
