using Engine;

namespace Game;

/// <summary>A piece of a scripted sequence that changes the rank of a drag camera, and so which one is live.</summary>
public sealed class SetGameplayCameraPriorityEmote : IEmoteAction
{
    public int value;

    public DragableCamera? dragableCamera { get => field.Alive; init; }

    public void Emote(EmoteContext context) => dragableCamera?.CurrentPriority = value;
}

/// <summary>A piece of a scripted sequence that sets how the view blends when the live drag camera changes.</summary>
public sealed class SetGameplayCameraTransition : IEmoteAction
{
    public GameplayCameraTransition cameraTransition = new();

    /// <summary>Whether the blend holds for the next change of camera only.</summary>
    public bool once = true;

    public void Emote(EmoteContext context)
    {
        if (once) DragableCamera.SetTempTransitionParameters(cameraTransition);
        else DragableCamera.SetTransitionParameters(cameraTransition);
    }
}
