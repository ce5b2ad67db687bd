using Engine;
using Framework;

namespace Game;

/// <summary>Sets one true/false parameter of an animator, for events that only carry the value.</summary>
public sealed class AnimationBoolSetter : Component, IContentComponent
{
    public required Animator animator;
    [AnimationParameterName] public string boolName = "myBool";

    public void SetBool(bool value) => animator.Set(boolName, value);
}

/// <summary>Counts up a parameter of an animator, by which its layers can step through their clips.</summary>
public sealed class AnimatorIntIncrementer : Component, IContentComponent
{
    public required Animator animator;
    [AnimationParameterName] public string intParameterName = "MyIntParameter";

    public void Advance() => animator.Set(intParameterName, animator.GetFloat(intParameterName) + 1);
}

/// <summary>Tells the animator of a dog what the player's hand is doing.</summary>
public sealed class DogController : Component, IContentComponent
{
    const string HoveringParameter = "hovering", PettingParameter = "petting";

    public required Animator Dog;

    public void hovering() => Dog.Set(HoveringParameter, true);
    public void notHovering() => Dog.Set(HoveringParameter, false);
    public void petting() => Dog.Set(PettingParameter, true);
    public void pettingFalse() => Dog.Set(PettingParameter, false);
}

/// <summary>Fires the same trigger on many animators.</summary>
public sealed class SetTriggerInChildren : Component, IContentComponent
{
    [AnimationParameterName] public required string TriggerName;

    /// <summary>The animators, or null for all active ones at and below the component's object.</summary>
    public Animator[]? animators;

    public void SetTriggers()
    {
        foreach (var animator in animators ?? [.. Object.GetAll<Animator>(activeOnly: true)])
            animator.SetTrigger(TriggerName);
    }
}

/// <summary>Puts the looping clips of many animators at random phases, so that a group does not move in step.</summary>
public sealed class GenericAnimationOffset : Component, IContentComponent
{
    /// <summary>The range of the phases, as fractions of a clip.</summary>
    public float minOffset, maxOffset = 0.2f;

    /// <summary>The animators, or null for all active ones at and below the component's object.</summary>
    public Animator[]? animators;

    public void SetOffsets()
    {
        foreach (var animator in animators ?? [.. Object.GetAll<Animator>(activeOnly: true)])
            animator.SetCycleOffset(Rng.PresentationSource.NextFloat(minOffset, maxOffset));
    }

    protected override void OnEnabled() => SetOffsets();
}

/// <summary>Gives one layer of an animator full weight and all others none.</summary>
public sealed class SetLayerWeightOnEnable : Component, IContentComponent
{
    public required Animator animator;
    [AnimationLayerName] public string layerNameToEnable = "";
    public bool doItOnEnable = true;

    public void SetLayerWeight() => SetLayerWeight(layerNameToEnable);

    /// <summary>Shows only the layer of a name. A name that no layer has hides them all.</summary>
    public void SetLayerWeight([AnimationLayerName] string layerName)
    {
        foreach (var layer in animator.Layers) layer.Weight = layer.Name == layerName ? 1 : 0;
    }

    protected override void OnEnabled()
    {
        if (doItOnEnable) SetLayerWeight();
    }
}

/// <summary>Base class of components that blend in a layer of an animator.</summary>
public abstract class LayerBlender : Component, IContentComponent
{
    public required Animator animator;

    /// <summary>The name of the layer.</summary>
    [AnimationLayerName] public required string layer;

    AnimationLayer? found;

    /// <summary>The weight of the layer, from 0 to 1.</summary>
    protected float Weight
    {
        get => found?.Weight ?? 0;
        set => found?.Weight = value;
    }

    protected override void OnStarted()
    {
        found = animator.FindLayer(layer);
        if (found is not null) return;

        string[] names = [.. animator.Layers.Select(static one => one.Name)];
        Log.Warning($"{this} finds no layer '{layer}'{Spelling.SuggestOrList(layer, names)}");
    }
}

/// <summary>
/// Blends in a layer of an animator, by which a character ducks, while its collider is in a duck area.
/// </summary>
public sealed class DuckOnCollision : LayerBlender
{
    /// <summary>The tag of the objects whose trigger volumes are duck areas.</summary>
    public const string DUCK_AREA = "DuckArea";

