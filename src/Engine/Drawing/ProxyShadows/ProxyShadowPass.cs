namespace Engine;

/// <summary>
/// Draws the soft shadows of the proxy shapes into a texture of their own, which the ink outline pass applies. Keeps a
/// renderer for each camera and light, until it has been idle for a while.
/// </summary>
sealed class ProxyShadowPass : RenderPass
{
    readonly List<ProxyShadowRenderFeatureComponent> renderers = [];

    public override int SliceCount => 0;

    public override void Draw(RenderView view)
    {
        view.HasProxyShadows = false;
        bool isOn = view.Quality.ProxyShadowDownscale > 0;
        if (isOn && ProxyShadowRendererFeature.ProxyShadowsSupportedBySystem) DrawLights(view);
        PruneProxyShadowCache();
    }

    void DrawLights(RenderView view)
    {
        foreach (var light in ShadowLight.All)
        {
            if (light.Intensity <= 0 || !view.Camera.IncludesLayerOf(light.Object)) continue;

            if (!view.HasProxyShadows) view.ProxyShadowBuffer.Begin(Colour.White);
            view.HasProxyShadows = true;
            GetOrCreateRenderFeatureComponent(view.Camera, light).Draw(view);
        }
    }

    /// <summary>
    /// Returns the renderer of a camera and a light. One whose light was switched off is passed on to the next light.
    /// </summary>
    ProxyShadowRenderFeatureComponent GetOrCreateRenderFeatureComponent(Camera camera, ShadowLight light)
    {
        ProxyShadowRenderFeatureComponent? unused = null;
        foreach (var renderer in renderers)
        {
            if (renderer.Camera != camera) continue;
            if (renderer.Light == light) return renderer;
            if (!renderer.Light.IsRunning) unused ??= renderer;
        }

        if (unused is null)
        {
            unused = new(camera) { Light = light };
            renderers.Add(unused);
        }
        unused.Light = light;
        return unused;
    }

    void PruneProxyShadowCache()
    {
        for (int i = renderers.Count - 1; i >= 0; i--)
        {
            if (Clock.Frame - renderers[i].LastFrame < ProxyShadowRendererFeature.MaxIdleFrames) continue;

            renderers[i].Dispose();
            renderers.RemoveAt(i);
            if (ProxyShadowRendererFeature.DebugMessages)
                Log.Message($"[ProxyShadow] Pruning idle component. New component count {renderers.Count}");
        }
    }
}
