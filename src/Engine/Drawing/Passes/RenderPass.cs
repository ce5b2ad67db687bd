namespace Engine;

/// <summary>One step on the way to a camera's picture.</summary>
abstract class RenderPass
{
    /// <summary>How many frames it is spread over where the world is painted in steps; 0 does it together with the next pass.</summary>
    public virtual int SliceCount => 1;

    /// <summary>Done again in every frame for what moves.</summary>
    public virtual bool DrawsDynamicSet => false;

    public abstract void Draw(RenderView view);
}
