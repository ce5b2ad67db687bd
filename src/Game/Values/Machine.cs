using Engine;

namespace Game;

/// <summary>Pixels of the whole screen, however small the window is.</summary>
public sealed class ScreenWidth : DynamicFloat
{
    public override float GetPercentage(Date date) => Display.Current.Width * Window.PixelDensity;
}

public sealed class ScreenHeight : DynamicFloat
{
    public override float GetPercentage(Date date) => Display.Current.Height * Window.PixelDensity;
}

/// <summary>Megabytes of memory.</summary>
public sealed class SystemRAM : DynamicInt
{
    const int Least = 1024;

    public override int GetInt(Date date) => Math.Max(Least, Device.MemoryMegabytes);
}

/// <summary>How many times as wide as high the window is.</summary>
public sealed class AspectRatioDynamicFloat : DynamicFloat
{
    public override void Setup(Action changed) => GameInitializerManaged.OnResolutionChanged += changed;
    public override void Dispose(Action changed) => GameInitializerManaged.OnResolutionChanged -= changed;
    public override float GetPercentage(Date date) => MathF.Max(0.01f, Screen.Size.X / MathF.Max(1, Screen.Size.Y));
}
