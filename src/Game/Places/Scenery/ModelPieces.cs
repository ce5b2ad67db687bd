using Engine;
using Framework;

namespace Game;

/// <summary>
/// The parts of a place's model that a cutscene moves. While a timeline plays on the scene's first layer, its
/// <see cref="PiecePlayableAsset"/>s pose them; otherwise they are at rest. So they are right even if the model is
/// built anew in the middle of the cutscene.
/// </summary>
public sealed class ModelPieces : Component
{
    readonly Piece[] pieces;
    Timeline? timeline;

    ModelPieces(Piece[] pieces) => this.pieces = pieces;

    /// <summary>Creates an object with the pieces of a model, or nothing if it has none. Works on any thread.</summary>
    public static IEnumerable<SceneObject> Create(string model, Mood mood)
    {
        var pieces = new List<Piece>();
        SceneObject[] objects = [.. CreateObjects(model, mood, pieces)];
        return objects is [] ? [] : [new("pieces") { Children = objects, Components = [new ModelPieces([.. pieces])] }];
    }

    /// <summary>Creates the pieces of a model without their shapes, which need a window.</summary>
    public static IEnumerable<SceneObject> CreateUnseen(string model, Mood mood)
    {
        foreach (var (name, marker) in ModelLibrary.Recipes.GetPlacements(model, "piece", mood))
        {
            var piece = new SceneObject(name)
            {
                LocalPosition = marker.Position,
                LocalRotation = marker.Rotation,
                Children = [.. CreateUnseen(name, mood)],
            };
            ComponentSet.AddTo(piece, name);
            yield return piece;
        }
    }

    protected override void OnEnabled() => Pose();
    protected override void OnLateUpdate() => Pose();

    static IEnumerable<SceneObject> CreateObjects(string model, Mood mood, List<Piece> pieces)
    {
        foreach (var recipe in ModelLibrary.Recipes.BuildPieces(model, mood))
        {
            var piece = new SceneObject(recipe.Name)
            {
                LocalPosition = recipe.Position,
                LocalRotation = recipe.Rotation,
                LocalScale = recipe.Scale,
            };
            if (recipe.Model.Mesh.Vertices.Count > 0)
            {
                bool isFaint = recipe.IsFaint;
                piece.Add(new MeshRenderer
                {
                    Mesh = new(recipe.Model.Mesh), CastsShadow = !isFaint, IsReflected = !isFaint,
                });
            }
            if (recipe.Model.Lamps.Count > 0) piece.Add(new LampGroup(recipe.Model.Lamps));
            foreach (var shadow in recipe.Model.CreateShadows()) piece.Add(shadow);
            pieces.Add(new(piece));
            ComponentSet.AddTo(piece, piece.Name);

            foreach (var child in CreateObjects(recipe.Name, mood, pieces)) piece.Add(child);
            yield return piece;
        }
    }

    void Pose()
    {
        var director = TimeLineManager.GetTrackDirector(0);
        var playing = director is { IsPlaying: true } ? director.Timeline : null;
        if (playing is null && timeline is null) return;

        if (playing != timeline)
        {
            timeline = playing;
            foreach (var piece in pieces) piece.SetTimeline(playing);
            MainCamera.camera?.InvalidateStaticCache();
        }
        foreach (var piece in pieces) piece.Pose(director?.Time ?? 0);
    }

    /// <summary>One piece, its pose at rest, and what the timeline does with it.</summary>
    sealed class Piece(SceneObject target)
    {
        readonly RestPose rest = new(target);
        readonly MeshRenderer? renderer = target.Get<MeshRenderer>();
        PiecePlayableAsset[] clips = [];

        public void SetTimeline(Timeline? timeline)
        {
            clips =
            [
                .. from clip in timeline?.clips.OfType<PiecePlayableAsset>() ?? []
                   where clip.piece.Name == target.Name
                   orderby clip.start
                   select clip,
            ];
            rest.Restore();
            renderer?.IsDynamic = clips.Length > 0;
        }

        /// <summary>Poses the piece as the last clip that has begun says, or before that as the first begins.</summary>
        public void Pose(float time)
        {
            if (clips.Length == 0) return;

            int current = 0;
            while (current + 1 < clips.Length && clips[current + 1].start <= time) current++;

            var clip = clips[current];
            rest.Move(clip.motion, Math.Clamp((time - clip.start) / clip.duration, 0, 1));
        }
    }
}
