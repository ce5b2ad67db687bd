using System.Numerics;
using Engine;

namespace Game;

/// <summary>The movements of an interface that is made of paper: it unfolds, is stamped and put away.</summary>
public static class UIMotion
{
    // in seconds
    public const float HoverSeconds = 0.09f, PressSeconds = 0.06f, ReleaseSeconds = 0.14f, UnfoldSeconds = 0.26f, FoldSeconds = 0.16f;
    const float Blow = 0.12f, Count = 0.4f, Fade = 0.12f;

    const float Tilt = 4, BlowFrom = 1.6f, Bounce = 0.12f;

    /// <summary>For players who feel ill: things fade, and keep still.</summary>
    [field: CarriedOver("the player's choice")] public static bool IsReduced { get; set; }

    /// <summary>Switches a part on; it stands up from its lower edge.</summary>
    public static Tween Unfold(this UIObject part, float delay = 0)
    {
        Tween.FinishAll(part);
        part.Active = true;
        part.LayOut();
        if (IsReduced) return Tween.Run(part, Fade, share => part.Alpha = share, delay: delay);
        var place = part.Offset;
        return Tween.Run(part, UnfoldSeconds, share => Stand(part, place, share), Easing.OutBack, delay);
    }

    /// <summary>A part lies down, and is switched off.</summary>
    public static Tween Fold(this UIObject part)
    {
        Tween.FinishAll(part);
        part.IsLeaving = true;
        var place = part.Offset;
        return IsReduced
            ? Tween.Run(part, Fade, share => part.Alpha = 1 - share, done: Leave)
            : Tween.Run(part, FoldSeconds, share => Stand(part, place, 1 - share), Easing.InCubic, done: Leave);

        void Leave()
        {
            part.Active = part.IsLeaving = false;
            part.Alpha = 1;
            Stand(part, place, 1);
        }
    }

    /// <summary>Comes down on the page from the player's hand.</summary>
    public static Tween StampDown(this UIObject part)
    {
        Tween.FinishAll(part);
        part.Active = true;
        return Tween.Run(part, IsReduced ? Fade : Blow, share =>
        {
            part.Alpha = share;
            if (!IsReduced) part.LocalScale = new(float.Lerp(BlowFrom, 1, share));
        }, Easing.InCubic);
    }

    /// <summary>Counts from one number to another, and jumps a little at the end.</summary>
    public static Tween CountTo(this Label number, int from, int to)
    {
        Tween.FinishAll(number);
        return Tween.Run(number, Count, share =>
        {
            number.Text = Text.Number((int)MathF.Round(float.Lerp(from, to, share)));
            if (!IsReduced) number.LocalScale = new(1 + Bounce * MathF.Sin(share * MathF.PI));
        }, Easing.OutCubic);
    }

    /// <param name="share">0 lies flat, 1 stands.</param>
    static void Stand(UIObject part, Vector2 place, float share)
    {
        part.LocalScale = new(1, share, 1);
        part.LocalAngles = new(0, 0, Tilt * (1 - share));
        part.Offset = place - new Vector2(0, part.Height * part.Pivot.Y * (1 - share));
    }
}
