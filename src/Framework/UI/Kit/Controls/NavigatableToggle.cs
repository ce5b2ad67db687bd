using Engine;

namespace Framework;

/// <summary>Flips a toggle when the object that it lies on is submitted, such as a row of a list.</summary>
public sealed class NavigatableToggle : Component, ISubmitHandler
{
    /// <summary>The toggle that is flipped. By default the first one below the object.</summary>
    public Toggle Toggle { get => field ??= Object.GetInChildren<Toggle>()!; init; }

    public void OnSubmit() => ((ISubmitHandler)Toggle).OnSubmit();
}
