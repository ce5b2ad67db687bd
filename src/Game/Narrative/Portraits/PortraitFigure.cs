using Engine;

namespace Game;

/// <summary>
/// A UI element that shows a live character from the chest up, cut out of its background. The figure is rendered only
/// while the element is active.
/// </summary>
sealed class PortraitFigure : RawImage
{
    const string Studio = "portrait";           // the model with the camera shot and the light
    const float FrameRate = 30;
    const float TurnDegrees = 170;              // facing the camera, and a little towards the text at the right

    readonly Person person = new(cycleOffset: 0) { LocalAngles = new(0, TurnDegrees, 0) };
    string pose = "";

    /// <param name="recipe">The figure's recipe in <c>content/models</c>.</param>
    public PortraitFigure(string recipe) : base(recipe)
    {
        IsHitTarget = false;
        person.Animator.UsesScaledTime = false;         // a screen may show the figure while the game is paused
        Add(new RenderingControl(this));
    }

    /// <summary>The looping animation clip that poses the whole figure, or "" for none.</summary>
    public string Pose
    {
        get => pose;
        set
        {
            pose = value;
            UpdatePose();
        }
    }

    /// <summary>Whether the figure's mouth moves.</summary>
    public bool IsTalking
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            UpdatePose();
        }
    }

    /// <summary>Creates the set-up in which a figure is rendered: a camera and a soft light.</summary>
    static SceneObject CreateStudio()
    {
        var light = ModelLibrary.Recipes.Build(Studio, ModelLibrary.Moods.CreateMood("noon"));
        var view = Diorama.CreateCamera(ModelLibrary.Recipes.GetShots(Studio).First());
        var camera = view.Get<Camera>()!;
        camera.IsCutout = true;
        camera.MinAspect = 0;
        camera.Quality = Screen.Quality with { ShadowMapSize = 512, ReflectionDownscale = 0, IsTimeSliced = false };
        return new(Studio) { Components = [new LampGroup(light.Lamps)], Children = [view] };
    }

    void UpdatePose() => person.Pose = IsTalking ? [pose, "portrait-talk"] : [pose];

    /// <summary>Renders a figure while its element is active. Without a window nothing is rendered.</summary>
    sealed class RenderingControl(PortraitFigure figure) : Component
    {
        OffScreenRenderer? renderer;

        protected override void OnCreated() => _ = Dress();

        protected override void OnEnabled()
        {
            if (!Window.IsOpen) return;

            renderer ??= OffScreenRenderer.RenderObjectOffScreen(figure.person, figure, CreateStudio());
            renderer.UsesScaledTime = false;
            renderer.Object.Active = true;
            figure.Target = renderer.Play(FrameRate).GetTexture();
        }

        protected override void OnDisabled()
        {
            renderer?.Stop();
            renderer?.Object.Active = false;
        }

        protected override void OnDestroyed() => renderer?.Object.Destroy();

        async Task Dress()
        {
            if (Window.IsOpen) figure.person.Mesh = await PortraitMeshes.Get(figure.Name);
        }
    }
}
