using System.Collections;
using Xunit;

namespace Engine.Tests;

public class FrameTests : EngineTest
{
    class Worker : Component
    {
        protected override void OnFixedUpdate() => Record("fixed step");
        protected override void OnUpdate() => Record("update");
        protected override void OnLateUpdate() => Record("late update");

        public IEnumerator Work()
        {
            while (true)
            {
                yield return null;
                Record("routine");
                yield return new EndOfFrame();
                Record("end");
            }
        }
    }

    class Answer : DirtyTrackedValue
    {
        protected override bool TryUpdateState() => true;
        protected override void UpdateCallbacks() => Record("answers settled");
    }

    /// <summary>Hundreds of components lean on this.</summary>
    [Fact]
    public void Everything_has_its_place_in_a_frame()
    {
        var worker = new Worker();
        World.Add(new SceneObject { Components = [worker] });
        Frame.Step(0.001f);
        worker.StartCoroutine(worker.Work());
        Tween.Run(worker, 1, share => { if (share > 0) Record("tween"); });
        Wait();
        new Answer().SetDirty();
        Frame.OnCamerasMoved += () => Record("cameras moved");
        AssertRecords("fixed step, update, tween, routine, task, late update, answers settled, cameras moved, end", () => Frame.Step(0.02f));

        static async void Wait()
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
    public void Fixed_steps_follow_the_speed_of_the_game(float scale, float seconds, int steps)
    {
        World.Add(new SceneObject { Components = [new Worker()] });
        Frame.Step(0.001f);
        Clock.Scale = scale;
        AssertRecords(string.Concat(Enumerable.Repeat("fixed step, ", steps)) + "update, late update", () => Frame.Step(seconds));
    }
}
