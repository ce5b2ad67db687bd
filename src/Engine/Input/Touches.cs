using System.Numerics;
using SDL;

namespace Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended }

/// <summary>A finger on the screen, in pixels from the lower left.</summary>
public readonly record struct Touch(long FingerId, Vector2 Position, TouchPhase Phase);

/// <summary>The fingers on the screen, in the order in which they came. A lifted one is still there in the frame of its end.</summary>
public static class Touches
{
    static readonly List<Touch> all = [];
    static readonly HashSet<long> tapped = [];          // lifted in the frame in which they came: they end in the next one

    public static int Count => all.Count;
    public static Touch Get(int index) => all[index];

    internal static void BeginFrame()
    {
        for (int i = all.Count - 1; i >= 0; i--)
            if (all[i].Phase is TouchPhase.Ended) all.RemoveAt(i);
            else all[i] = all[i] with { Phase = tapped.Remove(all[i].FingerId) ? TouchPhase.Ended : TouchPhase.Stationary };
    }

    internal static void HandleFinger(SDL_FingerID finger, Vector2 position, TouchPhase phase)
    {
        var touch = new Touch((long)finger, position, phase);
        for (int i = 0; i < all.Count; i++)
        {
            if (all[i].FingerId != touch.FingerId) continue;
            bool isNew = all[i].Phase is TouchPhase.Began;
            if (isNew && phase is TouchPhase.Ended) tapped.Add(touch.FingerId); else tapped.Remove(touch.FingerId);
            all[i] = isNew ? touch with { Phase = TouchPhase.Began } : touch;
            return;
        }
        if (phase is TouchPhase.Began) all.Add(touch);
    }
}
