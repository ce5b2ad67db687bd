namespace Framework;

/// <summary>A persistent object that must be disposed before or after the others when its run is unloaded.</summary>
public interface IDisposeOrder
{
    /// <summary>Returns the object's rank. The highest is disposed first, and objects without one rank as 0.</summary>
    int GetOrder();
}
