using Engine;

namespace Game;

/// <summary>
/// Says that a text takes the name of a cutscene camera, or "" for the player's own camera.
/// </summary>
public sealed class CameraNameAttribute : NameAttribute
{
    public override string Subject => "camera";

    /// <summary>Whether "this" stands for the camera that has the name of the acting object.</summary>
    public bool AllowsThis { get; init; }

    public override IEnumerable<string> Defined =>
        [.. ModelLibrary.Recipes.ShotNames, "", .. AllowsThis ? ["this"] : Array.Empty<string>()];

    public override IEnumerable<string> Present => CutsceneCamera.Names.Append("");
}
