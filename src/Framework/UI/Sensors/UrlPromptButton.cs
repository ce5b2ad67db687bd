using Engine;

namespace Framework;

/// <summary>Opens a web page in the player's browser when its object is clicked or submitted.</summary>
public sealed class UrlPromptButton : Component, ISubmitHandler, IContentComponent
{
    public required string url;

    public void OnSubmit() => Device.OpenUrl(url);
}
