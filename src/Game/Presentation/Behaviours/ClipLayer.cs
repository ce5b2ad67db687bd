using System.ComponentModel.DataAnnotations;
using Engine;

namespace Game;

/// <summary>Adds a layer to an animator, on which the animator's parameters choose the clip.</summary>
public sealed class ClipLayer : Component, IContentComponent
{
    public required Animator animator;

    /// <summary>The name of the layer, for components that blend it in.</summary>
    public string layer = "";

    [Range(0, 1)] public float weight = 1;

    /// <summary>The clip that plays while no parameter chooses one, or null for none.</summary>
    public ClipName? clip;

    /// <summary>
    /// The clips that each parameter chooses from, by its value: 1 is the first, and after the last they begin anew. A
    /// clip that ends sets its parameter back to 0.
    /// </summary>
    public Dictionary<string, ClipName[]> parameters = [];

    protected override void OnCreated() =>
        animator.AddLayer(new(layer, (_, playing) => ChooseClip(playing)) { Weight = weight });

    string ChooseClip(AnimationLayer playing)
    {
        if (!IsRunning) return "";

        foreach (var (name, clips) in parameters)
        {
            int number = (int)animator.GetFloat(name);
            if (number < 1) continue;

            var chosen = clips[(number - 1) % clips.Length].Clip;
            bool isOver = chosen.Name == playing.State && chosen.Seconds > 0 && playing.HasEnded;
            if (!isOver) return chosen.Name;

            animator.Set(name, 0);
        }
        return clip?.Clip.Name ?? "";
    }
}
