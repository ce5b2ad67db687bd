using Engine;

namespace Game;

// The choice of the live drag camera among all enabled ones, and the hand-over from one to the next.
public sealed partial class DragableCamera
{
    const int LiveRigPriority = 1, IdleRigPriority = 0;

    static readonly List<DragableCamera> _instances = [];       // in the order in which they were enabled
    static GameplayCameraTransition defaultTransition = new();
    static GameplayCameraTransition? tempTransition;

    /// <summary>The rank that the drag camera starts with. A camera with a negative one is never live.</summary>
    public int priority = 1;

    int? _currentPriority;
    bool _setAsCutsceneCamera;

    /// <summary>Raised when another drag camera, or none, becomes the live one.</summary>
    public static event Action? OnInstanceChanged;

    /// <summary>The live drag camera, which the player sees through and moves, or null if there is none.</summary>
    public static DragableCamera? Instance
    {
        get;
        set
        {
            if (value == field) return;

            var previous = field;
            previous?.StopAsInstance();
            field = value;
            value?.StartAsInstance(previous ?? value);
            OnInstanceChanged.InvokeSafely(nameof(DragableCamera));
        }
    }

    /// <summary>The drag camera's present rank. Setting it decides anew which drag camera is live.</summary>
    public int CurrentPriority
    {
        get => _setAsCutsceneCamera ? int.MaxValue : _currentPriority ?? priority;
        set
        {
            _currentPriority = value;
            UpdateInstance();
        }
    }

    /// <summary>Sets the blend for all future changes of the live drag camera.</summary>
    public static void SetTransitionParameters(GameplayCameraTransition transition) => defaultTransition = transition;

    /// <summary>Sets the blend for the next change of the live drag camera only.</summary>
    public static void SetTempTransitionParameters(GameplayCameraTransition transition) => tempTransition = transition;

    /// <summary>Returns the enabled drag camera that started with the highest rank; among equals, the first.</summary>
    public static DragableCamera? GetHighestBasePriorityInstance() =>
        _instances.MaxBy(static camera => camera.priority);

    /// <summary>Makes the enabled drag camera with the highest rank live; among equals, the first.</summary>
    public static void UpdateInstance() => Instance = _instances
        .Where(static camera => camera.Object.IsActiveInWorld && camera.CurrentPriority >= 0)
        .MaxBy(static camera => camera.CurrentPriority);

    /// <summary>Makes the drag camera outrank all others, until <see cref="ToGameplayCamera"/> is called.</summary>
    public void SetAsCutsceneCamera()
    {
        _setAsCutsceneCamera = true;
        UpdateInstance();
    }

    /// <summary>Gives a drag camera that served a cutscene its ordinary rank back.</summary>
    public void ToGameplayCamera()
    {
        _setAsCutsceneCamera = false;
        UpdateInstance();
    }

    protected override void OnEnabled()
    {
        _instances.Add(this);
        MyVirtualCamera.Priority = IdleRigPriority;
        if (Instance is null || CurrentPriority > Instance.CurrentPriority) UpdateInstance();
    }

    protected override void OnDisabled()
    {
        _instances.Remove(this);
        EndInstantPlacement();
        if (Instance == this) UpdateInstance();
    }

    void StartAsInstance(DragableCamera previous)
    {
        // A first camera hands over to itself, so it must stand at its start point by then.
        Setup();

        // A cutscene sets the blends of its cameras itself.
        if (!CutsceneCamera.IsActive)
        {
            var transition = tempTransition ?? defaultTransition;
            tempTransition = null;
            transition.Set(this, previous.Object.Position);
        }

        Delta = default;
        InstanceDelta = default;
        MyVirtualCamera.Priority = LiveRigPriority;
        UpdateCachedPositions();
    }

    void StopAsInstance()
    {
        Delta = default;
        MyVirtualCamera.Priority = IdleRigPriority;
    }
}
