namespace Engine;

/// <summary>One step on the way to a camera's picture.</summary>
abstract class ViewPass
{
    /// <summary>How many frames it is spread over where the world is painted in steps; 0 does it together with the next pass.</summary>
    public virtual int Steps => 1;

    /// <summary>Done again in every frame for what moves.</summary>
    public virtual bool FollowsMotion => false;

    public abstract void Draw(View view);
}
