using System.Numerics;
using SDL;

namespace Engine;

/// <summary>What a finger on the touch screen did in the current frame.</summary>
public enum TouchPhase { Began, Moved, Stationary, Ended }

/// <summary>What a player does on the touch screen instead of pressing a button, as texts show it.</summary>
public enum TouchGesture { Tap, Hold, Drag, Pinch }

/// <summary>A finger on the touch screen. Its position is in pixels from the bottom left of the window.</summary>
public readonly record struct Touch(long FingerId, Vector2 Position, TouchPhase Phase);

/// <summary>The fingers on the touch screen, oldest first. A lifted finger stays for one frame, as ended.</summary>
public static class Touches
{
    static readonly List<Touch> touches = [];

    // Fingers that were lifted in the frame in which they began. They end in the next, so that both phases are seen.
    static readonly HashSet<long> endingNextFrame = [];

    public static int Count => touches.Count;

    public static Touch Get(int index) => touches[index];

    internal static void BeginFrame()
    {
        touches.RemoveAll(static touch => touch.Phase is TouchPhase.Ended);
        for (int i = 0; i < touches.Count; i++)
        {
            bool isEnding = endingNextFrame.Remove(touches[i].FingerId);
            touches[i] = touches[i] with { Phase = isEnding ? TouchPhase.Ended : TouchPhase.Stationary };
        }
    }

    internal static void HandleFinger(SDL_FingerID finger, Vector2 position, TouchPhase phase)
    {
        var touch = new Touch((long)finger, position, phase);
        int index = IndexOf(touch.FingerId);
        if (index < 0)
        {
            if (phase is TouchPhase.Began) touches.Add(touch);
            return;
        }

        bool beganThisFrame = touches[index].Phase is TouchPhase.Began;
        if (beganThisFrame && phase is TouchPhase.Ended) endingNextFrame.Add(touch.FingerId);
        else endingNextFrame.Remove(touch.FingerId);

        touches[index] = beganThisFrame ? touch with { Phase = TouchPhase.Began } : touch;
    }

    static int IndexOf(long fingerId)
    {
        for (int i = 0; i < touches.Count; i++)
        {
            if (touches[i].FingerId == fingerId) return i;
        }
        return -1;
    }
}
