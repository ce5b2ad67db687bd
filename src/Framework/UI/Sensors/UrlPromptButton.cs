using Engine;

namespace Framework;

/// <summary>Opens a web page in the player's browser when its object is clicked or submitted.</summary>
public sealed class UrlPromptButton(string url) : Component, ISubmitHandler
{
    public void OnSubmit() => Device.OpenUrl(url);
}
