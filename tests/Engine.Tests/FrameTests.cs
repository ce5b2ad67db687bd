using System.Collections;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests the order of the phases of a frame, and fixed steps.</summary>
public class FrameTests : EngineTest
{
    class Recorder : Component
    {
        protected override void OnFixedUpdate() => Record("fixed step");
        protected override void OnUpdate() => Record("update");
        protected override void OnLateUpdate() => Record("late update");

        public IEnumerator RecordEveryFrame()
        {
            while (true)
            {
                yield return null;
                Record("coroutine");
                yield return new EndOfFrame();
                Record("end");
            }
        }
    }

    class AlwaysChangingValue : DirtyTrackedValue
    {
        protected override bool TryUpdateState() => true;
        protected override void UpdateCallbacks() => Record("values refreshed");
    }

    [Fact]
    public void The_phases_of_a_frame_run_in_a_fixed_order()
    {
        var recorder = new Recorder();
        World.Add(new SceneObject { Components = [recorder] });
        Frame.Step(0.001f);

        recorder.StartCoroutine(recorder.RecordEveryFrame());
        Tween.Run(recorder, 1, progress => { if (progress > 0) Record("tween"); });
        AwaitOneFrame();
        new AlwaysChangingValue().SetDirty();
        Frame.OnCamerasMoved += () => Record("cameras moved");

        AssertRecords(
            "fixed step, update, tween, coroutine, task, late update, values refreshed, cameras moved, end",
            () => Frame.Step(0.02f));

        static async void AwaitOneFrame()
        {
            await new Frames(1);
            Record("task");
        }
    }

    [Theory]
    [InlineData(1, 0.1f, 5)]
    [InlineData(0.5f, 0.1f, 2)]
    [InlineData(0, 0.1f, 0)]
    [InlineData(20, 0.01f, 10)]
    public void The_number_of_fixed_steps_follows_the_time_scale(float scale, float seconds, int steps)
    {
        World.Add(new SceneObject { Components = [new Recorder()] });
        Frame.Step(0.001f);
        Clock.Scale = scale;

        string fixedSteps = string.Concat(Enumerable.Repeat("fixed step, ", steps));
        AssertRecords(fixedSteps + "update, late update", () => Frame.Step(seconds));
    }
}
