using System.Numerics;
using Engine;

namespace Game;

/// <summary>What can be seen while there is nothing else to see: a page with one line on it, a wren on its way, and something worth knowing.</summary>
public sealed class LoadingScreenView : SolidRectangle
{
    /// <param name="goesOn">Takes over from the last one without a change: a restart ends everything else.</param>
    public LoadingScreenView(bool goesOn = false)
    {
        (Anchor, Colour, IsHitTarget) = (Anchors.Fill, UIColours.Paper, true);
        Add(new Image("kit/paper-grain") { Anchor = Anchors.Fill, Fit = Fit.Tile });
        var title = Add(new Title(Text.Key("Loading_Title"), 40) { Offset = new(0, -50) });
        Add(new HintDisplay(goesOn) { Offset = new(0, -130), Colour = UIColours.SoftInk });
        var wren = Add(new Image("wren") { Size = new(200, 200), Pivot = new(0.5f, 0.08f) });
        Add(new Hopping(wren, title, goesOn));
    }

    /// <summary>Along the line and back, two hops at a time.</summary>
    sealed class Hopping(Image wren, Label title, bool goesOn) : Component
    {
        const float RoundSeconds = 7, Way = 260, Height = 34, Ground = -38;
        const int Hops = 12;

        [CarriedOver("a cover goes on")] static int wording;
        [CarriedOver("a cover goes on")] static float place;

        Tween? hops;

        protected override void OnEnabled()
        {
            title.PickVariant();
            if (goesOn) title.Variant = wording; else (wording, place) = (title.Variant, 0);
            float from = place;
            hops = new Tween(wren, RoundSeconds, share => Place(place = (from + share) % 1)) { Ease = Easing.Linear, Loops = Tween.Forever }.Play();
        }

        protected override void OnDisabled() => hops?.Stop();

        void Place(float share)
        {
            int direction = share < 0.5f ? 1 : -1;
            float hop = share * Hops % 1, air = MathF.Sin(hop * MathF.PI);
            float way = (MathF.Floor(share * Hops) + Easing.InOutQuad(hop)) / Hops;         // of a round
            wren.Offset = new(Way * (1 - MathF.Abs(4 * way - 2)), Ground + Height * air);
            wren.LocalScale = new Vector3(direction * (1 - 0.05f * air), 1 + 0.06f * air, 1);
        }
    }
}
