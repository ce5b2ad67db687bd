using Engine;

namespace Game;

/// <summary>
/// A UI element that shows a live character from the chest up inside an arch. A hat or an umbrella may stand out over
/// the arch's curve. The figure is rendered only while the element is active.
/// </summary>
sealed class PortraitFigure : UIObject
{
    // As fractions of the arch's size: the image of the figure, and the parts of it that can be seen.
    static readonly Anchors image = new(new(-0.206f, 0.03f), new(1.206f, 1.224f));
    static readonly Anchors betweenWalls = new(new(0.036f, 0.03f), new(0.96f, 0.58f));
    static readonly Anchors aboveWalls = new(new(-0.206f, 0.58f), new(1.206f, 1.224f));

    const string Studio = "portrait";           // the model with the camera shot and the light
    const float FrameRate = 30;
    const float TurnDegrees = 170;              // facing the camera, and a little towards the text at the right

    readonly RawImage[] views;
    readonly Person person = new(cycleOffset: 0) { LocalAngles = new(0, TurnDegrees, 0) };
    readonly RenderingControl rendering;
    string pose = "";

    /// <param name="recipe">The figure's recipe in <c>content/models</c>.</param>
    public PortraitFigure(string recipe) : base(recipe)
    {
        Anchor = Anchors.Fill;
        views = [AddView(betweenWalls), AddView(aboveWalls)];
        person.Animator.UsesScaledTime = false;         // a screen may show the figure while the game is paused
        rendering = new(this);
        Add(rendering);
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

    /// <summary>
    /// Renders the figure once, out of sight, so that it can appear without a long frame. Call it behind a loading
    /// screen, once the element is laid out.
    /// </summary>
    public Task Prepare() => rendering.Prepare();

    /// <summary>Creates the set-up in which a figure is rendered: a camera and a soft light.</summary>
    static SceneObject CreateStudio()
    {
        var light = ModelLibrary.Recipes.Build(Studio, ModelLibrary.Moods.CreateMood("noon"));
        var view = Diorama.CreateCamera(ModelLibrary.Recipes.GetShots(Studio).First());
        var camera = view.Get<Camera>()!;
        camera.IsCutout = true;
        camera.MinAspect = 0;
        camera.Quality = Screen.Quality with
        {
            ShadowMapSize = 512,
            ReflectionDownscale = 0,
            ProxyShadowDownscale = 0,
            IsTimeSliced = false,
        };
        return new(Studio) { Components = [new LampGroup(light.Lamps)], Children = [view] };
    }

    /// <summary>Adds a window on a part of the image.</summary>
    RawImage AddView(Anchors part)
    {
        var view = new RawImage
        {
            Anchor = new((image.Min - part.Min) / part.Span, (image.Max - part.Min) / part.Span), IsHitTarget = false,
        };
        Add(new UIObject { Anchor = part, ClipsChildren = true, Children = [view] });
        return view;
    }

    void UpdatePose() => person.Pose = IsTalking ? [pose, "portrait-talk"] : [pose];

    /// <summary>Renders a figure while its element is active. Without a window nothing is rendered.</summary>
    sealed class RenderingControl(PortraitFigure figure) : Component
    {
        OffScreenRenderer? renderer;
        Task dressing = Task.CompletedTask;

        public async Task Prepare()
        {
            if (!Window.IsOpen || renderer is not null) return;

            renderer = CreateRenderer();
            await dressing;
            renderer.RenderFrame();
            renderer.Object.Active = IsRunning;
        }

        protected override void OnCreated() => dressing = Dress();

        protected override void OnEnabled()
        {
            if (!Window.IsOpen) return;

            renderer ??= CreateRenderer();
            renderer.Object.Active = true;
            foreach (var view in figure.views) view.Target = renderer.GetTexture();
            renderer.Play(FrameRate);
        }

        protected override void OnDisabled()
        {
            renderer?.Stop();
            renderer?.Object.Active = false;
        }

        protected override void OnDestroyed() => renderer?.Object.Destroy();

        OffScreenRenderer CreateRenderer()
        {
            var created = OffScreenRenderer.RenderObjectOffScreen(figure.person, figure.views[0], CreateStudio());
            created.UsesScaledTime = false;
            return created;
        }

        async Task Dress()
        {
            if (!Window.IsOpen) return;

            var body = await PortraitBody.Get(figure.Name);
            figure.person.HoldsUmbrella = body.HoldsUmbrella;
            figure.person.Mesh = body.Mesh;
        }
    }
}
