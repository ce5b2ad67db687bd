using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// The content of a loading screen: a full-screen page with a title line, a hopping wren and a hint. The title lines
/// take turns, beginning with a random one.
/// </summary>
public sealed class LoadingScreenView : SolidRectangle
{
    /// <param name="continuesPrevious">Keeps the previous title, hint and animation, to bridge a restart.</param>
    public LoadingScreenView(bool continuesPrevious = false)
    {
        Anchor = Anchors.Fill;
        Colour = UIColours.Paper;
        IsHitTarget = true;

        Add(new Image("kit/paper-grain") { Anchor = Anchors.Fill, Fit = Fit.Tile });
        var title = Add(new Title(Text.Key("Loading_Title"), 40) { Offset = new(0, -50) });
        Add(new HintDisplay(continuesPrevious) { Offset = new(0, -130), Colour = UIColours.SoftInk });
        var wren = Add(new Image("wren") { Size = new(200, 200), Pivot = new(0.5f, 0.08f) });
        Add(new LoadingAnimation(wren, title, continuesPrevious));
    }

    /// <summary>Shows the loading screen's next title line and makes the wren hop back and forth along it.</summary>
    sealed class LoadingAnimation(Image wren, Label title, bool continuesPrevious) : Component
    {
        const float LoopSeconds = 7;
        const int HopsPerLoop = 12;
        const float HalfPathLength = 260, HopHeight = 34, GroundY = -38;

        [CarriedOver("the loading screen continues across a restart")] static int titleVariant = Rng.Wording();
        [CarriedOver("the loading screen continues across a restart")] static float loopProgress;

        Tween? loop;

        protected override void OnEnabled()
        {
            if (!continuesPrevious)
            {
                titleVariant++;
                loopProgress = 0;
            }

            title.Variant = titleVariant;

            float start = loopProgress;
            loop = new Tween(wren, LoopSeconds, progress => PoseWren((start + progress) % 1))
            {
                Ease = Easing.Linear, Loops = Tween.Forever,
            }.Play();
        }

        protected override void OnDisabled() => loop?.Stop();

        void PoseWren(float progress)
        {
            loopProgress = progress;

            float hopProgress = progress * HopsPerLoop % 1;
            float height = MathF.Sin(hopProgress * MathF.PI);
            float travelled = (MathF.Floor(progress * HopsPerLoop) + Easing.InOutQuad(hopProgress)) / HopsPerLoop;
            wren.Offset = new(HalfPathLength * (1 - MathF.Abs(4 * travelled - 2)), GroundY + HopHeight * height);

            // Faces the way it travels, and stretches in the air.
            int direction = progress < 0.5f ? 1 : -1;
            wren.LocalScale = new Vector3(direction * (1 - 0.05f * height), 1 + 0.06f * height, 1);
        }
    }
}