    /// <summary>The character's collider.</summary>
    public required Collider feet;

    /// <summary>The object whose trigger volume is the duck area, or null for all with the tag.</summary>
    public SceneObject? area;

    /// <summary>The weight of the layer in a duck area.</summary>
    public float duckStrength = 0.7f;

    public float toDuckDuration = 1.2f, toUnDuckDuration = 0.8f;

    Tween? blend;

    protected override void OnEnabled()
    {
        feet.OnTriggerEntered += Duck;
        feet.OnTriggerExited += StandUp;
    }

    protected override void OnDisabled()
    {
        feet.OnTriggerEntered -= Duck;
        feet.OnTriggerExited -= StandUp;
        blend?.Stop();
    }

    void Duck(Collider volume)
    {
        if (IsDuckArea(volume)) BlendTo(duckStrength, toDuckDuration);
    }

    void StandUp(Collider volume)
    {
        if (IsDuckArea(volume)) BlendTo(0, toUnDuckDuration);
    }

    bool IsDuckArea(Collider volume) => area is null ? volume.Object.Tag == DUCK_AREA : volume.Object == area;

    void BlendTo(float target, float seconds)
    {
        blend?.Stop();
        float start = Weight;
        blend = Tween.Run(
            this, seconds, progress => Weight = float.Lerp(start, target, progress), Easing.Linear,
            usesScaledTime: true);
    }
}

/// <summary>Blends in a layer of a walker's animator by the slope of the floor, for example to lean into it.</summary>
public sealed class SetAnimationLayerOnSlope : LayerBlender
{
    /// <summary>How far behind and before the walker the floor is measured, in metres.</summary>
    public float backwardsOffset, forwardOffset = 0.3f;

    /// <summary>The rate, per second, at which the weight approaches its target.</summary>
    public required float smoothing;

    /// <summary>The weight by the slope, which is 1 straight up and -1 straight down.</summary>
    public required Curve layerWeightPerTiltAnimationCurve;

    float _lastBlendAmount;

    protected override void OnLateUpdate()
    {
        var forward = Object.Forward;
        if (!FloorRaycaster.Raycast(Object, forward * forwardOffset, out var front)) return;
        if (!FloorRaycaster.Raycast(Object, -forward * backwardsOffset, out var back)) return;

        float rise = front.Y - back.Y;
        float length = MathF.Sqrt(rise * rise + MathF.Pow(forwardOffset + backwardsOffset, 2));
        float tilt = length > 0 ? rise / length : 0;
        float target = Math.Clamp(layerWeightPerTiltAnimationCurve.Evaluate(tilt), 0, 1);
        _lastBlendAmount = float.Lerp(_lastBlendAmount, target, 1 - MathF.Exp(-smoothing * Clock.Delta));
        Weight = _lastBlendAmount;
    }
}

/// <summary>Varies what a seagull does, so that no two of them move alike.</summary>
public sealed class SeagullController : Component, IContentComponent
{
    const string IdleEvent = "idle";
    const string IdleParameter = "Idle", ClickTrigger = "Click", ClickParameter = "Meme";
    const int IdleVariants = 3;

    /// <summary>The animator whose first layer idles.</summary>
    public required Animator anim;

    /// <summary>Picks one of the ways to idle. Clips call it with the event "idle".</summary>
    public void idle() => anim.Set(IdleParameter, Rng.PresentationSource.Next(IdleVariants));

    /// <summary>Lets the seagull react to a click, in a random way.</summary>
    public void clicked()
    {
        anim.SetTrigger(ClickTrigger);
        anim.Set(ClickParameter, Rng.PresentationSource.NextSingle());
    }

    protected override void OnStarted()
    {
        var layer = anim.Layers[0];
        layer.Time = Rng.PresentationSource.NextFloat(0, layer.Length);
    }

    protected override void OnEnabled() => anim.OnClipEvent += OnClipEvent;
    protected override void OnDisabled() => anim.OnClipEvent -= OnClipEvent;

    void OnClipEvent(string name)
    {
        if (name == IdleEvent) idle();
    }
}
