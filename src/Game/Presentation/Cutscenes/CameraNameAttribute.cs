using Engine;

namespace Game;

/// <summary>
/// Says that a parameter of a dialogue command takes the name of a cutscene camera, or "" for the player's own camera.
/// </summary>
public sealed class CameraNameAttribute : NameAttribute
{
    public override string Subject => "camera";
    public override IEnumerable<string> Defined => ModelLibrary.Recipes.ShotNames.Append("");
    public override IEnumerable<string> Present => CutsceneCamera.Names.Append("");
}
