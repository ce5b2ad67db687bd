using System.Numerics;

namespace Engine;

/// <summary>A view of a place that is worth a picture.</summary>
/// <param name="FieldOfView">Degrees from the top of the picture to its bottom.</param>
public sealed record CameraShot(string Name, Vector3 From, Vector3 To, float FieldOfView);

/// <summary>Somebody who belongs to a place.</summary>
/// <param name="Model">On the bones of a <see cref="Skeleton"/>.</param>
/// <param name="PoseClips">What they do, all of it at the same time.</param>
/// <param name="GestureClips">What they do instead, now and then.</param>
/// <param name="Waypoints">The points that whoever comes and goes passes.</param>
public sealed record Inhabitant(
    Model Model, Vector3 Position, Quaternion Rotation, float Scale, IReadOnlyList<string> PoseClips, IReadOnlyList<string> GestureClips, Vector3[] Waypoints);

/// <summary>A thing on a thread: it never hangs quite still.</summary>
/// <param name="Model">Its origin is on the thread.</param>
public sealed record HangingProp(string Name, Model Model, Vector3 Position);

/// <summary>A place is a model too; these are the lines that are no parts of it.</summary>
public sealed partial class ModelRecipes
{
    public IEnumerable<CameraShot> GetShots(string place) => models[place].Where(line => line.Name == "shot")
        .Select(line => new CameraShot(line.Words[0], ToWorld(line, "from"), ToWorld(line, "to"), line.NumberOf("lens", 26)));

    public IEnumerable<Inhabitant> BuildInhabitants(string place, Mood mood) => models[place].Where(line => line.Name == "who" && mood.Allows(line))
        .Select(line => new Inhabitant(Build(line, mood, Skeleton.RecipeToModel), ToWorld(line, "at"), Heading(line), line.NumberOf("scale", 1),
                                       line.Get("pose")!.Words, line.Get("whim")?.Words ?? [], WayOf(line)));

    public IEnumerable<HangingProp> BuildHangingProps(string place, Mood mood) => models[place].Where(line => line.Name == "hang" && mood.Allows(line))
        .Select(line => new HangingProp(line.Words[0], Build(line, mood, Placement.GetScaleAndRotation(line) * ModelBuilder.RecipeToWorld), ToWorld(line, "at")));

    /// <summary>Where the page of a place lies; it has no height.</summary>
    public Bounds GetGroundBounds(string place)
    {
        var paper = PaperOf(place);
        Vector3 middle = ToWorld(paper, "at"), half = new Vector3(paper[0], 0, paper[1]) / 2;
        return new(middle - half, middle + half);
    }

    /// <summary>Paints the ground of a place as a camera sees it.</summary>
    /// <param name="camera">From the world to the picture, whose corners are at 1 and -1.</param>
    /// <param name="width">Of that picture, in dots.</param>
    public GroundPage PaintGround(string place, Mood mood, in Matrix4x4 camera, int width, int height)
    {
        var model = models[place];
        var slots = SlotsOf(model, []);
        var paper = PaperOf(place);
        var page = new GroundPage(new(paper[0], paper[1]), ToWorld(paper, "at"), camera, width, height);
        using var brush = new GroundBrush(page, mood, PaintsOf(paper, slots)[0]);
        foreach (var line in model.Skip(1).Where(mood.Allows))
        {
            if (Verbs[line.Name].Paint is not { } paint) continue;
            brush.Paints = PaintsOf(line, slots);
            paint(brush, line);
        }
        return page;
    }

    Clause PaperOf(string place) =>
        models[place].Find(line => line.Name == "page") ?? throw models[place][0].Line.Error("a place needs a 'page'");

    static Vector3 ToWorld(Clause line, string modifier) => Vector3.Transform(line.VectorOf(modifier), ModelBuilder.RecipeToWorld);

    static Vector3[] WayOf(Clause line) =>
        [.. line.Get("along")?.Points().Select(point => Vector3.Transform(point, ModelBuilder.RecipeToWorld)) ?? []];

    /// <summary>Whoever is not turned looks at the viewer.</summary>
    static Quaternion Heading(Clause line) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, (180 - line.NumberOf("turn", 0)) * MathF.PI / 180);
}
