using Engine;

namespace Framework;

/// <summary>
/// Plays vibrations on the gamepad or the touch device in use. It mixes all that play at once, and sends the mix in
/// short pulses, so that a vibration ends by itself.
/// </summary>
public sealed class HapticPlayer() : DeviceSpecificController(RealControllerType.Joystick | RealControllerType.Touch)
{
    /// <summary>The seconds that each sample of a vibration lasts.</summary>
    public const float TimeStep = 1 / 24f;

    readonly List<HapticEffectPlayer> _currentEffectPlayers = [];

    double nextStepTime;

    /// <summary>The player of the game's UI, or null while that is not loaded.</summary>
    public static HapticPlayer? Instance { get => field.Alive; private set; }

    /// <summary>
    /// The factor of the player's settings for the strength on each kind of device. Nothing vibrates until they apply.
    /// </summary>
    public static float hapticStrengthMultiplierGamepad { get; set; }

    /// <inheritdoc cref="hapticStrengthMultiplierGamepad"/>
    public static float hapticStrengthMultiplierTouch { get; set; }

    public IJoystickApplier _gamePadApplier { get; set; } = new DefaultJoystickApplier();
    public IJoystickApplier _touchApplier { get; set; } = new EmptyJoystickApplier();

    static float HapticStrengthMultiplier =>
        ControllerManager.IsTouch ? hapticStrengthMultiplierTouch : hapticStrengthMultiplierGamepad;

    IJoystickApplier CurrentApplier => ControllerManager.IsTouch ? _touchApplier : _gamePadApplier;

    /// <summary>
    /// Starts a vibration. The same one can play several times at once. While keyboard and mouse are in use, only those
    /// that loop start, and are felt once the player takes up another device.
    /// </summary>
    public void Play(HapticAsset effect)
    {
        if (IsRunning || effect.loops) _currentEffectPlayers.Add(new(effect));
    }

    /// <summary>Ends a vibration with its next step, however often it plays.</summary>
    public void Stop(HapticAsset effect)
    {
        foreach (var player in _currentEffectPlayers)
        {
            if (player.Effect == effect) player.Cancel();
        }
    }

    protected override void OnCreated()
    {
        Instance = this;
        base.OnCreated();
    }

    protected override void OnEnabled() => _currentEffectPlayers.RemoveAll(static player => player.IsComplete);
    protected override void OnDisabled() => _currentEffectPlayers.RemoveAll(static player => !player.Effect.loops);

    protected override void OnLateUpdate()
    {
        if (_currentEffectPlayers.Count == 0 || Clock.UnscaledTime < nextStepTime) return;

        nextStepTime = Clock.UnscaledTime + TimeStep;
        var buffer = new HapticBuffer();
        foreach (var player in _currentEffectPlayers) player.ApplyToThenIncrement(ref buffer);
        _currentEffectPlayers.RemoveAll(static player => player.IsComplete);

        CurrentApplier.SetVibration(
            Math.Clamp(buffer.coarseStrength, 0, 1) * HapticStrengthMultiplier,
            Math.Clamp(buffer.fineStrength, 0, 1) * HapticStrengthMultiplier);
    }

    /// <summary>One vibration that plays, and how far it has come.</summary>
    sealed class HapticEffectPlayer(HapticAsset effect)
    {
        int currentIndex;
        bool isCanceled;

        public HapticAsset Effect => effect;

        public bool IsComplete => isCanceled || effect.IsComplete(currentIndex);

        public void Cancel() => isCanceled = true;

        public void ApplyToThenIncrement(ref HapticBuffer buffer) => effect.ApplyTo(ref buffer, currentIndex++);
    }
}
