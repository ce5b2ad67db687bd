using System.Numerics;
using Engine;

namespace Game;

/// <summary>What can be seen while there is nothing else to see: a blank page, a wren on its way, and something worth knowing.</summary>
public sealed class CoverPicture : Flat
{
    readonly Image wren = new("wren") { Size = new(230, 230), Pivot = new(0.5f, 0.08f) };

    public CoverPicture()
    {
        (Anchor, Colour, CatchesPointer) = (Anchors.Fill, Tone.Paper, true);
        Add(new Image("kit/paper-grain") { Anchor = Anchors.Fill, Fit = Fit.Tile });
        Add(wren);
        Add(new HintDisplay { Offset = new(0, -150), Size = new(900, 120), Align = Anchors.Top });
        Add(new Hopping(wren));
    }

    /// <summary>Two hops and a look around.</summary>
    sealed class Hopping(Image wren) : Component
    {
        const float RoundSeconds = 1.6f, Height = 34, Lean = 7;

        Tween? hops;

        protected override void OnEnabled() => hops = new Tween(wren, RoundSeconds, Place) { Ease = Eases.Linear, Rounds = Tween.Forever }.Play();
        protected override void OnDisabled() => hops?.Stop();

        void Place(float share)
        {
            float hop = share < 0.5f ? MathF.Sin(share * 4 % 1 * MathF.PI) : 0;
            wren.Offset = new(0, Height * hop);
            wren.LocalScale = new Vector3(1 - 0.05f * hop, 1 + 0.06f * hop, 1);
            wren.LocalAngles = new(0, 0, share is > 0.7f and < 0.9f ? Lean : 0);
        }
    }
}
