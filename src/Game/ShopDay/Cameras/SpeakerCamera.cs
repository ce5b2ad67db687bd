using Engine;
using Framework;

namespace Game;

/// <summary>
/// Makes the camera rig on its object the live one while a visitor speaks, and gives the view back when the dialogue is
/// over, however it ends. It is disabled in between.
/// </summary>
sealed class SpeakerCamera : Component
{
    // Cutscenes outrank it, and it outranks the player's cameras.
    const int SpeakingPriority = 100, IdlePriority = -1;

    readonly CameraRig rig;
    readonly GameplayCameraTransition transition;

    public SpeakerCamera(CameraRig rig, GameplayCameraTransition transition)
    {
        this.rig = rig;
        this.transition = transition;
        rig.Priority = IdlePriority;
        Enabled = false;
    }

    protected override void OnEnabled() => SetPriority(SpeakingPriority);

    protected override void OnUpdate()
    {
        if (!DialogManager.IsDialogRunning) Enabled = false;
    }

    protected override void OnDisabled() => SetPriority(IdlePriority);

    void SetPriority(int priority)
    {
        if (!CutsceneCamera.IsActive)
            MainCamera.brain?.SetBlend(transition.transitionBlendStyle, transition.transitionDuration);
        rig.Priority = priority;
    }
}
