using System.Collections;
using Engine;
using static Game.CutsceneCamera;

namespace Game;

/// <summary>
/// The ways to change the camera: by a blend or a cut through black, to a cutscene camera or back to the player's.
/// "Here" also places the player's camera where the view was.
/// </summary>
public enum TransitionType
{
    ToCutsceneCamera, ToCutsceneCameraHere, CutToCutsceneCamera, CutToCutsceneCameraHere,
    ToGameplay, ToGameplayHere, CutToGameplay, CutToGameplayHere,
}

/// <summary>A piece of a scripted sequence that changes the camera, and can wait as long as the change takes.</summary>
public sealed class SetCutsceneCameraEmote : IEmoteAction, ICompletionYielder
{
    /// <summary>The name of the cutscene camera. "this" stands for the name of the object that plays.</summary>
    [CameraName(AllowsThis = true)] public string cameraName = "";

    public CameraBlendStyle style;

    /// <summary>The duration of the blend, in seconds. Cuts through black have their own.</summary>
    public float duration;

    public bool wantsToYield = true;
    public TransitionType transitionType;

    double finishTime = double.MaxValue;        // on the real clock

    public bool IsComplete => Clock.UnscaledTime >= finishTime;

    bool ICompletionYielder.WantsToYield => wantsToYield;

    bool IsCutThroughBlack => transitionType
        is TransitionType.CutToCutsceneCamera or TransitionType.CutToCutsceneCameraHere
        or TransitionType.CutToGameplay or TransitionType.CutToGameplayHere;

    public void Setup(EmoteContext context)
    {
        float blendSeconds = style is CameraBlendStyle.Cut ? 0 : duration;
        finishTime = Clock.UnscaledTime + (IsCutThroughBlack ? CutDuration : blendSeconds);
    }

    public void Emote(EmoteContext context)
    {
        bool isOwnCamera = cameraName.Equals("this", StringComparison.OrdinalIgnoreCase);
        string name = isOwnCamera ? context.EmoteActor?.Name ?? "" : cameraName;

        if (transitionType is TransitionType.ToCutsceneCamera) SetCamera(name, style, duration);
        else PlayRoutine(name, GetRoutine(name));
    }

    public void StopEmote(EmoteContext context) => finishTime = 0;

    IEnumerator GetRoutine(string name) => transitionType switch
    {
        TransitionType.ToCutsceneCameraHere => SetCameraHere(name, style, duration),
        TransitionType.CutToCutsceneCamera => CutToCamera(name),
        TransitionType.CutToCutsceneCameraHere => CutToCameraHere(name),
        TransitionType.ToGameplay => ToGameplayCamera(style, duration),
        TransitionType.ToGameplayHere => ToGameplayCameraHere(style, duration),
        TransitionType.CutToGameplay => CutToGameplayCamera(),
        _ => CutToGameplayCameraHere(),
    };
}

/// <summary>A piece of a scripted sequence that plays a cutscene timeline, and can wait until it has stopped.</summary>
public sealed class TimelineEmoteAction : IEmoteAction, ICompletionYielder, IValidatableEmote
{
    /// <summary>The timeline to play. By default, the one that the director holds.</summary>
    public Timeline? timelineAsset;

    public bool waitForTimelineStopped = true;

    /// <summary>
    /// The director to play on. By default, the first at or below the object that plays the sequence, or else that of
    /// the scene's first layer.
    /// </summary>
    public TimelineDirector? playableDirector { get => field.Alive; set; }

    public bool IsComplete => playableDirector is not { IsPlaying: true } || playableDirector.Timeline != timelineAsset;
    public bool WantsToYield => waitForTimelineStopped;

    public void Validate(EmoteContext context)
    {
        playableDirector ??= context.EmoteActor?.GetInChildren<TimelineDirector>();
        timelineAsset ??= playableDirector?.Timeline;
    }

    public void Emote(EmoteContext context)
    {
        playableDirector ??= TimeLineManager.GetTrackDirector(0);
        if (timelineAsset is not null) playableDirector?.Play(timelineAsset);
    }

    public void StopEmote(EmoteContext context)
    {
        if (!IsComplete) playableDirector!.Stop();
    }
}

/// <summary>A piece of a scripted sequence that starts an object's prepared move, and waits for its end.</summary>
public sealed class MoveToFromEmote : IEmoteAction, ICompletionYielder, IValidatableEmote
{
    bool hasArrived;

    /// <summary>The move to start. By default, that of the object which plays the sequence.</summary>
    public MoveToOrFromPosition? moveToOrFromPosition { get => field.Alive; set; }

    public bool IsComplete => hasArrived || moveToOrFromPosition is null;

    public void Validate(EmoteContext context) =>
        moveToOrFromPosition ??= context.EmoteActor?.Get<MoveToOrFromPosition>();

    public void Setup(EmoteContext context)
    {
        hasArrived = false;
        moveToOrFromPosition?.onComplete += OnArrived;
    }

    public void Emote(EmoteContext context) => moveToOrFromPosition?.Drive();
    public void Dispose() => moveToOrFromPosition?.onComplete -= OnArrived;

    void OnArrived() => hasArrived = true;
}
