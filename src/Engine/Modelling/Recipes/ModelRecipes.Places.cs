using System.Numerics;

namespace Engine;

// The lines of a place's recipe that are not part of its mesh: cameras, people, hanging props and the ground.
public sealed partial class ModelRecipes
{
    const float DefaultFieldOfView = 26;        // degrees

    /// <summary>Returns the lines of a model's own recipe that begin with a command, such as "shot".</summary>
    public IEnumerable<Clause> GetLines(string model, string verb) =>
        recipes[model].Lines.Where(line => line.Name == verb);

    /// <summary>
    /// Returns whether a model's own recipe has a line that begins with a command, or with a command and a name, such
    /// as "shot menu".
    /// </summary>
    public bool HasLine(string model, string beginning)
    {
        string[] words = beginning.Split(' ');
        return GetLines(model, words[0]).Any(line => words.Length == 1 || line.Words[0] == words[1]);
    }

    /// <summary>Creates an error that points to the beginning of a model's recipe.</summary>
    public ContentError CreateError(string model, string problem) => recipes[model].Header.Line.Error(problem);

    /// <summary>Returns the named camera views, in world space, that a place's model recipe defines.</summary>
    public IEnumerable<CameraShot> GetShots(string place) => GetLines(place, "shot").Select(line => new CameraShot(
        Name: line.Words[0],
        From: ToWorld(line.VectorOf("from")),
        To: ToWorld(line.VectorOf("to")),
        FieldOfView: line.NumberOf("lens", DefaultFieldOfView)));

    /// <summary>Returns a named marker of a place's model recipe, and throws if there is none.</summary>
    /// <param name="mood">The season and weather for which the marker must count, or null for any.</param>
    public Marker GetMarker(string place, string name, Mood? mood = null)
    {
        var candidates = GetLines(place, "marker").Where(line => line.Words[0] == name);
        var line = candidates.FirstOrDefault(line => mood?.Allows(line) != false)
            ?? throw CreateError(place, $"this place needs a 'marker {name}'");

        float yaw = -line.NumberOf("turn", 0) * MathF.PI / 180;       // recipe space is mirrored in z
        return new(ToWorld(line.VectorOf("at")), Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw));
    }

    /// <summary>Returns the names of the markers in a model's own recipe.</summary>
    public IEnumerable<string> GetMarkerNames(string model) => GetLines(model, "marker").Select(line => line.Words[0]);

    /// <summary>
    /// Builds the background characters that are present at a place for a time of day, season and weather. Those of
    /// the models that it uses come along.
    /// </summary>
    public IEnumerable<Inhabitant> BuildInhabitants(string place, Mood mood)
    {
        var own = GetLines(place, "who").Where(mood.Allows).Select(line => BuildInhabitant(line, mood));
        var others =
            from line in GetLines(place, "use").Where(mood.Allows)
            from model in line.Words
            from inhabitant in BuildInhabitants(model, mood)
            select inhabitant.MovedBy(ToWorld(line.VectorOf("at")), Placement.GetWorldRotation(line));
        return own.Concat(others);
    }

    /// <summary>
    /// Builds the props, such as clouds, that hang on threads above a place for a time of day, season and weather.
    /// </summary>
    public IEnumerable<HangingProp> BuildHangingProps(string place, Mood mood) =>
        GetLines(place, "hang").Where(mood.Allows).Select(line => BuildHangingProp(line, mood));

    /// <summary>Builds the parts of a model that are objects of their own, so that a cutscene can move them.</summary>
    public IEnumerable<ModelPiece> BuildPieces(string model, Mood mood) =>
        GetLines(model, "piece").Where(mood.Allows).Select(line => BuildPiece(line, mood));

    /// <summary>
    /// Returns the names and places of a model's objects that begin with a command: its pieces, or its empty spots.
    /// </summary>
    public IEnumerable<(string Name, Marker Marker)> GetPlacements(string model, string verb, Mood mood) =>
        from line in GetLines(model, verb)
        where mood.Allows(line)
        select (line.Words[0], new Marker(ToWorld(line.VectorOf("at")), Placement.GetWorldRotation(line)));

    /// <summary>Returns the world-space bounds of a place's ground plane, which have no height.</summary>
    public Bounds GetGroundBounds(string place)
    {
        var pageLine = RequirePage(recipes[place]);
        var centre = ToWorld(pageLine.VectorOf("at"));
        var extent = new Vector3(pageLine[0], 0, pageLine[1]) / 2;
        return new(centre - extent, centre + extent);
    }

    /// <summary>Records what a place's recipe paints on its ground.</summary>
    /// <param name="reader">The view from which text on the ground must be legible.</param>
    public GroundPainting PaintGround(string place, Mood mood, in Viewpoint reader)
    {
        var recipe = recipes[place];
        var slots = GetSlots(recipe, []);

        using var brush = new GroundBrush(GetGroundBounds(place), mood, reader);
        foreach (var line in recipe.Lines.Where(mood.Allows))
        {
            if (Verbs[line.Name].Paint is not { } paint) continue;
            brush.Paints = GetPaints(line, slots);
            paint(brush, line);
        }
        return brush.Finish(GetPaints(RequirePage(recipe), slots)[0]);
    }

    Inhabitant BuildInhabitant(Clause line, Mood mood)
    {
        float yaw = (180 - line.NumberOf("turn", 0)) * MathF.PI / 180;      // without "turn" people face the viewer
        return new(
            Name: line.Words[0],
            Model: BuildModel(line, mood, Skeleton.RecipeToModel),
            Position: ToWorld(line.VectorOf("at")),
            Rotation: Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw),
            Scale: line.NumberOf("scale", 1),
            PoseClips: line.Get("pose")!.Words,
            GestureClips: line.Get("whim")?.Words ?? [],
            Waypoints: [.. line.Get("along")?.Points().Select(ToWorld) ?? []]);
    }

    HangingProp BuildHangingProp(Clause line, Mood mood)
    {
        var model = BuildModel(line, mood, Placement.GetScaleAndRotation(line) * ModelBuilder.RecipeToWorld);
        return new(line.Words[0], model, ToWorld(line.VectorOf("at")));
    }

    ModelPiece BuildPiece(Clause line, Mood mood) => new(
        line.Words[0],
        BuildModel(line, mood, ModelBuilder.RecipeToWorld),
        ToWorld(line.VectorOf("at")),
        Placement.GetWorldRotation(line),
        line.Scale,
        IsFaint: line.Has("faint"));

    /// <summary>
    /// Returns the line of a place's model recipe that defines its ground plane (keyword "page"), and throws if
    /// there is none.
    /// </summary>
    static Clause RequirePage(Recipe recipe) =>
        recipe.Lines.Find(line => line.Name == "page") ?? throw recipe.Header.Line.Error("a place needs a 'page'");

    static Vector3 ToWorld(Vector3 point) => Vector3.Transform(point, ModelBuilder.RecipeToWorld);
}
