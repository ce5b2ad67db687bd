namespace Framework;

/// <summary>An effect that changes to another scene, unless a scene is being loaded already.</summary>
public sealed class LoadScene : Effect
{
    public required SceneName sceneName;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => SceneLoader.LoadScene(sceneName.Address);
}

/// <summary>An effect that changes back to the previous scene, or to the map if there is none.</summary>
public sealed class LoadPreviousScene : Effect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect) => SceneLoader.TryLoadPreviousScene();
}
